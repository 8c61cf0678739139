import { randomUUID } from 'node:crypto';

import type { ShippingAddress } from '../../src/api/account/addresses';
import type { ConsumerAccount, UserProfile } from '../../src/api/account/profile';
import type { TalentAssessmentProgress } from '../../src/api/base/talentAssessment';
import type { RealName } from '../realName/RealName';

/** Earnings aren't stored here: `TalentEarnings` sums them up. */
type StoredAccount = Omit<ConsumerAccount, 'yesterday_earning' | 'month_earning' | 'total_earning'>;

export interface User {
  profile: UserProfile;
  account: StoredAccount;
  addresses?: ShippingAddress[];
  password?: string;
  paymentPassword?: string;
  /** The code of a talent (达人), which invited users enter when they sign up. */
  referralCode?: string;
  /** The uuid of the talent who invited the user, or "official" for the company's own code. */
  recommenderId?: string;
  joinedAt: Date;
  /** Ids of the WeChat and Apple accounts with which the user can sign in. */
  linkedAccounts?: { wechat?: string; apple?: string };
  isMerchant?: boolean;
  isAgent?: boolean;
  talentApplication?: { status: 'pending' | 'approved' | 'rejected'; reason?: string };
  /** Progress towards becoming a certified talent (达人). */
  assessment?: TalentAssessmentProgress;
  /** The identity card number that the server reads from the user's photos. */
  idCard?: string;
  realName?: RealName;
  /** The purpose of this demo account, printed in the terminal at the start. */
  demoPurpose?: string;
}

/** All users, and the tokens with which they are signed in. */
export class Users {
  private readonly byUuid = new Map<string, User>();
  private readonly byToken = new Map<string, User>();

  add(
    fields: Omit<User, 'profile' | 'account' | 'joinedAt'> & {
      joinedAt?: Date;
      profile: Partial<UserProfile> & { phone: string };
      account?: Partial<StoredAccount>;
    },
  ): User {
    const added: User = {
      joinedAt: new Date(),
      ...fields,
      profile: {
        uuid: randomUUID(),
        nickname: `用户${fields.profile.phone.slice(-4)}`,
        hasPassword: Boolean(fields.password),
        hasPaymentPassword: Boolean(fields.paymentPassword),
        hasEmail: Boolean(fields.profile.email),
        hasWechatBound: Boolean(fields.linkedAccounts?.wechat),
        hasAppleBound: Boolean(fields.linkedAccounts?.apple),
        ...fields.profile,
      },
      account: {
        coupon_balance: 0,
        diamond_balance: 0,
        vip_exp: 0,
        is_recommender: false,
        consumed_amount: 0,
        returned_amount: 0,
        ...fields.account,
      },
    };
    this.byUuid.set(added.profile.uuid, added);
    return added;
  }

  all = () => [...this.byUuid.values()];

  findByUuid = (uuid: string) => this.byUuid.get(uuid);

  findByPhone = (phone: string) => this.all().find((user) => user.profile.phone === phone);

  findByToken = (token: string | undefined) => this.byToken.get(token ?? '');

  /** Signs the user in with a new token. Earlier tokens stay valid. */
  createToken(user: User): string {
    const token = `token-${randomUUID()}`;
    this.byToken.set(token, user);
    return token;
  }

  revokeToken(token: string): void {
    this.byToken.delete(token);
  }

  /** Signs the user out everywhere, as after a password change. */
  revokeAllTokens(user: User): void {
    for (const [token, holder] of this.byToken) if (holder === user) this.byToken.delete(token);
  }
}
