import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { wasResent } from '../exactlyOnce/unconfirmed';
import {
  begunPayments,
  couponAmountOf,
  findStoredPayment,
  updatePayment,
  usesAlipay,
  usesOnlyCoupons,
  type BegunPayment,
} from './begunPayments';
import { loadStatusAfterRefusal } from './loadPaymentStatus';

interface RequestOutcome {
  orderNo?: string;
  /** The server has refused the payment for good: nothing was taken, and nothing will be. */
  isRefused: boolean;
  /** The data for opening Alipay can't be loaded any more, so the next press creates another order. */
  isGivenUp?: boolean;
}

/**
 * Sends a payment that `markAsSending` has stored. Each attempt has the same request id, so that the server takes the
 * money only once.
 *
 * A payment that isn't refused stays stored. The caller must remove it when the user has read the result.
 */
export async function requestPayment(
  begun: BegunPayment,
  smsCode?: string,
): Promise<ApiResult<OfflinePayment> & RequestOutcome> {
  const { payment } = begun.thing;
  const result = await sendPaymentRequest(begun, smsCode);
  const { success, outcomeUnknown, requiresLogin, mayBeDone, message = '', data } = result;
  const hasFailed = !success && !outcomeUnknown && !mayBeDone;
  const found =
    hasFailed && !requiresLogin && usesOnlyCoupons(payment) ? await loadStatusAfterRefusal(begun, message) : undefined;
  const reportedNumber = success ? data?.order_no : found?.details?.orderNumber;
  const orderNo = reportedNumber ? String(reportedNumber) : undefined;
  if (orderNo) await updatePayment(begun, { orderNo });
  if (found?.status === 'paid') return { success: true, orderNo, isRefused: false };

  const { thing, ...times } = (await findStoredPayment(begun)) ?? begun;
  // If the payment was sent more than once, maybe while this request was running, a refusal may only mean that another
  // attempt is still being processed.
  const isRepeat = wasResent({ thing, ...times });
  const isRefused = hasFailed && !isRepeat && found?.status !== 'open';
  const isUnopened = hasFailed && !requiresLogin && usesAlipay(payment) && thing.stage === 'sent';
  const isGivenUp = isUnopened && isRepeat;
  if (isGivenUp) await updatePayment(begun, { stage: 'given up' });
  // The browser may have sent the request twice by itself, so an order that reserves coupons may exist. Keep the
  // payment, so that the order gets closed.
  else if (isUnopened && couponAmountOf(begun) > 0)
    await updatePayment(begun, { stage: 'given up', balance: undefined });
  else if (isRefused) await begunPayments.remove(begun);
  if (!success && message.includes('消费券余额不足')) await clearStoredBalances();
  return { ...result, serverText: result.serverText ?? (found && message), orderNo, isRefused, isGivenUp };
}

/**
 * Stops counting the coupons of unpaid orders as available until the account's balance includes them again. Called when
 * the server says that there aren't enough coupons, because these orders still reserve them.
 */
async function clearStoredBalances(): Promise<void> {
  for (const open of await begunPayments.list()) await updatePayment(open, { balance: undefined });
}

/** A repeated request never creates a second order, because it has the same id. */
export function sendPaymentRequest(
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
