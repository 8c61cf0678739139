/*
 * Draws image, video and voice messages, each as one pressable area. A short press on an image or
 * video normally goes to the caller's `onOpen`, while a voice message toggles its own playback
 * through the voices service. Images and videos share a layer that covers them while `sending` is
 * 'underWay'.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Spinner } from '../../components/base/Spinner';
import { Touchable, type TouchableProps } from '../../components/base/Touchable';
import { RedDot } from '../../components/controls/Badge';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { presentAlert } from '../../platform/alerts/alert';
import { allowDownload } from '../../services/chat/media/cachedMedia';
import type { Entry } from '../../services/chat/store/entries';
import { toggleVoicePlayback, useVoiceState } from '../../services/chat/voices';
import { twoDigits } from '../../services/formats/clock';
import { useCachedImage, useVideoCover } from './useCachedMedia';

/** Props for the long press that opens the message's menu. A short press opens or plays the content. */
type LongPressProps = Pick<
  TouchableProps,
  'onLongPress' | 'delayLongPress' | 'accessibilityActions' | 'onAccessibilityAction'
>;

interface MediaContentProps {
  entry: Entry;
  senderLabel: string;
  /**
   * Spread after the component's own props, so a prop given here wins over one of the same name.
   * Leaving it out adds no long press.
   */
  longPressProps?: LongPressProps;
  /**
   * Not called while an image still waits for a tap to load, nor for a video without `videoUri`.
   */
  onOpen: () => void;
}

/**
 * While `needsTap` is set, a tap only allows the download, and it takes a later tap to open the
 * image. The `!` on `imageUri` relies on the caller: `MessageBubble` shows a plain text instead if
 * an image has none.
 */
export function ImageContent({ entry, senderLabel, longPressProps, onOpen }: MediaContentProps) {
  const { uri, needsTap } = useCachedImage(entry.imageUri);
  return (
    <Touchable
      accessibilityLabel={`${senderLabel}：图片${needsTap ? '，点按加载' : ''}`}
      style={styles.picture}
      onPress={() => (needsTap ? allowDownload(entry.imageUri!) : onOpen())}
      {...longPressProps}
    >
      <Picture uri={uri} style={styles.whole} />
      {needsTap && (
        <AppText kind="small" color="textSoft" center style={styles.waits}>
          点按加载图片
        </AppText>
      )}
      <UploadProgress entry={entry} />
    </Touchable>
  );
}

/**
 * Leaves out the play icon during sending, because the spinner of `UploadProgress` then stands in
 * the same centre.
 */
export function VideoContent({ entry, senderLabel, longPressProps, onOpen }: MediaContentProps) {
  const { videoDuration = 0 } = entry;
  // Rounds before splitting into minutes and seconds, so the seconds part stays below 60: 59.6
  // becomes 60, which is 1 minute and 0 seconds. A missing or negative duration counts as 0.
  const seconds = Math.max(0, Math.round(videoDuration));
  return (
    <Touchable
      accessibilityLabel={`${senderLabel}：视频`}
      style={styles.video}
      onPress={() => (entry.videoUri ? onOpen() : presentAlert('视频', '暂无播放地址'))}
      {...longPressProps}
    >
      <Picture uri={useVideoCover(entry)} placeholder="xbofang" style={styles.whole} />
      {entry.sending !== 'underWay' && (
        <View style={styles.play}>
          <Icon filled name="play" size={22} color="onAccent" />
        </View>
      )}
      <NumberText size="xs" color="onAccent" style={styles.duration}>
        {Math.floor(seconds / 60)}:{twoDigits(seconds % 60)}
      </NumberText>
      <UploadProgress entry={entry} />
    </Touchable>
  );
}

/** Covers an image or video while it is being sent. */
const UploadProgress = ({ entry: { sending, progress } }: { entry: Entry }) =>
  sending === 'underWay' ? (
    <View style={styles.progress}>
      <Spinner color="onAccent" />
      {progress !== undefined && (
        <NumberText size="xs" color="onAccent">
          {Math.round(progress * 100)}%
        </NumberText>
      )}
    </View>
  ) : null;

/**
 * Own messages run from right to left through `reversed`, and the side of the negative margin on
 * the play button changes with them.
 */
export function VoiceContent({
  entry,
  senderLabel,
  conversationID,
  longPressProps: hold,
}: Omit<MediaContentProps, 'onOpen'> & { conversationID: string }) {
  // Playback state is looked up by conversation and message together. `isNew` counts only with
  // `!entry.isMe`, in the label as well as for the dot, so own messages don't show as unplayed.
  const { isPlaying, isNew } = useVoiceState(conversationID, entry.id);
  // At least 1, so a clip of 0.3 seconds or one without a duration doesn't show as 0.
  const seconds = Math.max(1, Math.round(entry.voiceDuration ?? 1));
  // 59 gives 59", and 75 gives 1分15秒. The accessibility label uses the total instead, such as 75秒.
  const length = seconds < 60 ? `${seconds}"` : `${Math.floor(seconds / 60)}分${seconds % 60}秒`;
  return (
    <Touchable
      accessibilityLabel={`${senderLabel}：语音，${seconds}秒${isNew && !entry.isMe ? '，未播放' : ''}`}
      style={[styles.voice, entry.isMe && styles.reversed]}
      onPress={() => toggleVoicePlayback(conversationID, entry)}
      {...hold}
    >
      <View style={[styles.sound, entry.isMe ? styles.ownSound : styles.othersSound]}>
        <Icon filled name={isPlaying ? 'xzanting' : 'play'} size={14} />
      </View>
      <View style={styles.wave}>
        {WAVE_HEIGHTS.map((height, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- a drawing
          <View key={index} style={[styles.beat, { height }, isPlaying && styles.heard]} />
        ))}
      </View>
      <NumberText size="xs">{length}</NumberText>
      {isNew && !entry.isMe && (
        <View style={styles.new}>
          <RedDot />
        </View>
      )}
    </Touchable>
  );
}

/**
 * A fixed drawing, not the real sound: all voice messages show the same bars. The highest bar, 20,
 * just fills the height of `wave`, which clips what goes beyond it.
 */
const WAVE_HEIGHTS = [6, 12, 18, 10, 16, 8, 14, 20, 12, 7, 13, 6];

/**
 * `picture` and `video` have fixed sizes, so a message doesn't change its height when its media
 * loads. `new` is placed absolutely, 30 beyond the right edge, so the dot takes no room in the
 * row.
 */
const styles = StyleSheet.create({
  picture: { width: 200, height: 200, borderRadius: 18, overflow: 'hidden' },
  video: {
    width: 200,
    height: 140,
    borderRadius: 18,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  whole: { ...StyleSheet.absoluteFill },
  waits: { marginTop: 124 },
  play: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.shadeDeep,
  },
  duration: {
    position: 'absolute',
    right: space.s,
    bottom: space.s,
    paddingHorizontal: 6,
    borderRadius: radius.s,
    fontSize: 13,
    lineHeight: 20,
    backgroundColor: colors.shadeDeep,
  },
  progress: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    backgroundColor: colors.imageLoadingOverlay,
  },
  voice: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: space.m },
  reversed: { flexDirection: 'row-reverse' },
  sound: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  othersSound: { marginLeft: -space.xs, backgroundColor: colors.lit },
  ownSound: { marginRight: -space.xs, backgroundColor: colors.card },
  wave: { flexShrink: 1, overflow: 'hidden', height: 20, flexDirection: 'row', alignItems: 'center', gap: 3 },
  beat: { width: 3, borderRadius: 2, backgroundColor: colors.unheardVoiceLine },
  heard: { backgroundColor: colors.accent },
  new: { position: 'absolute', right: -30, top: space.s },
});
