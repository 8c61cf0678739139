import { StyleSheet, View, type ViewProps } from 'react-native';

import { Ornament } from '../../components/base/Ornament';
import { colors, radius, space } from '../../components/tokens';

/** The ground of what matters most on a page of the business side. Words on it are `onInk` and `onInkSoft`. */
export const InkCard = ({ style, children, ...props }: ViewProps) => (
  <View style={[styles.card, style]} {...props}>
    <Ornament size={230} beyond={{ right: 60, top: 30 }} color="ember" strength={0.16} />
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
