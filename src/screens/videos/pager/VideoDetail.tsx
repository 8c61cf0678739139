/*
 * Connects the list of videos, their details and the user's actions to a vertical pager.
 * `useVideoList` owns the videos and the current index; details are added to a video just before
 * it is shown or acted on. A page turn goes from the pager to `list.showPage`, and the new index
 * comes back as the pager's `page`. The same index decides which pages get a player. Sharing runs
 * through `actions`, which holds the video for the share sheet.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { VideoItem } from '../../../api/base/videos';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { Gradient } from '../../../components/base/Gradient';
import { useTabBarHeight } from '../../../components/navigation/tabBar';
import { LightStatusBar } from '../../../components/page/LightStatusBar';
import { EmptyState, ErrorState, LoadingOnDark } from '../../../components/page/PageState';
import { colors } from '../../../components/tokens';
import { useOwnProfile } from '../../../hooks/useOwnProfile';
import { hasNativeDriver } from '../../../platform/view/nativeDriver';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useParams } from '../../../services/navigation/useParams';
import { ShareVideoSheet } from './ShareVideoSheet';
import { useAutoHideTabBar } from './useAutoHideTabBar';
import { useRecordWatchedVideo } from './useRecordWatchedVideo';
import { useVideoActions } from './useVideoActions';
import { useVideoDetails } from './useVideoDetails';
import { useVideoList } from './useVideoList';
import { VerticalPager } from './VerticalPager';
import { VideoOverlay } from './VideoOverlay';
import { VideoPage } from './VideoPage';
import { VideoTopBar } from './VideoTopBar';

/** Short videos, one per page. The tab shows the feed, and other screens pass their own list of videos. */
export function VideoDetail() {
  const { videos: givenVideos, initialIndex, fromMyVideos: isOwn = false } = useParams('VideoDetail');
  // An empty list of the user's own videos isn't the feed: it leads to the empty state instead of
  // other people's videos.
  const isFeed = !isOwn && readRows(givenVideos).length === 0;
  const isScreenVisible = useIsScreenVisible();
  const list = useVideoList(readRows(givenVideos), readNumber(initialIndex) ?? 0, isFeed);
  const { videos, index, phase } = list;
  const details = useVideoDetails(list);
  // Undefined while the list is empty, so the hooks that receive it must accept that.
  const currentVideo = videos[index] && details.addDetail(videos[index]);
  const actions = useVideoActions(currentVideo, list.listVersion, details.loadDetail);
  // Keyed by video id, so a paused video is still paused when the user swipes back to it. A video
  // without an entry plays.
  const [paused, setPaused] = useState<Record<string, boolean>>({});
  const { isFull, hasTabBar, hideTabBar, showTabBar } = useAutoHideTabBar(videos.length);
  const tabBarOffset = useTabBarOffset(hasTabBar && !isFull);
  const { profile } = useOwnProfile();
  useRecordWatchedVideo(currentVideo, isScreenVisible);

  // Puts the current nickname and avatar on the user's own videos. Each falls back to the video's
  // value if the profile has none, for example before it has loaded.
  const withOwnProfile = (video: VideoItem): VideoItem =>
    isOwn
      ? {
          ...video,
          author: readText(profile?.nickname) || video.author,
          avatar: readText(profile?.avatar) || video.avatar,
        }
      : video;

  // The pager calls this for pages up to two away, but only direct neighbours get a player. At
  // index 5, pages 3 to 7 are rendered and pages 4 to 6 can have a player.
  const renderPage = (page: number) => {
    // The pager only asks for pages below `count`, which is `videos.length`, so the video exists.
    const video = withOwnProfile(details.addDetail(videos[page]!));
    return (
      <>
        <VideoPage
          key={video.id}
          video={video}
          isCurrent={page === index}
          // Remove the player while another screen is open, because that screen may play something itself.
          hasPlayer={isScreenVisible && Math.abs(page - index) <= 1}
          paused={paused[video.id] === true}
          loadDetail={details.loadDetail}
          retryDetail={details.getRetry(video)}
          onPause={(wanted) => setPaused((old) => ({ ...old, [video.id]: wanted }))}
        />
        <Animated.View pointerEvents="box-none" style={[styles.overlay, { transform: [{ translateY: tabBarOffset }] }]}>
          <VideoOverlay video={video} isOwn={isOwn} actions={actions} />
        </Animated.View>
      </>
    );
  };

  // Light only when loading has finished without any videos, because `EmptyState` is shown without
  // a dark variant.
  const isDark = phase !== 'ready' || videos.length > 0;
  // The pager's key is the list version: its start offset is read only on mounting, so a new list
  // needs a new pager. Refreshing is offered only for the feed, and leaving full screen only where
  // there is a tab bar to bring back.
  return (
    <View style={[styles.screen, isDark && styles.dark]}>
      {isDark && <LightStatusBar />}
      {phase === 'loading' && <LoadingOnDark />}
      {phase === 'failed' && <ErrorState onDark message={list.message} onRetry={list.retry} />}
      {phase === 'ready' && videos.length === 0 && <EmptyState title="暂无视频" />}
      {videos.length > 0 && (
        <>
          <VerticalPager
            key={list.listVersion}
            count={videos.length}
            page={index}
            renderPage={renderPage}
            onPageChange={(page) => {
              hideTabBar();
              list.showPage(page);
            }}
          />
          <Gradient name="filmHead" pointerEvents="none" style={styles.head} />
        </>
      )}
      {phase !== 'loading' && (
        <VideoTopBar
          isTab={hasTabBar}
          refreshing={list.refreshing}
          onRefresh={isFeed ? list.refresh : undefined}
          onExitFullScreen={isFull && hasTabBar ? showTabBar : undefined}
        />
      )}
      <ShareVideoSheet
        video={actions.videoToShare}
        onClose={() => actions.setVideoToShare(undefined)}
        onBusy={actions.setSharing}
      />
    </View>
  );
}

/** Returns an animated offset that moves the buttons and texts up while the tab bar is visible. */
function useTabBarOffset(isLifted: boolean): Animated.Value {
  const { bottom } = useSafeAreaInsets();
  const barHeight = useTabBarHeight();
  // Negative values move up: a bar of 50 and an inset of 34 give -84.
  const target = isLifted ? -barHeight - bottom : 0;
  // Starts at the first target, so nothing slides on opening. The same value must be kept
  // afterwards, because the views are bound to it.
  const [lift] = useState(() => new Animated.Value(target));
  useEffect(() => {
    // Starts from the current position, so a change halfway through doesn't jump. The offset is
    // applied as a transform because the native driver can't animate layout properties such as
    // `bottom`.
    Animated.timing(lift, { toValue: target, duration: 280, useNativeDriver: hasNativeDriver }).start();
  }, [lift, target]);
  return lift;
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.background },
  dark: { backgroundColor: colors.darkroom },
  head: { position: 'absolute', left: 0, right: 0, top: 0, height: 120 },
  overlay: { ...StyleSheet.absoluteFill },
});
