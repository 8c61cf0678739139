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
  /** In sight, also while another screen lies over the pager. */
  isCurrent: boolean;
  /** It plays, or is one swipe away: every other film is only a picture. */
  hasPlayer: boolean;
  paused: boolean;
  onPause: (paused: boolean) => void;
  /** Asks the platform where the video lies today. */
  readDetail: (id: string) => Promise<VideoDetail | undefined>;
  /** Only when that was asked for before, and did not come. */
  askAgain?: () => void;
}

/** One video, as large as its page. A tap stops it and lets it go on. */
export function Film({ video, isCurrent, hasPlayer, paused, onPause, readDetail, askAgain }: Props) {
  const [renewed, setRenewed] = useState<string>();
  /** What fails before anybody sees it is tried again when its turn comes. */
  const [failure, setFailure] = useState<{ wasCurrent: boolean }>();
  const [isSilent, setSilent] = useState(false);
  const lacksSound = isSilent && !paused;
  /** Where it goes on when its player has been away. */
  const [seconds, setSeconds] = useState(0);
  const address = renewed ?? readText(video.video_url);
  const failed = askAgain !== undefined || (failure !== undefined && (failure.wasCurrent || !isCurrent));
  const cover = readText(video.cover) || undefined;
  const screen = useScreenSize();
  const [size, setSize] = useState<Size>();
  const [coverSize, setCoverSize] = useState<Size>();
  const seenSize = useDisplayedVideoSize(address, size, coverSize);
  const fills = seenSize !== undefined && shareCut(seenSize, screen) < MOST_CUT;

  const lookElsewhere = async () => {
    // A link that was kept may be older than the place of its video.
    const found = isCurrent && !renewed ? readText((await readDetail(video.id))?.video_url) : '';
    if (found && found !== address) setRenewed(found);
    else setFailure({ wasCurrent: isCurrent });
  };
  const retry = () => {
    setRenewed(undefined);
    setFailure(undefined);
    askAgain?.();
  };
  const retryAlone = useEffectEvent(retry);
  useEffect(() => (failed ? onNetworkReconnect(retryAlone) : undefined), [failed]);

  return (
    <View style={styles.film}>
      {cover && (
        <>
          <Picture blurred uri={cover} placeholder={null} style={styles.cover} onNaturalSize={setCoverSize} />
          <View style={styles.veil} />
        </>
      )}
      {hasPlayer && address && !failed && (
        <VideoPlayer
          loop
          fadesIn
          fit={fills ? 'cover' : 'contain'}
          onSize={setSize}
          address={address}
          playing={isCurrent && !paused}
          startAt={seconds}
          style={[StyleSheet.absoluteFill, !fills && styles.aboveWords]}
          muted={isSilent}
          // Without a tap just before, some browsers play a film only without its sound, and some not at all.
          onAutoplayBlocked={() => (isSilent ? onPause(true) : setSilent(true))}
          onInterrupted={() => onPause(true)}
          onError={() => void lookElsewhere()}
          onProgress={(position) => setSeconds(Math.floor(position))}
        />
      )}
      {isCurrent && address && !failed && (
        <Touchable
          accessibilityLabel={lacksSound ? '打开声音' : paused ? '播放' : '暂停'}
          pressEffect="transparent"
          style={styles.whole}
          onPress={() => {
            setSilent(false);
            if (!lacksSound) onPause(!paused);
          }}
        >
          {paused && <Icon filled name="play" size={64} color="onDark" />}
          {lacksSound && (
            <View style={styles.silent}>
              <Icon name="silent" size={18} color="onAccent" />
              <AppText strong color="onAccent">
                轻点打开声音
              </AppText>
            </View>
          )}
        </Touchable>
      )}
      {isCurrent && failed && <FailedFilm onRetry={retry} />}
    </View>
  );
}

/** A film fills the screen while less than this is lost of it. */
const MOST_CUT = 0.2;

interface Size {
  width: number;
  height: number;
}

/** How much of a picture is out of sight when it fills a place of another shape. */
function shareCut(picture: Size, place: Size): number {
  const ratio = (picture.width * place.height) / (picture.height * place.width);
  return 1 - Math.min(ratio, 1 / ratio);
}

const FailedFilm = ({ onRetry }: { onRetry: () => void }) => (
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
  film: { ...StyleSheet.absoluteFill, backgroundColor: colors.darkroom },
  cover: { ...StyleSheet.absoluteFill, backgroundColor: colors.darkroom },
  // Before the film has come, and around one of another shape.
  veil: { ...StyleSheet.absoluteFill, backgroundColor: colors.videoOverlay },
  // Its lower edge would run through what is said of it.
  aboveWords: { bottom: 240 },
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
