import type { KeptApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { ApiResult, Rows } from '../../../api/core/ApiResult';
import { byNewestId, readId, readRows } from '../../../api/core/fields';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { FIRST_APPLICATIONS, type ApplicationDesk, type ApplicationRow } from './applicationDesk';

/**
 * Sends an application, which ends in one and never in two: after a lost answer its newest id tells whether it is there.
 * That of a company comes with the transfer that proves its account.
 */
export const sendApplication = <Body, Record extends KeptApplication, Row extends ApplicationRow>(
  { kind, list, detail, submit }: ApplicationDesk<Record, Row, Body>,
  { called, body }: { called: string; body: Body },
  showResult: ShowResult<SubmittedApplication>,
  origin: DialogOrigin,
): Promise<void> =>
  sendExactlyOnce(
    {
      kind,
      content: body,
      called,
      whereToCheck: '审核进度',
      loadServerState: () => list(FIRST_APPLICATIONS).then(newestIn),
      send: ({ content }) => submit(content),
      failureMessage: '请稍后重试',
    },
    async (result, origin) => {
      if (result.outcome !== 'done' || result.data) return showResult(result, origin);
      const { data: id } = newestIn(await list(FIRST_APPLICATIONS));
      const { data } = id === undefined ? {} : await detail(id);
      return showResult({ outcome: 'done', data: data ?? { id } }, origin);
    },
    origin,
  );

function newestIn({ data, ...answer }: ApiResult<Rows<ApplicationRow>>) {
  const [newest] = readRows(data?.list).toSorted(byNewestId);
  return { ...answer, data: newest && readId(newest.id), isRefused: newest?.status === 'rejected' };
}
