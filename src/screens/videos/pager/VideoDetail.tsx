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
import { Film } from './Film';
import { Overlay } from './Overlay';
import { ShareVideo } from './ShareVideo';
import { TopBar } from './TopBar';
import { useDetails } from './useDetails';
import { useFullScreen } from './useFullScreen';
import { useVideoActions } from './useVideoActions';
import { useVideoList } from './useVideoList';
import { useWatched } from './useWatched';
import { VerticalPager } from './VerticalPager';

/** Short videos, one to a page: the feed on its tab, elsewhere the videos that it is opened with. */
export function VideoDetail() {
  const { videos: given, initialIndex, fromMyVideos: isOwn = false } = useParams('VideoDetail');
  const isFeed = !isOwn && readRows(given).length === 0;
  const isScreenVisible = useIsScreenVisible();
  const list = useVideoList(readRows(given), readNumber(initialIndex) ?? 0, isFeed);
  const { videos, index, phase } = list;
  const details = useDetails(list);
  const inSight = videos[index] && details.complete(videos[index]);
  const actions = useVideoActions(inSight, list.edition, details.read);
  const [paused, setPaused] = useState<Record<string, boolean>>({});
  const { isFull, hasBar, enter, exit } = useFullScreen(videos.length);
  const lift = useLift(hasBar && !isFull);
  const { profile } = useOwnProfile();
  useWatched(inSight, isScreenVisible);

  const signed = (video: VideoItem): VideoItem =>
    isOwn
      ? {
          ...video,
          author: readText(profile?.nickname) || video.author,
          avatar: readText(profile?.avatar) || video.avatar,
        }
      : video;

  const renderPage = (page: number) => {
    const video = signed(details.complete(videos[page]!));
    return (
      <>
        <Film
          key={video.id}
          video={video}
          isCurrent={page === index}
          // Whatever lies over the pager may want to play something itself.
          hasPlayer={isScreenVisible && Math.abs(page - index) <= 1}
          paused={paused[video.id] === true}
          readDetail={details.read}
          askAgain={details.askAgain(video)}
          onPause={(wanted) => setPaused((old) => ({ ...old, [video.id]: wanted }))}
        />
        <Animated.View pointerEvents="box-none" style={[styles.overlay, { transform: [{ translateY: lift }] }]}>
          <Overlay video={video} isOwn={isOwn} actions={actions} />
        </Animated.View>
      </>
    );
  };

  const isDark = phase !== 'ready' || videos.length > 0;
  return (
    <View style={[styles.screen, isDark && styles.dark]}>
      {isDark && <LightStatusBar />}
      {phase === 'loading' && <LoadingOnDark />}
      {phase === 'failed' && <ErrorState onDark message={list.message} onRetry={list.retry} />}
      {phase === 'ready' && videos.length === 0 && <EmptyState title="暂无视频" />}
      {videos.length > 0 && (
        <>
          <VerticalPager
            key={list.edition}
            count={videos.length}
            page={index}
            renderPage={renderPage}
            onPage={(page) => {
              enter();
              list.turnTo(page);
            }}
          />
          <Gradient name="filmHead" pointerEvents="none" style={styles.head} />
        </>
      )}
      {phase !== 'loading' && (
        <TopBar
          isTab={hasBar}
          refreshing={list.refreshing}
          onRefresh={isFeed ? list.refresh : undefined}
          onExitFullScreen={isFull && hasBar ? exit : undefined}
        />
      )}
      <ShareVideo video={actions.shared} onClose={() => actions.share(undefined)} onBusy={actions.setSharing} />
    </View>
  );
}

/** Glides out of the way of the tab bar, and back. */
function useLift(isLifted: boolean): Animated.Value {
  const { bottom } = useSafeAreaInsets();
  const barHeight = useTabBarHeight();
  const target = isLifted ? -barHeight - bottom : 0;
  const [lift] = useState(() => new Animated.Value(target));
  useEffect(() => {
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
