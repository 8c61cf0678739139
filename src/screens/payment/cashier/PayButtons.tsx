import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { space } from '../../../components/tokens';
import type { Bill } from '../../../services/payment/bill';
import { formatYuan } from '../../../services/payment/money';
import type { Cashier } from './useCashier';

interface Props {
  bill: Bill;
  cashier: Cashier;
  disabled: boolean;
}

/** The ways to pay the bill, each with what it takes from where. */
export function PayButtons({ bill, cashier, disabled }: Props) {
  const { busy, handlePayFullCoupon, handlePayCombo } = cashier;
  const off = disabled || busy !== undefined;
  const channels = <ChannelButtons bill={bill} cashier={cashier} disabled={off} />;

  switch (bill.mode) {
    case 'channel':
      return <Group label="请确认金额后，使用微信或支付宝完成付款">{channels}</Group>;
    case 'noCoupons':
      return (
        <View style={styles.group}>
          <Button disabled label="使用消费券付款" />
          <Group label="使用微信或支付宝支付">{channels}</Group>
        </View>
      );
    case 'coupons':
      return (
        <View style={styles.group}>
          <Button
            label={busy === 'coupon' ? '处理中...' : `使用消费券付款 ${formatYuan(bill.amount)}`}
            busy={busy === 'coupon'}
            disabled={off}
            onPress={() => void handlePayFullCoupon()}
          />
          <Group label="或直接使用微信/支付宝付款">{channels}</Group>
        </View>
      );
    case 'combined': {
      const coupons = `消费券 ${formatYuan(bill.coupons)}`;
      const rest = formatYuan(bill.rest);
      return (
        <View style={styles.group}>
          <Button
            label={`${coupons} + 微信支付 ${rest}`}
            icon="xweixin"
            busy={busy === 'combined wechat'}
            disabled={off}
            onPress={() => void handlePayCombo('wechat')}
          />
          <Button
            label={`${coupons} + 支付宝支付 ${rest}`}
            icon="alipay"
            busy={busy === 'combined alipay'}
            disabled={off}
            onPress={() => void handlePayCombo('alipay')}
          />
          <Group label="或直接微信/支付宝全额支付（不消耗消费券）">
            <ChannelButtons whole bill={bill} cashier={cashier} disabled={off} />
          </Group>
        </View>
      );
    }
    case 'empty':
      return null;
  }
}

/** WeChat and Alipay for the whole amount; `whole` says so, where coupons could pay a part. */
function ChannelButtons({ bill, cashier, disabled, whole }: Props & { whole?: boolean }) {
  // The larger ones lead where coupons can't.
  const size = bill.mode === 'coupons' || bill.mode === 'combined' ? 'medium' : 'large';
  const amount = bill.amount > 0 ? formatYuan(bill.amount) : '¥—';
  const way = whole ? '全额支付' : '支付';
  return (
    <>
      <Button
        kind="outline"
        size={size}
        icon="xweixin"
        iconColor="wechat"
        label={`微信${way} ${amount}`}
        busy={cashier.busy === 'wechat'}
        disabled={disabled}
        onPress={() => void cashier.handlePayByChannel('wechat')}
      />
      <Button
        kind="outline"
        size={size}
        icon="alipay"
        iconColor="alipay"
        label={`支付宝${way} ${amount}`}
        busy={cashier.busy === 'alipay'}
        disabled={disabled}
        onPress={() => void cashier.handlePayByChannel('alipay')}
      />
    </>
  );
}

function Group({ label, children }: { label: string; children: React.ReactNode }) {
  return (
    <View style={styles.group}>
      <AppText kind="small" color="textSoft" center>
        {label}
      </AppText>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ group: { gap: space.m } });
