/*
 * Turns the percentage and price texts from the form into one estimated amount and shows it on a
 * card, along with the calculation behind it. Both texts are parsed again on each render, so the
 * card keeps no state of its own.
 */
import { StyleSheet } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Amount } from '../../../components/figures/Amount';
import { radius, space } from '../../../components/tokens';
import { CyanCard } from '../../../domains/money/CyanCard';
import { formatYuan, parseAmount } from '../../../services/formats/money';
import { estimateDividend } from '../goodsItem';

/** Shows the estimated dividend for buyers while the merchant types the price. */
export function DividendPreview({ ratio, price }: { ratio: string; price: string }) {
  // An estimate that isn't above zero appears as a dash instead of an amount. The calculation line
  // depends on the texts, not on the estimate, so it also appears for a typed 0.
  const value = estimateDividend(parseAmount(ratio), parseAmount(price));
  return (
    <CyanCard style={styles.card}>
      <AppText color="onAccent">分红权</AppText>
      {value > 0 ? (
        <Amount value={value} size="l" color="onAccent" />
      ) : (
        <NumberText size="l" color="onAccent">
          -
        </NumberText>
      )}
      {ratio !== '' && price !== '' && (
        <AppText kind="small" color="onAccent">
          {`计算方式：${ratio}% × ${formatYuan(parseAmount(price))} × 5 = ${formatYuan(value)}`}
        </AppText>
      )}
      <AppText kind="caption" color="onAccent" style={styles.note}>
        分红仅作为参考，具体的分红奖励由地区的订单量和购物行为影响
      </AppText>
    </CyanCard>
  );
}

const styles = StyleSheet.create({
  card: { padding: space.l, borderRadius: radius.m },
  note: { marginTop: space.s },
});
