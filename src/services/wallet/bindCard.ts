import type { BankCardDraft } from '../../api/account/bankCards';
import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import { settle } from '../settle/settle';

/** Binds a card. When no answer comes, the list of cards tells whether it is bound. */
export function bindCard(card: BankCardDraft) {
  const last4 = card.bankcard.slice(-4);
  return settle({
    what: `bind card ${last4}`,
    where: '银行卡',
    trace: async () => {
      const { data, ...reply } = await apiService.getBankCardList();
      return { ...reply, data: readRows(data?.list).filter(({ cardNumber }) => readText(cardNumber) === last4).length };
    },
    send: () => apiService.addBankCard(card),
  });
}
