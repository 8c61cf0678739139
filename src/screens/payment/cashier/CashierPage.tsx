/*
 * Lays out the cashier for a loaded shop and connects its hooks. The typed amount goes through
 * useBill, which yields a bill whose mode decides what can be paid and how. That bill goes on to
 * useCashier, which provides the payment actions, and to the buttons that call them. The page
 * itself holds no state of its own; it passes on what the hooks return, so the split, the buttons
 * and the payment all work from the same bill.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { AmountField } from '../../../components/controls/AmountField';
import { Button } from '../../../components/controls/Button';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { ReservedCouponsNotice } from '../../../domains/money/ReservedCouponsNotice';
import { runWhenIdle } from '../../../platform/view/runWhenIdle';
import { openResultPage } from '../../../services/payment/counterPayments';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { PaymentVerificationDialogs } from '../verification/PaymentVerificationDialogs';
import { MerchantCard } from './MerchantCard';
import { PayButtons } from './PayButtons';
import { PaymentSplit } from './PaymentSplit';
import { useBill } from './useBill';
import { useCashier } from './useCashier';
import type { CashierShop } from './useCashierShop';
import { useRecentWechatPayment } from './useRecentWechatPayment';

interface Props {
  share: string;
  /**
   * Left out when the page was opened without an amount.
   */
  presetAmount?: number;
  shop: CashierShop;
}

/**
 * The caller uses shop.userKey as the key, so a different user gets a new instance and never sees
 * the amount typed by the previous one.
 */
export function CashierPage({ share, presetAmount, shop }: Props) {
  // Both the search for a recent WeChat payment and the new payment use this payee, so they refer
  // to the same shop.
  const payee = { share, merchantId: shop.merchant.merchant_id };
  const recentWechatPayment = useRecentWechatPayment(payee, shop.earlierPayments);
  // Must run before useCashier, which needs the bill and the amount text.
  const billState = useBill(shop.takesCoupons, presetAmount);
  const { bill, isBalanceMissing, amountText, setAmountText, couponText, changeCoupons, handleUseAllCoupon } =
    billState;
  const cashier = useCashier({ payee, shop, bill, amountText });
  // In a browser, load the code of the result page now: the connection may be lost by the end of the payment.
  useEffect(() => runWhenIdle(() => void import('../OfflineCashierPayResult').catch(() => {})), []);

  // A blocked shop shows its reason and disables the payment buttons, but the amount can still be
  // edited. The amount field takes the focus only if it starts empty, so a text that is already
  // there doesn't bring up the keyboard. A missing balance is passed as null and not as zero, with
  // a link to load it again, so that the user doesn't take a failed request for an empty account.
  return (
    <Screen header={<ScreenHeader title="收银台" />}>
      <MerchantCard shop={shop} />
      {shop.blockedReason && (
        <View accessibilityRole="alert" style={[styles.banner, styles.blocked]}>
          <AppText color="danger">{shop.blockedReason}</AppText>
        </View>
      )}
      {recentWechatPayment && (
        <View style={[styles.banner, styles.waiting]}>
          <AppText kind="small">已在微信小程序完成付款？回到本页后将自动同步；若仍停留在收银台，请点下方按钮。</AppText>
          <Button
            size="medium"
            kind="ink"
            icon="refresh"
            label="同步付款结果"
            onPress={() => openResultPage(recentWechatPayment)}
          />
        </View>
      )}
      <ReservedCouponsNotice />
      <Card style={[styles.amount, shop.takesCoupons && styles.withBalance]}>
        <AmountField
          label="付款金额（元）"
          placeholder="最低 0.01"
          autoFocus={!amountText}
          value={amountText}
          onChangeText={setAmountText}
        />
        {shop.takesCoupons && (
          <View style={styles.balance}>
            <Icon name="xxiaofeiquan" size={20} />
            <AppText color="textSoft">可用消费券</AppText>
            <Amount value={isBalanceMissing ? null : bill.balance} style={styles.figure} />
            {isBalanceMissing && <TextLink label="重试" onPress={() => void refreshConsumerAccount()} />}
            {bill.couponCap > 0 && <TextLink label="全部使用" onPress={handleUseAllCoupon} />}
          </View>
        )}
      </Card>
      {bill.mode === 'combined' && <PaymentSplit bill={bill} text={couponText} onChangeText={changeCoupons} />}
      <PayButtons bill={bill} cashier={cashier} disabled={Boolean(shop.blockedReason)} />

      <PaymentVerificationDialogs verification={cashier.verification} shop={shop.name} />
    </Screen>
  );
}

/**
 * The balance row brings its own height and padding, so "withBalance" reduces the padding of the
 * card below it. The figure grows to fill the row, which pushes the links to the right edge, and
 * the row wraps if they don't fit.
 */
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
