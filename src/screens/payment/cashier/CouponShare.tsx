/*
 * Lets the user decide how much of a combined payment comes from coupons and shows the remainder
 * that WeChat or Alipay has to cover. It keeps no state: each edit goes to the parent as text, and
 * the sums come back in the bill.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Figure } from '../../../components/base/Figure';
import { Input } from '../../../components/base/Input';
import { Money } from '../../../components/figures/Money';
import { withSums } from '../../../components/figures/withSums';
import { colors, figures, radius, space, TOUCH_SIZE } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { formatYuan, twoDecimals } from '../../../services/formats/money';
import type { Bill } from '../../../services/payment/bill';

interface Props {
  bill: Bill;
  /**
   * The text exactly as typed, kept apart from bill.coupons because unfinished input such as "12."
   * isn't a number to format yet.
   */
  text: string;
  onChangeText: (text: string) => void;
}

/** As many characters fit into the column; sums of more make it wider, so that nobody reads a smaller one. */
const ROOM = 8;

/** How much of the amount coupons pay; the rest follows by itself. */
export function CouponShare({ bill, text, onChangeText }: Props) {
  const { isTight } = useScreenSize();
  const row = [styles.row, isTight && styles.tight];
  // The longer of the two sums sets the width of both rows, so that their columns stay aligned. If
  // the typed text is the longer one, "12345.67" has 8 characters and keeps the width of 116,
  // while "123456.78" has 9 and widens both to 160.
  const longest = Math.max(text.length, twoDecimals(bill.rest).length);
  const value = [styles.value, longest > ROOM && styles.long];
  return (
    <View style={styles.card}>
      <AppText kind="small" strong color="warning">
        {withSums(`已使用消费券 ${formatYuan(bill.coupons)}，剩余 ${formatYuan(bill.rest)} 需组合支付`)}
      </AppText>
      <AppText kind="title" style={styles.title}>
        组合支付分配
      </AppText>
      <View style={row}>
        <AppText>消费券金额</AppText>
        <View style={[value, styles.field]}>
          <Figure size="xs">¥</Figure>
          <Input
            accessibilityLabel="消费券金额"
            inputMode="decimal"
            keyboardType="decimal-pad"
            maxLength={12}
            placeholder="0.00"
            style={styles.input}
            value={text}
            onChangeText={onChangeText}
          />
        </View>
      </View>
      <View style={row}>
        <AppText>聚合支付金额（自动）</AppText>
        <View style={value}>
          <Money value={bill.rest} />
        </View>
      </View>
      <AppText kind="caption" color="textFaint">
        默认已用满可用消费券（{formatYuan(bill.couponCap)} 以内），可自行修改金额
      </AppText>
    </View>
  );
}

/**
 * On a tight screen the rows wrap, so a label and its sum can take two lines. The maximum width
 * keeps the wide column from growing beyond its row.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.xs,
    paddingTop: space.m,
    paddingHorizontal: space.xl,
    paddingBottom: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.ticket,
  },
  title: { marginTop: space.s },
  row: { minHeight: TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  tight: { flexWrap: 'wrap' },
  value: { width: 116, paddingLeft: space.m },
  long: { width: 160, maxWidth: '100%' },
  field: {
    height: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    borderRadius: radius.m,
    backgroundColor: colors.card,
  },
  input: { ...figures.s, flex: 1, height: TOUCH_SIZE },
});
