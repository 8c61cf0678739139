import type { ApplicationKind, KeptApplication, SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { ApplicationsQuery } from '../../../api/account/merchantApplication';
import type { ApiResult, Rows } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import type { Section } from './Facts';

export interface ApplicationRow {
  id: Id;
  status: string;
}

/** Where the applications of one kind are, and how people read one. */
export interface ApplicationDesk<Record extends KeptApplication, Row extends ApplicationRow, Body = never> {
  kind: ApplicationKind;
  /** Before an id that has to serve as a number. */
  letters: string;
  list: (query: ApplicationsQuery) => Promise<ApiResult<Rows<Row>>>;
  detail: (id: Id) => Promise<ApiResult<Record>>;
  submit: (application: Body) => Promise<ApiResult<SubmittedApplication>>;
  sectionsOf: (record: Record) => Section[];
}

export const FIRST_APPLICATIONS = { page: 1, pageSize: 20 };
