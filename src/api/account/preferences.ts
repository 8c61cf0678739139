import type { Flag } from '../core/fields';
import type { Request } from '../core/request';

/** What people choose is a plain yes or no. */
export interface NotificationSettings<YesNo = Flag> {
  pushNotification: YesNo;
  smsNotification: YesNo;
  emailNotification: YesNo;
}

export const preferencesApi = (request: Request) => ({
  getPrivacySettings: () => request<{ allowPhoneSearch: Flag }>('/user/privacy/settings', { method: 'GET' }),

  updatePrivacySettings: (settings: { allowPhoneSearch: boolean }) =>
    request('/user/privacy/settings', { method: 'POST', data: settings }),

  /** How others become the user's friends: 0, 1 or 2. */
  getFriendAddOption: () => request<{ friendAddOption: number }>('/user/privacy/friend-add-option', { method: 'GET' }),

  setFriendAddOption: (friendAddOption: number) =>
    request('/user/privacy/friend-add-option', { method: 'POST', data: { friendAddOption } }),

  getNotificationSettings: () => request<NotificationSettings>('/user/notification/settings', { method: 'GET' }),

  /** One switch at a time; the reply tells its new position. */
  updateNotificationSettings: (change: Partial<NotificationSettings<boolean>>) =>
    request<Partial<NotificationSettings>>('/user/notification/settings', { method: 'POST', data: change }),
});
