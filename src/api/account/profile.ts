import type { Request } from '../core/request';

export interface UserProfile {
  uuid: string;
  phone: string;
  nickname?: string;
  avatar?: string;
  gender?: string;
  birthday?: string;
  bio?: string;
  email?: string;
  hasPassword?: boolean;
  hasPaymentPassword?: boolean;
  hasEmail?: boolean;
}

/** Coupons, diamonds, experience and earnings of the signed-in consumer. */
export interface ConsumerAccount {
  coupon_balance: number;
  diamond_balance: number;
  vip_exp: number;
  /** The user is a talent, who earns on referrals. */
  is_recommender: boolean;
  yesterday_earning: number;
  month_earning: number;
  total_earning: number;
}

export const profileApi = (request: Request) => ({
  getUserProfile: () => request<UserProfile>('/user/profile', { method: 'GET' }),

  getConsumerAccount: () => request<ConsumerAccount>('/user/consumer-account', { method: 'GET' }),

  updateProfile: (changes: Partial<UserProfile>) =>
    request<UserProfile>('/user/profile', { method: 'PUT', data: changes }),
});
