import type { Rows } from '../core/ApiResult';
import { trimmed, type Flag, type Id, type Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import type { StoredApplication, SubmittedApplication } from './corporateTransfer';

export interface MerchantApplicationRow {
  id: Id;
  shopName?: string;
  applicationNumber?: string;
  /** "pending", "approved" or "rejected". */
  status: string;
  applyDate: Numeric;
  reviewDate?: string;
  recommenderNickname?: string;
  recommenderUuid?: string;
  rejectReason?: string;
  reject_reason?: string;
}

/** The data that the application form sends. Null means that a field is empty or doesn't apply. */
export interface MerchantApplication {
  employee_id: string | null;
  recommender_uuid: string | null;
  /** The payment QR code that the shop receives: on a loudspeaker ("cloud_speaker") or on paper ("paper_print"). */
  static_plate_type: string | null;
  bound_agent_uuid: string | null;
  certified_promoter_declaration_url: string | null;
  shop_name: string;
  /** JSON text with the ids of the main category and of all categories. */
  shop_type: string;
  shop_address: string;
  shop_province: string | null;
  shop_city: string | null;
  shop_district: string | null;
  shop_city_id: number | null;
  shop_district_id: number | null;
  /** GCJ-02 coordinates. */
  shop_latitude: number | null;
  shop_longitude: number | null;
  /** `storefront_photos`, `cashier_photos` and `interior_photos` are lists of image URLs as JSON text. */
  storefront_photos: string;
  cashier_photos: string;
  interior_photos: string;
  legal_representative_store_photo: string | null;
  subject_name: string | null;
  business_license_no: string;
  business_license_url: string;
  business_license_valid_from: string | null;
  /** A date, or "长期" for a licence without an end date. */
  business_license_valid_to: string | null;
  business_license_registered_address: string | null;
  business_license_business_scope: string | null;
  business_license_legal_representative: string | null;
  legal_representative_id_card: string;
  subject_type: string | null;
  legal_id_front_url: string | null;
  legal_id_back_url: string | null;
  legal_id_valid_from: string | null;
  legal_id_valid_to: string | null;
  legal_id_handheld_url: string | null;
  authorization_letter_url: string | null;
  /** The name and ID number of the applicant, which the user has already verified. */
  legal_person_name: string;
  legal_person_id_card: string;
  /** A list of `SpecialLicense` as JSON text. */
  special_licenses: string;
  mcc_id: number | null;
  admin_name: string | null;
  admin_phone: string | null;
  contact_email: string | null;
  bank_card: string | null;
  legal_representative_bank_card: string | null;
  wechat_chnl_no: null;
  wechat_chnl_name: null;
  alipay_chnl_no: null;
  alipay_chnl_name: null;
  settlement_method: 'legal_person' | 'corporate';
  settlement_bank_code: string | null;
  settlement_bank_name: string | null;
  cnaps_code: string | null;
  cnaps_name: string | null;
  corporate_settlement_bank_name: string | null;
  corporate_settlement_bank_code: string | null;
  corporate_cnaps_code: string | null;
  corporate_cnaps_name: string | null;
  corporate_open_permit_url: string | null;
  settlement_bank_card_front_url: string | null;
  settlement_bank_card_back_url: string | null;
  /** In units of 10,000 yuan. */
  registered_capital: number;
  real_pay_capital: number | null;
}

export interface SpecialLicense {
  执照名称?: string;
  图片?: string;
  license_name?: string;
  image?: string;
  url?: string;
}

/**
 * An application as the server has stored it. Fields that were sent as JSON text may come back as text or as objects.
 */
export interface MerchantApplicationRecord
  extends StoredApplication, Partial<Record<Exclude<keyof MerchantApplication, keyof StoredApplication>, unknown>> {
  recommender_nickname?: string;
  business_name?: string;
  bank_name?: string;
  /** "individual", "enterprise" or "other". Only set in old applications, which have no `subject_type`. */
  company_type?: string;
  cnaps_province?: string;
  cnaps_city?: string;
  mcc_info?: {
    id?: number;
    mcc_code?: string;
    level1?: string;
    level2?: string;
    level3?: string;
    special_qualification?: string | null;
  } | null;
}

export interface ApplicationsQuery {
  page: number;
  pageSize: number;
  /** An empty text means all statuses. */
  status?: string;
}

export const merchantApplicationApi = (request: Request) => ({
  getMerchantApplyCheck: () =>
    request<{ hasPendingOrApproved: Flag }>('/user/buz/merchant-apply/check', { method: 'GET' }),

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
    request<{ exists: Flag }>('/user/buz/merchant-apply/check-subject-name', {
      method: 'GET',
      params: { subject_name },
    }),

  submitMerchantApplication: (application: MerchantApplication) =>
    request<SubmittedApplication>('/user/buz/merchant-apply', { method: 'POST', data: application }),

  getMerchantApplyList: (query?: ApplicationsQuery) =>
    request<Rows<MerchantApplicationRow>>('/user/buz/merchant-apply', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),

  getMerchantApplyDetail: (id: Id) =>
    request<MerchantApplicationRecord>(`/user/buz/merchant-apply/${pathSegment(id)}`, { method: 'GET' }),
});
