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

const WITHDRAWAL = { kind: 'withdraw', whereToCheck: '提现记录', loadServerState: findNewestWithdrawal };

/**
 * Shows the results of earlier withdrawals that the user hasn't seen yet. Without this, users would learn the result
 * only when they withdraw again, which is impossible if the balance is empty.
 */
export const showEarlierWithdrawalResults = (isScreenVisible: () => boolean) =>
  reportEarlierResults(WITHDRAWAL, isScreenVisible, (role, earlier) =>
    showEarlierResult(earlier, WITHDRAWAL.whereToCheck, () => openRoute('UnifiedWithdrawRecords', { role })),
  );

/** Sends a withdrawal. If no response arrives, checks the list of withdrawals to find out whether it succeeded. */
export const withdraw = <Returned>(
  { role, paymentPassword, ...application }: WithdrawApplication,
  { actionName, isStillWanted }: Pick<ExactlyOnceAction<unknown>, 'actionName' | 'isStillWanted'>,
  showResult: ShowResult<unknown, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      ...WITHDRAWAL,
      target: role,
      content: application,
      unsavedData: paymentPassword,
      lookupData: application.amount,
      actionName,
      followUp: 'repeat',
      movesMoney: true,
      isStillWanted,
      send: ({ target: role, content, unsavedData }) =>
        apiService.applyWithdrawUnified({ ...content, role, paymentPassword: unsavedData }),
      failureMessage: '提交失败',
    },
    (result, origin) => {
      // Reload the balance after a refusal as well, because the balance on the phone may be outdated.
      if (role === 'consumer') void refreshConsumerAccount();
      return showResult(result, origin);
    },
    origin,
  );

/** Returns the id of the newest withdrawal of this amount. */
async function findNewestWithdrawal({
  target: role,
  lookupData: amount,
}: {
  target: WithdrawRole;
  lookupData: number;
}) {
  const { data, ...response } = await loadNewestFirst(
    ({ page = 1, page_size: pageSize = 20 }) =>
      apiService.getWithdrawUnifiedRecords({ role, page, pageSize, status: 'all' }),
    ({ applyTime }) => applyTime,
  );
  const newest = data?.find((record) => roundToCents(readNumber(record.amount) ?? 0) === amount);
  return { ...response, data: newest?.applicationUuid, isRefused: newest?.status === 'rejected' };
}
