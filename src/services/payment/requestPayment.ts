import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { wasSentAgain } from '../settle/unsettled';
import { begunPayments, updatePayment, type BegunPayment } from './begunPayments';

/** `mayBePaid`: that it failed is not the last word. */
type Requested = ApiResult<OfflinePayment> & { mayBePaid: boolean };

/**
 * Asks the platform for a payment that is noted as leaving. While it is not known how the same payment ended, it goes out
 * again under the same request id, so that the platform takes the money only once. What has its number by now is kept
 * until people have read how it ended: the caller sees to that.
 */
export async function requestPayment(begun: BegunPayment, smsCode?: string): Promise<Requested> {
  const result = await sendPayment(begun, smsCode);
  const orderNo = result.success && result.data?.order_no;
  if (orderNo) await updatePayment(begun, { orderNo: String(orderNo) });
  // A repeat may be refused because the first one is going through.
  const mayBePaid = !result.success && (result.unanswered === true || result.mayBeDone === true || wasSentAgain(begun));
  if (mayBePaid) await updatePayment(begun, { lostAt: Date.now() });
  else if (!result.success) await begunPayments.forget(begun);
  return { ...result, mayBePaid };
}

/** The same request yields the same order, however often it is sent. */
export function sendPayment({ thing: { payment }, requestId }: BegunPayment, smsCode?: string) {
  const { share, amount } = payment;
  if (payment.kind === 'coupon') return apiService.payOfflineWithCoupon(share, amount, requestId, smsCode);
  const byAlipay = { share, amount, payChannel: 'alipay', requestId, smsCode };
  return payment.kind === 'combined'
    ? apiService.payOfflineCombined({ ...byAlipay, couponAmount: payment.couponAmount })
    : apiService.payOfflineAggregate(byAlipay);
}
