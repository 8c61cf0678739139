import { StyleSheet, View } from 'react-native';

import { colors, radius, type Color } from '../tokens';
import { DashedLine } from './DashedLine';

/** A dashed line with a round notch at each end, as on a ticket that can be torn. It needs a card without padding. */
export const TicketDivider = ({ color = 'line' }: { color?: Color }) => (
  <View style={styles.tear}>
    <DashedLine color={color} />
    <View style={[styles.notch, styles.left]} />
    <View style={[styles.notch, styles.right]} />
  </View>
);

const NOTCH = 20;

const styles = StyleSheet.create({
  tear: { height: NOTCH, justifyContent: 'center', paddingHorizontal: 16 },
  notch: {
    position: 'absolute',
    width: NOTCH,
    height: NOTCH,
    borderRadius: radius.full,
    backgroundColor: colors.background,
  },
  left: { left: -NOTCH / 2 },
  right: { right: -NOTCH / 2 },
});
