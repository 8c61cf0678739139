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

/** The data on the identity card, which the user may have corrected, and the URLs of its photos. */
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
    const { data, ...answer } = await request<RealnameAuthStatus | null>('/user/realname/status', { method: 'GET' });
    return { ...answer, data: data ?? (answer.success ? NO_REALNAME_AUTH : undefined) };
  },

  /** Returns the full ID number. Only use it in forms that must contain the owner of the account. */
  getRealnameIdCardForMerchant: () =>
    request<{ realName: string; idCard: string }>('/user/realname/id-card-for-merchant', { method: 'GET' }),

  /** The `status` is "approved" if the user was verified immediately. */
  submitRealnameAuth: (application: RealnameApplication) =>
    request<{ status: string }>('/user/realname/submit', { method: 'POST', data: application }),
});
