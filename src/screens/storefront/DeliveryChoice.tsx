import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Touchable } from '../../components/base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, shadow, space } from '../../components/tokens';
import { withDecimals } from '../../services/formats/money';

export type Fulfilment = 'delivery' | 'pickup';

interface Props {
  mode: Fulfilment;
  onChoose: (mode: Fulfilment) => void;
  /** To the shop, in kilometres. */
  distance: number;
  /** What has to be ordered to have it brought, in yuan. */
  minOrderAmount: number;
}

/** Brought or fetched; those who fetch may order as little as they like. */
export const DeliveryChoice = ({ mode, onChoose, distance, minOrderAmount }: Props) => (
  <View style={styles.line}>
    <View accessibilityRole="tablist" style={styles.track}>
      <Half label="外送" chosen={mode === 'delivery'} onPress={() => onChoose('delivery')} />
      <Half label="自取" note={`距您 ${distance}km`} chosen={mode === 'pickup'} onPress={() => onChoose('pickup')} />
      <View pointerEvents="none" style={styles.corner}>
        <AppText kind="caption" color="onAccent">
          免起送价
        </AppText>
      </View>
    </View>
    {mode === 'delivery' && minOrderAmount > 0 && (
      <AppText kind="small" color="textSoft">
        <NumberText size="xs">{withDecimals(minOrderAmount, 0)}</NumberText>元起送
      </AppText>
    )}
  </View>
);

function Half({
  label,
  note,
  chosen,
  onPress,
}: {
  label: string;
  note?: string;
  chosen: boolean;
  onPress: () => void;
}) {
  const color = chosen ? 'accentText' : 'textSoft';
  return (
    <Touchable
      accessibilityRole="tab"
      aria-selected={chosen}
      visibleSize={HEIGHT}
      style={[styles.half, chosen && styles.chosen]}
      onPress={onPress}
    >
      <AppText strong={chosen} color={color}>
        {label}
      </AppText>
      {note && (
        <AppText kind="caption" color={color} numberOfLines={1} style={styles.note}>
          {note}
        </AppText>
      )}
    </Touchable>
  );
}

const HEIGHT = 36;

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingTop: space.m,
    paddingHorizontal: space.l,
  },
  track: {
    flex: 1,
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    padding: (MIN_TOUCH_SIZE - HEIGHT) / 2,
    borderRadius: radius.full,
    backgroundColor: colors.sunken,
  },
  half: {
    flex: 1,
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    borderRadius: radius.full,
  },
  chosen: { backgroundColor: colors.card, ...shadow.raised },
  note: { flexShrink: 1 },
  corner: {
    position: 'absolute',
    top: -space.s,
    right: -space.xs,
    paddingVertical: space.xxs,
    paddingHorizontal: 6,
    borderRadius: radius.s,
    borderBottomLeftRadius: 2,
    backgroundColor: colors.success,
  },
});
