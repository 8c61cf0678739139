import { apiService } from '../../api/ApiService';
import { prependServerText, type ApiResult } from '../../api/core/ApiResult';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { pollUntil } from '../exactlyOnce/pollUntil';
import { mayStillBeProcessed, msSinceSent } from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import {
  begunPayments,
  findStoredPayment,
  isBeingSent,
  isUnopenedOrGivenUp,
  reservedCouponsOf,
  updateStoredPayment,
  usesAlipay,
  usesWechat,
  withPaymentLock,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { counterPayments, describePayment } from './counterPayments';
import { checkForUnpaidOrders, loadOrderStatus, loadPaymentStatus } from './loadPaymentStatus';
import { sendPaymentRequest } from './sendStoredPayment';

/** How long to wait for the server's response when an order is closed. The user may be waiting for the result. */
const CLOSE_TIMEOUT_MS = 5000;

/** The server may show a moment late that an order is closed, so check again after these delays. */
const CHECK_DELAYS_MS = [500, 1500];

interface CloseResult {
  /** False if the order may still be open. */
  isOver: boolean;
  /** The server's own error text, if it failed while closing the order. */
  serverText?: string;
}

/**
 * The cancellations that are running now, by request id. A cancellation may take long, so only callers that need its
 * coupons wait for it.
 */
const runningClosings = new Map<string, Promise<CloseResult>>();

function trackClosing({ requestId }: BegunPayment, work: () => Promise<CloseResult>): Promise<CloseResult> {
  const closing = work().finally(() => runningClosings.delete(requestId));
  runningClosings.set(requestId, closing);
  return closing;
}

/**
 * Cancels a payment that the user says they haven't paid. Set `isUserWaiting` if the user waits for the result: then
 * the app checks for longer whether the order is closed.
 */
export const cancelPayment = (begun: BegunPayment, isUserWaiting = false): Promise<CloseResult> =>
  trackClosing(begun, async () => {
    await updateStoredPayment(begun, { stage: 'given up' });
    return closeOrder(begun, isUserWaiting);
  });

/**
 * Asks the user whether to cancel the payment, and cancels it. Returns true if the user agreed, even if the server
 * didn't confirm the cancellation. In that case, a dialog tells the user. `onCancel` is called before the request is
 * sent.
 */
export async function confirmAndCancelPayment(
  dialogOrigin: DialogOrigin,
  begun: BegunPayment,
  title: string,
  reason = '',
  onCancel = () => {},
): Promise<boolean> {
  const origin = nameDialogOrigin(describePayment(begun), begun.requestId, dialogOrigin);
  const text = `${reason}如果刚才已经付款，请不要取消，稍后即可看到结果。`;
  if (!(await showConfirm(origin, title, text, { yes: '取消支付', no: '继续等待', preferNo: true }))) return false;
  onCancel();
  const { isOver, serverText } = await cancelPayment(begun, true);
  if (!isOver) showAlert(origin, '提示', prependServerText({ serverText }, '暂未收到取消结果，请稍后重试。'));
  return true;
}

/** Returns false if the payment must not be given up, for example because Alipay is about to open for it. */
const markAsGivenUp = (begun: BegunPayment): Promise<boolean> =>
  withPaymentLock(async () => {
    const present = await findStoredPayment(begun);
    if (!present || !isUnopenedOrGivenUp(present) || isBeingSent(present)) return false;
    await begunPayments.save({ ...present, thing: { ...present.thing, stage: 'given up' } });
    return true;
  });

const MAX_REUSE_MS = 10 * 60 * 1000;

/**
 * Returns a filter for earlier attempts whose order can be used again for this payment. Such an attempt is recent and
 * for the same bill, and Alipay was never opened for it.
 */
export const createReusableFilter = (payment: CounterPayment) => (begun: BegunPayment) =>
  usesAlipay(payment) &&
  isUnopenedOrGivenUp(begun) &&
  begun.thing.stage !== 'given up' &&
  msSinceSent(begun) < MAX_REUSE_MS &&
  JSON.stringify(begun.thing.payment) === JSON.stringify(payment);

/**
 * Closes the orders that nobody can be paying, so that their coupons are returned. An order that can be used for
 * `nextPayment` stays open.
 *
 * Orders for which WeChat was opened stay open, too: its payment page is still there, and the user may be paying.
 */
export async function closeAbandonedOrders(nextPayment?: CounterPayment): Promise<void> {
  const unpayable = (await begunPayments.list()).filter(
    (begun) => isUnopenedOrGivenUp(begun) && (usesAlipay(begun.thing.payment) || begun.thing.stage === 'sent'),
  );
  for (const begun of unpayable) {
    if (runningClosings.has(begun.requestId) || (nextPayment && createReusableFilter(nextPayment)(begun))) continue;
    void trackClosing(begun, async () => {
      if (!(await markAsGivenUp(begun))) return { isOver: false };
      if (usesAlipay(begun.thing.payment)) return closeOrder(begun);
      await begunPayments.remove(begun);
      return { isOver: true };
    });
  }
  await Promise.all(runningClosings.values());
}

/**
 * Returns whether the app can leave the order open: it is a WeChat order that reserves no coupons. The user may still
 * pay it in WeChat, and otherwise the server closes it by itself.
 */
export const needsNoClosing = (begun: BegunPayment) => usesWechat(begun.thing.payment) && !reservedCouponsOf(begun);

async function closeOrder(known: BegunPayment, isUserWaiting = false): Promise<CloseResult> {
  const begun = (await findStoredPayment(known)) ?? known;
  const orderNo = begun.thing.orderNo ?? (await recoverOrderNumber(begun));
  let answer: ApiResult | undefined;
  if (orderNo) {
    // If WeChat has reported an order number in the meantime, the user is paying after all. Then keep that number, and
    // don't mark the payment as given up.
    if (!(await findStoredPayment(begun))?.thing.orderNo)
      await updateStoredPayment(begun, { orderNo, stage: 'given up' });
    const { status } = await loadOrderStatus({ orderNumber: orderNo, status: 'pending' });
    if (status !== 'paid' && status !== 'closed' && !needsNoClosing(begun)) {
      const closing = apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
      answer = await callWithTimeout(CLOSE_TIMEOUT_MS, closing);
    }
  }
  const isAnswered = answer !== undefined && !answer.outcomeUnknown;
  // Without a response, the order is probably still open. So only check repeatedly if the server has answered, or if
  // the user is waiting for the result.
  const { status, details } = await pollUntilOver(
    begun,
    isAnswered || (answer && isUserWaiting) ? CHECK_DELAYS_MS : [],
  );
  // An order that is still open reserves its coupons, so stop counting them as available. Exception: if the request to
  // close an Alipay order got no response, the app will try again, so the coupons still count.
  if (status !== 'unknown' && (isAnswered || !usesAlipay(begun.thing.payment)))
    await updateStoredPayment(begun, { balance: undefined });
  const hasNoOrder = status !== 'unknown' && !details;
  const isOver = status === 'paid' || status === 'closed' || hasNoOrder || needsNoClosing(begun);
  return { isOver, serverText: answer?.serverText };
}

/** An unknown status ends the polling, too: without a connection, the next seconds won't bring an answer. */
const pollUntilOver = (begun: BegunPayment, pauses: number[]) =>
  pollUntil(
    () => counterPayments.checkAndReport(begun),
    ({ status }) => status !== 'open',
    [0, ...pauses],
  );

/**
 * Finds the order number of a payment whose response was lost. For WeChat, the list of orders tells it.
 *
 * For Alipay, the app sends the same request again, and the server returns the same number. If the server refuses the
 * repeated request, the number is only known if a single unpaid order fits.
 *
 * If no unpaid order fits at all, nothing is sent. After two minutes, the payment is then no longer tracked.
 */
async function recoverOrderNumber(begun: BegunPayment): Promise<string | undefined> {
  if (usesWechat(begun.thing.payment)) {
    // Search as if the payment were still open. For a payment that was given up, the search would skip orders that also
    // fit another payment.
    return (await loadPaymentStatus({ ...begun, thing: { ...begun.thing, stage: 'open' } })).details?.orderNumber;
  }
  await waitUntilChangeVisible();
  const unpaid = await checkForUnpaidOrders(begun);
  const isRecent = mayStillBeProcessed(begun);
  if (unpaid?.hasAny === false && !isRecent) await counterPayments.stopTracking(begun);
  if (!(unpaid?.hasAny ?? isRecent)) return undefined;
  const { success, outcomeUnknown, data } = await sendPaymentRequest(begun);
  return success || outcomeUnknown ? data?.order_no : (await checkForUnpaidOrders(begun))?.ownOrderNumber;
}
