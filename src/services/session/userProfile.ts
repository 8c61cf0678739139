import type { UserProfile } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { readFlag, readText, type Flag } from '../../api/core/fields';
import { store } from '../../store/store';
import { setUserProfile } from '../../store/user';
import { sessionState, type SessionState } from './session';

let latestRequest = 0;

/**
 * Loads the profile of the signed-in user for all screens that show it. If the request fails, the known profile stays.
 */
export async function refreshUserProfile(): Promise<ApiResult<UserProfile>> {
  const session = sessionState();
  const requestNumber = ++latestRequest;
  const { data: profile, ...response } = await apiService.getUserProfile();
  if (!response.success) return response;
  if (typeof profile !== 'object' || !profile) return { success: false, message: REQUEST_FAILED_MESSAGE };
  const data = normalizeProfile(profile);
  // Ignore a response that is older than the newest request, or for a previous user. While no profile is known yet, an
  // older response is better than none.
  const isNewest = requestNumber === latestRequest || !store.getState().user.profile;
  if (isNewest && isSameSession(session, sessionState())) store.dispatch(setUserProfile(data));
  return { ...response, data };
}

/**
 * Whether both states belong to the same session. The token changes when it is renewed, and the `userKey` may be
 * unknown until the profile is loaded, so one match is enough.
 */
export const isSameSession = (one: SessionState, other: SessionState) =>
  one.token === other.token || (one.userKey !== null && one.userKey === other.userKey);

const TEXTS = ['phone', 'username', 'nickname', 'avatar', 'gender', 'birthday', 'bio', 'email'] as const;
const FLAGS = ['hasPassword', 'hasEmail', 'hasWechatBound', 'hasAppleBound'] as const;
type Flags = (typeof FLAGS)[number];

export function normalizeProfile(profile: UserProfile<Flag>): UserProfile {
  const texts = Object.fromEntries(TEXTS.map((name) => [name, readText(profile[name])]));
  const flags = Object.fromEntries(FLAGS.map((name) => [name, readFlag(profile[name])])) as Record<Flags, boolean>;
  const { nickname, avatar, bio } = profile.pendingAudit ?? {};
  const pendingAudit = { nickname: readText(nickname), avatar: readText(avatar), bio: readText(bio) };
  return { ...profile, ...texts, ...flags, pendingAudit };
}
