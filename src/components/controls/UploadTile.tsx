import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Circle, Svg } from 'react-native-svg';

import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { Picture } from '../base/Picture';
import { Spinner } from '../base/Spinner';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';

interface Props {
  /** What to upload, such as "身份证正面" (front of the ID card). */
  label?: string;
  /** Screen readers read this after the label. Set it if several tiles have the same label. */
  labelSuffix?: string;
  /** Shown below the label, such as "3/9". */
  note?: string;
  uri?: string | null;
  /** Upload progress from 0 to 100. Undefined if nothing is being uploaded or the progress isn't known. */
  percent?: number;
  /** For an upload without known progress. Also set while the text in the photo is being recognised. */
  isUploading?: boolean;
  /** Draws the empty tile in red, because the form needs a photo here. */
  isInvalid?: boolean;
  /** Text across the photo, such as "加密" (encrypted) for personal documents. */
  watermark?: string;
  /** Called when the tile is pressed, to choose a photo or to show the chosen one. */
  onPress: () => void;
  onRemove?: () => void;
  /** Overrides the default size, which is a square. */
  style?: StyleProp<ViewStyle>;
}

/** Tile for one photo: empty, being uploaded, or uploaded. */
export function UploadTile({
  label = '上传',
  labelSuffix,
  note,
  uri,
  percent,
  isUploading,
  isInvalid,
  watermark,
  onPress,
  onRemove,
  style,
}: Props) {
  const hasPercent = percent !== undefined;
  const busy = hasPercent || isUploading === true;
  const state = hasPercent ? `，正在上传 ${Math.round(percent)}%` : busy ? '，正在上传' : uri ? '，已上传' : '';
  return (
    <View style={[styles.tile, style]}>
      <Touchable
        accessibilityLabel={`${label}${state}`}
        labelSuffix={labelSuffix}
        aria-busy={busy}
        disabled={busy}
        pressEffect={uri ? 'fade' : 'sunken'}
        style={[styles.place, !uri && styles.empty, !uri && isInvalid && styles.wrong]}
        onPress={onPress}
      >
        {uri ? (
          <Picture uri={uri} style={styles.picture} />
        ) : (
          <>
            <Icon name="pictureAdd" size={26} color="textSoft" strokeWidth={1.5} />
            <AppText kind="small" color="textSoft" center numberOfLines={2}>
              {label}
            </AppText>
            {note && (
              <AppText kind="caption" color="textFaint" style={styles.note}>
                {note}
              </AppText>
            )}
          </>
        )}
        {watermark && uri && !busy && (
          <View pointerEvents="none" style={styles.cover}>
            <AppText kind="small" strong style={styles.stamp}>
              {watermark}
            </AppText>
          </View>
        )}
        {isUploading && !hasPercent && (
          <View style={[styles.cover, uri ? styles.shade : styles.waiting]}>
            <Spinner color={uri ? 'onAccent' : undefined} />
          </View>
        )}
        {hasPercent && (
          <View style={[styles.cover, styles.shade]}>
            <ProgressRing percent={percent} />
            <NumberText size="xs" color="onAccent" maxFontSizeMultiplier={1} style={styles.percent}>
              {Math.round(percent)}
            </NumberText>
          </View>
        )}
      </Touchable>
      {onRemove && uri && !busy && (
        <Touchable
          accessibilityLabel={`移除${label}`}
          labelSuffix={labelSuffix}
          visibleSize={REMOVE_BUTTON_SIZE}
          style={styles.remove}
          onPress={onRemove}
        >
          <Icon name="xguanbi" size={12} color="onAccent" strokeWidth={3} />
        </Touchable>
      )}
    </View>
  );
}

const RADIUS = 20;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;

const ProgressRing = ({ percent }: { percent: number }) => (
  <Svg width={48} height={48} viewBox="0 0 48 48" fill="none" strokeWidth={4} strokeLinecap="round">
    <Circle cx={24} cy={24} r={RADIUS} stroke={colors.onDarkLit} />
    <Circle
      cx={24}
      cy={24}
      r={RADIUS}
      stroke={colors.onAccent}
      strokeDasharray={[(CIRCUMFERENCE * percent) / 100, CIRCUMFERENCE]}
      transform="rotate(-90 24 24)"
    />
  </Svg>
);

const REMOVE_BUTTON_SIZE = 24;

const styles = StyleSheet.create({
  tile: { width: 102, height: 102 },
  place: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    overflow: 'hidden',
    borderRadius: radius.m,
  },
  empty: {
    padding: space.xs,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.lineStrong,
    backgroundColor: colors.background,
  },
  wrong: { borderColor: colors.danger, backgroundColor: colors.dangerSoft },
  note: { fontVariant: ['tabular-nums'] },
  picture: { ...StyleSheet.absoluteFill },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', gap: space.xs },
  shade: { backgroundColor: colors.imageLoadingOverlay },
  waiting: { backgroundColor: colors.background },
  stamp: {
    paddingHorizontal: space.s,
    borderWidth: 2,
    borderRadius: 6,
    borderColor: colors.stamp,
    backgroundColor: colors.stampBackground,
    color: colors.stamp,
    transform: [{ rotate: '-15deg' }],
  },
  percent: { position: 'absolute' },
  remove: {
    position: 'absolute',
    top: -6,
    right: -6,
    width: REMOVE_BUTTON_SIZE,
    height: REMOVE_BUTTON_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.danger,
  },
});
