import { create } from 'zustand';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readFlag, readRows, readText } from '../../api/core/fields';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlertAndWait } from '../../platform/alerts/dialogs';
import { prefetch } from '../../services/exactlyOnce/prefetch';
import { reportEarlierResults, sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showUnlessDone } from '../../services/exactlyOnce/showUnlessDone';

interface Refunds {
  /** Under way, by the numbers of their orders. */
  running: readonly string[];
  /** Done since the app was opened. */
  done: readonly string[];
  /** How often people have read that nobody knows, and that they are to look among the orders. */
  unclear: number;
}

/** Outlives the screen: whoever leaves it and comes back finds a refund still running. */
export const useRefunds = create<Refunds>(() => ({ running: [], done: [], unclear: 0 }));

/** The platform may still list it as it was. */
export const asRefunded = (order: ShopOfflineOrder, { done }: Refunds): ShopOfflineOrder =>
  done.includes(readText(order.orderNumber)) ? { ...order, isRefunded: true, canRefund: false, orderStatus: 2 } : order;

const REFUND = {
  kind: 'refund',
  loadServerState: async ({ of }: { of: string }): Promise<ApiResult<boolean>> => {
    const { data, ...answer } = await apiService.getMyShopOfflineOrders({ orderKeyword: of });
    if (!answer.success) return answer;
    const order = readRows(data?.list).find((each) => readText(each.orderNumber) === of);
    if (!order) return { success: false, message: '未找到该订单，请刷新后重试' };
    return { success: true, data: readFlag(order.isRefunded) };
  },
};

/** Gives back what was paid, once, and tells how that went, wherever people are by then. */
export async function refundOrder(origin: DialogOrigin, orderNumber: string, reason: string): Promise<void> {
  if (useRefunds.getState().running.includes(orderNumber)) return;
  useRefunds.setState(({ running }) => ({ running: [...running, orderNumber] }));
  const end = () => useRefunds.setState(({ running }) => ({ running: running.filter((each) => each !== orderNumber) }));
  const check = prefetch(() => apiService.checkBuzOfflineOrderRefund(orderNumber));
  await sendExactlyOnce(
    {
      ...REFUND,
      of: orderNumber,
      // Money that is back is back, whatever for.
      unsavedData: { reason, check },
      called: calledBy(orderNumber),
      whereToCheck: '线下订单',
      movesMoney: true,
      send: ({ of, unsavedData: { reason, check } }) => apiService.runBuzOfflineOrderRefund(of, reason, check()),
      failureMessage: '退款执行失败',
    },
    async (result, origin) => {
      end();
      // Another phone may have been quicker, and whoever hears of a failure may hand out the money again in cash.
      const isBack = result.outcome === 'done' || (await REFUND.loadServerState({ of: orderNumber })).data === true;
      if (isBack) return tellDone(origin, orderNumber, '该订单已完成退款');
      if (result.outcome !== 'unknown') return void showUnlessDone(result, origin, '退款失败');
      await showAlertAndWait(origin, '提示', result.message);
      return useRefunds.setState(({ unclear }) => ({ unclear: unclear + 1 }));
    },
    origin,
  ).finally(end);
}

const calledBy = (orderNumber: string) => `订单 ${orderNumber} 的退款`;

async function tellDone(origin: DialogOrigin, orderNumber: string, words: string): Promise<void> {
  useRefunds.setState(({ done }) => ({ done: [...done, orderNumber] }));
  await showAlertAndWait(origin, '退款成功', words);
}

/** Whoever closed the app, or heard nothing, learns later that the money went back after all. */
export const tellEarlierRefunds = (isInFront: () => boolean) =>
  reportEarlierResults(REFUND, isInFront, (orderNumber) =>
    tellDone(nameDialogOrigin(calledBy(orderNumber), orderNumber), orderNumber, '该订单已完成退款'),
  );
