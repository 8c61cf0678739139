import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { formatYuan } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { isSamePayee, type CounterPayment, type Payee } from '../../../services/payment/begunPayments';
import { SMALLEST_AMOUNT, type Bill } from '../../../services/payment/bill';
import { closeUnpayable } from '../../../services/payment/closeOrder';
import { counterPayments } from '../../../services/payment/counterPayments';
import { beginPurchase, leave, mayPay, renewOrders, type Purchase } from '../../../services/payment/purchase';
import { sendPurchase } from '../../../services/payment/sendPurchase';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { usePaymentProof } from '../proof/usePaymentProof';
import type { Counter } from './usePayMerchant';

export type Channel = 'wechat' | 'alipay';
/** The buttons: coupons alone, coupons with a channel, or a channel alone. */
export type Way = 'coupon' | `combined ${Channel}` | Channel;

const CHANNEL_NAMES: Record<Channel, string> = { wechat: '微信支付', alipay: '支付宝支付' };

const NEEDS_PASSWORD: Record<CounterPayment['kind'], boolean> = {
  coupon: true,
  combined: true,
  aggregate: false,
  wechat: false,
};

interface Till {
  payee: Payee;
  counter: Counter;
  bill: Bill;
  amountText: string;
  /** After each try. */
  onTried: () => Promise<void>;
}

/** Everything that the cashier's buttons do. Each press is a purchase of its own; one runs at a time, from the very press. */
export function useCashier({ payee, counter, bill, amountText, onTried }: Till) {
  const navigation = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const { busy, run } = useOneAtATime();
  const { run: askOnce } = useOneAtATime();
  const [pressed, setPressed] = useState<Way>();
  /** What was pressed last, until it is over. */
  const present = useRef<Purchase>(undefined);
  const isHere = () => !isUnmounted.current && navigation.isFocused();
  const proof = usePaymentProof(isHere);

  // Whoever goes has called off what Alipay was never opened for.
  useEffect(() => () => void closeUnpayable(), []);
  const hearPaid = useEffectEvent((paid: Payee) => {
    if (!isSamePayee(paid, payee)) return;
    // People read that they have to press again for another one.
    present.current = undefined;
    proof.cancel();
  });
  useEffect(() => counterPayments.onEnd(({ thing }, standing) => standing === 'paid' && hearPaid(thing.payment)), []);

  const isAllowed = (): boolean => {
    const refuse = (title: string, reason: string) => {
      presentAlert(title, reason);
      return false;
    };
    if (counter.blocked) return refuse('暂无法付款', counter.blocked);
    if (counter.isOwnShop) return refuse('支付失败', '不能给自己的店铺付款');
    return bill.amount >= SMALLEST_AMOUNT || refuse('提示', '单笔金额不能低于 0.01 元');
  };

  /** True once the payment is on its way, or can't be any more. */
  const pay = async (purchase: Purchase, smsCode?: string): Promise<boolean> => {
    let isOver = false;
    await run(async (origin) => {
      const begun = await leave(purchase);
      isOver = !begun || (await sendPurchase(begun, { origin, isHere, amountText, smsCode }));
      await onTried();
    });
    // Also after a refusal: the coupons may have been spent elsewhere.
    void refreshConsumerAccount();
    return isOver;
  };

  const press = (way: Way, payment: CounterPayment, isConfirmed = async (_pressed: DialogOrigin) => true) =>
    askOnce(async (origin) => {
      setPressed(way);
      if (!isAllowed()) return;
      const purchase: Purchase = beginPurchase(payment, {
        shop: counter.name,
        balance: bill.balance,
        origin,
        isWanted: () => isHere() && present.current === purchase,
      });
      present.current = purchase;
      let isAnother = false;
      await run(async () => void (isAnother = await mayPay(purchase)));
      if (!isAnother || !(await isConfirmed(origin)) || !purchase.isWanted()) return;
      if (NEEDS_PASSWORD[payment.kind])
        await proof.askFor(
          payment,
          (smsCode) => pay(purchase, smsCode),
          () => renewOrders(purchase),
        );
      else await pay(purchase);
    });

  const { amount, coupons, rest } = bill;
  const confirmParts = async (channel: Channel, origin: DialogOrigin): Promise<boolean> => {
    const refuse = (reason: string) => {
      presentAlert('提示', reason);
      return false;
    };
    if (coupons <= 0) return refuse('请先设置消费券金额');
    if (rest <= 0) return refuse('组合支付需保留部分金额给微信/支付宝');
    const parts = `消费券 ${formatYuan(coupons)} + ${CHANNEL_NAMES[channel]} ${formatYuan(rest)}`;
    const text = `向「${counter.name}」支付 ${formatYuan(amount)}：\n${parts}`;
    return showConfirm(origin, '确认组合付款', text, { yes: '确认付款', no: '取消' });
  };

  const whole: Record<Channel, CounterPayment> = {
    wechat: { kind: 'wechat', ...payee, amount },
    alipay: { kind: 'aggregate', ...payee, amount },
  };
  const shared: Record<Channel, CounterPayment> = {
    wechat: { kind: 'wechat', ...payee, amount, couponAmount: coupons },
    alipay: { kind: 'combined', ...payee, amount, couponAmount: coupons },
  };

  return {
    /** The button whose payment is on its way. */
    busy: busy ? pressed : undefined,
    proof,
    handlePayFullCoupon: () => press('coupon', { kind: 'coupon', ...payee, amount }),
    handlePayCombo: (channel: Channel) =>
      press(`combined ${channel}`, shared[channel], (origin) => confirmParts(channel, origin)),
    handlePayByChannel: (channel: Channel) => press(channel, whole[channel]),
  };
}

export type Cashier = ReturnType<typeof useCashier>;
