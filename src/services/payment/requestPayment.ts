import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { wasSentAgain } from '../settle/unsettled';
import { begunPayments, presentOf, updatePayment, type BegunPayment } from './begunPayments';

/** `isRefused` is the platform's last word: nothing was taken, and nothing will be. */
type Requested = ApiResult<OfflinePayment> & { orderNo?: string; isRefused: boolean };

/**
 * Asks the platform for a payment that has been noted as leaving, under the same request id each time, so that it takes the
 * money only once. What is not refused is kept until people have read how it ended: the caller sees to that.
 */
export async function requestPayment(begun: BegunPayment, smsCode?: string): Promise<Requested> {
  const result = await sendPayment(begun, smsCode);
  const { success, unanswered, mayBeDone, message = '', data } = result;
  const orderNo = success && data?.order_no ? String(data.order_no) : undefined;
  if (orderNo) await updatePayment(begun, { orderNo });
  // A repeat may be refused because the first one is going through. It may have been sent again since, too.
  const isRefused = !success && !unanswered && !mayBeDone && !wasSentAgain((await presentOf(begun)) ?? begun);
  if (isRefused) await begunPayments.forget(begun);
  if (!success && message.includes('消费券余额不足')) await withdrawOffers();
  return { ...result, orderNo, isRefused };
}

/** Unpaid orders still keep their coupons: these are on offer again once the account has them. */
async function withdrawOffers(): Promise<void> {
  for (const open of await begunPayments.list()) await updatePayment(open, { balance: undefined });
}

/** The same request yields the same order, however often it is sent. */
export function sendPayment(
  { thing: { payment }, requestId }: BegunPayment,
  smsCode?: string,
): Promise<ApiResult<OfflinePayment>> {
  const { share, amount } = payment;
  const byAlipay = { share, amount, payChannel: 'alipay', requestId, smsCode };
  switch (payment.kind) {
    case 'coupon':
      return apiService.payOfflineWithCoupon(share, amount, requestId, smsCode);
    case 'combined':
      return apiService.payOfflineCombined({ ...byAlipay, couponAmount: payment.couponAmount });
    case 'aggregate':
      return apiService.payOfflineAggregate(byAlipay);
    case 'wechat':
      throw new Error('WeChat makes its orders itself.');
  }
}
