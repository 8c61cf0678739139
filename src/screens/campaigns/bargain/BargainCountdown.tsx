/*
 * Draws a raised plate with a large countdown to a time in milliseconds, and on very narrow
 * screens leaves out the icon and changes the side padding to make room for the digits.
 */
import { StyleSheet, View } from 'react-native';

import { Countdown } from '../../../components/figures/Countdown';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, shadow, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

/** Shows how much time is left for friends to lower the price. */
export function BargainCountdown({ end }: { end: number }) {
  const { isVeryNarrow } = useScreenSize();
  return (
    <View style={[styles.plate, isVeryNarrow && styles.tight]}>
      {!isVeryNarrow && <Icon name="xrili" />}
      <Countdown large endMs={end} endedText="00:00:00" />
    </View>
  );
}

/**
 * In the style list tight follows plate, so its padding wins. The fixed height keeps the plate
 * equally tall with and without the icon.
 */
const styles = StyleSheet.create({
  plate: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  tight: { paddingHorizontal: space.s },
});
