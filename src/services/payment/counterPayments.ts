import { showAlertAndWait } from '../../platform/alerts/dialogs';
import { formatTimeWithDateUnlessToday } from '../formats/formatTime';
import { formatYuan } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import type { Routes } from '../navigation/routes';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { loadEndedPayments, recordEndedPayment } from './endedPayments';
import { loadPaymentStatus, wasRefunded, type FoundOrder } from './loadPaymentStatus';
import { createPaymentTracker } from './paymentTracker';
import {
  DEFAULT_SHOP_NAME,
  findStoredPayment,
  findUnconfirmedPaymentsAt,
  isBeingSent,
  reservedCouponsOf,
  unconfirmedPayments,
  updateStoredPayment,
  usesAlipay,
  usesOnlyCoupons,
  usesWechat,
  withPaymentLock,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

/** Tracks payments at shops until the user has read the result, either on the result page or in a dialog. */
export const counterPayments = createPaymentTracker({
  storedPayments: unconfirmedPayments,
  describePayment,
  loadStatus: async (attempt) => {
    const response = await loadPaymentStatus(attempt);
    if (response.status === 'open' && response.details) await reopenPayment(attempt);
    if (response.status === 'closed' && response.details?.orderNumber)
      await updateStoredPayment(attempt, { orderNo: String(response.details.orderNumber) });
    return response;
  },
  /**
   * Keep tracking a payment whose order may still reserve coupons. For WeChat, the order must be known. For Alipay, an
   * order may exist even if none is known, because the response with its number may be lost.
   */
  neverExpires: (attempt, order) =>
    reservedCouponsOf(attempt) > 0 && (order !== undefined || usesAlipay(attempt.info.payment)),
  showPaid: async (origin, attempt, order = {}) => {
    if (isResultPageVisible(attempt)) return false;
    void refreshConsumerAccount();
    const orderNo = String(order.orderNumber);
    await updateStoredPayment(attempt, { orderNo });
    await showAlertAndWait(origin, ...(await paidMessageFor(attempt, order)));
    return recordEndedPayment(attempt, orderNo);
  },
});

/**
 * Treats a payment that the user gave up as open again. WeChat has created an order since then, so the user is paying
 * after all.
 */
const reopenPayment = (attempt: UnconfirmedPayment): Promise<void> =>
  withPaymentLock(async () => {
    const present = await findStoredPayment(attempt);
    if (!present || !usesWechat(present.info.payment)) return;
    if (present.info.stage !== 'given up' || present.info.orderNo) return;
    await unconfirmedPayments.save({ ...present, info: { ...present.info, stage: 'open' } });
  });

/**
 * Records that this order belongs to a closed payment. Otherwise the app could assign the order to another payment, and
 * treat that one as closed although its money may be on its way.
 */
async function recordClosedOrder(attempt: UnconfirmedPayment, orderNo: string): Promise<void> {
  const closed = { ...attempt, info: { ...attempt.info, stage: 'given up' as const } };
  // WeChat's payment page stays open and may create another order, so keep tracking the payment. Save it first: without
  // it, the result page would look for another order, and show two seconds later that this one is closed.
  if (usesWechat(attempt.info.payment))
    await unconfirmedPayments.save({ ...closed, info: { ...closed.info, orderNo: undefined } });
  await recordEndedPayment(closed, orderNo);
}

counterPayments.onEnd((attempt, status) => {
  if (status !== 'closed') return;
  // A closed order returns its coupons.
  if (reservedCouponsOf(attempt) > 0) void refreshConsumerAccount();
  if (attempt.info.orderNo) void recordClosedOrder(attempt, attempt.info.orderNo);
});

/** Returns a text such as "08:30 向「慢时光咖啡」支付的 ¥25.00". The time tells equal payments apart. */
export function describePayment({ begunAt, info: { shop = DEFAULT_SHOP_NAME, payment } }: UnconfirmedPayment): string {
  return `${formatTimeWithDateUnlessToday(begunAt / 1000)} 向「${shop}」支付的 ${formatYuan(payment.amount)}`;
}

async function paidMessageFor(attempt: UnconfirmedPayment, order: FoundOrder): Promise<[title: string, text: string]> {
  if (wasRefunded(order)) return ['上一笔付款已退款', `${describePayment(attempt)}，商家已退款，款项原路退回。`];
  const { payment } = attempt.info;
  const isAtCashier = getVisibleRoute()?.name === 'PayWithCoupon';
  // A later payment is for another purchase, because the app has asked the user about this one before, unless the user
  // has given up the later one. But while the cashier is visible, only a payment that is being sent counts: any other
  // may be for the same bill, which the user is about to pay again.
  const isLaterPayment = (next: UnconfirmedPayment) =>
    next.begunAt > attempt.begunAt && next.info.stage !== 'given up' && (!isAtCashier || isBeingSent(next));
  const hasLaterPayment = [...(await findUnconfirmedPaymentsAt(payment)), ...(await loadEndedPayments(payment))].some(
    isLaterPayment,
  );
  const advice = hasLaterPayment
    ? '也已付成功，两笔是分开的付款。'
    : `已付成功，请勿重复付款。${isAtCashier ? '如果要付另一笔，请再点一次付款。' : ''}`;
  return ['上一笔付款已成功', `${describePayment(attempt)} ${advice}`];
}

const getVisibleRoute = () => (rootNavigationRef.isReady() ? rootNavigationRef.getCurrentRoute() : undefined);

const isResultPageVisible = ({ requestId }: UnconfirmedPayment): boolean => {
  const { name, params } = getVisibleRoute() ?? {};
  const page = name === 'OfflineCashierPayResult' && (params as Routes['OfflineCashierPayResult']);
  return page ? page.attempt?.requestId === requestId : false;
};

/**
 * Opens the result page. The page gets its own copy of the payment, because the stored one is removed once the user has
 * read the result.
 */
export const openResultPage = (attempt: UnconfirmedPayment, more: Routes['OfflineCashierPayResult'] = {}): void => {
  const { payment, shop, orderNo } = attempt.info;
  openRoute('OfflineCashierPayResult', {
    // Leave out the order number for WeChat: WeChat may still create another order, and the user may pay that order
    // instead.
    orderNo: usesWechat(payment) ? undefined : orderNo,
    merchantName: shop === DEFAULT_SHOP_NAME ? undefined : shop,
    payMode: usesOnlyCoupons(payment) ? 'coupon_only' : 'channel',
    amount: payment.amount,
    attempt,
    ...more,
  });
};

/**
 * Call this when the user has read how the payment ended, so that no dialog reports it again. Also reloads the balance
 * if the order reserved coupons.
 */
export async function markPaymentResultRead(
  attempt: UnconfirmedPayment,
  orderNo?: string,
  isClosed = false,
): Promise<void> {
  if (orderNo && !isClosed) await recordEndedPayment(attempt, orderNo);
  if (reservedCouponsOf(attempt) > 0) void refreshConsumerAccount();
  // If no order number is known for a WeChat payment, keep tracking it: WeChat's payment page is still open, and the
  // user may still pay there.
  if (orderNo || !usesWechat(attempt.info.payment)) await counterPayments.stopTracking(attempt);
  if (orderNo && isClosed) await recordClosedOrder(attempt, orderNo);
}

/**
 * Stops reporting the successful payments of these orders, because the user has seen the orders elsewhere, such as in
 * the list of orders. Does nothing while a cashier is open.
 */
export async function markOrderResultsRead(orderNumbers: string[]): Promise<void> {
  // If a cashier is open, it must still learn that the payment succeeded. Otherwise the user could pay the same amount
  // again there.
  const { routes = [] } = (rootNavigationRef.isReady() && rootNavigationRef.getRootState()) || {};
  if (routes.some(({ name }) => name === 'PayWithCoupon')) return;
  for (const attempt of await unconfirmedPayments.list()) {
    const { status, details } = await loadPaymentStatus(attempt);
    const orderNo = String(details?.orderNumber);
    if (status === 'paid' && orderNumbers.includes(orderNo)) await markPaymentResultRead(attempt, orderNo);
  }
}
