import type { ConsumerAccount, UserProfile } from '../api/account/profile';
import type { StateChange } from './store';

/** The signed-in user's data from the server. It is only kept in memory, and cleared when the session ends. */
export interface UserState {
  profile: UserProfile | null;
  consumerAccount: ConsumerAccount | null;
}

export const initialUserState: UserState = { profile: null, consumerAccount: null };

const change =
  (fields: (user: UserState) => Partial<UserState>): StateChange =>
  ({ user }) => ({ user: { ...user, ...fields(user) } });

export const setUserProfile = (profile: UserProfile) => change(() => ({ profile }));

/** Does nothing if no profile has been loaded yet. */
export const updateUserProfile = (fields: Partial<UserProfile>) =>
  change(({ profile }) => ({ profile: profile && { ...profile, ...fields } }));

export const clearUserProfile = () => change(() => ({ profile: null }));

export const setConsumerAccount = (consumerAccount: ConsumerAccount) => change(() => ({ consumerAccount }));

/** Does nothing if no account has been loaded yet. */
export const updateConsumerAccount = (fields: Partial<ConsumerAccount>) =>
  change(({ consumerAccount }) => ({ consumerAccount: consumerAccount && { ...consumerAccount, ...fields } }));

export const clearConsumerAccount = () => change(() => ({ consumerAccount: null }));
