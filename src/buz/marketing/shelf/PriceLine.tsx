/*
 * Puts the current price and the former one on a common baseline; Boolean() turns a missing or
 * zero former price into false, since a bare 0 must not be rendered inside a View.
 */
import { StyleSheet, View } from 'react-native';

import { Money } from '../../../components/figures/Money';
import { space } from '../../../components/tokens';

/** What goods cost, and what they cost before. */
export const PriceLine = ({ price, originalPrice }: { price: number; originalPrice?: number }) => (
  <View style={styles.line}>
    <Money color="accentText" value={price} />
    {Boolean(originalPrice) && <Money former size="xs" color="textFaint" value={originalPrice} />}
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.xs },
});
