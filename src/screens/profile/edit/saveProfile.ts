import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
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
  const { success, message, needsAudit = false, unanswered, requiresLogin } = await apiService.updateProfile(fields);
  if (!unanswered) return { outcome: success ? 'done' : 'refused', needsAudit, message, requiresLogin };

  const { data: now } = await refreshUserProfile();
  if (!now) return { outcome: 'unknown', needsAudit, message: '暂未收到结果，请检查网络后再次保存，以确认修改已生效' };
  const names = Object.keys(fields) as (keyof ProfileFields)[];
  const isHeld = (name: keyof ProfileFields) => fields[name] !== (now[name] ?? '');
  const arrived = names.every((name) => !isHeld(name) || fields[name] === now.pendingAudit?.[name as 'nickname']);
  return {
    outcome: arrived ? 'done' : 'refused',
    needsAudit: names.some(isHeld),
    message: arrived ? undefined : message,
  };
}
