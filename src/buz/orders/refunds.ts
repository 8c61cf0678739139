import { create } from 'zustand';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readFlag, readRows, readText } from '../../api/core/fields';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlertAndWait } from '../../platform/alerts/dialogs';
import { prefetch } from '../../services/exactlyOnce/prefetch';
import { reportEarlierResults, sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';

interface Refunds {
  /** Order numbers of the refunds in progress. */
  runningRefunds: readonly string[];
  /** Order numbers of the refunds that have succeeded since the app was started. */
  finishedRefunds: readonly string[];
  /** Number of refunds whose result isn't known. When it changes, the order list is loaded again. */
  unknownOutcomeCount: number;
}

/** A global store, so that a refund is still shown as running when the user leaves the screen and returns. */
export const useRefunds = create<Refunds>(() => ({ runningRefunds: [], finishedRefunds: [], unknownOutcomeCount: 0 }));

/** Marks an order as refunded if the refund has just succeeded: the server may still send the old status. */
export const markIfRefunded = (order: ShopOfflineOrder, { finishedRefunds }: Refunds): ShopOfflineOrder =>
  finishedRefunds.includes(readText(order.orderNumber))
    ? { ...order, isRefunded: true, canRefund: false, orderStatus: 2 }
    : order;

const REFUND = {
  kind: 'refund',
  loadServerState: async ({ target }: { target: string }): Promise<ApiResult<boolean>> => {
    const { data, ...response } = await apiService.getMyShopOfflineOrders({ orderKeyword: target });
    if (!response.success) return response;
    const order = readRows(data?.list).find((each) => readText(each.orderNumber) === target);
    if (!order) return { success: false, message: '未找到该订单，请刷新后重试' };
    return { success: true, data: readFlag(order.isRefunded) };
  },
};

/** Refunds an order exactly once, and shows the result even if the user has left the page. */
export async function refundAndShowResult(origin: DialogOrigin, orderNumber: string, reason: string): Promise<void> {
  if (useRefunds.getState().runningRefunds.includes(orderNumber)) return;
  useRefunds.setState(({ runningRefunds }) => ({ runningRefunds: [...runningRefunds, orderNumber] }));
  const end = () =>
    useRefunds.setState(({ runningRefunds }) => ({
      runningRefunds: runningRefunds.filter((each) => each !== orderNumber),
    }));
  const check = prefetch(() => apiService.checkBuzOfflineOrderRefund(orderNumber));
  await sendExactlyOnce(
    {
      ...REFUND,
      target: orderNumber,
      // The reason isn't part of the refund's identity: an order can be refunded only once, whatever the reason.
      unsavedData: { reason, check },
      actionName: getRefundName(orderNumber),
      whereToCheck: '线下订单',
      movesMoney: true,
      send: ({ target, unsavedData: { reason, check } }) =>
        apiService.runBuzOfflineOrderRefund(target, reason, check()),
      failureMessage: '退款执行失败',
    },
    async (result, origin) => {
      end();
      // Before reporting a failure, check whether another device has made the refund. Otherwise the merchant might pay
      // the customer again in cash.
      const isRefunded =
        result.outcome === 'done' || (await REFUND.loadServerState({ target: orderNumber })).data === true;
      if (isRefunded) return showRefundDone(origin, orderNumber, '该订单已完成退款');
      if (result.outcome !== 'unknown') return void showReasonIfNotDone(result, origin, '退款失败');
      await showAlertAndWait(origin, '提示', result.message);
      return useRefunds.setState(({ unknownOutcomeCount }) => ({ unknownOutcomeCount: unknownOutcomeCount + 1 }));
    },
    origin,
  ).finally(end);
}

const getRefundName = (orderNumber: string) => `订单 ${orderNumber} 的退款`;

async function showRefundDone(origin: DialogOrigin, orderNumber: string, text: string): Promise<void> {
  useRefunds.setState(({ finishedRefunds }) => ({ finishedRefunds: [...finishedRefunds, orderNumber] }));
  await showAlertAndWait(origin, '退款成功', text);
}

/** Reports refunds that have succeeded after the app was closed or the response was lost. */
export const reportEarlierRefunds = (isPageVisible: () => boolean) =>
  reportEarlierResults(REFUND, isPageVisible, (orderNumber) =>
    showRefundDone(nameDialogOrigin(getRefundName(orderNumber), orderNumber), orderNumber, '该订单已完成退款'),
  );
