/*
 * Sends profile fields to the server and turns the reply into one of three outcomes. A definite
 * reply is passed on as done or refused. Without one, the profile is polled and compared with the
 * sent fields, so that a save whose response got lost isn't reported as failed. Only if no profile
 * can be loaded either does the outcome stay unknown.
 */
import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { prependServerText } from '../../../api/core/ApiResult';
import { readFlag } from '../../../api/core/fields';
import { pollUntil } from '../../../services/exactlyOnce/pollUntil';
import { refreshUserProfile } from '../../../services/session/userProfile';

export type ProfileFields = Required<Pick<UserProfile, 'nickname' | 'avatar' | 'gender' | 'birthday' | 'bio'>>;

export interface SavedProfile {
  outcome: 'done' | 'refused' | 'unknown';
  /** Whether staff must approve the change before other users see it. */
  needsAudit: boolean;
  message?: string;
  requiresLogin?: boolean;
}

/** Saves the given fields. If no response arrives, loads the profile to find out whether they were saved. */
export async function saveProfile(fields: Partial<ProfileFields>): Promise<SavedProfile> {
  const response = await apiService.updateProfile(fields);
  const { success, message, outcomeUnknown, requiresLogin } = response;
  const needsAudit = readFlag(response.needsAudit);
  if (!outcomeUnknown) return { outcome: success ? 'done' : 'refused', needsAudit, message, requiresLogin };

  const fieldNames = Object.keys(fields) as (keyof ProfileFields)[];
  // A field missing from the profile counts as empty, so a sent '' matches it.
  const differsFrom = (profile: UserProfile) => (name: keyof ProfileFields) => fields[name] !== (profile[name] ?? '');
  // Each sent field must be either in the profile or pending approval with the same value. Sent
  // nickname B, stored A, pending B: it counts as saved, and `needsAudit` below becomes true
  // because B still differs from A.
  const containsChanges = (profile: UserProfile) =>
    fieldNames
      .filter(differsFrom(profile))
      .every((name) => fields[name] === profile.pendingAudit?.[name as 'nickname']);
  // Missing data meets the condition as well, so only a loaded profile that lacks the changes is
  // worth another try.
  const { data: savedProfile } = await pollUntil(refreshUserProfile, ({ data }) => !data || containsChanges(data));
  if (!savedProfile) {
    const unknownOutcomeText = '暂未收到结果，请检查网络后再次保存，以确认修改已生效';
    return { outcome: 'unknown', needsAudit, message: prependServerText(response, unknownOutcomeText) };
  }
  const isSaved = containsChanges(savedProfile);
  return {
    outcome: isSaved ? 'done' : 'refused',
    needsAudit: fieldNames.some(differsFrom(savedProfile)),
    message: isSaved ? undefined : message,
  };
}
