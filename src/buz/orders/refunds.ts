import { create } from 'zustand';

import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import { showAlert } from '../../platform/alerts/alert';
import { lookUpDeed, openDeeds, settle } from '../../services/settle/settle';
import { tellUndone } from '../../services/settle/tellUndone';

interface Refunds {
  /** Under way, by the numbers of their orders. */
  running: readonly string[];
  /** Done since the app was opened. */
  done: readonly string[];
}

/** Outlives the screen: whoever leaves it and comes back finds a refund still running. */
export const useRefunds = create<Refunds>(() => ({ running: [], done: [] }));

const KIND = 'refund ';

/** Gives back what was paid, once, and tells how that went, wherever people are by then. */
export async function refundOrder(orderNumber: string, reason: string): Promise<void> {
  if (useRefunds.getState().running.includes(orderNumber)) return;
  useRefunds.setState(({ running }) => ({ running: [...running, orderNumber] }));
  let isBack = false;
  const settled = await settle({
    what: KIND + orderNumber,
    where: '线下订单',
    costly: true,
    trace: async () => {
      const answer = await isRefunded(orderNumber);
      isBack = answer.data === true;
      return answer;
    },
    // Another phone may have been quicker.
    isWanted: () => !isBack,
    send: () => apiService.runBuzOfflineOrderRefund(orderNumber, reason),
    failed: '退款执行失败',
  }).finally(() =>
    useRefunds.setState(({ running }) => ({ running: running.filter((number) => number !== orderNumber) })),
  );
  // Whoever hears of a failure may hand out the money again in cash.
  if (isBack || !tellUndone(settled, '退款失败')) tellDone(orderNumber, '该订单已完成退款');
}

function tellDone(orderNumber: string, words: string): void {
  useRefunds.setState(({ done }) => ({ done: [...done, orderNumber] }));
  showAlert('退款成功', words);
}

/** Whoever closed the app, or heard nothing, learns later that the money went back after all. */
export async function tellEarlierRefunds(): Promise<void> {
  for (const what of await openDeeds(KIND)) {
    const orderNumber = what.slice(KIND.length);
    if (useRefunds.getState().running.includes(orderNumber)) continue;
    const standing = await lookUpDeed({ what, trace: () => isRefunded(orderNumber) });
    if (standing === 'done') tellDone(orderNumber, `订单 ${orderNumber} 已完成退款`);
  }
}

async function isRefunded(orderNumber: string): Promise<ApiResult<true | undefined>> {
  const { data, ...answer } = await apiService.getMyShopOfflineOrders({ orderKeyword: orderNumber });
  if (!answer.success) return answer;
  const order = readRows(data?.list).find((each) => readText(each.orderNumber) === orderNumber);
  if (!order) return { success: false, message: '未找到该订单，请刷新后重试' };
  return { success: true, data: order.isRefunded === true || undefined };
}
