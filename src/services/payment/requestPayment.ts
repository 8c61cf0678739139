import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { wasResent } from '../exactlyOnce/unconfirmed';
import {
  begunPayments,
  couponsOf,
  isByCoupons,
  isOrderedFirst,
  presentOf,
  updatePayment,
  type BegunPayment,
} from './begunPayments';
import { findRefused } from './findPayment';

interface Ending {
  orderNo?: string;
  /** The platform's last word: nothing was taken, and nothing will be. */
  isRefused: boolean;
  /** Nobody tells any more what Alipay is to be opened with: the next press makes another order. */
  isGivenUp?: boolean;
}

/**
 * Asks the platform for a payment that has been noted as leaving, under the same request id each time, so that it takes the
 * money only once. What is not refused is kept until people have read how it ended: the caller sees to that.
 */
export async function requestPayment(
  begun: BegunPayment,
  smsCode?: string,
): Promise<ApiResult<OfflinePayment> & Ending> {
  const { payment } = begun.thing;
  const result = await sendPayment(begun, smsCode);
  const { success, outcomeUnknown, requiresLogin, mayBeDone, message = '', data } = result;
  const isNo = !success && !outcomeUnknown && !mayBeDone;
  const found = isNo && !requiresLogin && isByCoupons(payment) ? await findRefused(begun, message) : undefined;
  const told = success ? data?.order_no : found?.facts?.orderNumber;
  const orderNo = told ? String(told) : undefined;
  if (orderNo) await updatePayment(begun, { orderNo });
  if (found?.standing === 'paid') return { success: true, orderNo, isRefused: false };

  const { thing, ...times } = (await presentOf(begun)) ?? begun;
  // A repeat may be refused because the first one is going through. It may have been sent again since, too.
  const isRepeat = wasResent({ thing, ...times });
  const isRefused = isNo && !isRepeat && found?.standing !== 'open';
  const isUnopened = isNo && !requiresLogin && isOrderedFirst(payment) && thing.stage === 'sent';
  const isGivenUp = isUnopened && isRepeat;
  if (isGivenUp) await updatePayment(begun, { stage: 'given up' });
  // The browser may have sent it twice by itself, so that there is an order that keeps coupons all the same.
  else if (isUnopened && couponsOf(begun) > 0) await updatePayment(begun, { stage: 'given up', balance: undefined });
  else if (isRefused) await begunPayments.remove(begun);
  if (!success && message.includes('消费券余额不足')) await withdrawOffers();
  return { ...result, serverText: result.serverText ?? (found && message), orderNo, isRefused, isGivenUp };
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
