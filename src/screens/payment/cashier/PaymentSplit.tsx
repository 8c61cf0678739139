import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Input } from '../../../components/base/Input';
import { NumberText } from '../../../components/base/NumberText';
import { Amount } from '../../../components/figures/Amount';
import { styleAmountsInText } from '../../../components/figures/styleAmountsInText';
import { colors, MIN_TOUCH_SIZE, numberTypography, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { formatTwoDecimals, formatYuan } from '../../../services/formats/money';
import type { Bill } from '../../../services/payment/bill';

interface Props {
  bill: Bill;
  text: string;
  onChangeText: (text: string) => void;
}

/**
 * A longer amount gets a wider column. In the narrow one its last digits would be cut off, and the user would read a
 * smaller amount.
 */
const MAX_NARROW_LENGTH = 8;

/** Lets the user choose how much of the amount coupons pay. WeChat or Alipay pays the rest. */
export function PaymentSplit({ bill, text, onChangeText }: Props) {
  const { isVeryNarrow } = useScreenSize();
  const row = [styles.row, isVeryNarrow && styles.tight];
  const longest = Math.max(text.length, formatTwoDecimals(bill.rest).length);
  const value = [styles.value, longest > MAX_NARROW_LENGTH && styles.long];
  return (
    <View style={styles.card}>
      <AppText kind="small" strong color="warning">
        {styleAmountsInText(`已使用消费券 ${formatYuan(bill.coupons)}，剩余 ${formatYuan(bill.rest)} 需组合支付`)}
      </AppText>
      <AppText kind="title" style={styles.title}>
        组合支付分配
      </AppText>
      <View style={row}>
        <AppText>消费券金额</AppText>
        <View style={[value, styles.field]}>
          <NumberText size="xs">¥</NumberText>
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
          <Amount value={bill.rest} />
        </View>
      </View>
      <AppText kind="caption" color="textFaint">
        默认已用满可用消费券（{formatYuan(bill.couponCap)} 以内），可自行修改金额
      </AppText>
    </View>
  );
}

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
  row: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  tight: { flexWrap: 'wrap' },
  // The margin keeps the amount at the right if it wraps to a line of its own.
  value: { width: 116, marginLeft: 'auto', paddingLeft: space.m },
  long: { width: 160, maxWidth: '100%' },
  field: {
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    borderRadius: radius.m,
    backgroundColor: colors.card,
  },
  input: { ...numberTypography.s, flex: 1, height: MIN_TOUCH_SIZE },
});
