import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { wasPaymentResent } from '../exactlyOnce/unconfirmed';
import {
  begunPayments,
  findStoredPayment,
  reservedCouponsOf,
  updateStoredPayment,
  usesAlipay,
  usesOnlyCoupons,
  type BegunPayment,
} from './begunPayments';
import { checkRefusedCouponPayment } from './loadPaymentStatus';

interface RequestOutcome {
  orderNo?: string;
  /** Whether the server has finally refused the payment: no money was taken, and none will be. */
  isRefused: boolean;
  /** Whether Alipay can't be opened for this order any more. The next press then creates another order. */
  isGivenUp?: boolean;
}

/**
 * Sends a payment that `saveAsSending` has stored, and updates the stored payment. Each attempt has the same request
 * id, so that the server takes the money only once.
 *
 * A payment that isn't refused stays stored. The caller must remove it when the user has read the result.
 */
export async function sendStoredPayment(
  begun: BegunPayment,
  smsCode?: string,
): Promise<ApiResult<OfflinePayment> & RequestOutcome> {
  const { payment } = begun.thing;
  const result = await sendPaymentRequest(begun, smsCode);
  const { success, outcomeUnknown, requiresLogin, mayBeDone, message = '', data } = result;
  const hasFailed = !success && !outcomeUnknown && !mayBeDone;
  const found =
    hasFailed && !requiresLogin && usesOnlyCoupons(payment)
      ? await checkRefusedCouponPayment(begun, message)
      : undefined;
  const reportedNumber = success ? data?.order_no : found?.details?.orderNumber;
  const orderNo = reportedNumber ? String(reportedNumber) : undefined;
  if (orderNo) await updateStoredPayment(begun, { orderNo });
  if (found?.status === 'paid') return { success: true, orderNo, isRefused: false };

  const { thing, ...times } = (await findStoredPayment(begun)) ?? begun;
  // A refusal doesn't count if the payment was sent more than once, because another attempt may still be processed. The
  // stored payment shows this even if that attempt started while this request was running.
  const isRepeat = wasPaymentResent({ thing, ...times });
  const isRefused = hasFailed && !isRepeat && found?.status !== 'open';
  const isUnopened = hasFailed && !requiresLogin && usesAlipay(payment) && thing.stage === 'sent';
  const isGivenUp = isUnopened && isRepeat;
  if (isGivenUp) await updateStoredPayment(begun, { stage: 'given up' });
  // The browser may have sent the request twice by itself, so an order that reserves coupons may exist. Keep the
  // payment, so that the order gets closed.
  else if (isUnopened && reservedCouponsOf(begun) > 0)
    await updateStoredPayment(begun, { stage: 'given up', balance: undefined });
  else if (isRefused) await begunPayments.remove(begun);
  if (!success && message.includes('消费券余额不足')) await clearStoredBalances();
  return { ...result, serverText: result.serverText ?? (found && message), orderNo, isRefused, isGivenUp };
}

/**
 * Stops counting the coupons of unpaid orders as available until the account's balance includes them again. Called when
 * the server says that there aren't enough coupons, because these orders still reserve them.
 */
async function clearStoredBalances(): Promise<void> {
  for (const open of await begunPayments.list()) await updateStoredPayment(open, { balance: undefined });
}

/** Each attempt has the same request id, so a repeated request never creates a second order. */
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
