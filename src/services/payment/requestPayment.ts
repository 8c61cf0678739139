import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import {
  beginPayment,
  forgetUnansweredPayment,
  keepUnansweredPayment,
  restoreUnansweredPayment,
  unansweredPayment,
  type UnansweredPayment,
} from './unansweredPayment';

/** What a consumer pays at a counter through the platform. Amounts in yuan. */
export type CounterPayment = {
  /** The token of the merchant's collection code. */
  share: string;
  amount: number;
} & (
  | { kind: 'coupon' }
  /** `couponAmount` from coupons, the rest through Alipay */
  | { kind: 'combined'; couponAmount: number }
  /** The whole amount through Alipay */
  | { kind: 'aggregate' }
);

/**
 * Asks the platform for the payment. When no answer came at all and the same payment is asked for again, it goes out
 * under the same request id, so that the platform takes the money only once.
 */
export async function requestPayment(payment: CounterPayment, smsCode?: string): Promise<ApiResult<OfflinePayment>> {
  await restoreUnansweredPayment();
  const asked = { ...(repeatOf(payment) ?? beginPayment(payment)), sentAt: Date.now() };
  await keepUnansweredPayment(asked);
  const result = await send(payment, asked.requestId, smsCode);
  if (!result.unanswered) forgetUnansweredPayment(asked);
  return result;
}

function repeatOf(payment: CounterPayment): UnansweredPayment | undefined {
  const earlier = unansweredPayment(payment.share);
  return JSON.stringify(earlier?.payment) === JSON.stringify(payment) ? earlier : undefined;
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
