import { useEffect, useEffectEvent, useRef, useState } from 'react';

import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { useCountdown } from '../../../hooks/useCountdown';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useOwnProfile } from '../../../hooks/useOwnProfile';
import { showAlert } from '../../../platform/alerts/alert';
import { ask } from '../../../platform/alerts/ask';
import { formatYuan } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import {
  couponsOf,
  isUnpayable,
  paymentsAt,
  type BegunPayment,
  type CounterPayment,
} from '../../../services/payment/begunPayments';
import { needsSms, SMALLEST_AMOUNT } from '../../../services/payment/bill';
import { askAnew, counterPayments } from '../../../services/payment/counterPayments';
import { closeUnpayable } from '../../../services/payment/heldCoupons';
import { keepInHand } from '../../../services/payment/inHand';
import { requestPayment } from '../../../services/payment/requestPayment';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { refreshUserProfile } from '../../../services/session/userProfile';
import { reportFailure, reportUnknown, reportUnknownElsewhere } from './reportFailure';
import { useAlipayPayment } from './useAlipayPayment';
import type { BillState } from './useBill';
import type { Counter } from './usePayMerchant';
import { usePresentPayment } from './usePresentPayment';
import { useWechatPayment } from './useWechatPayment';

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

const isPaymentPasswordNotSetMessage = (message: string) =>
  message.includes('请先设置支付密码') || message.includes('未设置支付密码');

/** A payment that takes coupons, and the proof that it still waits for. */
export interface Proving {
  payment: CounterPayment;
  proof: 'password' | 'sms';
}

/** Everything that the cashier's buttons do. One payment runs at a time, from the very press. */
export function useCashier(
  share: string,
  counter: Counter,
  { bill, amountText, setAmountText, holdBalance }: BillState,
) {
  const navigation = useAppNavigation();
  const { busy, run } = useOneAtATime();
  const { run: askOnce } = useOneAtATime();
  const [pressed, setPressed] = useState<Way>();
  const smsCountdown = useCountdown();
  const { profile } = useOwnProfile();
  const payments = usePresentPayment(share, counter.name);
  const { isHere } = payments;
  const wechat = useWechatPayment(payments);
  const payByAlipay = useAlipayPayment(payments);

  const [proving, setProving] = useState<Proving>();
  /** What is being proved at this very moment: an answer to anything else releases nothing. */
  const present = useRef<Proving>(undefined);
  const prove = (next?: Proving) => {
    present.current = next;
    setProving(next);
  };

  const callOff = () => {
    prove();
    void askAnew(share);
  };

  const hearPaid = useEffectEvent((begun: BegunPayment) => {
    // People read that they have to press again for another one.
    if (begun.thing.payment.share === share) prove();
  });
  useEffect(() => counterPayments.onEnd((begun, standing) => standing === 'paid' && hearPaid(begun)), []);

  /** Coupons stay on offer while nobody can pay the order that keeps them, or they may have paid what is sent again. */
  const holdWhileOpen = async () => {
    const keepsCoupons = (begun: BegunPayment) =>
      begun.thing.payment.kind === 'coupon' ? payments.isPresent(begun) : isUnpayable(begun) && couponsOf(begun) > 0;
    holdBalance((await paymentsAt(share)).some(keepsCoupons));
  };

  /** The next bill is made of what people have once no order keeps any of it. */
  const returnCoupons = async () => {
    await closeUnpayable();
    await refreshConsumerAccount();
    await holdWhileOpen();
  };

  const isAllowed = async (next: CounterPayment): Promise<boolean> => {
    const refuse = (title: string, reason: string) => {
      showAlert(title, reason);
      return false;
    };
    if (counter.blocked) return refuse('暂无法付款', counter.blocked);
    if (counter.isOwnShop) return refuse('支付失败', '不能给自己的店铺付款');
    if (bill.amount < SMALLEST_AMOUNT) return refuse('提示', '单笔金额不能低于 0.01 元');
    let allowed = false;
    await run(async () => {
      allowed = await payments.mayBegin(next);
      await holdWhileOpen();
    });
    return allowed;
  };

  const payFromCoupons = async (begun: BegunPayment, smsCode?: string): Promise<boolean> => {
    const answer = await keepInHand(begun, () => requestPayment(begun, smsCode));
    if (answer.mayBePaid && (await counterPayments.look(begun)).standing === 'paid') return true;
    if (answer.mayBePaid) void counterPayments.lookAround();
    if (answer.mayBePaid && !isHere()) return reportUnknownElsewhere();
    if (answer.mayBePaid && !answer.unanswered) return reportUnknown(answer.message);
    if (!answer.success) return reportFailure(answer);
    void counterPayments.hearPaid(begun, { orderNumber: String(answer.data?.order_no ?? '') });
    return true;
  };

  const payByWechat = async (begun: BegunPayment): Promise<boolean> => {
    const isOpen = await wechat.handOver(begun, amountText);
    if (!isOpen) await counterPayments.forget(begun);
    return isOpen;
  };

  const send = (begun: BegunPayment, smsCode?: string): Promise<boolean> => {
    switch (begun.thing.payment.kind) {
      case 'coupon':
        return payFromCoupons(begun, smsCode);
      case 'combined':
      case 'aggregate':
        return payByAlipay(begun, smsCode);
      case 'wechat':
        return payByWechat(begun);
    }
  };

  /** True once the payment is on its way. */
  const pay = async (payment: CounterPayment, smsCode?: string): Promise<boolean> => {
    let paid = false;
    await run(async () => {
      const begun = await payments.begin(payment);
      if (!begun) return prove();
      paid = await send(begun, smsCode);
      await holdWhileOpen();
    });
    // Also after a refusal: the coupons may have been spent elsewhere.
    void refreshConsumerAccount();
    return paid;
  };

  const setUpPaymentPassword = () => {
    prove();
    navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true });
  };
  const offerPaymentPassword = async () => {
    const text = '请先设置 6 位数字支付密码后再付款';
    if (await ask('提示', text, { yes: '去设置', no: '稍后' })) setUpPaymentPassword();
  };

  const askForPassword = async (payment: CounterPayment) => {
    const lacksOne = (known?: UserProfile | null) => known?.hasPaymentPassword === false;
    let mustSetOne = lacksOne(profile);
    // It may have been set since the profile was read.
    if (mustSetOne) await run(async () => void (mustSetOne = lacksOne((await refreshUserProfile()).data)));
    if (!isHere()) return;
    if (mustSetOne) await offerPaymentPassword();
    else prove({ payment, proof: 'password' });
  };

  const { amount, coupons, rest } = bill;
  const whole: Record<Channel, CounterPayment> = {
    wechat: { kind: 'wechat', share, amount },
    alipay: { kind: 'aggregate', share, amount },
  };
  const shared: Record<Channel, CounterPayment> = {
    wechat: { kind: 'wechat', share, amount, couponAmount: coupons },
    alipay: { kind: 'combined', share, amount, couponAmount: coupons },
  };

  const press = (way: Way, payment: CounterPayment, isConfirmed = async () => true) =>
    askOnce(async () => {
      setPressed(way);
      if (!(await isAllowed(payment))) return;
      if (!(await isConfirmed())) return callOff();
      if (NEEDS_PASSWORD[payment.kind]) await askForPassword(payment);
      else await pay(payment);
    });

  const confirmParts = async (channel: Channel): Promise<boolean> => {
    const refuse = (reason: string) => {
      showAlert('提示', reason);
      return false;
    };
    if (coupons <= 0) return refuse('请先设置消费券金额');
    if (rest <= 0) return refuse('组合支付需保留部分金额给微信/支付宝');
    const parts = `消费券 ${formatYuan(coupons)} + ${CHANNEL_NAMES[channel]} ${formatYuan(rest)}`;
    const text = `向「${counter.name}」支付 ${formatYuan(amount)}：\n${parts}`;
    return ask('确认组合付款', text, { yes: '确认付款', no: '取消' });
  };

  return {
    /** The button whose payment is on its way. */
    busy: busy ? pressed : undefined,
    wechat,
    smsCountdown,
    proving,
    setUpPaymentPassword,
    cancelProof: callOff,

    typeAmount: (text: string) => {
      setAmountText(text);
      if (payments.moveOn()) void returnCoupons();
    },

    /** Leads on to the SMS code or to the payment; what it gives is why the password was refused. */
    checkPassword: async (password: string): Promise<string | void> => {
      const checked = present.current;
      const { success, message = '', requiresLogin } = await apiService.verifyPaymentPassword(password);
      if (!checked || present.current !== checked) return;
      if (!isHere() || requiresLogin) return prove();
      if (!success && !isPaymentPasswordNotSetMessage(message)) return message || '支付密码错误';
      if (success && needsSms(checked.payment.amount)) return prove({ ...checked, proof: 'sms' });
      prove();
      if (success) return void pay(checked.payment);
      void offerPaymentPassword();
    },

    payWithSms: async (checked: Proving, smsCode: string) => {
      if ((await pay(checked.payment, smsCode)) && present.current === checked) prove();
    },

    handlePayFullCoupon: () => press('coupon', { kind: 'coupon', share, amount }),
    handlePayCombo: (channel: Channel) => press(`combined ${channel}`, shared[channel], () => confirmParts(channel)),
    handlePayByChannel: (channel: Channel) => press(channel, whole[channel]),
  };
}

export type Cashier = ReturnType<typeof useCashier>;
