/*
 * Connects the address book to two requests: changing the receiver of an order and joining a group
 * with the chosen address. Changes pass through one queue shared by all users of the hook, while
 * joining goes through `sendExactlyOnce`. Each callback returns a boolean that tells the chooser
 * whether the choice was accepted.
 */
import type { ShippingAddress } from '../../../api/account/addresses';
import { apiService } from '../../../api/ApiService';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { createDialogOrigin, nameDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { receiverOf } from '../../../services/addresses/addresses';
import { groupBuyOrderFromApi, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import { createSerialQueue } from '../../../services/exactlyOnce/createSerialQueue';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { sessionState } from '../../../services/session/session';
import { readOwnPart } from './ownPart';
import type { GroupBuy } from './useGroupBuy';

/** The goods go to the address that comes last. */
const runInOrder = createSerialQueue();

/** Both lead to the address book, which stays open while the platform refuses. */
export function useGroupBuyReceiver(
  { id, shareUuid, title }: GroupBuyOrder,
  changeGroup: GroupBuy['group']['setData'],
) {
  const change = useChooserScreen('Address', (address: ShippingAddress) => {
    const origin = nameDialogOrigin(`「${title}」的收货地址`, `receiver of ${id}`, createDialogOrigin());
    // Remembered when the address is chosen, not when its turn comes. If another user signs in
    // while it waits, the check below drops it and nothing is sent.
    const { userKey } = sessionState();
    return runInOrder(async () => {
      if (sessionState().userKey !== userKey) return false;
      const receiver = receiverOf(address);
      const answer = await apiService.updateTalentGroupBuyOrderReceiver(id, receiver);
      if (answer.success) {
        // Converts the sent receiver to the order's field names. Only these three fields are
        // copied, because the rest of this order has no real data behind it and would overwrite
        // known values.
        const { receiverName, receiverPhone, receiverAddress } = groupBuyOrderFromApi(receiver);
        // It holds until newer has come.
        changeGroup((known) => ({ ...known, order: { ...known.order, receiverName, receiverPhone, receiverAddress } }));
        showAlert(origin, '提示', '收货地址已保存');
      } else if (!answer.requiresLogin)
        showAlert(origin, answer.outcomeUnknown ? '提示' : '保存失败', answer.message || '请稍后重试');
      return answer.success;
    });
  });

  const join = useChooserScreen('Address', (address: ShippingAddress) =>
    sendExactlyOnce(
      {
        kind: 'join group buy',
        of: { id, shareUuid },
        content: receiverOf(address),
        called: `「${title}」`,
        whereToCheck: '我的拼团',
        // A participant id shows that the user has joined. Success without an id means not joined,
        // and a failure is passed on as it is.
        loadServerState: async ({ of }) => {
          const { data, ...answer } = await readOwnPart(of.id);
          return { ...answer, data: data?.participantId };
        },
        // Joining needs the share code, whereas the lookup above uses the order id.
        send: ({ of, content }) => apiService.joinTalentGroupBuyOrder(of.shareUuid, content),
        failureMessage: '请稍后重试',
      },
      (joined, origin) => {
        if (!showUnlessDone(joined, origin, '参团失败'))
          showAlert(origin, '提示', joined.message || '请完成支付以参团');
        // Only a refusal returns false; every other outcome counts as accepted.
        return joined.outcome !== 'refused';
      },
    ),
  );

  return { change, join };
}
