/*
 * Takes a begun payment from the request for its order to the opened Alipay app. The order number
 * and the Alipay parameters come from one answer, the launch runs inside handOver, and only then
 * does the wait for the result begin. The outcome decides what follows: 'useless' starts the
 * closing of unpayable orders, 'failed' does not, and only 'opened' gives true.
 */
import { errorWords } from '../../../platform/errorWords';
import { extractAlipayPayload, launchAlipayNativePay } from '../../../services/payment/alipay';
import type { BegunPayment } from '../../../services/payment/begunPayments';
import { counterPayments } from '../../../services/payment/counterPayments';
import { closeUnpayable } from '../../../services/payment/heldCoupons';
import { keepInHand } from '../../../services/payment/inHand';
import { requestPayment } from '../../../services/payment/requestPayment';
import { reportFailure } from './reportFailure';
import type { PresentPayment } from './usePresentPayment';

/** Said when nobody has better ones. */
const WORDS = {
  combined: { notCreated: '创建组合支付订单失败', notOpened: '组合支付失败，请稍后重试' },
  aggregate: { notCreated: '创建支付宝订单失败', notOpened: '支付宝支付创建失败' },
};

/** Payments that Alipay takes, wholly or after the coupons. */
export function useAlipayPayment({ isHere, awaitResult }: Pick<PresentPayment, 'isHere' | 'awaitResult'>) {
  /** `useless` is an order that Alipay will never open with. */
  const open = async (begun: BegunPayment, smsCode?: string): Promise<'opened' | 'failed' | 'useless'> => {
    const words = WORDS[begun.thing.payment.kind === 'combined' ? 'combined' : 'aggregate'];
    const fail = (...failure: Parameters<typeof reportFailure>) => {
      reportFailure(...failure);
      return 'failed' as const;
    };
    const answer = await requestPayment(begun, smsCode);
    // The user may have left during the request. This comes before the check of the answer, so
    // nobody is alerted at another screen.
    if (!isHere()) return 'useless';
    // A missing number becomes an empty string, which the next line treats as an order that wasn't
    // created.
    const orderNo = String(answer.data?.order_no ?? '');
    if (!answer.success || !orderNo) return fail(answer, words.notCreated);
    const payload = extractAlipayPayload(answer.data?.lianlian);
    if (!payload) {
      fail({ message: '未获取到支付宝支付参数，请稍后重试' });
      return 'useless';
    }
    try {
      // The record handed over is a copy with the order number and the new stage; `begun` itself
      // stays unchanged.
      const opened = { ...begun, thing: { ...begun.thing, orderNo, stage: 'open' as const } };
      await counterPayments.handOver(opened, () => launchAlipayNativePay(payload));
    } catch (error) {
      return fail({ message: errorWords(error, words.notOpened) });
    }
    awaitResult(begun, orderNo);
    return 'opened';
  };

  /** True once Alipay is open. */
  return async (begun: BegunPayment, smsCode?: string): Promise<boolean> => {
    const end = await keepInHand(begun, () => open(begun, smsCode));
    // Starts only after keepInHand has finished with the payment, and the caller doesn't wait for
    // it.
    if (end === 'useless') void closeUnpayable();
    return end === 'opened';
  };
}
