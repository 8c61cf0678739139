import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readText } from '../../../api/core/fields';
import { confirmMerchantMallOrderReceipt, getMerchantMallOrderDetail } from '../../../api/mall/merchantMall';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { ask, tellAndWait } from '../../../platform/alerts/ask';
import { readTerminalOrder, type ReadOrder } from '../../../services/mall/terminalOrder';
import { settle } from '../../../services/settle/settle';
import { tellUndone } from '../../../services/settle/tellUndone';

/** One order, and the word that its goods have come. Without an id there is nothing to ask for. */
export function useTerminalOrder(orderId: string) {
  const order = useScreenData(orderId || undefined, loadOrder, { none: 'failed' });
  const { busy, run } = useOneAtATime();

  const handleConfirmReceipt = () =>
    run(async (pressed) => {
      if (!(await ask(pressed, '确认收货', '确认已收到全部商品？', { yes: '确认收货', no: '取消' }))) return;
      await settle(
        {
          kind: 'receive mall order',
          of: orderId,
          called: `订单 ${order.data?.orderNumber ?? orderId} 的收货`,
          where: 'Lumora物料商城订单',
          // An order that was cancelled or paid back is no longer on its way, either.
          trace: async ({ of }) => {
            const { data, ...answer } = await loadOrder(of);
            return { ...answer, data: data?.status === 'completed' };
          },
          send: async ({ of }): Promise<ApiResult> => {
            const { data: key, ...answer } = await keyOf(of);
            return key ? confirmMerchantMallOrderReceipt(key.id, key.merchantId) : answer;
          },
          failed: '请稍后重试',
        },
        async (settled, matter) => {
          void order.reload();
          if (!tellUndone(settled, matter, '失败')) await tellAndWait(matter, '成功', '已确认收货');
        },
        pressed,
      );
    });

  return { order, confirming: busy, handleConfirmReceipt: () => void handleConfirmReceipt() };
}

/** By which the mall finds an order. */
async function keyOf(orderId: string): Promise<ApiResult<{ id: number; merchantId: string }>> {
  const { data: account, ...answer } = await apiService.getMerchantAccount();
  if (!answer.success) return answer;
  const merchantId = readText(account?.merchant_id);
  if (!merchantId || merchantId === '0') return { success: false, message: '请先登录商家账号' };
  const id = Number.parseInt(orderId, 10);
  return Number.isNaN(id) ? { success: false, message: '订单参数无效' } : { success: true, data: { id, merchantId } };
}

async function loadOrder(orderId: string): Promise<ApiResult<ReadOrder>> {
  const { data: key, ...missing } = await keyOf(orderId);
  if (!key) return missing;
  const { data, ...answer } = await getMerchantMallOrderDetail(key.id, key.merchantId);
  if (answer.success && data) return { success: true, data: readTerminalOrder(data) };
  return { ...answer, success: false, message: answer.message || '加载订单失败' };
}
