import { randomUUID } from 'node:crypto';

import type { ShippingAddress } from '../../src/api/account/addresses';
import type { ConsumerAccount, UserProfile } from '../../src/api/account/profile';
import type { TalentAssessmentProgress } from '../../src/api/base/talentAssessment';
import type { RealName } from '../realName/record';

/** What they have earned is in the books (`Earnings`). */
type Account = Omit<ConsumerAccount, 'yesterday_earning' | 'month_earning' | 'total_earning'>;

/** Someone with an account on the local platform. */
export interface Person {
  profile: UserProfile;
  account: Account;
  addresses?: ShippingAddress[];
  password?: string;
  paymentPassword?: string;
  /** Invites newcomers in this talent's name. */
  referralCode?: string;
  /** The talent who brought them, or "official". */
  recommender?: string;
  joinedAt: Date;
  /** The accounts of other apps that this person signs in with. */
  linked?: { wechat?: string; apple?: string };
  isMerchant?: boolean;
  isAgent?: boolean;
  talentApplication?: { status: 'pending' | 'approved' | 'rejected'; reason?: string };
  /** How far they are on the way to a certified talent. */
  assessment?: TalentAssessmentProgress;
  /** What the person's identity card says, and what the platform knows of it. */
  idCard?: string;
  realName?: RealName;
  /** What the account is there to show; printed at the start for the demonstration accounts. */
  demonstrates?: string;
}

/** Who exists, and who is signed in with which token. */
export class People {
  private readonly byUuid = new Map<string, Person>();
  private readonly byToken = new Map<string, Person>();

  add(
    person: Omit<Person, 'profile' | 'account' | 'joinedAt'> & {
      joinedAt?: Date;
      profile: Partial<UserProfile> & { phone: string };
      account?: Partial<Account>;
    },
  ): Person {
    const added: Person = {
      joinedAt: new Date(),
      ...person,
      profile: {
        uuid: randomUUID(),
        nickname: `用户${person.profile.phone.slice(-4)}`,
        hasPassword: Boolean(person.password),
        hasPaymentPassword: Boolean(person.paymentPassword),
        hasEmail: Boolean(person.profile.email),
        hasWechatBound: Boolean(person.linked?.wechat),
        hasAppleBound: Boolean(person.linked?.apple),
        ...person.profile,
      },
      account: {
        coupon_balance: 0,
        diamond_balance: 0,
        vip_exp: 0,
        is_recommender: false,
        consumed_amount: 0,
        returned_amount: 0,
        ...person.account,
      },
    };
    this.byUuid.set(added.profile.uuid, added);
    return added;
  }

  all = () => [...this.byUuid.values()];

  withUuid = (uuid: string) => this.byUuid.get(uuid);

  withPhone = (phone: string) => this.all().find((person) => person.profile.phone === phone);

  withToken = (token: string | undefined) => this.byToken.get(token ?? '');

  /** A new token for this person; earlier ones stay good until they are ended. */
  signIn(person: Person): string {
    const token = `token-${randomUUID()}`;
    this.byToken.set(token, person);
    return token;
  }

  endSession(token: string): void {
    this.byToken.delete(token);
  }

  /** The tokens stop working, as after a password change or a sign-in elsewhere. */
  endSessions(person: Person): void {
    for (const [token, holder] of this.byToken) if (holder === person) this.byToken.delete(token);
  }
}
