/*
 * Turns a `request` function into the calls for looking up and replacing the user's referrer. A
 * change takes three calls in order: the eligibility check, the sending of a code, and the
 * submission that carries this code. No state is kept between them, so the caller must hold the
 * code and the new referral code until the submission.
 */
import type { Rows } from '../core/ApiResult';
import { trimmed, type Flag, type Id } from '../core/fields';
import type { Request } from '../core/request';

/** The user who invited the signed-in user. */
export interface MyReferrer {
  hasReferrer: Flag;
  nickname?: string;
  avatar?: string;
  phoneMasked?: string;
}

/** A request to change the referrer. */
export interface ReferrerRebindRecord {
  id: Id;
  created_at: string;
  new_referral_code: string;
  old_recommender_avatar?: string;
  old_recommender_nickname?: string;
  new_recommender_avatar?: string;
  new_recommender_nickname?: string;
  status: string;
}

export const referrerApi = (request: Request) => ({
  getMyReferrer: () => request<MyReferrer>('/user/promoter/my-referrer', { method: 'GET' }),

  getReferrerRebindEligibility: () =>
    request<{ canRebind: Flag }>('/user/promoter/referrer-rebind/eligibility', { method: 'GET' }),

  sendReferrerRebindCode: () =>
    request<{ phoneMasked?: string }>('/user/promoter/referrer-rebind/send-code', { method: 'POST', data: {} }),

  // Passes both values through `trimmed`, because they're typed or pasted text in which
  // surrounding spaces have no meaning.
  submitReferrerRebind: ({ referralCode, code }: { referralCode: string; code: string }) =>
    request('/user/promoter/referrer-rebind/submit', {
      method: 'POST',
      data: { referralCode: trimmed(referralCode), code: trimmed(code) },
    }),

  getReferrerRebindRecords: (query?: { page: number; pageSize: number }) =>
    request<Rows<ReferrerRebindRecord>>('/user/promoter/referrer-rebind/records', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),
});
