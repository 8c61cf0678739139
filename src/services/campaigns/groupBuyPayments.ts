import { apiService } from '../../api/ApiService';
import { isRefusal } from '../../api/core/ApiResult';
import { readFlag, type Id } from '../../api/core/fields';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import { createUnconfirmed, createUnconfirmedStore, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { createPaymentTracker, type PaymentStatusResult, type TrackedPayment } from '../payment/paymentTracker';
import { groupBuyIsSurelyPaid, groupBuyOrderFromApi, isGroupBuyPayable, type GroupBuyOrder } from './groupBuyOrder';

const LOOK_LIMIT_MS = 8000;

interface Started extends TrackedPayment {
  orderId: Id;
  /** What it is for. */
  title?: string;
}

const storedPayments = createUnconfirmedStore<Started>('@groupBuy:unsettled');

const calledBy = ({ title }: Pick<Started, 'title'>) => (title ? `「${title}」的拼团` : '拼团');

const showPaid = (origin: DialogOrigin) =>
  showAlertAndWait(origin, '支付成功', '拼团已正式发起，可通过分享邀请好友参团。');
const showClosed = (origin: DialogOrigin) => showAlert(origin, '支付未完成', '订单已关闭或取消，请重新发起拼团');
function tellUnconfirmed(origin: DialogOrigin): void {
  const text = '未立即确认到支付成功。若已扣款，请下拉刷新本页或稍后在「我的发起」查看；请勿重复支付。';
  showAlert(origin, '确认中', text);
}

/** The payments that start a group buy. Each order takes one, however often it is begun. */
export const groupBuyPayments = createPaymentTracker({
  storedPayments,
  describePayment: ({ thing }) => calledBy(thing),
  loadStatus: async ({ thing: { orderId } }) => {
    const [answer, order] = await Promise.all([askPlatform(orderId), readOrder(orderId)]);
    // Those who confirm payments may not know the one that was made in WeChat.
    if (order && groupBuyIsSurelyPaid(order)) return { status: 'paid' };
    // One try may have come to nothing while the order still waits for its money, which another may bring.
    const isPayable = order && isGroupBuyPayable(groupBuyOrderFromApi(order));
    return answer.status === 'closed' && isPayable ? { status: 'open' } : answer;
  },
  showPaid,
  showClosed,
  showTimeout: tellUnconfirmed,
  confirmPayAgain: async (origin, _payment, status) => {
    if (status === 'open')
      return showConfirm(origin, '上一笔支付尚未到账', '如果刚才已经付款，请稍后再回来查看，不要重复支付。', {
        yes: '继续支付',
        no: '稍后查看',
        preferNo: true,
      });
    tellUnconfirmed(origin);
    return false;
  },
});

async function askPlatform(orderId: Id): Promise<PaymentStatusResult> {
  const answer = await callWithTimeout(LOOK_LIMIT_MS, apiService.confirmTalentGroupBuyPay(orderId));
  const { success, data } = answer;
  // It may refuse to tell of a payment that people have left, or have nothing to tell of it.
  if (isRefusal(answer)) return { status: 'open' };
  if (!success) return { status: 'unknown' };
  return { status: readFlag(data?.paid) ? 'paid' : readFlag(data?.failed) ? 'closed' : 'open' };
}

const readOrder = async (orderId: Id) =>
  (await callWithTimeout(LOOK_LIMIT_MS, apiService.getTalentGroupBuyOrderDetail(orderId))).data;

/** What was begun for this order and has no known end. */
export const begunFor = async (orderId: Id) =>
  (await storedPayments.list()).filter(({ thing }) => thing.orderId === orderId);

type Ordered = Pick<GroupBuyOrder, 'id' | 'title'>;

/** The one that was begun, or its first. */
export const paymentOf = async ({ id, title }: Ordered): Promise<Unconfirmed<Started>> =>
  (await begunFor(id))[0] ?? createUnconfirmed({ orderId: id, title });

/** The mini-program has come back and says how it went. */
export async function hearFromWechat(orderId: Id, saysPaid: boolean): Promise<void> {
  const [begun] = await begunFor(orderId);
  if (begun) await groupBuyPayments.handleReturn(begun, saysPaid);
}

/** Whoever has called an order off isn't told that its payment came to nothing. */
export const forgetPayments = async (orderId: Id) =>
  void (await Promise.all((await begunFor(orderId)).map(groupBuyPayments.stopTracking)));

/**
 * Before it is paid or called off: false while its money may be there. It can be paid outside the app, too, and whoever
 * presses a button learns why nothing comes of it.
 */
export async function nothingIsPaid(dialogOrigin: DialogOrigin, order: Ordered): Promise<boolean> {
  const isBegun = (await begunFor(order.id)).length > 0;
  const payment = await paymentOf(order);
  const { status } = await groupBuyPayments.checkAndReport(payment, true);
  const origin = nameDialogOrigin(calledBy(order), payment.requestId, dialogOrigin);
  if (status === 'unknown' && isBegun) tellUnconfirmed(origin);
  if (status === 'paid' && !isBegun) void showPaid(origin);
  if (status === 'closed' && !isBegun) showClosed(origin);
  return status === 'open' || (status === 'unknown' && !isBegun);
}
