import type { WithdrawApplication, WithdrawRole } from '../../api/account/withdrawals';
import { apiService } from '../../api/ApiService';
import { readNumber } from '../../api/core/fields';
import type { Matter } from '../../platform/alerts/matter';
import { roundToCents } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import { refreshConsumerAccount } from '../session/consumerAccount';
import type { Deed, Tell } from '../settle/deed';
import { tellHowItStands } from '../settle/isStillWanted';
import { loadNewest } from '../settle/loadNewest';
import { settle, tellEarlier } from '../settle/settle';

const WITHDRAWAL = { kind: 'withdraw', where: '提现记录', trace: findNewest };

/** Whoever heard nothing may have nothing left to withdraw, and learn of it there. */
export const tellEarlierWithdrawals = (isInFront: () => boolean) =>
  tellEarlier(WITHDRAWAL, isInFront, (role, earlier) =>
    tellHowItStands(earlier, WITHDRAWAL.where, () => openRoute('UnifiedWithdrawRecords', { role })),
  );

/** Sends one application. When no answer tells what came of it, the records do. */
export const withdraw = <Told>(
  { role, paymentPassword, ...application }: WithdrawApplication,
  { called, isWanted }: Pick<Deed<unknown>, 'called' | 'isWanted'>,
  tell: Tell<unknown, Told>,
  pressed: Matter,
): Promise<Told> =>
  settle(
    {
      ...WITHDRAWAL,
      of: role,
      content: application,
      along: paymentPassword,
      clue: application.amount,
      called,
      next: 'repeat',
      costly: true,
      isWanted,
      send: ({ of, content, along }) =>
        apiService.applyWithdrawUnified({ ...content, role: of, paymentPassword: along }),
      failed: '提交失败',
    },
    (settled, matter) => {
      // Also after a refusal: it may be the balance that is no longer what the phone believes.
      if (role === 'consumer') void refreshConsumerAccount();
      return tell(settled, matter);
    },
    pressed,
  );

/** The newest application of this amount. */
async function findNewest({ of: role, clue: amount }: { of: WithdrawRole; clue: number }) {
  const { data, ...reply } = await loadNewest(
    ({ page = 1, page_size: pageSize = 20 }) =>
      apiService.getWithdrawUnifiedRecords({ role, page, pageSize, status: 'all' }),
    ({ applyTime }) => applyTime,
  );
  const newest = data?.find((record) => roundToCents(readNumber(record.amount) ?? 0) === amount);
  return { ...reply, data: newest?.applicationUuid, isRefused: newest?.status === 'rejected' };
}
