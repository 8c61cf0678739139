import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { AmountField } from '../../../components/controls/AmountField';
import { Button } from '../../../components/controls/Button';
import { TextLink } from '../../../components/controls/TextLink';
import { Money } from '../../../components/figures/Money';
import { Icon } from '../../../components/icons/Icon';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { HeldCoupons } from '../../../domains/money/HeldCoupons';
import { openPage } from '../../../services/payment/counterPayments';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { PaymentProof } from '../proof/PaymentProof';
import { CouponShare } from './CouponShare';
import { MerchantCard } from './MerchantCard';
import { PayButtons } from './PayButtons';
import { useBill } from './useBill';
import { useCashier } from './useCashier';
import { useOpenPayments } from './useOpenPayments';
import type { Counter } from './usePayMerchant';

interface Props {
  share: string;
  presetAmount?: number;
  counter: Counter;
}

export function CashierPage({ share, presetAmount, counter }: Props) {
  const payee = { share, merchantId: counter.merchant.merchant_id };
  const { open, readOpen, inWechat } = useOpenPayments(payee, counter.open);
  const billState = useBill(counter.takesCoupons, open, presetAmount);
  const { bill, isBalanceMissing, amountText, setAmountText, couponText, changeCoupons, handleUseAllCoupon } =
    billState;
  const cashier = useCashier({ payee, counter, bill, amountText, onTried: readOpen });

  return (
    <Screen header={<ScreenHeader title="收银台" />}>
      <MerchantCard counter={counter} />
      {counter.blocked && (
        <View accessibilityRole="alert" style={[styles.banner, styles.blocked]}>
          <AppText color="danger">{counter.blocked}</AppText>
        </View>
      )}
      {inWechat && (
        <View style={[styles.banner, styles.waiting]}>
          <AppText kind="small">已在微信小程序完成付款？回到本页后将自动同步；若仍停留在收银台，请点下方按钮。</AppText>
          <Button size="medium" kind="ink" icon="refresh" label="同步付款结果" onPress={() => openPage(inWechat)} />
        </View>
      )}
      <HeldCoupons />
      <Card style={[styles.amount, counter.takesCoupons && styles.withBalance]}>
        <AmountField
          label="付款金额（元）"
          placeholder="最低 0.01"
          autoFocus={!amountText}
          value={amountText}
          onChangeText={setAmountText}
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

      <PaymentProof proof={cashier.proof} shop={counter.name} />
    </Screen>
  );
}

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
