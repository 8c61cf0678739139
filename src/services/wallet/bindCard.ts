import type { BankCard, BankCardDraft } from '../../api/account/bankCards';
import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import type { Matter } from '../../platform/alerts/matter';
import type { Tell } from '../settle/deed';
import { settle } from '../settle/settle';

/** Binds a card. When no answer comes, the list of cards tells whether it is bound. */
export const bindCard = <Told>(card: BankCardDraft, tell: Tell<BankCard, Told>, pressed: Matter): Promise<Told> =>
  settle(
    {
      kind: 'bind card',
      content: card,
      clue: card.bankcard.slice(-4),
      called: `尾号 ${card.bankcard.slice(-4)} 的银行卡`,
      where: '银行卡',
      next: 'version',
      trace: async ({ clue }) => {
        const { data, ...reply } = await apiService.getBankCardList();
        return {
          ...reply,
          data: readRows(data?.list).filter(({ cardNumber }) => readText(cardNumber) === clue).length,
        };
      },
      send: ({ content }) => apiService.addBankCard(content),
      failed: '添加失败，请稍后重试',
    },
    tell,
    pressed,
  );
