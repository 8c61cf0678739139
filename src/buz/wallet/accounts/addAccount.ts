/*
 * Describes the adding of an account to `settle`, which runs it and hands the outcome to `tell`.
 * The digest of the card number is the clue by which the account is recognised in the list later.
 */
import type { WithdrawAccountDraft } from '../../../api/account/withdrawAccounts';
import { readRows, readText } from '../../../api/core/fields';
import type { Matter } from '../../../platform/alerts/matter';
import type { Tell } from '../../../services/settle/deed';
import { digestOf } from '../../../services/settle/digestOf';
import { settle } from '../../../services/settle/settle';
import type { Side } from './sides';

/** Has an account verified and kept. When no answer comes, the list of accounts tells whether it is there. */
export const addAccount = <Told>(
  { title, keeper: { list }, add }: Side,
  account: WithdrawAccountDraft,
  tell: Tell<unknown, Told>,
  pressed: Matter,
): Promise<Told> =>
  settle(
    {
      kind: 'add account',
      of: title,
      content: account,
      clue: digestOf(account.bankcard),
      called: `尾号 ${account.bankcard.slice(-4)} 的提现账户`,
      where: title,
      next: 'version',
      // Finds the first row whose card number has the same digest as the clue. Without a match
      // `data` is undefined, while the rest of the reply is passed on, so a failed lookup can be
      // told from a missing account.
      trace: async ({ clue }) => {
        const { data, ...reply } = await list();
        return { ...reply, data: readRows(data?.list).find(({ cardNo }) => digestOf(readText(cardNo)) === clue)?.id };
      },
      send: ({ content }) => add(content),
      failed: '添加失败，请稍后重试',
    },
    tell,
    pressed,
  );
