import type { KeptApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readNumber, readRows } from '../../../api/core/fields';
import { settle, type Settled } from '../../../services/settle/settle';
import { FIRST_APPLICATIONS, type ApplicationDesk, type ApplicationRow } from './applicationDesk';

/**
 * Sends an application, which ends in one and never in two: after a lost answer its newest id tells whether it is there.
 * That of a company comes with the transfer that proves its account.
 */
export async function sendApplication<Record extends KeptApplication, Row extends ApplicationRow>(
  { kind, list, detail }: ApplicationDesk<Record, Row>,
  send: () => Promise<ApiResult<SubmittedApplication>>,
): Promise<Settled<SubmittedApplication>> {
  const newest = async () => {
    const { data, ...answer } = await list(FIRST_APPLICATIONS);
    const ids = readRows(data?.list).map(({ id }) => readNumber(id) ?? 0);
    return { ...answer, data: ids.length > 0 ? Math.max(...ids) : undefined };
  };
  const settled = await settle({
    what: kind,
    where: '审核进度',
    trace: newest,
    send,
    failed: '请稍后重试',
  });
  if (settled.outcome !== 'done' || settled.data) return settled;
  const { data: id } = await newest();
  const { data } = id === undefined ? {} : await detail(id);
  return { outcome: 'done', data: data ?? { id } };
}
