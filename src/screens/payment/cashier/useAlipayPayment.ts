import { extractAlipayPayload, launchAlipayNativePay } from '../../../services/payment/alipay';
import type { BegunPayment } from '../../../services/payment/begunPayments';
import { closeUnopened, counterPayments } from '../../../services/payment/counterPayments';
import { requestPayment } from '../../../services/payment/requestPayment';
import { reportFailure } from './reportFailure';
import type { ResultScreen } from './useResult';

/** Payments that Alipay takes, wholly or after the coupons. */
export const useAlipayPayment =
  (merchantName: string | undefined, { wasLeft, showResult }: ResultScreen) =>
  /** True once Alipay is open. `failure` is said when there are no better words. */
  async (begun: BegunPayment, failure: string, smsCode?: string): Promise<boolean> => {
    const answer = await requestPayment(begun, smsCode);
    const orderNo = String(answer.data?.order_no ?? '');
    if (!answer.success || !orderNo) return reportFailure(answer, failure);
    if (wasLeft()) {
      void closeUnopened();
      return false;
    }
    const payload = extractAlipayPayload(answer.data?.lianlian);
    if (!payload) return reportFailure({ message: '未获取到支付宝支付参数，请稍后重试' });
    try {
      const opened = { ...begun, thing: { ...begun.thing, orderNo } };
      await counterPayments.handOver(opened, () => launchAlipayNativePay(payload));
    } catch (error) {
      return reportFailure(error as Error, failure);
    }
    showResult({ orderNo, merchantName, amount: begun.thing.payment.amount });
    return true;
  };
