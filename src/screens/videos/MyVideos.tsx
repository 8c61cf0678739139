import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import type { VideoItem } from '../../api/base/videos';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Tabs } from '../../components/controls/Tabs';
import { EmptyState, SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import { usePagedList } from '../../hooks/usePagedList';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';
import { Drafts } from './Drafts';
import { Counts, keyOf, titleOf, VideoGrid } from './VideoGrid';

const TABS = [
  { key: 'pending', label: '待审核', status: 0 },
  { key: 'published', label: '已上架', status: 1 },
  { key: 'rejected', label: '已拒绝', status: 2 },
  { key: 'drafts', label: '草稿箱' },
] as const;

/** The user's own videos by how they stand, and those that aren't finished. */
export function MyVideos() {
  const { isLoading, isLoggedIn } = useAuth();
  const navigation = useAppNavigation();
  // The chosen tab is the route's own: a draft that was just saved leads back here, to the drafts.
  const { initialTab } = useParams('MyVideos');
  const tab = TABS.find(({ key }) => key === initialTab) ?? TABS[0];
  return (
    <Screen scroll={false} background="card" header={<ScreenHeader transparent title="我的视频" />}>
      {!isLoggedIn && !isLoading ? (
        <SignedOutState title="请先登录" />
      ) : (
        <>
          <Tabs
            fullWidth
            tabs={TABS}
            selectedKey={tab.key}
            onSelect={(key) => navigation.setParams({ initialTab: key })}
          />
          {tab.key === 'drafts' ? <Drafts /> : <Posted status={tab.status} />}
        </>
      )}
    </Screen>
  );
}

const PAGE_SIZE = 50;

function Posted({ status }: { status: number }) {
  const navigation = useAppNavigation();
  const videos = usePagedList(
    { status },
    (wanted, page) => apiService.getMyVideos({ ...wanted, page, page_size: PAGE_SIZE }),
    { keyOf, pageSize: PAGE_SIZE, whenRefused: 'none' },
  );
  const open = (video: VideoItem) =>
    navigation.navigate('VideoDetail', { fromMyVideos: true, videoId: video.id, videos: [video], initialIndex: 0 });
  return (
    <VideoGrid
      list={videos}
      empty={<EmptyState title="暂无视频" />}
      onOpen={open}
      onCover={(video) => <Standing video={video} />}
      below={(video) => <Words video={video} />}
    />
  );
}

const STANDINGS = [
  { label: '待审核', ground: '#fa8c16' },
  { label: '已上架', ground: '#52c41a' },
  { label: '已拒绝', ground: '#ff4d4f' },
];

function Standing({ video: { status } }: { video: VideoItem }) {
  const { label, ground } = STANDINGS[readNumber(status) ?? -1] ?? { label: readText(status), ground: '#52c41a' };
  return (
    <View style={[styles.standing, { backgroundColor: ground }]}>
      <AppText kind="caption" strong color="onGold">
        {label}
      </AppText>
    </View>
  );
}

function Words({ video }: { video: VideoItem }) {
  const reason = readNumber(video.status) === 2 && readText(video.audit_reject_reason);
  return (
    <View style={styles.words}>
      <AppText strong numberOfLines={2}>
        {titleOf(video)}
      </AppText>
      <Counts video={video} color="textSoft" />
      {reason && (
        <AppText kind="small" color="danger">
          {`原因：${reason}`}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  standing: {
    position: 'absolute',
    left: space.s,
    top: space.s,
    height: 24,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: radius.full,
    backgroundColor: colors.gold,
  },
  words: { gap: space.xs, paddingBottom: space.s },
});
