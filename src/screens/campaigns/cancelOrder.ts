import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import type { Id } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import type { CutOneOrder } from '../../services/campaigns/cutOneOrder';
import {
  groupBuyPromoterCancelActionLabel,
  isGroupBuyPayable,
  type GroupBuyOrder,
} from '../../services/campaigns/groupBuyOrder';
import { begunFor, forgetPayments, nothingIsPaid } from '../../services/campaigns/groupBuyPayments';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showUnlessDone } from '../../services/exactlyOnce/showUnlessDone';
import { overIn } from './ownOrders';

interface Cancellation {
  title: string;
  question: string;
  yes?: string;
  /** What is said when the platform has no words of its own. */
  done: string;
  orderId: Id;
  /** Whether it is, by the list in which the user finds it. */
  over: (orderId: Id) => Promise<ApiResult<boolean>>;
  send: (orderId: Id) => Promise<ApiResult>;
}

/** The matter is called by what was ordered. Asks, calls the order off, and says why when that fails. Gives the words to report once it is done. */
async function cancel(
  origin: DialogOrigin,
  { title, question, yes, done, orderId, over, send }: Cancellation,
): Promise<string | undefined> {
  if (!(await showConfirm(origin, title, question, { yes, no: '再想想', isDestructive: true }))) return undefined;
  return sendExactlyOnce(
    {
      kind: title,
      of: orderId,
      called: origin.actionName ?? title,
      whereToCheck: '我的拼团',
      loadServerState: ({ of }) => over(of),
      send: ({ of }) => send(of),
      failureMessage: '请稍后重试',
    },
    (cancelled, origin) => (showUnlessDone(cancelled, origin, '操作失败') ? undefined : cancelled.message || done),
    origin,
  );
}

/** By whoever started the group. Others who are in it go on without them. */
export async function cancelOrExitGroupBuy(origin: DialogOrigin, order: GroupBuyOrder): Promise<string | undefined> {
  // The money must not meet an order that is gone.
  const isUnpaid = isGroupBuyPayable(order);
  if (isUnpaid && !(await nothingIsPaid(origin, order))) return undefined;
  const mayBePaid = isUnpaid && (await begunFor(order.id)).length > 0;
  const title = groupBuyPromoterCancelActionLabel(order);
  const question =
    title === '退出拼团'
      ? '退出后拼单将由其他参团用户继续，参与码不变。确定退出吗？'
      : '取消后本单结束并释放库存。确定取消吗？';
  const done = await cancel(origin, {
    title,
    question: mayBePaid ? `上一笔支付尚未到账，如果刚才已经付款，请稍后再操作。${question}` : question,
    done: '操作成功',
    orderId: order.id,
    over: overIn(apiService.getMyTalentGroupBuyOrders),
    send: apiService.cancelTalentGroupBuyOrder,
  });
  if (done) await forgetPayments(order.id);
  return done;
}

export const exitJoinedGroup = (origin: DialogOrigin, order: GroupBuyOrder) =>
  cancel(origin, {
    title: '退出参团',
    question: '确定退出该拼团吗？若已支付将原路退款。',
    done: '已退出',
    orderId: order.id,
    over: overIn(apiService.getMyJoinedTalentGroupBuyOrders),
    send: apiService.cancelTalentGroupBuyParticipant,
  });

export const cancelCutOne = (origin: DialogOrigin, order: CutOneOrder) =>
  cancel(origin, {
    title: '取消砍一刀',
    question: '取消后活动结束并释放库存（已支付成功的订单不可取消）。确定取消吗？',
    yes: '确定取消',
    done: '已取消',
    orderId: order.id,
    over: overIn(apiService.getMyTalentCutOneOrders),
    send: apiService.cancelTalentCutOneOrder,
  });
