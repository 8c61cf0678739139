import type { ApiResult } from '../core/ApiResult';
import type { Request } from '../core/request';

export interface RealnameAuthStatus {
  /** "success", "pending" or "failed". All other values mean that the user hasn't applied. */
  status: string;
  realName?: string;
  idCardMasked?: string;
  authTime?: string;
  rejectReason?: string;
}

/** Used if the server returns no data, because the user has never applied. */
export const NO_REALNAME_AUTH: RealnameAuthStatus = { status: 'none' };

/**
 * The photos of the identity card, a selfie, and the text that was recognised on the card. The user may have corrected
 * the text.
 */
export interface RealnameApplication {
  realName: string;
  idCard: string;
  idCardFrontUrl: string;
  idCardBackUrl: string;
  selfieUrl: string;
  sex?: string;
  nation?: string;
  born?: string;
  address?: string;
  idCardFrontOrderId?: string;
  idCardIssueDate?: string;
  idCardIssueDepartment?: string;
  idCardExpireDate?: string;
  idCardBackOrderId?: string;
}

export const realNameApi = (request: Request) => ({
  getRealnameAuthStatus: async (): Promise<ApiResult<RealnameAuthStatus>> => {
    const { data, ...response } = await request<RealnameAuthStatus | null>('/user/realname/status', { method: 'GET' });
    return { ...response, data: data ?? (response.success ? NO_REALNAME_AUTH : undefined) };
  },

  /** Returns the full ID number. Only use it in forms that need the name and ID number of the signed-in user. */
  getRealnameIdCardForMerchant: () =>
    request<{ realName: string; idCard: string }>('/user/realname/id-card-for-merchant', { method: 'GET' }),

  /** The `status` is "approved" if the user was verified immediately. */
  submitRealnameAuth: (application: RealnameApplication) =>
    request<{ status: string }>('/user/realname/submit', { method: 'POST', data: application }),
});
