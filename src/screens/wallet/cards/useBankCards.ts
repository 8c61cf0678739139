import type { BankCard } from '../../../api/account/bankCards';
import { apiService } from '../../../api/ApiService';
import { readRows } from '../../../api/core/fields';
import { isSameCardAs, useBankCardList, type BankCardApi } from '../../../domains/money/useBankCardList';
import { useChooserScreen } from '../../../hooks/useChooserScreen';

const CONSUMER_CARDS: BankCardApi<BankCard> = {
  list: apiService.getBankCardList,
  remove: apiService.deleteBankCard,
  makeDefault: apiService.setDefaultBankCard,
  removeConfirmation: { title: '确认删除', text: (bank) => `确定要删除${bank}银行卡吗？`, yes: '删除' },
};

/** The user's bank cards. A new card is added to the list at once, even if the server's next list doesn't arrive. */
export function useBankCards() {
  const cards = useBankCardList(CONSUMER_CARDS);
  const add = useChooserScreen('AddBankCard', (added) => {
    if (!added) return;
    cards.screenData.setData((data) => {
      const list = readRows(data?.list);
      // If the server's list already contains the card, keep that record, because it has more details.
      return list.some(isSameCardAs(added)) ? data : { ...data, list: [...list, added] };
    });
  });
  return { ...cards, add };
}
