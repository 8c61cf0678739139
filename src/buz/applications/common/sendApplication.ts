import type { KeptApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { ApiResult, Rows } from '../../../api/core/ApiResult';
import { byNewestId, readId, readRows } from '../../../api/core/fields';
import type { Matter } from '../../../platform/alerts/matter';
import type { Tell } from '../../../services/settle/deed';
import { settle } from '../../../services/settle/settle';
import { FIRST_APPLICATIONS, type ApplicationDesk, type ApplicationRow } from './applicationDesk';

/**
 * Sends an application, which ends in one and never in two: after a lost answer its newest id tells whether it is there.
 * That of a company comes with the transfer that proves its account.
 */
export const sendApplication = <Body, Record extends KeptApplication, Row extends ApplicationRow>(
  { kind, list, detail, submit }: ApplicationDesk<Record, Row, Body>,
  { called, body }: { called: string; body: Body },
  tell: Tell<SubmittedApplication>,
  pressed: Matter,
): Promise<void> =>
  settle(
    {
      kind,
      content: body,
      called,
      where: '审核进度',
      trace: () => list(FIRST_APPLICATIONS).then(newestIn),
      send: ({ content }) => submit(content),
      failed: '请稍后重试',
    },
    async (settled, matter) => {
      if (settled.outcome !== 'done' || settled.data) return tell(settled, matter);
      const { data: id } = newestIn(await list(FIRST_APPLICATIONS));
      const { data } = id === undefined ? {} : await detail(id);
      return tell({ outcome: 'done', data: data ?? { id } }, matter);
    },
    pressed,
  );

function newestIn({ data, ...answer }: ApiResult<Rows<ApplicationRow>>) {
  const [newest] = readRows(data?.list).toSorted(byNewestId);
  return { ...answer, data: newest && readId(newest.id), isRefused: newest?.status === 'rejected' };
}
