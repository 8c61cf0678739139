import { apiService } from '../../api/ApiService';
import { log } from '../../platform/log';

/** The platform's signature that lets this user into chat; empty when there is none to be had. */
export async function getUserSig(userID: string): Promise<string> {
  try {
    const { success, data } = await apiService.request<{ userSig?: string }>('/im/userSig', {
      method: 'POST',
      data: { userID },
      unseen: true,
    });
    if (success && data?.userSig) return data.userSig;
    log.warn('Failed to get UserSig from API');
  } catch (error) {
    log.warn('Error getting UserSig:', error);
  }
  return '';
}
