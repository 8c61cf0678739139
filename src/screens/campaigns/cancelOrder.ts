import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import type { Id } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import type { CutOneOrder } from '../../services/campaigns/cutOneOrder';
import {
  canStarterPayGroupBuy,
  groupBuyPromoterCancelActionLabel,
  type GroupBuyOrder,
} from '../../services/campaigns/groupBuyOrder';
import {
  checkOrderOpenOrShowReason,
  findUnconfirmedPayments,
  stopTrackingPayments,
} from '../../services/campaigns/groupBuyPayments';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';
import { createIsCancelledLoader } from './ownOrders';

interface Cancellation {
  title: string;
  question: string;
  yes?: string;
  /** Shown if the server's response has no message. */
  successMessage: string;
  orderId: Id;
  /** Checks in the user's list of orders whether the order is cancelled. */
  loadIsCancelled: (orderId: Id) => Promise<ApiResult<boolean>>;
  send: (orderId: Id) => Promise<ApiResult>;
}

/**
 * Cancels an order after the user has confirmed it. Returns the message to show. Returns undefined if the user hasn't
 * confirmed it, or has already seen an error message.
 *
 * Set `origin.actionName` to the name of the order.
 */
async function confirmAndCancel(
  origin: DialogOrigin,
  { title, question, yes, successMessage, orderId, loadIsCancelled, send }: Cancellation,
): Promise<string | undefined> {
  if (!(await showConfirm(origin, title, question, { yes, no: '再想想', isDestructive: true }))) return undefined;
  return sendExactlyOnce(
    {
      kind: title,
      target: orderId,
      actionName: origin.actionName ?? title,
      whereToCheck: '我的拼团',
      loadServerState: ({ target }) => loadIsCancelled(target),
      send: ({ target }) => send(target),
      failureMessage: '请稍后重试',
    },
    (cancelled, origin) =>
      showReasonIfNotDone(cancelled, origin, '操作失败') ? undefined : cancelled.message || successMessage,
    origin,
  );
}

/**
 * Asks the user to confirm, and cancels a group buy that the user has started. If others have joined, only the user
 * leaves, and the group buy goes on.
 *
 * Returns the message to show. Returns undefined if the user hasn't confirmed, or has already seen an error message.
 */
export async function confirmAndCancelGroupBuy(
  origin: DialogOrigin,
  order: GroupBuyOrder,
): Promise<string | undefined> {
  // Check the payment first: money must not arrive for an order that is already cancelled.
  const isUnpaid = canStarterPayGroupBuy(order);
  if (isUnpaid && !(await checkOrderOpenOrShowReason(origin, order))) return undefined;
  const mayBePaid = isUnpaid && (await findUnconfirmedPayments(order.id)).length > 0;
  const title = groupBuyPromoterCancelActionLabel(order);
  const question =
    title === '退出拼团'
      ? '退出后拼单将由其他参团用户继续，参与码不变。确定退出吗？'
      : '取消后本单结束并释放库存。确定取消吗？';
  const done = await confirmAndCancel(origin, {
    title,
    question: mayBePaid ? `上一笔支付尚未到账，如果刚才已经付款，请稍后再操作。${question}` : question,
    successMessage: '操作成功',
    orderId: order.id,
    loadIsCancelled: createIsCancelledLoader(apiService.getMyTalentGroupBuyOrders),
    send: apiService.cancelTalentGroupBuyOrder,
  });
  if (done) await stopTrackingPayments(order.id);
  return done;
}

export const confirmAndExitGroupBuy = (origin: DialogOrigin, order: GroupBuyOrder) =>
  confirmAndCancel(origin, {
    title: '退出参团',
    question: '确定退出该拼团吗？若已支付将原路退款。',
    successMessage: '已退出',
    orderId: order.id,
    loadIsCancelled: createIsCancelledLoader(apiService.getMyJoinedTalentGroupBuyOrders),
    send: apiService.cancelTalentGroupBuyParticipant,
  });

export const confirmAndCancelBargain = (origin: DialogOrigin, order: CutOneOrder) =>
  confirmAndCancel(origin, {
    title: '取消砍一刀',
    question: '取消后活动结束并释放库存（已支付成功的订单不可取消）。确定取消吗？',
    yes: '确定取消',
    successMessage: '已取消',
    orderId: order.id,
    loadIsCancelled: createIsCancelledLoader(apiService.getMyTalentCutOneOrders),
    send: apiService.cancelTalentCutOneOrder,
  });
