import type { ApiResult } from '../core/ApiResult';
import type { Request } from '../core/request';

export interface RealnameAuthStatus {
  /** "success", "pending" or "failed"; anything else means that the user has not applied. */
  status: string;
  realName?: string;
  idCardMasked?: string;
  authTime?: string;
  rejectReason?: string;
}

/** Whoever has never applied may have no record at all. */
export const NO_RECORD: RealnameAuthStatus = { status: 'none' };

/** The identity card as read and corrected, with the addresses of its photographs. */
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
    return { ...answer, data: data ?? (answer.success ? NO_RECORD : undefined) };
  },

  /** The whole ID number, for forms that must name the account's owner. */
  getRealnameIdCardForMerchant: () =>
    request<{ realName: string; idCard: string }>('/user/realname/id-card-for-merchant', { method: 'GET' }),

  /** `status` is "approved" when the face check passed at once. */
  submitRealnameAuth: (application: RealnameApplication) =>
    request<{ status: string }>('/user/realname/submit', { method: 'POST', data: application }),
});
