import type { SignInReply } from '../../api/account/signIn';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { log } from '../../platform/log';
import { store } from '../../store/store';
import { setConsumerAccount } from '../../store/user';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { login, sessionState, updateSessionUser } from '../session/session';
import { isSameSession, refreshUserProfile } from '../session/userProfile';

export type SignInResult = ApiResult & Partial<SignInReply>;

/** After this time, the sign-in ends even if the profile hasn't loaded. The user shouldn't have to wait for it. */
const PROFILE_TIMEOUT_MS = 5_000;

/**
 * Starts the session after a successful sign-in, and loads the user's profile and account. If loading fails, the user
 * is still signed in.
 *
 * `phone` is the number that the user signed in with. After a sign-in with WeChat or Apple, the number comes from the
 * profile.
 */
export async function completeSignIn(token: string, { im_uid, im_token }: SignInResult, phone?: string): Promise<void> {
  await login(token, phone ? { phone } : undefined, { im_uid, im_token });
  await withTimeout(PROFILE_TIMEOUT_MS, loadUserData(phone), '获取用户资料超时').catch((error: unknown) =>
    log.warn('获取用户资料失败:', error),
  );
}

async function loadUserData(phone?: string): Promise<void> {
  const session = sessionState();
  const [profile, account] = await Promise.all([refreshUserProfile(), apiService.getConsumerAccount()]);
  // The user may have signed out in the meantime.
  if (!isSameSession(session, sessionState())) return;
  if (profile.success && profile.data && !phone) {
    await updateSessionUser({ uuid: profile.data.uuid, phone: profile.data.phone });
  }
  if (account.success && account.data) store.dispatch(setConsumerAccount(account.data));
}
