import type { Rows } from '../core/ApiResult';
import type { Flag, Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import type { StoredApplication, SubmittedApplication } from './corporateTransfer';
import type { ApplicationsQuery } from './merchantApplication';

export interface AgentApplicationRow {
  id: Id;
  applicationNumber?: string;
  subjectName?: string;
  /** The name of the applicant. */
  name?: string;
  /** "pending", "approved" or "rejected". */
  status: string;
  applyDate: Numeric;
  reviewDate?: Numeric;
  rejectReason?: string;
}

/** The data that the application form sends. Null means that a field is empty or doesn't apply. */
export interface AgentApplication {
  email: string | null;
  region_province: string | null;
  region_city: string | null;
  /** Null if the agent applies for a whole city. */
  region_district: string | null;
  region_city_id: number | null;
  region_district_id: number | null;
  subject_name: string | null;
  subject_type: string | null;
  business_license_no: string | null;
  business_license_valid_from: string | null;
  /** A date, or "长期" for a licence without an end date. */
  business_license_valid_to: string | null;
  business_license_registered_address: string | null;
  business_license_business_scope: string | null;
  business_license_legal_representative: string | null;
  agent_certificate_no: string | null;
  bank_account: string;
  bank_name: string;
  settlement_account_type: 'legal_person' | 'corporate';
  cnaps_code: string | null;
  cnaps_name: string | null;
  business_license_url: string;
  agent_certificate_url: string | null;
  legal_person_name: string | null;
  legal_person_id_card: string | null;
  legal_id_front_url: string | null;
  legal_id_back_url: string | null;
  legal_id_valid_from: string | null;
  legal_id_valid_to: string | null;
  authorization_letter_url: string | null;
}

/** An application as the server returns it, with the applicant's name, phone and ID number. */
export interface AgentApplicationRecord extends StoredApplication, Partial<Record<keyof AgentApplication, unknown>> {
  name?: string;
  phone?: string;
  id_card?: string;
}

export const agentApplicationApi = (request: Request) => ({
  getAgentApplyCheck: () => request<{ hasPendingOrApproved: Flag }>('/user/buz/agent-apply/check', { method: 'GET' }),

  /** Returns the applicant's name, phone and ID number, which the user has already verified. */
  getAgentApplyBasicInfo: () =>
    request<{ name: string; phone: string; id_card: string }>('/user/buz/agent-apply/basic-info', { method: 'GET' }),

  submitAgentApplication: (application: AgentApplication) =>
    request<SubmittedApplication>('/user/buz/agent-apply', { method: 'POST', data: application }),

  getAgentApplyList: (query?: ApplicationsQuery) =>
    request<Rows<AgentApplicationRow>>('/user/buz/agent-apply', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),

  getAgentApplyDetail: (id: Id) =>
    request<AgentApplicationRecord>(`/user/buz/agent-apply/${pathSegment(id)}`, { method: 'GET' }),
});
