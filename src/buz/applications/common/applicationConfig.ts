import type { ApplicationKind, StoredApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { ApplicationsQuery } from '../../../api/account/merchantApplication';
import { defaultIfNotFound, type ApiResult, type Rows } from '../../../api/core/ApiResult';
import { readFlag, type Flag, type Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import type { Section } from './Facts';

/** `hasPendingOrApproved` is true if the user may not apply now: an earlier application is pending or approved. */
export interface ApplyCheck {
  hasPendingOrApproved: boolean;
}

export interface ApplicationRow {
  id: Id;
  status: string;
}

/** The requests for one type of application, such as that of an agent, and the way its data is displayed. */
export interface ApplicationConfig<Record extends StoredApplication, Row extends ApplicationRow, Body = never> {
  kind: ApplicationKind;
  /** Shown before the id if an application has no number of its own, such as "MA" in "MA00000012". */
  numberPrefix: string;
  check: () => Promise<ApiResult<{ hasPendingOrApproved: Flag }>>;
  list: (query: ApplicationsQuery) => Promise<ApiResult<Rows<Row>>>;
  detail: (id: Id) => Promise<ApiResult<Record>>;
  submit: (application: Body) => Promise<ApiResult<SubmittedApplication>>;
  getSections: (record: Record) => Section[];
}

export const FIRST_PAGE = { page: 1, pageSize: 20 };

/**
 * Loads whether the user may apply. "Not found" means yes, also for users who have applied before: their application
 * may have been rejected.
 */
export const usePendingOrApprovedCheck = ({ kind, check }: Pick<ApplicationConfig<never, never>, 'kind' | 'check'>) =>
  useScreenData(
    // oxlint-disable-next-line queries/complete -- the config never changes while the page is open
    async () => {
      const { data, ...response } = defaultIfNotFound(await check(), { hasPendingOrApproved: false });
      return { ...response, data: { hasPendingOrApproved: readFlag(data?.hasPendingOrApproved) } };
    },
    { sharedKey: `${kind} check`, whenEmpty: 'failed' },
  );
