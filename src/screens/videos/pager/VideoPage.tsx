import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { VideoDetail, VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { onNetworkReconnect } from '../../../platform/device/network';
import { useDisplayedVideoSize } from '../../../platform/media/useDisplayedVideoSize';
import { VideoPlayer } from '../../../platform/media/videoPlayer';

interface Props {
  video: VideoItem;
  /** Whether this is the current page of the pager. Also true while another screen covers the pager. */
  isCurrent: boolean;
  /** Only the current page and its neighbours get a video player. The others show the cover. */
  hasPlayer: boolean;
  paused: boolean;
  onPause: (paused: boolean) => void;
  /** Loads the details of the video, which contain its current URL. */
  loadDetail: (id: string) => Promise<VideoDetail | undefined>;
  /** Set this only if loading the details has failed, and the video can't be played without them. */
  retryDetail?: () => void;
}

/** One video that fills the page. A tap pauses or resumes it. */
export function VideoPage({ video, isCurrent, hasPlayer, paused, onPause, loadDetail, retryDetail }: Props) {
  const [reloadedUrl, setReloadedUrl] = useState<string>();
  /** If a video fails before the user sees it, it is tried again when the user gets to its page. */
  const [failure, setFailure] = useState<{ wasCurrent: boolean }>();
  const [isSilent, setSilent] = useState(false);
  const isMutedByBrowser = isSilent && !paused;
  /** Position in seconds at which playback continues after the player was removed. */
  const [position, setPosition] = useState(0);
  const videoUrl = reloadedUrl ?? readText(video.video_url);
  const failed = retryDetail !== undefined || (failure !== undefined && (failure.wasCurrent || !isCurrent));
  const cover = readText(video.cover) || undefined;
  const screen = useScreenSize();
  const [size, setSize] = useState<Size>();
  const [coverSize, setCoverSize] = useState<Size>();
  const displayedSize = useDisplayedVideoSize(videoUrl, size, coverSize);
  const fillsScreen = displayedSize !== undefined && getCroppedShare(displayedSize, screen) < MAX_CROPPED_SHARE;

  const reloadUrl = async () => {
    // The URL from a link or a list may be outdated. Load the current one before showing an error.
    const found = isCurrent && !reloadedUrl ? readText((await loadDetail(video.id))?.video_url) : '';
    if (found && found !== videoUrl) setReloadedUrl(found);
    else setFailure({ wasCurrent: isCurrent });
  };
  const retry = () => {
    setReloadedUrl(undefined);
    setFailure(undefined);
    retryDetail?.();
  };
  const retryOnReconnect = useEffectEvent(retry);
  useEffect(() => (failed ? onNetworkReconnect(retryOnReconnect) : undefined), [failed]);

  return (
    <View style={styles.page}>
      {cover && (
        <>
          <Picture blurred uri={cover} placeholder={null} style={styles.cover} onNaturalSize={setCoverSize} />
          <View style={styles.veil} />
        </>
      )}
      {hasPlayer && videoUrl && !failed && (
        <VideoPlayer
          loop
          fadesIn
          fit={fillsScreen ? 'cover' : 'contain'}
          onSize={setSize}
          address={videoUrl}
          playing={isCurrent && !paused}
          startAt={position}
          style={[StyleSheet.absoluteFill, !fillsScreen && styles.aboveCaption]}
          muted={isSilent}
          // Without a recent tap, some browsers only play videos without sound, and some don't play them at all. So try
          // again without sound, and only pause the video if that is blocked, too.
          onAutoplayBlocked={() => (isSilent ? onPause(true) : setSilent(true))}
          onInterrupted={() => onPause(true)}
          onError={() => void reloadUrl()}
          onProgress={(position) => setPosition(Math.floor(position))}
        />
      )}
      {isCurrent && videoUrl && !failed && (
        <Touchable
          accessibilityLabel={isMutedByBrowser ? '打开声音' : paused ? '播放' : '暂停'}
          pressEffect="transparent"
          style={styles.whole}
          onPress={() => {
            setSilent(false);
            if (!isMutedByBrowser) onPause(!paused);
          }}
        >
          {paused && <Icon filled name="play" size={64} color="onDark" />}
          {isMutedByBrowser && (
            <View style={styles.silent}>
              <Icon name="silent" size={18} color="onAccent" />
              <AppText strong color="onAccent">
                轻点打开声音
              </AppText>
            </View>
          )}
        </Touchable>
      )}
      {isCurrent && failed && <VideoError onRetry={retry} />}
    </View>
  );
}

/** A video fills the screen if less than this share of it is cut off. */
const MAX_CROPPED_SHARE = 0.2;

interface Size {
  width: number;
  height: number;
}

/** Returns which share of an image is cut off when it fills an area with other proportions. */
function getCroppedShare(image: Size, area: Size): number {
  const ratio = (image.width * area.height) / (image.height * area.width);
  return 1 - Math.min(ratio, 1 / ratio);
}

const VideoError = ({ onRetry }: { onRetry: () => void }) => (
  <View style={styles.whole}>
    <Touchable accessibilityLabel="重试" style={styles.failed} onPress={onRetry}>
      <AppText color="onAccent">加载失败</AppText>
      <View style={styles.retry}>
        <Icon name="refresh" size={18} color="onAccent" />
        <AppText strong color="onAccent">
          重试
        </AppText>
      </View>
    </Touchable>
  </View>
);

const styles = StyleSheet.create({
  page: { ...StyleSheet.absoluteFill, backgroundColor: colors.darkroom },
  cover: { ...StyleSheet.absoluteFill, backgroundColor: colors.darkroom },
  // Darkens the cover image. It is visible until the video starts, and later around a video that doesn't fill the
  // screen.
  veil: { ...StyleSheet.absoluteFill, backgroundColor: colors.videoOverlay },
  // Ends the video above the text. Otherwise its lower edge would run through the text.
  aboveCaption: { bottom: 240 },
  whole: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  silent: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.full,
    backgroundColor: colors.imageLoadingOverlay,
  },
  failed: {
    alignItems: 'center',
    paddingTop: space.m,
    paddingHorizontal: space.xxl,
    borderRadius: radius.l,
    backgroundColor: colors.imageLoadingOverlay,
  },
  retry: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
