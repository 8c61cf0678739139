import { useEffect, useRef } from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { AmountField } from '../../../components/controls/AmountField';
import { Button } from '../../../components/controls/Button';
import { TextLink } from '../../../components/controls/TextLink';
import { Money } from '../../../components/figures/Money';
import { Icon } from '../../../components/icons/Icon';
import { PaymentSheet } from '../../../components/layers/PaymentSheet';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { SpokenNote } from '../../../components/page/SpokenNote';
import { colors, radius, space } from '../../../components/tokens';
import { HeldCoupons } from '../../../domains/money/HeldCoupons';
import { formatYuan } from '../../../services/formats/money';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { CouponShare } from './CouponShare';
import { MerchantCard } from './MerchantCard';
import { PayButtons } from './PayButtons';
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
  const { bill, isBalanceMissing, amountText, couponText, changeCoupons, handleUseAllCoupon } = billState;
  const cashier = useCashier(share, counter, billState);
  const { wechat, proving } = cashier;

  const page = useRef<ScrollView>(null);
  useEffect(() => {
    // Whoever comes back from WeChat sees how to go on, not the buttons that pay once more.
    if (wechat.waiting) page.current?.scrollTo({ y: 0 });
  }, [wechat.waiting]);

  return (
    <Screen page={page} header={<ScreenHeader title="收银台" />}>
      <MerchantCard counter={counter} />
      {counter.blocked && (
        <View accessibilityRole="alert" style={[styles.banner, styles.blocked]}>
          <AppText color="danger">{counter.blocked}</AppText>
        </View>
      )}
      {wechat.waiting && (
        <View style={[styles.banner, styles.waiting]}>
          <AppText kind="small">已在微信小程序完成付款？回到本页后将自动同步；若仍停留在收银台，请点下方按钮。</AppText>
          <Button size="medium" kind="ink" icon="refresh" label="同步付款结果" onPress={() => void wechat.sync()} />
          {wechat.note && <SpokenNote color="textSoft">{wechat.note}</SpokenNote>}
        </View>
      )}
      <HeldCoupons />
      <Card style={[styles.amount, counter.takesCoupons && styles.withBalance]}>
        <AmountField
          label="付款金额（元）"
          placeholder="最低 0.01"
          autoFocus={!amountText}
          value={amountText}
          onChangeText={cashier.typeAmount}
        />
        {counter.takesCoupons && (
          <View style={styles.balance}>
            <Icon name="xxiaofeiquan" size={20} />
            <AppText color="textSoft">可用消费券</AppText>
            <Money value={isBalanceMissing ? null : bill.balance} style={styles.figure} />
            {isBalanceMissing && <TextLink label="重试" onPress={() => void refreshConsumerAccount()} />}
            {bill.couponCap > 0 && <TextLink label="全部使用" onPress={handleUseAllCoupon} />}
          </View>
        )}
      </Card>
      {bill.mode === 'combined' && <CouponShare bill={bill} text={couponText} onChangeText={changeCoupons} />}
      <PayButtons bill={bill} cashier={cashier} disabled={Boolean(counter.blocked)} />

      <PaymentSheet
        visible={proving?.proof === 'password'}
        purpose={proving ? purposeOf(proving, counter.name) : ''}
        amount={proving?.payment.amount}
        onFilled={cashier.checkPassword}
        onClose={cashier.cancelProof}
      >
        <TextLink label="还未设置支付密码？去设置" onPress={cashier.setUpPaymentPassword} />
      </PaymentSheet>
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
  amount: { padding: space.xl },
  withBalance: { paddingBottom: space.s },
  balance: {
    minHeight: 52,
    paddingVertical: space.s,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.s,
  },
  figure: { flexGrow: 1 },
});
