import { StyleSheet, View, type ViewProps } from 'react-native';

import { CornerDecoration } from '../../components/base/CornerDecoration';
import { colors, radius, space } from '../../components/tokens';

/** A dark card for the most important data on a page. Use the text colours `onInk` and `onInkSoft` on it. */
export const DarkCard = ({ style, children, ...props }: ViewProps) => (
  <View style={[styles.card, style]} {...props}>
    <CornerDecoration size={230} overflow={{ right: 60, top: 30 }} color="ember" opacity={0.16} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    paddingVertical: space.l,
    paddingHorizontal: space.xl,
    borderRadius: radius.l,
    backgroundColor: colors.ink,
  },
});
