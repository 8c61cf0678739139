import type { WithdrawApplication, WithdrawUnifiedRecord } from '../../api/account/withdrawals';
import { apiService } from '../../api/ApiService';
import { readNumber, readRows } from '../../api/core/fields';
import { roundToCents } from '../formats/money';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { settle, type Settled } from '../settle/settle';

/**
 * Sends one application. When no answer tells what came of it, the records do: `found` is the application that stands
 * there, which may be that of an earlier attempt, to another card.
 */
export async function withdraw(
  application: WithdrawApplication,
): Promise<Settled<unknown> & { found?: WithdrawUnifiedRecord }> {
  const { role, amount } = application;
  let found: WithdrawUnifiedRecord | undefined;
  const settled = await settle({
    what: `withdraw ${role} ${amount}`,
    where: '提现记录',
    costly: true,
    trace: async () => {
      const query = { role, page: 1, pageSize: 20, status: 'all' };
      const { data, ...reply } = await apiService.getWithdrawUnifiedRecords(query);
      found = readRows(data?.list).find((record) => roundToCents(readNumber(record.amount) ?? 0) === amount);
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
