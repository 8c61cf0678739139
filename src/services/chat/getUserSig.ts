import { apiService } from '../../api/ApiService';
import { log } from '../../platform/log';

/** Loads the signature that the user needs to log into chat. Returns an empty string if that fails. */
export async function getUserSig(userID: string): Promise<string> {
  try {
    const { success, data } = await apiService.request<{ userSig?: string }>('/im/userSig', {
      method: 'POST',
      data: { userID },
      hasNoVisibleEffect: true,
    });
    if (success && data?.userSig) return data.userSig;
    log.warn('Failed to get UserSig from API');
  } catch (error) {
    log.warn('Error getting UserSig:', error);
  }
  return '';
}
