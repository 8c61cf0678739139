import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { TextField } from '../../../components/controls/TextField';
import { space } from '../../../components/tokens';
import type { Bill } from '../../../services/payment/bill';
import { formatYuan } from '../../../services/payment/money';

interface Props {
  bill: Bill;
  text: string;
  onChangeText: (text: string) => void;
}

/** How much of the amount coupons pay; the rest follows by itself. */
export function CouponShare({ bill, text, onChangeText }: Props) {
  return (
    <Card style={styles.card}>
      <AppText strong>组合支付分配</AppText>
      <View style={styles.row}>
        <AppText color="textSoft">消费券金额</AppText>
        <View style={styles.field}>
          <AppText>¥</AppText>
          <TextField
            accessibilityLabel="消费券金额"
            inputMode="decimal"
            keyboardType="decimal-pad"
            maxLength={12}
            placeholder="0.00"
            value={text}
            onChangeText={onChangeText}
          />
        </View>
      </View>
      <View style={styles.row}>
        <AppText color="textSoft">聚合支付金额（自动）</AppText>
        <AppText strong>{formatYuan(bill.rest)}</AppText>
      </View>
      <AppText kind="small" color="textFaint">
        默认已用满可用消费券（{formatYuan(bill.couponCap)} 以内），可自行修改金额
      </AppText>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.s },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  field: { width: 150, flexDirection: 'row', alignItems: 'center', gap: space.s },
});
