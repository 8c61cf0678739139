/*
 * Shows an author's page as one scrolling grid of videos, with the author's card and the sort
 * chips as its header. The profile and the videos are loaded separately, so another sort order
 * leaves the card alone, while refreshing the grid renews both. Opening a video hands the loaded
 * list to the detail screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { useScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { getVideoKey, getVideoTitle, VideoCounts, VideoGrid } from '../VideoGrid';
import { AuthorCard } from './AuthorCard';

/**
 * The keys are sent to the server as the sort order, so they can't be renamed freely. "as const"
 * keeps them as literal types, which limits the sort state to these values.
 */
const ORDERS = [
  { key: 'latest', label: '最新发布' },
  { key: 'hot', label: '最热' },
  { key: 'views', label: '播放高' },
  { key: 'likes', label: '点赞高' },
] as const;

/**
 * Goes into the request and into usePagedList. Both need the same number, or the list would
 * misjudge how much a page holds.
 */
const PAGE_SIZE = 50;

/**
 * Author is mounted only with an id that isn't empty, so its hooks never send a request without
 * one. The screen itself doesn't scroll because the grid inside does.
 */
export function VideoAuthorProfile() {
  const { authorUuid } = useParams('VideoAuthorProfile');
  const uuid = readText(authorUuid);
  return (
    <Screen scroll={false} header={<ScreenHeader title="作者主页" />}>
      {uuid ? <Author uuid={uuid} /> : <EmptyState drawing="puzzled" title="作者信息无效" />}
    </Screen>
  );
}

function Author({ uuid }: { uuid: string }) {
  const navigation = useAppNavigation();
  const { authorName, authorAvatar } = useParams('VideoAuthorProfile');
  const [sort, setSort] = useState<(typeof ORDERS)[number]['key']>('latest');
  // Loads without a session too, as the page is open to signed-out users. Their presses on the
  // card's buttons are answered there with a request to sign in.
  const profile = useScreenData(uuid, apiService.getVideoAuthorProfile, {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
  });
  // The sort order is part of the query, so a press on a chip asks for a different list. The
  // loader reads the id and order from the query it is given, which ties each page to the list it
  // was requested for.
  const videos = usePagedList(
    { uuid, sort },
    (wanted, page) => apiService.getVideoAuthorVideos(wanted.uuid, { page, page_size: PAGE_SIZE, sort: wanted.sort }),
    { keyOf: getVideoKey, pageSize: PAGE_SIZE, loadWhenSignedOut: true },
  );

  // The index and the list come from the same items, so they fit together: the third video is
  // opened with index 2. Videos on pages that aren't loaded yet are not included.
  const open = ({ id }: VideoItem) =>
    navigation.navigate('VideoDetail', {
      videoId: id,
      initialIndex: videos.items.findIndex((video) => video.id === id),
      videos: videos.items.map((video) => ({ ...video, comments: '0' })),
    });

  return (
    <VideoGrid
      list={{
        ...videos,
        // Must come after the spread to replace the list's own refresh. The reloaded profile is a
        // new object, which also makes the card drop its locally kept follow change.
        refresh: () => {
          videos.refresh();
          void profile.reload();
        },
      }}
      empty={<EmptyState drawingWidth={160} title="TA 还没有发布视频" />}
      ListHeaderComponent={
        <View style={styles.head}>
          <AuthorCard
            uuid={uuid}
            initial={{ name: readText(authorName), avatar: readText(authorAvatar) }}
            profile={profile}
          />
          <ChipRow>
            {ORDERS.map(({ key, label }) => (
              <Chip key={key} label={label} selected={key === sort} onPress={() => setSort(key)} />
            ))}
          </ChipRow>
        </View>
      }
      onOpen={open}
      renderOnCover={(video) => (
        <Gradient name="filmCover" style={styles.foot}>
          <AppText strong color="onAccent" numberOfLines={2} style={styles.title}>
            {getVideoTitle(video)}
          </AppText>
          <VideoCounts video={video} color="onAccent" />
        </Gradient>
      )}
    />
  );
}

/**
 * "foot" lies over the lower edge of the cover. Its large top padding gives the gradient room to
 * fade in above the title.
 */
const styles = StyleSheet.create({
  head: { gap: space.l, paddingHorizontal: 6, paddingBottom: space.l },
  foot: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    gap: space.xxs,
    paddingTop: 56,
    paddingHorizontal: space.m,
    paddingBottom: space.m,
  },
  title: { lineHeight: 20 },
});
