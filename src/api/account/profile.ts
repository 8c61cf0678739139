import type { Request } from '../core/request';

export interface UserProfile {
  uuid: string;
  phone: string;
  username?: string;
  nickname?: string;
  avatar?: string;
  gender?: 'male' | 'female' | '';
  /** YYYY-MM-DD */
  birthday?: string;
  bio?: string;
  email?: string;
  hasPassword?: boolean;
  hasPaymentPassword?: boolean;
  hasEmail?: boolean;
  hasWechatBound?: boolean;
  hasAppleBound?: boolean;
  /** Changes that wait for review. */
  pendingAudit?: Partial<Pick<UserProfile, 'nickname' | 'avatar' | 'bio'>>;
}

/** Coupons, diamonds, experience and earnings of the signed-in consumer. Amounts in yuan. */
export interface ConsumerAccount {
  coupon_balance: number;
  diamond_balance: number;
  vip_exp: number;
  /** The user is a talent, who earns on referrals. */
  is_recommender: boolean;
  yesterday_earning: number;
  month_earning: number;
  total_earning: number;
  consumed_amount?: number;
  returned_amount?: number;
}

export const profileApi = (request: Request) => ({
  getUserProfile: () => request<UserProfile>('/user/profile', { method: 'GET' }),

  getConsumerAccount: () => request<ConsumerAccount>('/user/consumer-account', { method: 'GET' }),

  /** `needsAudit` tells that the change is only shown after a review. */
  updateProfile: (changes: Partial<UserProfile>) =>
    request<UserProfile, { needsAudit: boolean }>('/user/profile', { method: 'PUT', data: changes }),
});
