/*
 * Describes the adding of an account to `sendExactlyOnce`: what to send, how to name it to the
 * user and how to look it up. What `showResult` returns becomes the result of the promise, which
 * lets the form learn whether to close.
 */
import type { WithdrawAccountDraft } from '../../../api/account/withdrawAccounts';
import { readRows, readText } from '../../../api/core/fields';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { digestOf } from '../../../services/exactlyOnce/digestOf';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import type { AccountOwner } from './accountOwners';

/**
 * Adds a bank account, which the server first verifies. If the response is lost, the list of accounts shows whether it
 * was added.
 */
export const addWithdrawAccount = <Returned>(
  { title, cardApi: { list }, addAccount }: AccountOwner,
  account: WithdrawAccountDraft,
  showResult: ShowResult<unknown, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      kind: 'add account',
      target: title,
      content: account,
      lookupData: digestOf(account.bankcard),
      actionName: `尾号 ${account.bankcard.slice(-4)} 的提现账户`,
      whereToCheck: title,
      followUp: 'version',
      // Compares digests, so the lookup needs only `lookupData` and not the full card number.
      // `data` becomes the id of the matching row, or undefined if there is none; the other
      // response fields are kept so that a failed request isn't taken for an empty list.
      loadServerState: async ({ lookupData }) => {
        const { data, ...response } = await list();
        return {
          ...response,
          data: readRows(data?.list).find(({ cardNo }) => digestOf(readText(cardNo)) === lookupData)?.id,
        };
      },
      send: ({ content }) => addAccount(content),
      failureMessage: '添加失败，请稍后重试',
    },
    showResult,
    origin,
  );
