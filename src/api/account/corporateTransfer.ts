import type { Id, Numeric } from '../core/fields';
import type { Request } from '../core/request';

export type ApplicationKind = 'agent_apply' | 'merchant_apply';

/** A small bank transfer by which a company proves that an account belongs to it. */
export interface CorporateTransferVerify {
  /** "pending_transfer", "submitted", "approved" or "rejected". */
  status: string;
  payer?: {
    payer_name?: string;
    payer_bank?: string;
    payer_branch?: string;
    payer_card?: string;
    payer_cnaps?: string;
  } | null;
  payee?: { payee_name?: string; payee_bank?: string; payee_card?: string; payee_cnaps?: string } | null;
  /** In yuan. */
  verify_amount?: Numeric;
  transfer_remark?: string;
  submitted_at?: string;
  reviewed_at?: string;
  reject_reason?: string;
}

/**
 * The response to a new application. Some companies must then make a small bank transfer, which
 * `corporate_transfer_verify` describes.
 */
export interface SubmittedApplication {
  id?: Id;
  corporate_transfer_verify?: CorporateTransferVerify | null;
}

/** The fields that the server adds to every application. */
export interface StoredApplication extends SubmittedApplication {
  applicationNumber?: string;
  application_number?: string;
  /** "pending", "approved" or "rejected". */
  status?: string;
  created_at?: Numeric;
  reviewed_at?: Numeric | null;
  reject_reason?: string | null;
}

export const corporateTransferApi = (request: Request) => ({
  submitCorporateTransferVerify: (transfer: { biz_type: ApplicationKind; application_id: Id }) =>
    request('/user/buz/corporate-transfer-verify/submit', { method: 'POST', data: transfer }),

  getCorporateTransferPayeeConfig: (biz_type: ApplicationKind) =>
    request('/user/buz/corporate-transfer-verify/payee-config', { method: 'GET', params: { biz_type } }),
});
