import { StyleSheet, View } from 'react-native';

import { colors, radius, type Color } from '../tokens';
import { DashedLine } from './DashedLine';

interface Props {
  /** What the card lies on, seen through the notches. */
  ground?: Color;
  color?: Color;
}

/** Where a ticket would be torn: dashes from notch to notch. It reaches from edge to edge of a card without padding. */
export const TearLine = ({ ground = 'background', color = 'line' }: Props) => (
  <View style={styles.tear}>
    <DashedLine color={color} />
    <View style={[styles.notch, styles.left, { backgroundColor: colors[ground] }]} />
    <View style={[styles.notch, styles.right, { backgroundColor: colors[ground] }]} />
  </View>
);

const NOTCH = 20;

const styles = StyleSheet.create({
  tear: { height: NOTCH, justifyContent: 'center', paddingHorizontal: 16 },
  notch: { position: 'absolute', width: NOTCH, height: NOTCH, borderRadius: radius.full },
  left: { left: -NOTCH / 2 },
  right: { right: -NOTCH / 2 },
});
