import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { outcomeUnknownMessage } from '../../../api/core/ApiResult';
import { readFlag } from '../../../api/core/fields';
import { pollUntil } from '../../../services/exactlyOnce/pollUntil';
import { refreshUserProfile } from '../../../services/session/userProfile';

export type ProfileFields = Required<Pick<UserProfile, 'nickname' | 'avatar' | 'gender' | 'birthday' | 'bio'>>;

export interface SavedProfile {
  outcome: 'done' | 'refused' | 'unknown';
  /** Others see the change only after a review. */
  needsAudit: boolean;
  message?: string;
  requiresLogin?: boolean;
}

/** Sends these fields. When no answer comes, the profile itself tells whether they have arrived. */
export async function saveProfile(fields: Partial<ProfileFields>): Promise<SavedProfile> {
  const answer = await apiService.updateProfile(fields);
  const { success, message, outcomeUnknown, requiresLogin } = answer;
  const needsAudit = readFlag(answer.needsAudit);
  if (!outcomeUnknown) return { outcome: success ? 'done' : 'refused', needsAudit, message, requiresLogin };

  const names = Object.keys(fields) as (keyof ProfileFields)[];
  const isHeld = (now: UserProfile) => (name: keyof ProfileFields) => fields[name] !== (now[name] ?? '');
  const haveArrived = (now: UserProfile) =>
    names.filter(isHeld(now)).every((name) => fields[name] === now.pendingAudit?.[name as 'nickname']);
  const { data: now } = await pollUntil(refreshUserProfile, ({ data }) => !data || haveArrived(data));
  if (!now) {
    const doubt = '暂未收到结果，请检查网络后再次保存，以确认修改已生效';
    return { outcome: 'unknown', needsAudit, message: outcomeUnknownMessage(answer, doubt) };
  }
  const arrived = haveArrived(now);
  return {
    outcome: arrived ? 'done' : 'refused',
    needsAudit: names.some(isHeld(now)),
    message: arrived ? undefined : message,
  };
}
