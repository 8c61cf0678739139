import type { Flag } from '../core/fields';
import type { Request } from '../core/request';

/** The platform writes yes and no in several ways: `readProfile` reads them. */
export interface UserProfile<YesNo = boolean> {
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
  hasPassword?: YesNo;
  hasPaymentPassword?: boolean;
  hasEmail?: YesNo;
  hasWechatBound?: YesNo;
  hasAppleBound?: YesNo;
  /** Changes that wait for review. */
  pendingAudit?: Partial<Pick<UserProfile, 'nickname' | 'avatar' | 'bio'>>;
}

/** Coupons, diamonds, experience and earnings of the signed-in consumer. Amounts in yuan. */
export interface ConsumerAccount {
  coupon_balance: number;
  diamond_balance: number;
  vip_exp: number;
  /** The user is a talent, who earns on referrals. */
  is_recommender: Flag;
  yesterday_earning: number;
  month_earning: number;
  total_earning: number;
  consumed_amount?: number;
  returned_amount?: number;
}

export const profileApi = (request: Request) => ({
  getUserProfile: () => request<UserProfile<Flag>>('/user/profile', { method: 'GET' }),

  getConsumerAccount: () => request<ConsumerAccount>('/user/consumer-account', { method: 'GET' }),

  /** `needsAudit` tells that the change is only shown after a review. */
  updateProfile: (changes: Partial<UserProfile>) =>
    request<UserProfile<Flag>, { needsAudit: Flag }>('/user/profile', { method: 'PUT', data: changes }),
});
