import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Circle, Svg } from 'react-native-svg';

import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Picture } from '../base/Picture';
import { Spinner } from '../base/Spinner';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';

interface Props {
  /** What belongs here: "身份证正面". */
  label?: string;
  /** Of several with the same label, what this one is for: told to those who hear the screen. */
  about?: string;
  /** Under it: how many are there already. */
  note?: string;
  /** The chosen picture. */
  uri?: string | null;
  /** How much of it has arrived, from 0 to 100, while it is on its way. */
  percent?: number;
  /** It is on its way, or being read, and nobody knows for how long. */
  working?: boolean;
  /** Still missing from the form. */
  isWrong?: boolean;
  /** Across a document: the app keeps it from others. */
  stamp?: string;
  /** Chooses a file, or looks at the chosen one. */
  onPress: () => void;
  onRemove?: () => void;
  /** Its own size, where a form wants another than the square. */
  style?: StyleProp<ViewStyle>;
}

/** The place of one picture that is sent: empty, on its way, or there. */
export function UploadTile({
  label = '上传',
  about,
  note,
  uri,
  percent,
  working,
  isWrong,
  stamp,
  onPress,
  onRemove,
  style,
}: Props) {
  const counted = percent !== undefined;
  const busy = counted || working === true;
  const state = counted ? `，正在上传 ${Math.round(percent)}%` : busy ? '，正在上传' : uri ? '，已上传' : '';
  return (
    <View style={[styles.tile, style]}>
      <Touchable
        accessibilityLabel={`${label}${state}`}
        about={about}
        aria-busy={busy}
        disabled={busy}
        feel={uri ? 'fade' : 'sunken'}
        style={[styles.place, !uri && styles.empty, !uri && isWrong && styles.wrong]}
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
        {stamp && uri && !busy && (
          <View pointerEvents="none" style={styles.cover}>
            <AppText kind="small" strong style={styles.stamp}>
              {stamp}
            </AppText>
          </View>
        )}
        {working && !counted && (
          <View style={[styles.cover, uri ? styles.shade : styles.waiting]}>
            <Spinner color={uri ? 'onAccent' : undefined} />
          </View>
        )}
        {counted && (
          <View style={[styles.cover, styles.shade]}>
            <Ring percent={percent} />
            <Figure size="xs" color="onAccent" maxFontSizeMultiplier={1} style={styles.percent}>
              {Math.round(percent)}
            </Figure>
          </View>
        )}
      </Touchable>
      {onRemove && uri && !busy && (
        <Touchable
          accessibilityLabel={`移除${label}`}
          about={about}
          drawnSize={CROSS}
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
const ROUND = 2 * Math.PI * RADIUS;

const Ring = ({ percent }: { percent: number }) => (
  <Svg width={48} height={48} viewBox="0 0 48 48" fill="none" strokeWidth={4} strokeLinecap="round">
    <Circle cx={24} cy={24} r={RADIUS} stroke={colors.onDarkLit} />
    <Circle
      cx={24}
      cy={24}
      r={RADIUS}
      stroke={colors.onAccent}
      strokeDasharray={[(ROUND * percent) / 100, ROUND]}
      transform="rotate(-90 24 24)"
    />
  </Svg>
);

const CROSS = 24;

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
  shade: { backgroundColor: colors.pictureShade },
  waiting: { backgroundColor: colors.background },
  stamp: {
    paddingHorizontal: space.s,
    borderWidth: 2,
    borderRadius: 6,
    borderColor: colors.stamp,
    backgroundColor: colors.stampGround,
    color: colors.stamp,
    transform: [{ rotate: '-15deg' }],
  },
  percent: { position: 'absolute' },
  remove: {
    position: 'absolute',
    top: -6,
    right: -6,
    width: CROSS,
    height: CROSS,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.danger,
  },
});
