import type { SignInReply } from '../../api/account/signIn';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { log } from '../../platform/log';
import { store } from '../../store/store';
import { setConsumerAccount } from '../../store/user';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { changeUser, login, sessionState } from '../session/session';
import { isSameSession, refreshUserProfile } from '../session/userProfile';

export type SignInAnswer = ApiResult & Partial<SignInReply>;

/** Whoever is signed in needn't look at the sign-in any longer because their profile is slow. */
const PATIENCE_MS = 5_000;

/**
 * Takes up the session that a sign-in gave, and gets to know the user. `phone` is the number that they signed in with;
 * after a sign-in through another app, the profile tells it. An unknown profile or account keeps nobody out.
 */
export async function completeSignIn(token: string, { im_uid, im_token }: SignInAnswer, phone?: string): Promise<void> {
  await login(token, phone ? { phone } : undefined, { im_uid, im_token });
  await withTimeout(PATIENCE_MS, getToKnowUser(phone), '获取用户资料超时').catch((error: unknown) =>
    log.warn('获取用户资料失败:', error),
  );
}

async function getToKnowUser(phone?: string): Promise<void> {
  const session = sessionState();
  const [profile, account] = await Promise.all([refreshUserProfile(), apiService.getConsumerAccount()]);
  // They may have signed out since.
  if (!isSameSession(session, sessionState())) return;
  if (profile.success && profile.data && !phone) {
    await changeUser({ uuid: profile.data.uuid, phone: profile.data.phone });
  }
  if (account.success && account.data) store.dispatch(setConsumerAccount(account.data));
}
