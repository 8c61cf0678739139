import type { BankCard } from '../../../api/account/bankCards';
import { apiService } from '../../../api/ApiService';
import { readRows } from '../../../api/core/fields';
import { isSameCard, useCards, type CardKeeper } from '../../../domains/money/useCards';
import { useChooserScreen } from '../../../hooks/useChooserScreen';

const CONSUMERS: CardKeeper<BankCard> = {
  list: apiService.getBankCardList,
  remove: apiService.deleteBankCard,
  makeDefault: apiService.setDefaultBankCard,
  question: { title: '确认删除', text: (bank) => `确定要删除${bank}银行卡吗？`, yes: '删除' },
};

/** The consumer's cards. A new one stands among them at once, also when the platform's next list doesn't come. */
export function useBankCards() {
  const cards = useCards(CONSUMERS);
  const add = useChooserScreen('AddBankCard', (added) => {
    if (!added) return;
    cards.data.setData((data) => {
      const list = readRows(data?.list);
      // The platform knows more of it.
      return list.some(isSameCard(added)) ? data : { ...data, list: [...list, added] };
    });
  });
  return { ...cards, add };
}
