import { useState } from 'react';

import type { BankCard } from '../../../api/account/bankCards';
import { apiService } from '../../../api/ApiService';
import { isSameCard, useCards, type CardKeeper } from '../../../domains/money/useCards';
import { useChoice } from '../../../hooks/useChoice';

const CONSUMERS: CardKeeper<BankCard> = {
  list: apiService.getBankCardList,
  remove: apiService.deleteBankCard,
  makeDefault: apiService.setDefaultBankCard,
  question: { title: '确认删除', text: (bankName) => `确定要删除${bankName}的银行卡吗？`, yes: '删除' },
};

/** The consumer's cards. `data` is as the platform sends them; `list` is to be shown. */
export function useBankCards() {
  const cards = useCards(CONSUMERS);
  const { add, added } = useNewCard(cards.data.data);
  const list = added && !cards.list.some(isSameCard(added)) ? [...cards.list, added] : cards.list;
  return { ...cards, list, add };
}

/** The card that is bound from here is shown until the platform's next list takes its place. */
function useNewCard(data: object | undefined) {
  const [added, setAdded] = useState<{ card?: BankCard; before?: object }>({});
  const add = useChoice('AddBankCard', (card) => setAdded({ card, before: data }));
  return { add, added: added.before === data ? added.card : undefined };
}
