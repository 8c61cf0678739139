/*
 * Draws two tabs side by side and, next to them, the minimum order price. The chosen mode belongs
 * to the parent: a press only calls `onSelect`, and the highlight moves when the parent passes the
 * new `mode` back. The minimum price shows only for delivery and only if it is above 0. The green
 * label at the corner lets presses through, so it doesn't block the pickup tab beneath it.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Touchable } from '../../components/base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, shadow, space } from '../../components/tokens';
import { formatDecimals } from '../../services/formats/money';

export type DeliveryMode = 'delivery' | 'pickup';

interface Props {
  mode: DeliveryMode;
  /**
   * Also called when the tab that is already chosen is pressed, so it must cope with receiving the
   * current mode again.
   */
  onSelect: (mode: DeliveryMode) => void;
  /** Distance to the shop in kilometres. */
  distance: number;
  /** Minimum price of an order that is delivered, in yuan. */
  minOrderAmount: number;
}

/** Lets the user choose between delivery and pickup. Pickup has no minimum price. */
export const DeliveryChoice = ({ mode, onSelect, distance, minOrderAmount }: Props) => (
  <View style={styles.line}>
    <View accessibilityRole="tablist" style={styles.track}>
      <ModeTab label="外送" chosen={mode === 'delivery'} onPress={() => onSelect('delivery')} />
      <ModeTab label="自取" note={`距您 ${distance}km`} chosen={mode === 'pickup'} onPress={() => onSelect('pickup')} />
      <View pointerEvents="none" style={styles.corner}>
        <AppText kind="caption" color="onAccent">
          免起送价
        </AppText>
      </View>
    </View>
    {mode === 'delivery' && minOrderAmount > 0 && (
      <AppText kind="small" color="textSoft">
        <NumberText size="xs">{formatDecimals(minOrderAmount, 0)}</NumberText>元起送
      </AppText>
    )}
  </View>
);

/**
 * One half of the track. Both tabs have `flex: 1`, so they stay equally wide although only the
 * pickup tab has a note.
 */
function ModeTab({
  label,
  note,
  chosen,
  onPress,
}: {
  label: string;
  /**
   * Stands after the label on the same line. If space runs out, the note shrinks and is cut off,
   * while the label keeps its width.
   */
  note?: string;
  chosen: boolean;
  onPress: () => void;
}) {
  const color = chosen ? 'accentText' : 'textSoft';
  return (
    <Touchable
      accessibilityRole="tab"
      aria-selected={chosen}
      visibleSize={TAB_HEIGHT}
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

/**
 * The track is `MIN_TOUCH_SIZE` high and splits what the tab leaves into equal padding: a track of
 * 44, for example, would give (44 - 36) / 2 = 4 on each side. This height must therefore not
 * exceed `MIN_TOUCH_SIZE`, or the padding turns negative.
 */
const TAB_HEIGHT = 36;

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
    padding: (MIN_TOUCH_SIZE - TAB_HEIGHT) / 2,
    borderRadius: radius.full,
    backgroundColor: colors.sunken,
  },
  half: {
    flex: 1,
    height: TAB_HEIGHT,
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
