import { StyleSheet, View, type ViewProps } from 'react-native';

import { CornerDecoration } from '../../components/base/CornerDecoration';
import { colors, radius, space } from '../../components/tokens';

/** The ground of what matters most on a page of the business side. Words on it are `onInk` and `onInkSoft`. */
export const InkCard = ({ style, children, ...props }: ViewProps) => (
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
