import type { Rows } from '../core/ApiResult';
import type { Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import type { KeptApplication, SubmittedApplication } from './corporateTransfer';
import type { ApplicationsQuery } from './merchantApplication';

export interface AgentApplicationRow {
  id: Id;
  applicationNumber: string;
  subjectName: string;
  /** The applicant */
  name: string;
  status: 'pending' | 'approved' | 'rejected';
  applyDate: string;
  reviewDate?: string;
  rejectReason?: string;
}

export const agentApplicationApi = (request: Request) => ({
  getAgentApplyCheck: () =>
    request<{ hasPendingOrApproved: boolean }>('/user/buz/agent-apply/check', { method: 'GET' }),

  /** Who applies, by the real-name authentication of the account. */
  getAgentApplyBasicInfo: () =>
    request<{ name: string; phone: string; id_card: string }>('/user/buz/agent-apply/basic-info', { method: 'GET' }),

  submitAgentApplication: (application: object) =>
    request<SubmittedApplication>('/user/buz/agent-apply', { method: 'POST', data: application }),

  getAgentApplyList: (query?: ApplicationsQuery) =>
    request<Rows<AgentApplicationRow>>('/user/buz/agent-apply', { method: 'GET', params: query }),

  getAgentApplyDetail: (id: Id) =>
    request<KeptApplication>(`/user/buz/agent-apply/${pathSegment(id)}`, { method: 'GET' }),
});
