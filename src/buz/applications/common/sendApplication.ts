import type { KeptApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { ApplicationsQuery } from '../../../api/account/merchantApplication';
import type { ApiResult, Rows } from '../../../api/core/ApiResult';
import { readNumber, readRows, type Id } from '../../../api/core/fields';
import { settle, type Settled } from '../../../services/settle/settle';

/** Where the applications of one kind are. */
export interface ApplicationDesk {
  /** As `settle` remembers it. */
  what: string;
  list: (query: ApplicationsQuery) => Promise<ApiResult<Rows<{ id: Id }>>>;
  detail: (id: Id) => Promise<ApiResult<KeptApplication>>;
}

export const FIRST_APPLICATIONS = { page: 1, pageSize: 20 };

/**
 * Sends an application, which ends in one and never in two: after a lost answer its newest id tells whether it is there.
 * That of a company comes with the transfer that proves its account.
 */
export async function sendApplication(
  { what, list, detail }: ApplicationDesk,
  send: () => Promise<ApiResult<SubmittedApplication>>,
): Promise<Settled<SubmittedApplication>> {
  const newest = async () => {
    const { data, ...answer } = await list(FIRST_APPLICATIONS);
    const ids = readRows(data?.list).map(({ id }) => readNumber(id) ?? 0);
    return { ...answer, data: ids.length > 0 ? Math.max(...ids) : undefined };
  };
  const settled = await settle({
    what,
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
