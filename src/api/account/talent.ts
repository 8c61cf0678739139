import type { Rows } from '../core/ApiResult';
import type { Flag, Id, Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** The data of the signed-in 达人, who earns money by inviting users. All amounts are in yuan. */
export interface PromoterCenterData {
  inviteCode?: string;
  /** "certified" or "normal". */
  promoterType?: string;
  totalEarnings?: Numeric;
  monthEarnings?: Numeric;
  yesterdayEarnings?: Numeric;
  referredUserCount?: number;
  referredMerchantCount?: number;
  examPassed?: Flag;
  examPaperUrl?: string | null;
}

export interface PromoterApplyInfo {
  /** Null if the account has no phone number. */
  phoneMasked: string | null;
  canApply: Flag;
  hasApplication: Flag;
  /** "pending", "approved" or "rejected". The server may also send other values. */
  applicationStatus?: string | null;
  rejectReason?: string | null;
}

/** A user or merchant who was invited by the signed-in user. */
export interface PromoterReferral {
  id: Id;
  name?: string;
  storeName?: string;
  phone?: string;
  createdAt: string;
  totalEarning?: number;
  last1dayEarning?: number;
}

export interface PromoterRecord {
  id: Id;
  /** In yuan. Negative if money was deducted. */
  amount: Numeric;
  /** "income" for money received. Only needed to show the right sign if the amount is 0. */
  type?: string;
  source?: string;
  description?: string;
  time: string;
  order_no?: string;
  shop_name?: string;
  consumer_nickname?: string;
  city_name?: string;
  region_name?: string;
  shop_address?: string;
}

export const talentApi = (request: Request) => ({
  getPromoterApplyInfo: () => request<PromoterApplyInfo>('/user/promoter/apply-info', { method: 'GET' }),

  sendPromoterApplyCode: () => request('/user/promoter/send-apply-code', { method: 'POST', data: {} }),

  submitPromoterApply: (application: { code: string; agreedToRules: boolean }) =>
    request('/user/promoter/apply', { method: 'POST', data: application }),

  getPromoterCenterData: () => request<PromoterCenterData>('/user/promoter/center', { method: 'GET' }),

  getPromoterReferrals: (query?: { type: string; page: number; pageSize: number }) =>
    request<Rows<PromoterReferral>>('/user/promoter/referrals', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),

  /** Returns all records of the period in one response. */
  getPromoterRecords: (query?: { startDate?: string; endDate?: string }) =>
    request<PromoterRecord[]>('/user/promoter/records', { method: 'GET', defaultData: [], params: query }),

  /**
   * Returns links that open a page of the mini-program. New users who open them get the signed-in user as their
   * referrer.
   */
  getPromoterShareEntryLinks: (query: { path: string; query: string }) =>
    request<{ wechatUrlLink?: string; alipayScheme?: string }>('/user/promoter/share-entry-links', {
      method: 'GET',
      params: query,
    }),

  getPromoterWechatUrlLink: (query?: object) =>
    request('/user/promoter/wechat-url-link', { method: 'GET', params: query }),

  getPromoterWechatWxaCode: (query?: object) =>
    request('/user/promoter/wechat-wxacode', { method: 'GET', params: query }),
});
