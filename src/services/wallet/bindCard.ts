/*
 * Passes the new card to `sendExactlyOnce`, together with a way to look it up on the server. The
 * last four digits serve as the lookup key and also name the card to the user.
 */
import type { BankCard, BankCardDraft } from '../../api/account/bankCards';
import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../exactlyOnce/sendExactlyOnce';

/**
 * Adds a bank card to the account. If no response arrives, checks the list of cards to find out whether it was added.
 */
export const bindCard = <Returned>(
  card: BankCardDraft,
  showResult: ShowResult<BankCard, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      kind: 'bind card',
      content: card,
      lookupData: card.bankcard.slice(-4),
      actionName: `尾号 ${card.bankcard.slice(-4)} 的银行卡`,
      whereToCheck: '银行卡',
      followUp: 'version',
      // The state is the number of listed cards whose `cardNumber` equals these four digits, so
      // two cards that both end in 6021 give 2. The other response fields are passed on beside it.
      loadServerState: async ({ lookupData }) => {
        const { data, ...response } = await apiService.getBankCardList();
        return {
          ...response,
          data: readRows(data?.list).filter(({ cardNumber }) => readText(cardNumber) === lookupData).length,
        };
      },
      send: ({ content }) => apiService.addBankCard(content),
      failureMessage: '添加失败，请稍后重试',
    },
    showResult,
    origin,
  );
