import { errorWords } from '../../../platform/errorWords';
import { extractAlipayPayload, launchAlipayNativePay } from '../../../services/payment/alipay';
import type { BegunPayment } from '../../../services/payment/begunPayments';
import { closeUnopened, counterPayments } from '../../../services/payment/counterPayments';
import { requestPayment } from '../../../services/payment/requestPayment';
import { reportFailure } from './reportFailure';
import type { ResultScreen } from './useResult';

/** Said when nobody has better ones. */
const WORDS = {
  combined: { notCreated: '创建组合支付订单失败', notOpened: '组合支付失败，请稍后重试' },
  aggregate: { notCreated: '创建支付宝订单失败', notOpened: '支付宝支付创建失败' },
};

/** Payments that Alipay takes, wholly or after the coupons. */
export const useAlipayPayment =
  (merchantName: string | undefined, { wasLeft, showResult }: ResultScreen) =>
  /** True once Alipay is open. */
  async (begun: BegunPayment, smsCode?: string): Promise<boolean> => {
    const words = WORDS[begun.thing.payment.kind === 'combined' ? 'combined' : 'aggregate'];
    const answer = await requestPayment(begun, smsCode);
    const orderNo = String(answer.data?.order_no ?? '');
    if (!answer.success || !orderNo) return reportFailure(answer, words.notCreated);
    if (wasLeft()) {
      void closeUnopened();
      return false;
    }
    const payload = extractAlipayPayload(answer.data?.lianlian);
    if (!payload) {
      // The next try must not get the same order again.
      void closeUnopened();
      return reportFailure({ message: '未获取到支付宝支付参数，请稍后重试' });
    }
    try {
      const opened = { ...begun, thing: { ...begun.thing, orderNo } };
      await counterPayments.handOver(opened, () => launchAlipayNativePay(payload));
    } catch (error) {
      return reportFailure({ message: errorWords(error, words.notOpened) });
    }
    showResult({ orderNo, merchantName, amount: begun.thing.payment.amount });
    return true;
  };
