import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { AmountField } from '../../../components/controls/AmountField';
import { Button } from '../../../components/controls/Button';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { useInFront } from '../../../services/navigation/useInFront';
import { formatYuan } from '../../../services/payment/money';
import { useAuth } from '../../../services/session/AuthContext';
import { CouponShare } from './CouponShare';
import { MerchantCard } from './MerchantCard';
import { PayButtons } from './PayButtons';
import { PaymentPasswordDialog } from './PaymentPasswordDialog';
import { PaymentSmsDialog } from './PaymentSmsDialog';
import { useBill } from './useBill';
import { useCashier, type Proving } from './useCashier';
import type { Counter } from './usePayMerchant';

interface Props {
  share: string;
  presetAmount?: number;
  counter: Counter;
}

export function CashierPage({ share, presetAmount, counter }: Props) {
  const billState = useBill(counter.takesCoupons, presetAmount);
  const { bill, amountText, setAmountText, couponText, changeCoupons, handleUseAllCoupon } = billState;
  const cashier = useCashier(share, counter, billState);
  const { wechat } = cashier;
  const { isLoggedIn } = useAuth();
  const focused = useInFront();
  // A session that ends leads to the sign-in, which no dialog of this page may cover.
  const proving = isLoggedIn && focused ? cashier.proving : undefined;

  return (
    <Screen header={<ScreenHeader title="收银台" />}>
      <MerchantCard counter={counter} />
      {counter.blocked && (
        <View accessibilityRole="alert" style={[styles.banner, styles.blocked]}>
          <AppText color="danger">{counter.blocked}</AppText>
        </View>
      )}
      {wechat.waiting && (
        <View style={[styles.banner, styles.waiting]}>
          <AppText kind="small">已在微信小程序完成付款？回到本页后将自动同步；若仍停留在收银台，请点下方按钮。</AppText>
          <Button size="medium" kind="ink" icon="refresh" label="同步付款结果" onPress={wechat.sync} />
        </View>
      )}
      <Card style={styles.amount}>
        <AmountField
          label="付款金额（元）"
          placeholder="最低 0.01"
          autoFocus={!amountText}
          value={amountText}
          onChangeText={setAmountText}
        />
        {counter.takesCoupons && (
          <View style={styles.balance}>
            <AppText color="textSoft">可用消费券</AppText>
            <AppText strong style={styles.figure}>
              {formatYuan(bill.balance)}
            </AppText>
            {bill.couponCap > 0 && <Button size="small" kind="outline" label="全部使用" onPress={handleUseAllCoupon} />}
          </View>
        )}
      </Card>
      {bill.mode === 'combined' && (
        <>
          <AppText kind="small" color="textSoft">
            已使用消费券 {formatYuan(bill.coupons)}，剩余 {formatYuan(bill.rest)} 需组合支付
          </AppText>
          <CouponShare bill={bill} text={couponText} onChangeText={changeCoupons} />
        </>
      )}
      <PayButtons bill={bill} cashier={cashier} disabled={Boolean(counter.blocked)} />

      {proving?.proof === 'password' && (
        <PaymentPasswordDialog
          purpose={purposeOf(proving, counter.name)}
          onRight={() => cashier.acceptPassword(proving)}
          onMissing={() => void cashier.missPassword(proving)}
          onSetUp={cashier.setUpPaymentPassword}
          onClose={cashier.cancelProof}
        />
      )}
      {proving?.proof === 'sms' && (
        <PaymentSmsDialog
          countdown={cashier.smsCountdown}
          onPay={(code) => cashier.payWithSms(proving, code)}
          onClose={cashier.cancelProof}
        />
      )}
    </Screen>
  );
}

const purposeOf = ({ payment: { kind, amount } }: Proving, name: string) =>
  kind === 'combined'
    ? `组合支付 ${formatYuan(amount)}（含消费券），请输入支付密码以继续`
    : `向「${name}」支付 ${formatYuan(amount)}`;

const styles = StyleSheet.create({
  banner: { gap: space.m, padding: space.l, borderRadius: radius.l },
  blocked: { backgroundColor: colors.dangerSoft },
  waiting: { backgroundColor: colors.successSoft },
  amount: { gap: space.m },
  balance: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.s },
  figure: { flex: 1 },
});
