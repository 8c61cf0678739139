/*
 * Shows the outcome of a payment at a shop and offers the next steps that suit it. `usePayOutcome`
 * supplies the outcome and the actions, and the screen derives from them which texts, buttons and
 * exits apply. Until an outcome is known it shows a loading state, except for a coupon payment
 * with a stored attempt, which can be sent again at once through the password dialogs. The ways
 * out differ on purpose: a paid bill must not lead back to its own cashier, while an unpaid one
 * may.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { FadeIn } from '../../components/base/FadeIn';
import { Gradient } from '../../components/base/Gradient';
import { Button } from '../../components/controls/Button';
import { TextLink } from '../../components/controls/TextLink';
import { Illustration } from '../../components/drawings/Illustration';
import { Amount } from '../../components/figures/Amount';
import { styleAmountsInText } from '../../components/figures/styleAmountsInText';
import { Icon } from '../../components/icons/Icon';
import { AnnouncedText } from '../../components/page/AnnouncedText';
import { ColouredHeader } from '../../components/page/ColouredHeader';
import { LoadingState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { colors, radius, space } from '../../components/tokens';
import { useLatestResult } from '../../hooks/useLatestResult';
import { formatDateTimeWithSeconds } from '../../services/formats/displayDate';
import { formatTimeWithDateUnlessToday } from '../../services/formats/formatTime';
import { formatYuan } from '../../services/formats/money';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { loadOrderDetailsIfPossible } from '../../services/payment/loadPaymentStatus';
import type { PayOutcome } from '../../services/payment/pollOfflinePay';
import { DEFAULT_SHOP_NAME, type UnconfirmedPayment } from '../../services/payment/unconfirmedPayments';
import { usePayOutcome } from './usePayOutcome';
import { PaymentVerificationDialogs } from './verification/PaymentVerificationDialogs';
import { usePaymentVerification } from './verification/usePaymentVerification';

/**
 * Has a text for each possible outcome, so a new `PayOutcome` won't compile until it gets one
 * here.
 */
const TEXTS: Record<PayOutcome, { title: string; text: string }> = {
  success: { title: '支付成功', text: '感谢您的付款' },
  closed: { title: '订单已关闭', text: '该订单未支付成功或已关闭，如需付款请返回收银台重新发起' },
  refunded: { title: '订单已退款', text: '该订单已付款，商家已退款，款项原路退回' },
  timeout: { title: '支付结果确认中', text: '系统暂未收到支付成功通知，请稍后在订单中查看；若未扣款可重新支付' },
};

/** Shown if the user was about to make another payment: they must not take this one for it. */
const EARLIER_PAID = { title: '上一笔付款已成功', text: '如果要付另一笔，请返回收银台' };

/** Shows how a payment at a shop ended, or polls the server until the outcome is known. */
export function OfflineCashierPayResult() {
  const params = useParams('OfflineCashierPayResult');
  const { merchantName, payMode, amount, attempt, isEarlier } = params;
  const navigation = useAppNavigation();
  // Passes the function itself and not its result, so that the hook can ask about the focus at a
  // later moment.
  const verification = usePaymentVerification(navigation.isFocused);
  const payment = usePayOutcome(params);
  // `outcome` stays unset while nothing is known. `busy` belongs to the retry button and also
  // blocks the cancel link, while `isChecking` belongs only to 重新查询.
  const {
    outcome,
    orderNo,
    isSlow,
    hasCancelled,
    busy,
    isChecking,
    message,
    markResultRead,
    checkAgain,
    cancel,
    sendAgain,
  } = payment;
  const usesOnlyCoupons = payMode === 'coupon_only';
  const paid = outcome === 'success';
  // An unset outcome borrows the text of `timeout`. That title becomes visible only with
  // `lostPayment`, since the loading state is shown otherwise.
  const { title, text } = paid && isEarlier ? EARLIER_PAID : TEXTS[outcome ?? 'timeout'];
  // The time is looked up only for a paid order with a number. Until it arrives, the line below
  // holds a non-breaking space, so that the facts don't jump.
  const paidAt = useLatestResult(
    paid && orderNo ? { orderNo, begunAt: attempt?.begunAt } : undefined,
    async (known) => {
      const { createdAt } = await loadOrderDetailsIfPossible(known.orderNo);
      // Falls back to the start of the attempt, which is in milliseconds, if the order has no
      // creation time. Without either, the result is undefined and the line stays blank.
      return createdAt ?? (known.begunAt && new Date(known.begunAt).toISOString());
    },
  );

  // Both exits mark the result as read before they navigate. This one returns to the home tab,
  // whatever screens lie in between.
  const returnHome = () => {
    markResultRead();
    navigation.popTo('MainTabs', { screen: 'Home' });
  };
  /**
   * Goes back, and skips the cashier that started this payment: the user could pay the same bill again there. With
   * `isEarlier`, the cashier below is for another payment, so it stays.
   */
  const leaveResult = () => {
    markResultRead();
    // Must run before `goBack`. With the cashier removed from the stack, going back lands on the
    // screen beneath it.
    if (!isEarlier) navigation.removeBelow('PayWithCoupon');
    navigation.goBack();
  };

  /**
   * Set if the payment used only coupons and its outcome is unknown, for example because the response was lost. The
   * user can then send the payment again after entering the payment password.
   */
  const lostPayment = usesOnlyCoupons && (!outcome || outcome === 'timeout') ? attempt : undefined;
  // As an effect event, this calls the latest `cancel` without being a dependency. The effect
  // therefore runs when `lostPayment` changes and not on each render.
  const cancelVerification = useEffectEvent(verification.cancel);
  useEffect(() => {
    // Close the password sheet as soon as the outcome is known: it would cover the outcome.
    if (!lostPayment) cancelVerification();
  }, [lostPayment]);
  // Needs an attempt that can be cancelled, and isn't offered for coupons, which have the retry
  // instead. It appears after a `timeout`, or during the loading state once `isSlow` is set.
  const cancelLink = attempt && !usesOnlyCoupons && (
    <TextLink label="没有付款？取消支付" color={busy ? 'textFaint' : 'accentText'} disabled={busy} onPress={cancel} />
  );
  const isOver = outcome === 'closed' || outcome === 'refunded';
  // Paying again needs a stored attempt that isn't paid and has been settled, cancelled or lost.
  // For example, a `timeout` of a payment that isn't coupon-only gets no cashier button until the
  // user has cancelled it, as the money may still have been taken.
  const mayPayAgain = attempt && !paid && (lostPayment || hasCancelled || isOver);
  // A paid result offers the cashier only with `isEarlier`, when that cashier is for another bill.
  // It leaves through `leaveResult`, which marks the result as read. An unpaid one just goes back.
  const cashierButton = (mayPayAgain || (paid && isEarlier)) && (
    <Button label="返回收银台" kind="outline" size="medium" onPress={paid ? leaveResult : navigation.goBack} />
  );

  // The step back is replaced only after a successful payment, so that it skips the used cashier.
  // The home button stays disabled while the outcome is open, unless the payment is lost or slow.
  // `FadeIn` has the outcome as its key, so the drawing is mounted and animated anew when the
  // outcome changes.
  return (
    <Screen
      background="card"
      stepBack={paid ? leaveResult : undefined}
      header={
        <ColouredHeader background={colors.accent} title="支付结果" onBack={isEarlier ? leaveResult : returnHome} />
      }
      footer={<Button label="返回首页" disabled={!outcome && !lostPayment && !isSlow} onPress={returnHome} />}
    >
      {paid && <Gradient name="success" style={styles.light} />}
      {outcome || lostPayment ? (
        <View style={styles.outcome}>
          <View style={styles.drawing}>
            <FadeIn key={outcome} slideDistance={24} durationMs={600}>
              <Illustration name={paid ? 'rising' : 'puzzled'} width={248} />
            </FadeIn>
          </View>
          <View style={styles.title}>
            {paid ? (
              <View style={styles.tick}>
                <Icon name="check" size={16} color="card" strokeWidth={3} />
              </View>
            ) : (
              <Icon name="xbangzhuzhongxin" size={24} color="textFaint" />
            )}
            <AppText kind="heading" accessibilityRole="header" style={styles.heading}>
              {title}
            </AppText>
          </View>
          {/* Show the large amount only once it was paid: shop staff who see it take it as paid. */}
          {paid && amount !== undefined && <Amount size="l" value={amount} style={styles.amount} />}
          {lostPayment && message && <AnnouncedText color="danger">{message}</AnnouncedText>}
          <AppText color="textSoft" center>
            {lostPayment
              ? styleAmountsInText(lostPaymentText(lostPayment))
              : paid && usesOnlyCoupons && !isEarlier
                ? '消费券已扣款成功'
                : text}
          </AppText>
          {lostPayment && (
            <Button
              label="重试这笔付款"
              kind="ink"
              size="medium"
              busy={busy}
              style={styles.again}
              onPress={() => void verification.verifyAndPay(lostPayment.info.payment, sendAgain)}
            />
          )}
          <View style={styles.ways}>
            {(lostPayment || outcome === 'timeout') && (
              <Button label="重新查询" kind="outline" size="medium" busy={isChecking} onPress={checkAgain} />
            )}
            {cashierButton}
          </View>
          {outcome === 'timeout' && cancelLink}
        </View>
      ) : (
        <View style={styles.outcome}>
          <LoadingState label="正在确认支付结果，请稍候…" />
          <View style={styles.cancel}>{isSlow && cancelLink}</View>
          {cashierButton}
        </View>
      )}
      {(merchantName || orderNo) && (
        <View style={styles.facts}>
          {merchantName && (
            <AppText kind="title" center>
              商家：{merchantName}
            </AppText>
          )}
          {(paid || !(outcome || lostPayment)) && (
            <AppText kind="lead">{paid && paidAt.data ? formatDateTimeWithSeconds(paidAt.data) : '\u00a0'}</AppText>
          )}
          {Boolean(orderNo) && (
            <AppText selectable kind="small" color="textSoft" center>
              订单号：{orderNo}
            </AppText>
          )}
        </View>
      )}
      <View style={styles.advert}>
        <AppText kind="small" color="textSoft">
          广告位
        </AppText>
        <AppText kind="caption" color="textFaint">
          此处预留给后续投放
        </AppText>
      </View>
      <PaymentVerificationDialogs verification={verification} shop={merchantName ?? DEFAULT_SHOP_NAME} />
    </Screen>
  );
}

/**
 * `begunAt` is in milliseconds and the formatter takes seconds, hence the division: 1,500,000
 * becomes 1,500. The amount comes from the stored payment and not from the route, so it is the one
 * that a retry sends.
 */
const lostPaymentText = ({ begunAt, info: { payment } }: UnconfirmedPayment) =>
  `${formatTimeWithDateUnlessToday(begunAt / 1000)} 支付的 ${formatYuan(payment.amount)} 还没有结果，可能已经付款成功。重试不会重复扣款。`;

/**
 * `light` is positioned absolutely, so it takes no space in the layout. It is rendered first, so
 * the outcome is drawn on top of it.
 */
const styles = StyleSheet.create({
  light: { position: 'absolute', top: 0, left: 0, right: 0, height: 340 },
  outcome: { flexGrow: 1, alignItems: 'center', gap: space.xs },
  drawing: { flexGrow: 1, justifyContent: 'center' },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  heading: { flexShrink: 1 },
  tick: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.success,
  },
  amount: { marginTop: space.xs },
  again: { marginTop: space.m },
  /** As high as the link, so that the text above doesn't move when the link appears. */
  cancel: { minHeight: 34 },
  ways: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.s, marginTop: space.s },
  facts: {
    alignItems: 'center',
    gap: space.xs,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.background,
  },
  advert: {
    minHeight: 48,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: space.s,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.idle,
    borderRadius: radius.l,
  },
});
