import { apiService } from '../../api/ApiService';
import { prependServerText, type ApiResult } from '../../api/core/ApiResult';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { onBackground } from '../../platform/device/foreground';
import { pollUntil } from '../exactlyOnce/pollUntil';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { sessionState } from '../session/session';
import { counterPayments, describePayment } from './counterPayments';
import { findOwnOrder, loadOrderStatus } from './loadPaymentStatus';
import { sendPaymentRequest } from './sendStoredPayment';
import {
  findStoredPayment,
  isBeingSent,
  isUnopenedOrGivenUp,
  reservedCouponsOf,
  unconfirmedPayments,
  updateStoredPayment,
  usesAlipay,
  usesWechat,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

/** How long to wait for the server's response when an order is closed. The user may be waiting for the result. */
const CLOSE_TIMEOUT_MS = 5000;

/** The server may show a moment late that an order is closed, so check again after these delays. */
const CHECK_DELAYS_MS = [0, 500, 1500];

interface CloseResult {
  /** False if the order may still be open. */
  isOver: boolean;
  /** The server's own error text, if it failed while closing the order. */
  serverText?: string;
}

/**
 * The cancellations that are running now, by request id. A cancellation may take long, so only callers that need coupons
 * wait for it.
 */
const runningClosings = new Map<string, { returnsCoupons: boolean; end: Promise<unknown> }>();

function trackClosing<T>(attempt: UnconfirmedPayment, work: () => Promise<T>): Promise<T> {
  const end = work().finally(() => runningClosings.delete(attempt.requestId));
  runningClosings.set(attempt.requestId, { returnsCoupons: reservedCouponsOf(attempt) > 0, end });
  return end;
}

/** Returns the running cancellations that will return coupons. */
export const getCouponReturns = (): Promise<unknown>[] =>
  [...runningClosings.values()].filter(({ returnsCoupons }) => returnsCoupons).map(({ end }) => end);

/** Cancels a payment that the user says they haven't paid, or for which Alipay was never opened. */
export const cancelPayment = (attempt: UnconfirmedPayment): Promise<CloseResult> =>
  trackClosing(attempt, async () => {
    await updateStoredPayment(attempt, { stage: 'given up' });
    return closeOrder(attempt);
  });

/**
 * Cancels a payment while the user goes on, and tries up to three times.
 *
 * For a WeChat payment, stops trying when the user leaves the app: they may be paying in WeChat after all.
 */
export const cancelInBackground = (attempt: UnconfirmedPayment): Promise<boolean> =>
  trackClosing(attempt, async () => {
    let hasLeftApp = false;
    const stopListening = onBackground(() => (hasLeftApp = true));
    const mustStop = () => (hasLeftApp && usesWechat(attempt.info.payment)) || sessionState().userKey !== attempt.owner;
    await updateStoredPayment(attempt, { stage: 'given up' });
    return pollUntil(async () => mustStop() || (await closeOrder(attempt)).isOver, Boolean).finally(stopListening);
  });

/**
 * Asks the user whether to cancel the payment, and cancels it. Returns true if the user agreed, even if the server
 * didn't confirm the cancellation. In that case, a dialog tells the user. `onCancel` is called before the request is
 * sent.
 */
export async function confirmAndCancelPayment(
  dialogOrigin: DialogOrigin,
  attempt: UnconfirmedPayment,
  title: string,
  reason = '',
  onCancel = () => {},
): Promise<boolean> {
  const origin = nameDialogOrigin(describePayment(attempt), attempt.requestId, dialogOrigin);
  const text = `${reason}如果刚才已经付款，请不要取消，稍后即可看到结果。`;
  if (!(await showConfirm(origin, title, text, { yes: '取消支付', no: '继续等待', preferNo: true }))) return false;
  onCancel();
  const { isOver, serverText } = await cancelPayment(attempt);
  if (!isOver) showAlert(origin, '提示', prependServerText({ serverText }, '暂未收到取消结果，请稍后重试。'));
  return true;
}

/**
 * Starts to close the orders that nobody can be paying, so that their coupons are returned.
 *
 * Orders for which WeChat was opened stay open: its payment page is still there, and the user may be paying.
 */
export async function startClosingAbandonedOrders(): Promise<void> {
  // Don't await anything in this loop: Alipay could open in the meantime.
  for (const attempt of await unconfirmedPayments.list()) {
    const { payment, stage } = attempt.info;
    if (!isUnopenedOrGivenUp(attempt) || isBeingSent(attempt) || runningClosings.has(attempt.requestId)) continue;
    if (usesAlipay(payment)) void cancelInBackground(attempt);
    else if (stage === 'sent') void unconfirmedPayments.remove(attempt);
  }
}

/** Closes the orders that nobody can be paying, and waits until all running cancellations have ended. */
export async function closeAbandonedOrders(): Promise<void> {
  await startClosingAbandonedOrders();
  await Promise.all([...runningClosings.values()].map(({ end }) => end));
}

/**
 * Returns whether the app can leave the order open: it is a WeChat order that reserves no coupons. The user may still
 * pay it in WeChat, and otherwise the server closes it by itself.
 */
export const needsNoClosing = (attempt: UnconfirmedPayment) =>
  usesWechat(attempt.info.payment) && !reservedCouponsOf(attempt);

async function closeOrder(known: UnconfirmedPayment): Promise<CloseResult> {
  const stored = await findStoredPayment(known);
  const attempt = stored ?? known;
  // If the payment isn't stored for this user, another user may have signed in. Don't send it in their name.
  const orderNo = attempt.info.orderNo ?? (stored && (await recoverOrderNumber(stored)));
  let response: ApiResult | undefined;
  if (orderNo) {
    // If WeChat has reported an order number in the meantime, the user is paying after all. Then keep that number, and
    // don't mark the payment as given up.
    if (!(await findStoredPayment(attempt))?.info.orderNo)
      await updateStoredPayment(attempt, { orderNo, stage: 'given up' });
    const { status } = await loadOrderStatus({ orderNumber: orderNo, status: 'pending' });
    if (status !== 'paid' && status !== 'closed' && !needsNoClosing(attempt)) {
      const closing = apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
      response = await callWithTimeout(CLOSE_TIMEOUT_MS, closing);
    }
  }
  // An unknown status ends the polling, too: without a connection, the next seconds won't bring an answer.
  const { status, details } = await pollUntil(
    () => counterPayments.checkAndReport(attempt),
    (seen) => seen.status !== 'open',
    response ? CHECK_DELAYS_MS : [0],
  );
  // Without an order, `recoverOrderNumber` has removed an Alipay payment. If it is still stored, an order may reserve its
  // coupons. A refused payment has no order, for example after a wrong SMS code, unless the server took it for a
  // duplicate.
  const { isRefused, mayBeDuplicate } = attempt.info;
  const mayHoldCoupons =
    !orderNo && (!isRefused || mayBeDuplicate) && usesAlipay(attempt.info.payment) && reservedCouponsOf(attempt) > 0;
  const hasNoOrder = status !== 'unknown' && !details && !(mayHoldCoupons && (await findStoredPayment(attempt)));
  const isOver = status === 'paid' || status === 'closed' || hasNoOrder || needsNoClosing(attempt);
  return { isOver, serverText: response?.serverText };
}

/**
 * Finds the order number of a payment whose response was lost. For Alipay, the app sends the same request again, and
 * the server returns the same number. If the server refuses the repeated request, or for WeChat, the list of orders
 * tells the number.
 */
async function recoverOrderNumber(attempt: UnconfirmedPayment): Promise<string | undefined> {
  // Search as if the payment were still open. For a payment that was given up, the search would skip orders that also
  // fit another payment.
  if (usesWechat(attempt.info.payment))
    return (await findOwnOrder({ ...attempt, info: { ...attempt.info, stage: 'open' } })).details?.orderNumber;
  if (!attempt.info.isRefused) {
    const { outcomeUnknown, data } = await sendPaymentRequest(attempt);
    if (outcomeUnknown || data?.order_no) return data?.order_no;
  }
  await waitUntilChangeVisible();
  const { status, details } = await findOwnOrder(attempt);
  // The server knows of no order, and won't create one any more.
  if (status === 'none') await counterPayments.stopTracking(attempt);
  // Alipay was never opened, so a paid order belongs to another payment.
  return status === 'paid' ? undefined : details?.orderNumber;
}
