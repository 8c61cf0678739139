import { showAlertAndWait } from '../../platform/alerts/dialogs';
import { formatTimeWithDateUnlessToday } from '../formats/formatTime';
import { formatYuan } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import type { Routes } from '../navigation/routes';
import { refreshConsumerAccount } from '../session/consumerAccount';
import {
  begunPayments,
  DEFAULT_SHOP_NAME,
  findBegunPaymentsAt,
  findStoredPayment,
  isBeingSent,
  reservedCouponsOf,
  updateStoredPayment,
  usesAlipay,
  usesOnlyCoupons,
  usesWechat,
  withPaymentLock,
  type BegunPayment,
} from './begunPayments';
import { loadPaymentStatus, wasRefunded, type FoundOrder } from './loadPaymentStatus';
import { createPaymentTracker } from './paymentTracker';
import { loadPaymentsWithShownResult, recordResultShown } from './shownResults';

/** Tracks payments at shops until the user has read the result, either on the result page or in a dialog. */
export const counterPayments = createPaymentTracker({
  storedPayments: begunPayments,
  describePayment,
  loadStatus: async (begun) => {
    const answer = await loadPaymentStatus(begun);
    if (answer.status === 'open' && answer.details) await reopenPayment(begun);
    if (answer.status === 'closed' && answer.details?.orderNumber)
      await updateStoredPayment(begun, { orderNo: String(answer.details.orderNumber) });
    return answer;
  },
  /**
   * Keep tracking a payment whose order may still reserve coupons. For WeChat, the order must be known. For Alipay, an
   * order may exist even if none is known, because the response with its number may be lost.
   */
  neverExpires: (begun, order) =>
    reservedCouponsOf(begun) > 0 && (order !== undefined || usesAlipay(begun.thing.payment)),
  showPaid: async (origin, begun, order = {}) => {
    if (isResultPageVisible(begun)) return false;
    void refreshConsumerAccount();
    const orderNo = String(order.orderNumber);
    await updateStoredPayment(begun, { orderNo });
    await showAlertAndWait(origin, ...(await paidMessageFor(begun, order)));
    return recordResultShown(orderNo, begun);
  },
});

/**
 * Treats a payment that the user gave up as open again. WeChat has created an order since then, so the user is paying
 * after all.
 */
const reopenPayment = (begun: BegunPayment): Promise<void> =>
  withPaymentLock(async () => {
    const present = await findStoredPayment(begun);
    if (!present || !usesWechat(present.thing.payment)) return;
    if (present.thing.stage !== 'given up' || present.thing.orderNo) return;
    await begunPayments.save({ ...present, thing: { ...present.thing, stage: 'open' } });
  });

/**
 * Records that this order belongs to a closed payment. Otherwise the app could assign the order to another payment, and
 * treat that one as closed although its money may be on its way.
 */
async function recordClosedOrder(begun: BegunPayment, orderNo: string): Promise<void> {
  const closed = { ...begun, thing: { ...begun.thing, stage: 'given up' as const } };
  await recordResultShown(orderNo, closed);
  // WeChat's payment page stays open and may create another order, so keep tracking the payment.
  if (usesWechat(begun.thing.payment))
    await begunPayments.save({ ...closed, thing: { ...closed.thing, orderNo: undefined } });
}

counterPayments.onEnd((begun, status) => {
  if (status !== 'closed') return;
  // A closed order returns its coupons.
  if (reservedCouponsOf(begun) > 0) void refreshConsumerAccount();
  if (begun.thing.orderNo) void recordClosedOrder(begun, begun.thing.orderNo);
});

/** Returns a text such as "08:30 向「慢时光咖啡」支付的 ¥25.00". The time tells equal payments apart. */
export function describePayment({ begunAt, thing: { shop = DEFAULT_SHOP_NAME, payment } }: BegunPayment): string {
  return `${formatTimeWithDateUnlessToday(begunAt / 1000)} 向「${shop}」支付的 ${formatYuan(payment.amount)}`;
}

async function paidMessageFor(begun: BegunPayment, order: FoundOrder): Promise<[title: string, text: string]> {
  if (wasRefunded(order)) return ['上一笔付款已退款', `${describePayment(begun)}，商家已退款，款项原路退回。`];
  const { payment } = begun.thing;
  const isAtCashier = getVisibleRoute()?.name === 'PayWithCoupon';
  // A later payment is for another purchase, because the app has asked the user about earlier payments before sending
  // it. But while the cashier is visible, only a payment that is being sent counts: any other may be for the same bill,
  // which the user is about to pay again.
  const isLaterPayment = (next: BegunPayment) =>
    next.begunAt > begun.begunAt && next.thing.stage !== 'given up' && (!isAtCashier || isBeingSent(next));
  const hasLaterPayment = [
    ...(await findBegunPaymentsAt(payment)),
    ...(await loadPaymentsWithShownResult(payment)),
  ].some(isLaterPayment);
  const advice = hasLaterPayment
    ? '也已付成功，两笔是分开的付款。'
    : '已付成功，请勿重复付款。如果要付另一笔，请再点一次付款。';
  return ['上一笔付款已成功', `${describePayment(begun)} ${advice}`];
}

const getVisibleRoute = () => (rootNavigationRef.isReady() ? rootNavigationRef.getCurrentRoute() : undefined);

const isResultPageVisible = ({ requestId }: BegunPayment): boolean => {
  const { name, params } = getVisibleRoute() ?? {};
  const page = name === 'OfflineCashierPayResult' && (params as Routes['OfflineCashierPayResult']);
  return page ? page.begun?.requestId === requestId : false;
};

/**
 * Opens the result page. The page gets its own copy of the payment, because the stored one is removed once the user has
 * read the result.
 */
export const openResultPage = (begun: BegunPayment, more: Routes['OfflineCashierPayResult'] = {}): void => {
  const { payment, shop, orderNo } = begun.thing;
  openRoute('OfflineCashierPayResult', {
    // Leave out the order number for WeChat: WeChat may still create another order, and the user may pay that order
    // instead.
    orderNo: usesWechat(payment) ? undefined : orderNo,
    merchantName: shop === DEFAULT_SHOP_NAME ? undefined : shop,
    payMode: usesOnlyCoupons(payment) ? 'coupon_only' : 'channel',
    amount: payment.amount,
    begun,
    ...more,
  });
};

/**
 * Call this when the user has read how the payment ended, so that no dialog reports it again. Also reloads the balance
 * if the order reserved coupons.
 */
export async function markPaymentResultRead(begun: BegunPayment, orderNo?: string, isClosed = false): Promise<void> {
  if (orderNo && !isClosed) await recordResultShown(orderNo, begun);
  if (reservedCouponsOf(begun) > 0) void refreshConsumerAccount();
  // If no order number is known for a WeChat payment, keep tracking it: WeChat's payment page is still open, and the
  // user may still pay there.
  if (orderNo || !usesWechat(begun.thing.payment)) await counterPayments.stopTracking(begun);
  if (orderNo && isClosed) await recordClosedOrder(begun, orderNo);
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
  for (const begun of await begunPayments.list()) {
    const { status, details } = await loadPaymentStatus(begun);
    const orderNo = String(details?.orderNumber);
    if (status === 'paid' && orderNumbers.includes(orderNo)) await markPaymentResultRead(begun, orderNo);
  }
}
