import type { ApplicationKind, KeptApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { ApplicationsQuery } from '../../../api/account/merchantApplication';
import { defaultIfNotFound, type ApiResult, type Rows } from '../../../api/core/ApiResult';
import { readFlag, type Flag, type Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import type { Section } from './Facts';

/** Nobody may apply while an application of theirs is open, or has been approved. */
export interface ApplyCheck {
  hasPendingOrApproved: boolean;
}

export interface ApplicationRow {
  id: Id;
  status: string;
}

/** Where the applications of one kind are, and how people read one. */
export interface ApplicationDesk<Record extends KeptApplication, Row extends ApplicationRow, Body = never> {
  kind: ApplicationKind;
  /** Before an id that has to serve as a number. */
  letters: string;
  check: () => Promise<ApiResult<{ hasPendingOrApproved: Flag }>>;
  list: (query: ApplicationsQuery) => Promise<ApiResult<Rows<Row>>>;
  detail: (id: Id) => Promise<ApiResult<Record>>;
  submit: (application: Body) => Promise<ApiResult<SubmittedApplication>>;
  sectionsOf: (record: Record) => Section[];
}

export const FIRST_APPLICATIONS = { page: 1, pageSize: 20 };

/** Where the platform leaves it out, or refuses to tell, there is none, also once there was one: it may be refused. */
export const useApplyCheck = ({ kind, check }: Pick<ApplicationDesk<never, never>, 'kind' | 'check'>) =>
  useScreenData(
    // oxlint-disable-next-line queries/complete -- a page keeps its desk
    async () => {
      const { data, ...answer } = defaultIfNotFound(await check(), { hasPendingOrApproved: false });
      return { ...answer, data: { hasPendingOrApproved: readFlag(data?.hasPendingOrApproved) } };
    },
    { sharedKey: `${kind} check`, whenEmpty: 'failed' },
  );
