import type { WithdrawApplication, WithdrawRole, WithdrawUnifiedRecord } from '../../api/account/withdrawals';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows } from '../../api/core/fields';
import { roundToCents } from '../formats/money';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { lookUpDeed, openDeeds, settle, type Settled } from '../settle/settle';

const kindOf = (role: WithdrawRole) => `withdraw ${role} `;

async function findNewest(role: WithdrawRole, amount: number): Promise<ApiResult<WithdrawUnifiedRecord>> {
  const { data, ...reply } = await apiService.getWithdrawUnifiedRecords({ role, page: 1, pageSize: 20, status: 'all' });
  return {
    ...reply,
    data: readRows(data?.list).find((record) => roundToCents(readNumber(record.amount) ?? 0) === amount),
  };
}

/**
 * An earlier withdrawal that people ought to hear of before they send one of another amount: it was done unseen, or
 * nobody knows yet.
 */
export async function earlierWithdrawal(
  role: WithdrawRole,
  next: number,
): Promise<{ amount: number; isDone: boolean } | undefined> {
  for (const what of await openDeeds(kindOf(role))) {
    const amount = Number(what.slice(kindOf(role).length));
    if (amount === next) continue;
    const trace = async () => {
      const { data, ...reply } = await findNewest(role, amount);
      return { ...reply, data: data?.applicationUuid };
    };
    const standing = await lookUpDeed({ what, trace });
    if (standing !== 'none') return { amount, isDone: standing === 'done' };
  }
  return undefined;
}

/**
 * Sends one application. When no answer tells what came of it, the records do: `found` is the application that stands
 * there, which may be that of an earlier attempt, to another card.
 */
export async function withdraw(
  application: WithdrawApplication,
  isWanted: () => boolean,
): Promise<Settled<unknown> & { found?: WithdrawUnifiedRecord }> {
  const { role, amount } = application;
  let found: WithdrawUnifiedRecord | undefined;
  const settled = await settle({
    what: kindOf(role) + amount,
    where: '提现记录',
    costly: true,
    isWanted,
    trace: async () => {
      const { data, ...reply } = await findNewest(role, amount);
      found = data;
      return { ...reply, data: found?.applicationUuid };
    },
    send: async () => {
      const answer = await apiService.applyWithdrawUnified(application);
      if (answer.success) found = undefined;
      return answer;
    },
  });
  // Also after a refusal: it may be the balance that is no longer what the phone believes.
  if (role === 'consumer') void refreshConsumerAccount();
  return { ...settled, found };
}
