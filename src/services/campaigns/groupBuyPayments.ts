import { apiService } from '../../api/ApiService';
import { isRefusal } from '../../api/core/ApiResult';
import { readFlag, type Id } from '../../api/core/fields';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import {
  createUnconfirmedRequest,
  createUnconfirmedStore,
  msSinceSent,
  type Unconfirmed,
} from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { DAY_MS } from '../formats/clock';
import { createPaymentTracker, type PaymentStatusResult, type TrackedPayment } from '../payment/paymentTracker';
import {
  canStarterPayGroupBuy,
  groupBuyOrderFromApi,
  isGroupBuyClosed,
  isGroupBuyConfirmedPaid,
  type GroupBuyOrder,
} from './groupBuyOrder';

const STATUS_TIMEOUT_MS = 8000;

interface StartedPayment extends TrackedPayment {
  orderId: Id;
  title?: string;
}

const storedPayments = createUnconfirmedStore<StartedPayment>('@groupBuy:unconfirmed');

const describeGroupBuy = ({ title }: Pick<StartedPayment, 'title'>) => (title ? `「${title}」的拼团` : '拼团');

function getPaidText(order?: GroupBuyOrder): string {
  if (order && isGroupBuyClosed(order)) return '订单已关闭或取消。';
  return order?.status === 'success' ? '拼团已正式发起。' : '拼团已正式发起，可通过分享邀请好友参团。';
}
const showPaid = (origin: DialogOrigin, order?: GroupBuyOrder) =>
  showAlertAndWait(origin, '支付成功', getPaidText(order));
/** Set `paidOrder` if the money has arrived all the same: the user must not think that they have to pay again. */
function showClosed(origin: DialogOrigin, paidOrder?: GroupBuyOrder): void {
  if (paidOrder) void showPaid(origin, paidOrder);
  else showAlert(origin, '支付未完成', '订单已关闭或取消，请重新发起拼团');
}
function showUnconfirmed(origin: DialogOrigin): void {
  const text = '未立即确认到支付成功。若已扣款，请下拉刷新本页或稍后在「我的发起」查看；请勿重复支付。';
  showAlert(origin, '确认中', text);
}

/**
 * Tracks the payments that start a group buy. Each order has only one payment, even if the user tries to pay several
 * times.
 */
export const groupBuyPayments = createPaymentTracker({
  storedPayments,
  describePayment: ({ info }) => describeGroupBuy(info),
  loadStatus: async (payment) => {
    const { orderId } = payment.info;
    const [response, row] = await Promise.all([loadGroupBuyPaymentStatus(orderId), loadGroupBuyOrder(orderId)]);
    const order = row && groupBuyOrderFromApi(row);
    // The payment endpoint may not know a payment that was made in WeChat. So the status of the order counts, too.
    const isPaid = response.status === 'paid' || (row && isGroupBuyConfirmedPaid(row));
    // If the group is closed, don't report a payment that is older than a day. Always report a newer one, even if it came
    // too late for the group: otherwise, the user might pay again.
    const isOver = order && isGroupBuyClosed(order) && msSinceSent(payment) > DAY_MS;
    if (isPaid) return { status: isOver ? 'closed' : 'paid', details: order };
    // If one attempt fails, the order can still be paid by another attempt.
    const isPayable = order && canStarterPayGroupBuy(order);
    return response.status === 'closed' && isPayable ? { status: 'open' } : response;
  },
  showPaid: (origin, _payment, order) => showPaid(origin, order),
  showClosed,
  showTimeout: showUnconfirmed,
  confirmPayAgain: async (origin, _payment, status) => {
    if (status === 'open')
      return showConfirm(origin, '上一笔支付尚未到账', '如果刚才已经付款，请稍后再回来查看，不要重复支付。', {
        yes: '继续支付',
        no: '稍后查看',
        preferNo: true,
      });
    showUnconfirmed(origin);
    return false;
  },
});

async function loadGroupBuyPaymentStatus(orderId: Id): Promise<Pick<PaymentStatusResult, 'status'>> {
  const response = await callWithTimeout(STATUS_TIMEOUT_MS, apiService.confirmTalentGroupBuyPay(orderId));
  const { success, data } = response;
  // The server may refuse to report a payment that the user has abandoned, or may know of no payment. Neither means
  // that the order can't be paid any more.
  if (isRefusal(response)) return { status: 'open' };
  if (!success) return { status: 'unknown' };
  return { status: readFlag(data?.paid) ? 'paid' : readFlag(data?.failed) ? 'closed' : 'open' };
}

const loadGroupBuyOrder = async (orderId: Id) =>
  (await callWithTimeout(STATUS_TIMEOUT_MS, apiService.getTalentGroupBuyOrderDetail(orderId))).data;

/**
 * Returns the payments of this order that were started on this phone and whose result is still unknown. Returns none if
 * the phone can't read them: the server also knows whether the order is paid.
 */
export const findUnconfirmedPayments = async (orderId: Id) =>
  (await storedPayments.list().catch(() => [])).filter(({ info }) => info.orderId === orderId);

type OrderToPay = Pick<GroupBuyOrder, 'id' | 'title'>;

/** Returns the payment that the user has already started for this order, or creates the first one. */
export const findOrPreparePayment = async ({ id, title }: OrderToPay): Promise<Unconfirmed<StartedPayment>> =>
  (await findUnconfirmedPayments(id))[0] ?? createUnconfirmedRequest({ orderId: id, title });

/** Call this when the user returns from the WeChat mini-program. `saysPaid` is what the mini-program reports. */
export async function handleGroupBuyWechatReturn(orderId: Id, saysPaid: boolean): Promise<void> {
  const [payment] = await findUnconfirmedPayments(orderId);
  if (payment) await groupBuyPayments.handleReturn(payment, saysPaid);
}

/** Call this after the user has cancelled an order. Otherwise they would get a message that its payment failed. */
export const stopTrackingPayments = async (orderId: Id) =>
  void (await Promise.all((await findUnconfirmedPayments(orderId)).map(groupBuyPayments.stopTracking)));

/**
 * Call this before an order is paid or cancelled. Returns false if the order is closed or may already be paid, and
 * tells the user why they can't continue.
 *
 * Checks the server even if this phone has started no payment, because the order can also be paid outside the app. If
 * the server doesn't respond, returns true only if this phone has started no payment.
 */
export async function checkOrderOpenOrShowReason(dialogOrigin: DialogOrigin, order: OrderToPay): Promise<boolean> {
  const isTracked = (await findUnconfirmedPayments(order.id)).length > 0;
  const payment = await findOrPreparePayment(order);
  const { status, details } = await groupBuyPayments.checkAndReport(payment, true);
  const origin = nameDialogOrigin(describeGroupBuy(order), payment.requestId, dialogOrigin);
  if (status === 'unknown' && isTracked) showUnconfirmed(origin);
  if (status === 'paid' && !isTracked) void showPaid(origin, details);
  if (status === 'closed' && !isTracked) showClosed(origin);
  return status === 'open' || (status === 'unknown' && !isTracked);
}
