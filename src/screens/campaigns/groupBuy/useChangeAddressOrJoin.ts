import type { ShippingAddress } from '../../../api/account/addresses';
import { apiService } from '../../../api/ApiService';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { createDialogOrigin, nameDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { toOrderReceiver } from '../../../services/addresses/addresses';
import { groupBuyOrderFromApi, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import { createSerialQueue } from '../../../services/exactlyOnce/createSerialQueue';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { sessionState } from '../../../services/session/session';
import { loadParticipation } from './participation';
import type { GroupBuy } from './useGroupBuy';

/** If the user chooses several addresses quickly, sends them one after the other, so that the last one is used. */
const runInOrder = createSerialQueue();

/**
 * Returns two functions that open the address book: one changes the shipping address, the other joins the group with
 * the chosen address.
 *
 * The address book stays open if the server refuses.
 */
export function useChangeAddressOrJoin(
  { id, shareUuid, title }: GroupBuyOrder,
  changeGroup: GroupBuy['group']['setData'],
) {
  const changeReceiver = useChooserScreen('Address', (address: ShippingAddress) => {
    const origin = nameDialogOrigin(`「${title}」的收货地址`, `receiver of ${id}`, createDialogOrigin());
    const { userKey } = sessionState();
    return runInOrder(async () => {
      if (sessionState().userKey !== userKey) return false;
      const receiver = toOrderReceiver(address);
      const response = await apiService.updateTalentGroupBuyOrderReceiver(id, receiver);
      if (response.success) {
        const { receiverName, receiverPhone, receiverAddress } = groupBuyOrderFromApi(receiver);
        // Show the new address until the order is loaded again.
        changeGroup((known) => ({ ...known, order: { ...known.order, receiverName, receiverPhone, receiverAddress } }));
        showAlert(origin, '提示', '收货地址已保存');
      } else if (!response.requiresLogin)
        showAlert(origin, response.outcomeUnknown ? '提示' : '保存失败', response.message || '请稍后重试');
      return response.success;
    });
  });

  const joinWithReceiver = useChooserScreen('Address', (address: ShippingAddress) =>
    sendExactlyOnce(
      {
        kind: 'join group buy',
        target: { id, shareUuid },
        content: toOrderReceiver(address),
        actionName: `「${title}」`,
        whereToCheck: '我的拼团',
        loadServerState: async ({ target }) => {
          const { data, ...response } = await loadParticipation(target.id);
          return { ...response, data: data?.participantId };
        },
        send: ({ target, content }) => apiService.joinTalentGroupBuyOrder(target.shareUuid, content),
        failureMessage: '请稍后重试',
      },
      (joined, origin) => {
        if (!showReasonIfNotDone(joined, origin, '参团失败'))
          showAlert(origin, '提示', joined.message || '请完成支付以参团');
        return joined.outcome !== 'refused';
      },
    ),
  );

  return { changeReceiver, joinWithReceiver };
}
