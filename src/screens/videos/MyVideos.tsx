/*
 * Shows the user's own videos in tabs by review status, with one more tab for drafts. Tapping a
 * tab changes the route's `initialTab`, and the next render looks up the matching entry of `TABS`.
 * The entry's `status` goes to `PostedVideos`, which loads the videos page by page and passes them
 * to `VideoGrid` together with the tag for the cover and the words below it. The drafts tab shows
 * `VideoDraftList` instead.
 */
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
import { VideoDraftList } from './VideoDraftList';
import { getVideoKey, getVideoTitle, VideoCounts, VideoGrid } from './VideoGrid';

/**
 * Each `status` is sent to the server as a filter and is also the index of the same label in
 * `STATUSES`. `as const` keeps the literal keys, so the compiler knows that a tab other than
 * 'drafts' has a status.
 */
const TABS = [
  { key: 'pending', label: '待审核', status: 0 },
  { key: 'published', label: '已上架', status: 1 },
  { key: 'rejected', label: '已拒绝', status: 2 },
  { key: 'drafts', label: '草稿箱' },
] as const;

/** Tabs with the user's own videos, by review status, and with the drafts. */
export function MyVideos() {
  // The request to sign in waits until loading has ended. Without `isLoading`, it could flash up
  // for a user who is signed in.
  const { isLoading, isLoggedIn } = useAuth();
  const navigation = useAppNavigation();
  // The route stores the selected tab, so that the editor can open this screen with the drafts after saving one.
  const { initialTab } = useParams('MyVideos');
  // A missing or unknown `initialTab` selects the first tab.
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
          {tab.key === 'drafts' ? <VideoDraftList /> : <PostedVideos status={tab.status} />}
        </>
      )}
    </Screen>
  );
}

/**
 * Used for the request and for the list, which must agree on the size of a page.
 */
const PAGE_SIZE = 50;

function PostedVideos({ status }: { status: number }) {
  const navigation = useAppNavigation();
  const videos = usePagedList(
    { status },
    (wanted, page) => apiService.getMyVideos({ ...wanted, page, page_size: PAGE_SIZE }),
    { keyOf: getVideoKey, pageSize: PAGE_SIZE, whenRefused: 'none' },
  );
  // The detail screen gets a list of just this video, so its index is 0.
  const open = (video: VideoItem) =>
    navigation.navigate('VideoDetail', { fromMyVideos: true, videoId: video.id, videos: [video], initialIndex: 0 });
  return (
    <VideoGrid
      list={videos}
      empty={<EmptyState title="暂无视频" />}
      onOpen={open}
      renderOnCover={(video) => <StatusTag video={video} />}
      renderBelow={(video) => <VideoInfo video={video} />}
    />
  );
}

const STATUSES = [
  { label: '待审核', color: '#fa8c16' },
  { label: '已上架', color: '#52c41a' },
  { label: '已拒绝', color: '#ff4d4f' },
];

function StatusTag({ video: { status } }: { video: VideoItem }) {
  // Status 2 gives the red tag 已拒绝. An unreadable status becomes -1, which has no entry, just like
  // 3. The tag then shows the server's text on green.
  const { label, color } = STATUSES[readNumber(status) ?? -1] ?? { label: readText(status), color: '#52c41a' };
  return (
    <View style={[styles.statusTag, { backgroundColor: color }]}>
      <AppText kind="caption" strong color="onGold">
        {label}
      </AppText>
    </View>
  );
}

function VideoInfo({ video }: { video: VideoItem }) {
  // The reason is only shown with status 2, even if the server sends one for another video.
  const reason = readNumber(video.status) === 2 && readText(video.audit_reject_reason);
  return (
    <View style={styles.words}>
      <AppText strong numberOfLines={2}>
        {getVideoTitle(video)}
      </AppText>
      <VideoCounts video={video} color="textSoft" />
      {reason && (
        <AppText kind="small" color="danger">
          {`原因：${reason}`}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  statusTag: {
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
