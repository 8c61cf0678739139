import type { Flag } from '../core/fields';
import type { Request } from '../core/request';

/** Where the payment provider pays a shop's takings. */
export interface SettlementAccountInfo {
  /** As in a change; missing where none was ever chosen. */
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
  /** The number that receives the code for a change. */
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
  /** These four for a corporate account… */
  corporate_settlement_bank_name?: string;
  corporate_settlement_bank_code?: string;
  corporate_cnaps_code?: string;
  corporate_cnaps_name?: string;
  /** …these three for the legal person's card. */
  settlement_bank_code?: string;
  cnaps_code?: string;
  cnaps_name?: string;
}

/** What became of a change at the payment provider. */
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

  /** The whole card number. */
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
