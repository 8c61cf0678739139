import type { Rows } from '../core/ApiResult';
import { trimmed, type Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import type { SubmittedApplication } from './corporateTransfer';

export interface MerchantApplicationRow {
  id: Id;
  shopName: string;
  applicationNumber: string;
  status: 'pending' | 'approved' | 'rejected';
  applyDate: string;
  reviewDate?: string;
  recommenderNickname?: string;
  recommenderUuid?: string;
  rejectReason?: string;
  reject_reason?: string;
}

export interface ApplicationsQuery {
  page: number;
  pageSize: number;
  /** Empty for all. */
  status?: string;
}

export const merchantApplicationApi = (request: Request) => ({
  getMerchantApplyCheck: () =>
    request<{ hasPendingOrApproved: boolean }>('/user/buz/merchant-apply/check', { method: 'GET' }),

  getMerchantApplyRegionHasAgent: (shop_city_id: number, shop_district_id: number) =>
    request<{ hasRegionalAgent: boolean }>('/user/buz/merchant-apply/region-has-agent', {
      method: 'GET',
      params: { shop_city_id, shop_district_id },
    }),

  validateMerchantApplyAgentCode: (code: string) =>
    request<{ agent_uuid: string; label?: string }>('/user/buz/merchant-apply/validate-agent-code', {
      method: 'POST',
      data: { agent_code: trimmed(code) },
    }),

  sendMerchantApplyAdminPhoneCode: (admin_phone: string) =>
    request('/user/buz/merchant-apply/admin-phone/send-sms', { method: 'POST', data: { admin_phone } }),

  verifyMerchantApplyAdminPhoneCode: (admin_phone: string, code: string) =>
    request('/user/buz/merchant-apply/admin-phone/verify-sms', { method: 'POST', data: { admin_phone, code } }),

  checkMerchantSubjectName: (subject_name: string) =>
    request<{ exists: boolean }>('/user/buz/merchant-apply/check-subject-name', {
      method: 'GET',
      params: { subject_name },
    }),

  submitMerchantApplication: (application: object) =>
    request<SubmittedApplication>('/user/buz/merchant-apply', { method: 'POST', data: application }),

  getMerchantApplyList: (query?: ApplicationsQuery) =>
    request<Rows<MerchantApplicationRow>>('/user/buz/merchant-apply', { method: 'GET', params: query }),

  getMerchantApplyDetail: (id: Id) => request(`/user/buz/merchant-apply/${pathSegment(id)}`, { method: 'GET' }),
});
