/*
 * Renders a card about refunds still to be deducted, with the totals in a sentence and the first
 * few source orders below. The values arrive unchecked, so they pass through the `read…` helpers
 * before use.
 */
import { StyleSheet, View } from 'react-native';

import type { CouponClawbackDebtSummary } from '../../../api/account/coupons';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { colors, radius, space } from '../../../components/tokens';
import { formatYuan } from '../../../services/formats/money';

/**
 * Limits the rows, not the sentence: with five debts, three rows appear while the count still
 * comes from `openCount`.
 */
const MOST_SHOWN = 3;

/**
 * An amount that can't be read is formatted as 0.
 */
const yuan = (value: unknown) => formatYuan(readNumber(value) ?? 0);

/** What refunds should have taken back and could not: the next coupons that come in pay for it. */
export function DebtCard({ debt }: { debt: CouponClawbackDebtSummary }) {
  // Written as a negation so that a missing, zero or negative total, and even NaN, hides the card.
  if (!((readNumber(debt.remainingAmountTotal) ?? 0) > 0)) return null;
  return (
    <View style={styles.card}>
      <AppText kind="title">退款待扣说明</AppText>
      <AppText kind="small">
        当前待扣 <Sum value={debt.remainingAmountTotal} />
        ，共 {readNumber(debt.openCount) ?? 0} 笔； 累计已自动抵扣 <Sum value={debt.recoveredAmountTotal} />。
      </AppText>
      {readRows(debt.list)
        .slice(0, MOST_SHOWN)
        .map(({ id, sourceOrderNo, remainingAmount }) => (
          <View key={id} style={styles.debt}>
            <AppText kind="small" color="textSoft" style={styles.order}>
              来源订单：{readText(sourceOrderNo) || '-'}
            </AppText>
            <AppText kind="small" strong color="danger">
              待扣 {yuan(remainingAmount)}
            </AppText>
          </View>
        ))}
    </View>
  );
}

/**
 * Repeats the small kind of the surrounding text and adds just the weight, so the amount fits into
 * the sentence.
 */
const Sum = ({ value }: { value: unknown }) => (
  <AppText kind="small" strong>
    {yuan(value)}
  </AppText>
);

const styles = StyleSheet.create({
  card: { gap: space.s, padding: space.l, borderRadius: radius.l, backgroundColor: colors.dangerSoft },
  // On a narrow screen the sum takes a line of its own.
  debt: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: space.m,
  },
  order: { flexGrow: 1 },
});
