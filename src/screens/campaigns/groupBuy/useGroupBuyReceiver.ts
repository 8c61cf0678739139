import type { ShippingAddress } from '../../../api/account/addresses';
import { apiService } from '../../../api/ApiService';
import { useChoice } from '../../../hooks/useChoice';
import { tell } from '../../../platform/alerts/ask';
import { named, press } from '../../../platform/alerts/matter';
import { receiverOf } from '../../../services/addresses/addresses';
import { groupBuyOrderFromApi, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import { sessionState } from '../../../services/session/session';
import { settle } from '../../../services/settle/settle';
import { tellUndone } from '../../../services/settle/tellUndone';
import { turns } from '../../../services/settle/turns';
import { readOwnPart } from './ownPart';
import type { GroupBuy } from './useGroupBuy';

/** The goods go to the address that comes last. */
const inTurn = turns();

/** Both lead to the address book, which stays open while the platform refuses. */
export function useGroupBuyReceiver({ id, shareUuid, title }: GroupBuyOrder, changeGroup: GroupBuy['group']['change']) {
  const change = useChoice('Address', (address: ShippingAddress) => {
    const matter = named(`「${title}」的收货地址`, `receiver of ${id}`, press());
    const { personKey } = sessionState();
    return inTurn(async () => {
      if (sessionState().personKey !== personKey) return false;
      const receiver = receiverOf(address);
      const answer = await apiService.updateTalentGroupBuyOrderReceiver(id, receiver);
      if (answer.success) {
        const { receiverName, receiverPhone, receiverAddress } = groupBuyOrderFromApi(receiver);
        // It holds until newer has come.
        changeGroup((known) => ({ ...known, order: { ...known.order, receiverName, receiverPhone, receiverAddress } }));
        tell(matter, '提示', '收货地址已保存');
      } else if (!answer.requiresLogin)
        tell(matter, answer.unanswered ? '提示' : '保存失败', answer.message || '请稍后重试');
      return answer.success;
    });
  });

  const join = useChoice('Address', (address: ShippingAddress) =>
    settle(
      {
        kind: 'join group buy',
        of: { id, shareUuid },
        content: receiverOf(address),
        called: `「${title}」`,
        where: '我的拼团',
        trace: async ({ of }) => {
          const { data, ...answer } = await readOwnPart(of.id);
          return { ...answer, data: data?.participantId };
        },
        send: ({ of, content }) => apiService.joinTalentGroupBuyOrder(of.shareUuid, content),
        failed: '请稍后重试',
      },
      (joined, matter) => {
        if (!tellUndone(joined, matter, '参团失败')) tell(matter, '提示', joined.message || '请完成支付以参团');
        return joined.outcome !== 'refused';
      },
    ),
  );

  return { change, join };
}
