import type { UserProfile } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { readFlag, readText, type Flag } from '../../api/core/fields';
import { store } from '../../store/store';
import { setUserProfile } from '../../store/user';
import { sessionState, type SessionState } from './session';

let latest = 0;

/** Asks who is signed in; every screen that shows it learns of it. After a failure the last known profile stays. */
export async function refreshUserProfile(): Promise<ApiResult<UserProfile>> {
  const session = sessionState();
  const asked = ++latest;
  const { data: sent, ...answer } = await apiService.getUserProfile();
  if (!answer.success) return answer;
  if (typeof sent !== 'object' || !sent) return { success: false, message: REQUEST_FAILED_MESSAGE };
  const data = readProfile(sent);
  // An older answer must not cover a newer one, nor reach whoever signed in since. Until a newer one has come, it tells more
  // than nothing.
  const isNews = asked === latest || !store.getState().user.profile;
  if (isNews && isSameSession(session, sessionState())) store.dispatch(setUserProfile(data));
  return { ...answer, data };
}

/** Its token is renewed now and then; and a sign-in through another app learns only from the profile who it was. */
export const isSameSession = (one: SessionState, other: SessionState) =>
  one.token === other.token || (one.userKey !== null && one.userKey === other.userKey);

const TEXTS = ['phone', 'username', 'nickname', 'avatar', 'gender', 'birthday', 'bio', 'email'] as const;
const FLAGS = ['hasPassword', 'hasEmail', 'hasWechatBound', 'hasAppleBound'] as const;
type Flags = (typeof FLAGS)[number];

export function readProfile(profile: UserProfile<Flag>): UserProfile {
  const texts = Object.fromEntries(TEXTS.map((name) => [name, readText(profile[name])]));
  const flags = Object.fromEntries(FLAGS.map((name) => [name, readFlag(profile[name])])) as Record<Flags, boolean>;
  const { nickname, avatar, bio } = profile.pendingAudit ?? {};
  const pendingAudit = { nickname: readText(nickname), avatar: readText(avatar), bio: readText(bio) };
  return { ...profile, ...texts, ...flags, pendingAudit };
}
