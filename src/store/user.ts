import type { ConsumerAccount, UserProfile } from '../api/account/profile';
import type { Change } from './store';

/** Who is signed in, as the platform last told it. Lives in memory only and ends with the session. */
export interface UserState {
  profile: UserProfile | null;
  consumerAccount: ConsumerAccount | null;
}

export const nobody: UserState = { profile: null, consumerAccount: null };

const change =
  (fields: (user: UserState) => Partial<UserState>): Change =>
  ({ user }) => ({ user: { ...user, ...fields(user) } });

export const setUserProfile = (profile: UserProfile) => change(() => ({ profile }));

/** Changes some fields of a profile that is known already. */
export const updateUserProfile = (fields: Partial<UserProfile>) =>
  change(({ profile }) => ({ profile: profile && { ...profile, ...fields } }));

export const clearUserProfile = () => change(() => ({ profile: null }));

export const setConsumerAccount = (consumerAccount: ConsumerAccount) => change(() => ({ consumerAccount }));

/** Changes some fields of an account that is known already. */
export const updateConsumerAccount = (fields: Partial<ConsumerAccount>) =>
  change(({ consumerAccount }) => ({ consumerAccount: consumerAccount && { ...consumerAccount, ...fields } }));

export const clearConsumerAccount = () => change(() => ({ consumerAccount: null }));
