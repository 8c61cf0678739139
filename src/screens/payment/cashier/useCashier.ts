/*
 * Turns a press of a payment button into a purchase and takes it through its checks to the start
 * of the payment. A press passes the shop and amount checks, the search for a duplicate, the
 * confirmation of a split and, for some kinds, the verification, in that order. The latest
 * purchase is kept in a ref, and a purchase counts as wanted only while it is the one in there and
 * the cashier is visible. News that an earlier payment to the same payee succeeded empties the ref
 * and so stops the purchase at its next check.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { formatYuan } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { MIN_AMOUNT, type Bill } from '../../../services/payment/bill';
import { closeAbandonedOrders } from '../../../services/payment/closeOrder';
import { counterPayments } from '../../../services/payment/counterPayments';
import {
  beginPurchase,
  confirmNoDuplicate,
  savePaymentIfWanted,
  type Purchase,
} from '../../../services/payment/purchase';
import { startPayment } from '../../../services/payment/startPayment';
import { isSamePayee, type CounterPayment, type Payee } from '../../../services/payment/unconfirmedPayments';
import { usePaymentVerification } from '../verification/usePaymentVerification';
import type { CashierShop } from './useCashierShop';

export type Channel = 'wechat' | 'alipay';
export type PayButton = 'coupon' | `combined ${Channel}` | Channel;

const CHANNEL_NAMES: Record<Channel, string> = { wechat: '微信支付', alipay: '支付宝支付' };

/**
 * Decides whether startPurchase goes through the verification or pays at once.
 */
const NEEDS_PASSWORD: Record<CounterPayment['kind'], boolean> = {
  coupon: true,
  combined: true,
  aggregate: false,
  wechat: false,
};

interface CashierInput {
  payee: Payee;
  shop: CashierShop;
  bill: Bill;
  amountText: string;
}

/**
 * Handles the payment buttons. Each press starts a new purchase; further presses are ignored until it has been handled.
 */
export function useCashier({ payee, shop, bill, amountText }: CashierInput) {
  const navigation = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const { busy, run } = useOneAtATime();
  // Two separate locks: this one spans the whole press, dialogs included, while `run` covers the
  // work inside it and gives the busy state. With a single lock, the inner calls would be ignored
  // because the press still holds it.
  const { run: runOnce } = useOneAtATime();
  const [pressedButton, setPressedButton] = useState<PayButton>();
  /** The purchase of the latest press. Cleared when the user learns that an earlier payment succeeded. */
  const currentPurchase = useRef<Purchase>(undefined);
  const isCashierVisible = () => !isUnmounted.current && navigation.isFocused();
  const verification = usePaymentVerification(isCashierVisible);

  // When the user leaves the cashier, close the orders that nobody is paying, which returns their coupons.
  useEffect(() => () => void closeAbandonedOrders(), []);
  // A payment to another payee leaves the current purchase alone.
  const onEarlierPaid = useEffectEvent((paid: Payee) => {
    if (!isSamePayee(paid, payee)) return;
    // The user is told that an earlier payment at this shop succeeded. To make another payment, they have to press
    // again, so cancel the current purchase.
    currentPurchase.current = undefined;
    verification.cancel();
  });
  // Subscribes once; the effect event still compares with the payee of the latest render. What
  // onEnd returns serves as the effect's cleanup.
  useEffect(() => counterPayments.onEnd(({ info }, status) => status === 'paid' && onEarlierPaid(info.payment)), []);

  const checkAllowed = (): boolean => {
    const refuse = (title: string, reason: string) => {
      presentAlert(title, reason);
      return false;
    };
    if (shop.blockedReason) return refuse('暂无法付款', shop.blockedReason);
    if (shop.isOwnShop) return refuse('支付失败', '不能给自己的店铺付款');
    return bill.amount >= MIN_AMOUNT || refuse('提示', '单笔金额不能低于 0.01 元');
  };

  /** Returns true if the payment is under way or was called off, and false if it failed and the user may try again. */
  const pay = async (purchase: Purchase, smsCode?: string): Promise<boolean> => {
    // Stays false unless the work below gets far enough to set it, so an attempt that wasn't
    // carried out may be tried again.
    let isOver = false;
    await run(async (origin) => {
      const attempt = await savePaymentIfWanted(purchase);
      // No attempt means that the payment was called off before it was saved, which counts as
      // over: there is nothing to retry.
      isOver = !attempt || (await startPayment(attempt, { origin, isCashierVisible, amountText, smsCode }));
    });
    return isOver;
  };

  const startPurchase = (
    way: PayButton,
    payment: CounterPayment,
    confirmPayment = async (_pressed: DialogOrigin) => true,
  ) =>
    runOnce(async (origin) => {
      setPressedButton(way);
      if (!checkAllowed()) return;
      const purchase: Purchase = beginPurchase(payment, {
        shopDetails: { shop: shop.name },
        origin,
        // Refers to the purchase that is just being made, so it must not be called before
        // beginPurchase has returned.
        isStillWanted: () => isCashierVisible() && currentPurchase.current === purchase,
      });
      // Has to be set before the first wait, because isStillWanted compares with it.
      currentPurchase.current = purchase;
      let hasNoDuplicate = false;
      await run(async () => void (hasNoDuplicate = await confirmNoDuplicate(purchase)));
      // The duplicate check comes first, so nobody confirms a split that is then stopped. The last
      // check is needed because the user may have left, or an earlier payment may have succeeded,
      // while a dialog was open.
      if (!hasNoDuplicate || !(await confirmPayment(origin)) || !purchase.isStillWanted()) return;
      if (NEEDS_PASSWORD[payment.kind]) await verification.verifyAndPay(payment, (smsCode) => pay(purchase, smsCode));
      else await pay(purchase);
    });

  const { amount, coupons, rest } = bill;
  // Both parts must be above zero, otherwise it isn't a split. For 100 with 30.45 in coupons, the
  // dialog names the total of 100 and below it the parts 30.45 and 69.55.
  const confirmSplit = async (channel: Channel, origin: DialogOrigin): Promise<boolean> => {
    const refuse = (reason: string) => {
      presentAlert('提示', reason);
      return false;
    };
    if (coupons <= 0) return refuse('请先设置消费券金额');
    if (rest <= 0) return refuse('组合支付需保留部分金额给微信/支付宝');
    const parts = `消费券 ${formatYuan(coupons)} + ${CHANNEL_NAMES[channel]} ${formatYuan(rest)}`;
    const text = `向「${shop.name}」支付 ${formatYuan(amount)}：\n${parts}`;
    return showConfirm(origin, '确认组合付款', text, { yes: '确认付款', no: '取消' });
  };

  const fullPayments: Record<Channel, CounterPayment> = {
    wechat: { kind: 'wechat', ...payee, amount },
    alipay: { kind: 'aggregate', ...payee, amount },
  };
  // `amount` is the full price here too, not the rest. The WeChat split has the same kind as the
  // full WeChat payment and differs only by couponAmount, so whatever goes by the kind, such as
  // NEEDS_PASSWORD, treats both alike.
  const splitPayments: Record<Channel, CounterPayment> = {
    wechat: { kind: 'wechat', ...payee, amount, couponAmount: coupons },
    alipay: { kind: 'combined', ...payee, amount, couponAmount: coupons },
  };

  return {
    /** The button whose payment is being processed. */
    busy: busy ? pressedButton : undefined,
    verification,
    // The payment objects hold the amounts of the render in which the button was pressed; later
    // typing doesn't change a purchase that is under way.
    handlePayFullCoupon: () => startPurchase('coupon', { kind: 'coupon', ...payee, amount }),
    handlePayCombo: (channel: Channel) =>
      startPurchase(`combined ${channel}`, splitPayments[channel], (origin) => confirmSplit(channel, origin)),
    handlePayByChannel: (channel: Channel) => startPurchase(channel, fullPayments[channel]),
  };
}

export type Cashier = ReturnType<typeof useCashier>;
