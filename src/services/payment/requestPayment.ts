import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { beginPayment, forgetPayment, keepPayment, type CounterPayment } from './unsettledPayments';

/**
 * Asks the platform for the payment. While it is not known how the same payment ended, it goes out again under the same
 * request id, so that the platform takes the money only once. What coupons don't pay in full is open after the answer,
 * too: the caller settles it.
 */
export async function requestPayment(
  payment: CounterPayment,
  { smsCode, ordersBefore }: { smsCode?: string; ordersBefore?: string[] } = {},
): Promise<ApiResult<OfflinePayment>> {
  const open = await beginPayment(payment, ordersBefore);
  await keepPayment(open);
  const result = await send(payment, open.requestId, smsCode);
  const isKnown = payment.kind === 'coupon' || !result.success;
  if (isKnown && !result.unanswered) await forgetPayment(open);
  return result;
}

function send(payment: CounterPayment, requestId: string, smsCode?: string) {
  const { share, amount } = payment;
  const byAlipay = { share, amount, payChannel: 'alipay', requestId, smsCode };
  switch (payment.kind) {
    case 'coupon':
      return apiService.payOfflineWithCoupon(share, amount, requestId, smsCode);
    case 'combined':
      return apiService.payOfflineCombined({ ...byAlipay, couponAmount: payment.couponAmount });
    case 'aggregate':
      return apiService.payOfflineAggregate(byAlipay);
  }
}
