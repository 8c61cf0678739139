import { useState } from 'react';

import type { BankCard } from '../../../api/account/bankCards';
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readRows } from '../../../api/core/fields';
import { useChoice } from '../../../hooks/useChoice';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlert } from '../../../platform/alerts/alert';
import { ask } from '../../../platform/alerts/ask';

const isSame = (one: BankCard) => (other: BankCard) => String(one.id) === String(other.id);

/** The consumer's cards, and what can be done with them. */
export function useBankCards() {
  const cards = useScreenData(apiService.getBankCardList);
  const { add, added } = useNewCard(cards.data);
  const listed = readRows(cards.data?.list);
  const { busy, run } = useOneAtATime();

  /** When no answer comes, the platform's list tells whether it was done. */
  const carryOut = async (sent: Promise<ApiResult>, isDone: (list: BankCard[]) => boolean, failure: string) => {
    const { success, message, unanswered } = await sent;
    const found = unanswered ? await apiService.getBankCardList() : undefined;
    const done = success || (found?.success === true && isDone(readRows(found.data?.list)));
    if (!done) showAlert('提示', message || failure);
    await cards.reload();
  };

  const remove = (card: BankCard) =>
    run(async () => {
      const sure = { yes: '删除', no: '取消', danger: true };
      if (!(await ask('确认删除', `确定要删除${card.bankName}的银行卡吗？`, sure))) return;
      await carryOut(apiService.deleteBankCard(card.id), (list) => !list.some(isSame(card)), '删除失败');
    });

  const makeDefault = (card: BankCard) =>
    run(() =>
      carryOut(
        apiService.setDefaultBankCard(card.id),
        (list) => Boolean(list.find(isSame(card))?.isDefault),
        '设置失败',
      ),
    );

  return {
    /** As the platform sends them; `list` is to be shown. */
    data: cards,
    list: added && !listed.some(isSame(added)) ? [...listed, added] : listed,
    busy,
    add,
    remove,
    makeDefault,
  };
}

/** The card that is bound from here is shown until the platform's next list takes its place. */
function useNewCard(data: object | undefined) {
  const [added, setAdded] = useState<{ card?: BankCard; before?: object }>({});
  const add = useChoice('AddBankCard', (card) => setAdded({ card, before: data }));
  return { add, added: added.before === data ? added.card : undefined };
}
