import type { StoredApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import { meansEmptyList, type ApiResult, type Rows } from '../../../api/core/ApiResult';
import { byNewestId, readId, readRows } from '../../../api/core/fields';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { FIRST_PAGE, type ApplicationConfig, type ApplicationRow } from './applicationConfig';

/**
 * Submits an application exactly once. If the response gets lost, the id of the newest application on the server shows
 * whether it arrived.
 *
 * If the response doesn't contain the new application, loads it: a company may have to verify its bank account by a
 * transfer next.
 */
export const sendApplication = <Body, Record extends StoredApplication, Row extends ApplicationRow>(
  { kind, list, detail, submit }: ApplicationConfig<Record, Row, Body>,
  { actionName, body }: { actionName: string; body: Body },
  showResult: ShowResult<SubmittedApplication>,
  origin: DialogOrigin,
): Promise<void> =>
  sendExactlyOnce(
    {
      kind,
      content: body,
      actionName,
      whereToCheck: '审核进度',
      loadServerState: () => list(FIRST_PAGE).then(findNewestApplication),
      send: ({ content }) => submit(content),
      failureMessage: '请稍后重试',
    },
    async (result, origin) => {
      if (result.outcome !== 'done' || result.data) return showResult(result, origin);
      const { data: id } = findNewestApplication(await list(FIRST_PAGE));
      const { data } = id === undefined ? {} : await detail(id);
      return showResult({ outcome: 'done', data: data ?? { id } }, origin);
    },
    origin,
  );

function findNewestApplication({ data, ...response }: ApiResult<Rows<ApplicationRow>>) {
  const [newest] = readRows(data?.list).toSorted(byNewestId);
  return {
    ...response,
    success: response.success || meansEmptyList(response),
    data: newest && readId(newest.id),
    isRefused: newest?.status === 'rejected',
  };
}
