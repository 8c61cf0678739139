/*
 * Shows a captioned price beside a button, in a row that may wrap. Whatever isn't the caption or
 * the amount goes to Button unchanged, so the caller decides on its text, its press and whether it
 * is disabled.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { space } from '../../components/tokens';

interface Props extends Pick<React.ComponentProps<typeof Button>, 'label' | 'disabled' | 'onPress'> {
  /**
   * Small text that stands above the amount, including its own colon if one is wanted.
   */
  amountLabel: string;
  amount: number;
}

/** A footer with a price and a button, for pages that sell something. */
export const PriceBar = ({ amountLabel, amount, ...button }: Props) => (
  <View style={styles.bar}>
    <View style={styles.sum}>
      <AppText kind="small" color="textSoft">
        {amountLabel}
      </AppText>
      <Amount size="m" decimals="shortest" value={amount} />
    </View>
    <Button style={styles.button} {...button} />
  </View>
);

/**
 * The fixed minimum keeps the button from shrinking to the width of a short label.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'flex-end', gap: space.m },
  sum: { flexGrow: 1 },
  button: { minWidth: 140 },
});
