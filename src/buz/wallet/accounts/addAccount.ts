import type { WithdrawAccountDraft } from '../../../api/account/withdrawAccounts';
import { readRows, readText } from '../../../api/core/fields';
import { settle } from '../../../services/settle/settle';
import type { Side } from './sides';

/** Has an account verified and kept. When no answer comes, the list of accounts tells whether it is there. */
export function addAccount({ title, keeper, add }: Side, account: WithdrawAccountDraft) {
  const { bankcard } = account;
  return settle({
    what: `add to ${title} ${bankcard.slice(-4)}`,
    where: title,
    trace: async () => {
      const { data, ...reply } = await keeper.list();
      return { ...reply, data: readRows(data?.list).filter(({ cardNo }) => readText(cardNo) === bankcard).length };
    },
    send: () => add(account),
    failed: '添加失败，请稍后重试',
  });
}
