import { StyleSheet, View } from 'react-native';

import type { CouponClawbackDebtSummary } from '../../../api/account/coupons';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { colors, radius, space } from '../../../components/tokens';
import { formatYuan } from '../../../services/formats/money';

const MAX_SHOWN = 3;
/** Prevents a line break within a word. */
const WORD_JOINER = '\u2060';

const formatAmount = (value: unknown) => formatYuan(readNumber(value) ?? 0);

/**
 * After a refund, the server takes coupons back. If the user has already spent them, this card shows the amount that
 * will be deducted from the next coupons.
 */
export function CouponDebtCard({ debt }: { debt: CouponClawbackDebtSummary }) {
  if (!((readNumber(debt.remainingAmountTotal) ?? 0) > 0)) return null;
  return (
    <View style={styles.card}>
      <AppText kind="title">退款待扣说明</AppText>
      <AppText kind="small">
        当前待扣 <AmountText value={debt.remainingAmountTotal} />
        ，共 {readNumber(debt.openCount) ?? 0} 笔； 累计已自动抵{WORD_JOINER}扣{' '}
        <AmountText value={debt.recoveredAmountTotal} />。
      </AppText>
      {readRows(debt.list)
        .slice(0, MAX_SHOWN)
        .map(({ id, sourceOrderNo, remainingAmount }) => (
          <View key={id} style={styles.debt}>
            <AppText kind="small" color="textSoft" style={styles.order}>
              来源订单：{readText(sourceOrderNo) || '-'}
            </AppText>
            <AppText kind="small" strong color="danger">
              待扣 {formatAmount(remainingAmount)}
            </AppText>
          </View>
        ))}
    </View>
  );
}

const AmountText = ({ value }: { value: unknown }) => (
  <AppText kind="small" strong>
    {formatAmount(value)}
  </AppText>
);

const styles = StyleSheet.create({
  card: { gap: space.s, padding: space.l, borderRadius: radius.l, backgroundColor: colors.dangerSoft },
  // On narrow screens, the amount wraps to the next line.
  debt: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: space.m,
  },
  order: { flexGrow: 1 },
});
