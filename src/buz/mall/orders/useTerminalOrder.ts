import type { ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { confirmMerchantMallOrderReceipt, getMerchantMallOrderDetail } from '../../../api/mall/merchantMall';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { readTerminalOrder, type MallOrder } from '../../../services/mall/terminalOrder';
import { useMerchant } from '../../common/useMerchantAccount';

interface OrderKey {
  id: string;
  merchantId: Id;
}

/** Loads an order, and lets the user confirm that it has arrived. If the id is empty, nothing is loaded. */
export function useTerminalOrder(orderId: string) {
  const { account, merchantId } = useMerchant();
  const key = orderId && merchantId ? { id: orderId, merchantId } : undefined;
  const order = useScreenData(key, loadOrder, { whenEmpty: 'failed' });
  const { busy, run } = useOneAtATime();

  const handleConfirmReceipt = () =>
    run(async (origin) => {
      if (!key) return;
      if (!(await showConfirm(origin, '确认收货', '确认已收到全部商品？', { yes: '确认收货', no: '取消' }))) return;
      await sendExactlyOnce(
        {
          kind: 'receive mall order',
          target: key,
          actionName: `订单 ${order.data?.orderNumber ?? orderId} 的收货`,
          whereToCheck: 'Lumora物料商城订单',
          // Only "completed" proves that the user has confirmed the delivery. An order that isn't "shipped" any more
          // may also have been cancelled or refunded.
          loadServerState: async ({ target }) => {
            const { data, ...response } = await loadOrder(target);
            return { ...response, data: data?.status === 'completed' };
          },
          send: ({ target }) => confirmMerchantMallOrderReceipt(getNumericId(target), target.merchantId),
          failureMessage: '请稍后重试',
        },
        async (result, origin) => {
          void order.reload();
          if (!showReasonIfNotDone(result, origin, '失败')) await showAlertAndWait(origin, '成功', '已确认收货');
        },
        origin,
      );
    });

  /** Why the order can't be loaded, if the merchant isn't known. */
  const missing = account.failure ?? (account.data && '请先登录商家账号');
  return {
    order: merchantId ? order : { ...order, failure: missing, reload: account.reload },
    isConfirming: busy,
    handleConfirmReceipt: () => void handleConfirmReceipt(),
  };
}

/** Returns the leading digits of the id. They stay text, since they may be too long for a JavaScript number. */
const getNumericId = ({ id }: OrderKey) => /^\d+/.exec(id)?.[0] ?? '';

async function loadOrder(key: OrderKey): Promise<ApiResult<MallOrder>> {
  const id = getNumericId(key);
  if (!id) return { success: false, message: '订单参数无效' };
  const { data, ...response } = await getMerchantMallOrderDetail(id, key.merchantId);
  if (response.success && data) return { success: true, data: readTerminalOrder(data) };
  return { ...response, success: false, message: response.message || '加载订单失败' };
}
