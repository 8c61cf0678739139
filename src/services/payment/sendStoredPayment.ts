import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { wasPaymentResent } from '../exactlyOnce/unconfirmed';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { checkRefusedCouponPayment, MAY_MEAN_DUPLICATE } from './loadPaymentStatus';
import {
  findStoredPayment,
  reservedCouponsOf,
  unconfirmedPayments,
  updateStoredPayment,
  usesOnlyCoupons,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

interface RequestOutcome {
  orderNo?: string;
  /** Whether the server has finally refused the payment: no money was taken, and none will be. */
  isRefused: boolean;
}

/**
 * Sends a payment that `saveAsSending` has stored, and updates the stored payment. It has the same request id each
 * time, so that the server takes the money only once.
 *
 * A payment that isn't refused stays stored. The caller must remove it when the user has read the result.
 */
export async function sendStoredPayment(
  attempt: UnconfirmedPayment,
  smsCode?: string,
): Promise<ApiResult<OfflinePayment> & RequestOutcome> {
  const { payment } = attempt.info;
  const result = await sendPaymentRequest(attempt, smsCode);
  const { success, outcomeUnknown, requiresLogin, mayBeDone, message = '', data } = result;
  const hasFailed = !success && !outcomeUnknown && !mayBeDone;
  // Reload the balance after a refusal, too: the coupons may have been spent on another device. But keep the balance
  // while Alipay is open, because the user may come back without having paid.
  if (hasFailed || usesOnlyCoupons(payment)) void refreshConsumerAccount();
  const found =
    hasFailed && !requiresLogin && usesOnlyCoupons(payment)
      ? await checkRefusedCouponPayment(attempt, message)
      : undefined;
  const reportedNumber = success ? data?.order_no : found?.details?.orderNumber;
  const orderNo = reportedNumber ? String(reportedNumber) : undefined;
  if (orderNo) await updateStoredPayment(attempt, { orderNo });
  if (found?.status === 'paid') return { success: true, orderNo, isRefused: false };

  // A refusal doesn't count if the payment was sent more than once, because the other request may still be processed.
  // The stored payment shows this even if that request was sent while this one was running.
  const isRepeat = wasPaymentResent((await findStoredPayment(attempt)) ?? attempt);
  const isRefused = hasFailed && !isRepeat && found?.status !== 'open';
  // An order that reserves coupons may exist. Keep the payment until this order is closed.
  if (isRefused && reservedCouponsOf(attempt) > 0)
    await updateStoredPayment(attempt, { isRefused, mayBeDuplicate: MAY_MEAN_DUPLICATE.test(message) });
  else if (isRefused) await unconfirmedPayments.remove(attempt);
  return { ...result, serverText: result.serverText ?? (found && message), orderNo, isRefused };
}

/** The request id is the same each time, so a repeated request never creates a second order. */
export function sendPaymentRequest(
  { info: { payment }, requestId }: UnconfirmedPayment,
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
