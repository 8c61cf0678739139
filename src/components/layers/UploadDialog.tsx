/*
 * Shows the progress of an upload in a card with a title, a percentage, a progress bar and a
 * cancel button, plus a cover picture if there is one. It holds no state: the parent passes new
 * byte counts and decides through `visible` whether the card is open. A single percentage, derived
 * from `sent` and `total`, feeds both the large figure and the bar, so the two agree.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import { Button } from '../controls/Button';
import { Money } from '../figures/Money';
import { ProgressBar } from '../figures/ProgressBar';
import { Icon } from '../icons/Icon';
import { colors, radius, shadow, space } from '../tokens';
import { Layer } from './Layer';

interface Props {
  visible: boolean;
  title?: string;
  /** The first frame of a video, or the picture itself. */
  cover?: string;
  isVideo?: boolean;
  /** How much has gone, of how many bytes. */
  sent: number;
  total: number;
  /**
   * Called by the cancel button and also as the layer's `onClose`, so both ways out end here. The
   * dialog doesn't hide itself; the parent has to change `visible`.
   */
  onCancel: () => void;
}

const MEGABYTE = 1024 * 1024;
/**
 * Keeps one decimal place even for whole numbers: 1572864 bytes become "1.5", 2097152 become
 * "2.0".
 */
const megabytes = (bytes: number) => (bytes / MEGABYTE).toFixed(1);

/** For an upload that takes longer than a breath; a short one says so on its button. */
export function UploadDialog({ visible, title = '上传中', cover, isVideo, sent, total, onCancel }: Props) {
  // Rounds down, so that 100 appears only once everything is sent: 999 of 1000 bytes give 99. The
  // cap holds it at 100 if `sent` exceeds `total`. While `total` is 0, the result is 0 instead of
  // NaN.
  const percent = total > 0 ? Math.min(100, Math.floor((sent / total) * 100)) : 0;
  return (
    <Layer visible={visible} kind="card" label={title} onClose={onCancel}>
      <View accessibilityViewIsModal style={styles.card}>
        <View style={styles.what}>
          {cover && (
            <View style={styles.cover}>
              <Picture uri={cover} style={StyleSheet.absoluteFill} />
              {isVideo && (
                <View style={styles.film}>
                  <Icon filled name="play" size={22} color="onAccent" />
                </View>
              )}
            </View>
          )}
          <View style={styles.words}>
            <AppText kind="title" accessibilityRole="header">
              {title}
            </AppText>
            <Money size="m" unit="%" value={percent} />
            {total > 0 && (
              <AppText kind="small" color="textSoft" style={styles.size}>
                {megabytes(sent)} / {megabytes(total)} MB
              </AppText>
            )}
          </View>
        </View>
        <ProgressBar label={title} percent={percent} />
        <Button label="取消" kind="outline" size="medium" onPress={onCancel} />
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  card: {
    width: 320,
    maxWidth: '100%',
    gap: space.l,
    padding: space.xl,
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  what: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  cover: { width: 64, height: 84, borderRadius: radius.m, overflow: 'hidden' },
  film: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  words: { flex: 1 },
  size: { fontVariant: ['tabular-nums'] },
});
