import type { Flag } from '../core/fields';
import type { Request } from '../core/request';

/** The server sends yes/no values in several formats. `normalizeProfile` converts them to booleans. */
export interface UserProfile<YesNo = boolean> {
  uuid: string;
  phone: string;
  username?: string;
  nickname?: string;
  avatar?: string;
  gender?: 'male' | 'female' | '';
  /** As YYYY-MM-DD. */
  birthday?: string;
  bio?: string;
  email?: string;
  hasPassword?: YesNo;
  hasPaymentPassword?: boolean;
  hasEmail?: YesNo;
  hasWechatBound?: YesNo;
  hasAppleBound?: YesNo;
  /** Changes that staff must approve before other users see them. */
  pendingAudit?: Partial<Pick<UserProfile, 'nickname' | 'avatar' | 'bio'>>;
}

/** The balances and earnings of the signed-in customer. Amounts of money are in yuan. */
export interface ConsumerAccount {
  coupon_balance: number;
  diamond_balance: number;
  vip_exp: number;
  /** Whether the user is a 达人, who earns money by recommending shops and inviting users. */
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

  /** If `needsAudit` is set, other users see the change only after a review. */
  updateProfile: (changes: Partial<UserProfile>) =>
    request<UserProfile<Flag>, { needsAudit: Flag }>('/user/profile', { method: 'PUT', data: changes }),
});
