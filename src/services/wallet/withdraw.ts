import type { WithdrawApplication } from '../../api/account/withdrawals';
import { apiService } from '../../api/ApiService';
import { readNumber, readRows } from '../../api/core/fields';
import { roundToCents } from '../payment/money';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { settle, type Settled } from '../settle';

/** Sends one application. What comes of it is looked up in the records when no answer tells. */
export async function withdraw(application: WithdrawApplication): Promise<Settled<unknown> & { said?: string }> {
  const { role, amount, bankCardId } = application;
  let said: string | undefined;
  const settled = await settle({
    what: `withdraw ${role} ${amount} ${bankCardId}`,
    where: '提现记录',
    trace: async () => {
      const query = { role, page: 1, pageSize: 20, status: 'all' };
      const { data, ...reply } = await apiService.getWithdrawUnifiedRecords(query);
      const newest = readRows(data?.list).find((record) => roundToCents(readNumber(record.amount) ?? 0) === amount);
      return { ...reply, data: newest?.applicationUuid };
    },
    send: async () => {
      const answer = await apiService.applyWithdrawUnified(application);
      if (answer.success) said = answer.message;
      return answer;
    },
  });
  // Also after a refusal: it may be the balance that is no longer what the phone believes.
  if (role === 'consumer') void refreshConsumerAccount();
  return { ...settled, said };
}
