import type { SignInReply } from '../../api/account/signIn';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { store } from '../../store/store';
import { setConsumerAccount, setUserProfile } from '../../store/user';
import { login } from '../session/session';

export type SignInAnswer = ApiResult & Partial<SignInReply>;

/**
 * Takes up the session that a sign-in gave, and gets to know the user. `phone` is the number that they signed in with;
 * after a sign-in through another app, the profile tells it. An unknown profile or account keeps nobody out.
 */
export async function completeSignIn(token: string, { im_uid, im_token }: SignInAnswer, phone?: string): Promise<void> {
  await login(token, phone ? { phone } : undefined, { im_uid, im_token });

  const [profile, account] = await Promise.all([apiService.getUserProfile(), apiService.getConsumerAccount()]);
  if (profile.success && profile.data) {
    store.dispatch(setUserProfile(profile.data));
    if (!phone) await login(token, { uuid: profile.data.uuid, phone: profile.data.phone ?? '' });
  }
  if (account.success && account.data) store.dispatch(setConsumerAccount(account.data));
}
