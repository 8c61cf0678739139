import type { WithdrawApplication, WithdrawRole } from '../../api/account/withdrawals';
import { apiService } from '../../api/ApiService';
import { readNumber } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showEarlierResult } from '../exactlyOnce/earlierAttempt';
import type { ExactlyOnceAction, ShowResult } from '../exactlyOnce/exactlyOnceAction';
import { loadNewestFirst } from '../exactlyOnce/loadNewestFirst';
import { reportEarlierResults, sendExactlyOnce } from '../exactlyOnce/sendExactlyOnce';
import { roundToCents } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import { refreshConsumerAccount } from '../session/consumerAccount';

const WITHDRAWAL = { kind: 'withdraw', whereToCheck: '提现记录', loadServerState: findNewest };

/** Whoever heard nothing may have nothing left to withdraw, and learn of it there. */
export const tellEarlierWithdrawals = (isInFront: () => boolean) =>
  reportEarlierResults(WITHDRAWAL, isInFront, (role, earlier) =>
    showEarlierResult(earlier, WITHDRAWAL.whereToCheck, () => openRoute('UnifiedWithdrawRecords', { role })),
  );

/** Sends one application. When no answer tells what came of it, the records do. */
export const withdraw = <Told>(
  { role, paymentPassword, ...application }: WithdrawApplication,
  { called, isStillWanted }: Pick<ExactlyOnceAction<unknown>, 'called' | 'isStillWanted'>,
  showResult: ShowResult<unknown, Told>,
  origin: DialogOrigin,
): Promise<Told> =>
  sendExactlyOnce(
    {
      ...WITHDRAWAL,
      of: role,
      content: application,
      unsavedData: paymentPassword,
      clue: application.amount,
      called,
      followUp: 'repeat',
      movesMoney: true,
      isStillWanted,
      send: ({ of, content, unsavedData }) =>
        apiService.applyWithdrawUnified({ ...content, role: of, paymentPassword: unsavedData }),
      failureMessage: '提交失败',
    },
    (result, origin) => {
      // Also after a refusal: it may be the balance that is no longer what the phone believes.
      if (role === 'consumer') void refreshConsumerAccount();
      return showResult(result, origin);
    },
    origin,
  );

/** The newest application of this amount. */
async function findNewest({ of: role, clue: amount }: { of: WithdrawRole; clue: number }) {
  const { data, ...reply } = await loadNewestFirst(
    ({ page = 1, page_size: pageSize = 20 }) =>
      apiService.getWithdrawUnifiedRecords({ role, page, pageSize, status: 'all' }),
    ({ applyTime }) => applyTime,
  );
  const newest = data?.find((record) => roundToCents(readNumber(record.amount) ?? 0) === amount);
  return { ...reply, data: newest?.applicationUuid, isRefused: newest?.status === 'rejected' };
}
