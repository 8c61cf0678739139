import type { Flag } from '../core/fields';
import type { Request } from '../core/request';

/** The bank account to which the payment provider transfers the income of a shop. */
export interface SettlementAccountInfo {
  /** "corporate" or "legal_person". Missing if the merchant has never chosen an account. */
  settlement_method?: string | null;
  settlement_method_label?: string;
  settlement_account_name?: string;
  settlement_account_name_canonical?: string;
  settlement_account_name_canonical_corporate?: string;
  settlement_account_name_canonical_legal_person?: string;
  lianlian_settle_account_type?: string;
  card_display?: string;
  bank_head?: string;
  branch_line?: string;
  has_application?: Flag;
  /** The phone number to which the SMS code for a change is sent. */
  phone_masked?: string;
  corporate_open_permit_url?: string;
  settlement_bank_card_front_url?: string;
  settlement_bank_card_back_url?: string;
}

export interface SettlementAccountChange {
  sms_code: string;
  account_number: string;
  settlement_method: 'corporate' | 'legal_person';
  corporate_open_permit_url: string | null;
  settlement_bank_card_front_url: string | null;
  settlement_bank_card_back_url: string | null;
  /** The following four fields are only set for the account of a company. */
  corporate_settlement_bank_name?: string;
  corporate_settlement_bank_code?: string;
  corporate_cnaps_code?: string;
  corporate_cnaps_name?: string;
  /** The following three fields are only set for the private card of the legal representative. */
  settlement_bank_code?: string;
  cnaps_code?: string;
  cnaps_name?: string;
}

/** Whether the payment provider has accepted the new account. */
export interface LianlianSync {
  attempted?: Flag;
  lianlian_accepted?: Flag;
  ret_msg?: string;
  txn_seqno?: string;
  skipped_reason?: string;
  lianlian_submit_note?: string;
}

export const settlementAccountApi = (request: Request) => ({
  getBuzSettlementAccount: () => request<SettlementAccountInfo>('/user/buz/settlement-account', { method: 'GET' }),

  /** Returns the full account number. */
  revealBuzSettlementAccount: ({ paymentPassword }: { paymentPassword: string }) =>
    request<{ account_number: string }>('/user/buz/settlement-account/reveal', {
      method: 'POST',
      data: { paymentPassword },
    }),

  sendBuzSettlementAccountSms: () => request('/user/buz/settlement-account/send-sms', { method: 'POST', data: {} }),

  updateBuzSettlementAccount: (change: SettlementAccountChange) =>
    request<{ lianlian_sync?: LianlianSync }>('/user/buz/settlement-account', {
      method: 'PUT',
      data: change,
    }),
});
