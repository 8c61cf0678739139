import type { Request } from '../core/request';

export interface NotificationSettings {
  pushNotification: boolean;
  smsNotification: boolean;
  emailNotification: boolean;
}

export const preferencesApi = (request: Request) => ({
  getPrivacySettings: () => request<{ allowPhoneSearch: boolean }>('/user/privacy/settings', { method: 'GET' }),

  updatePrivacySettings: (settings: { allowPhoneSearch: boolean }) =>
    request('/user/privacy/settings', { method: 'POST', data: settings }),

  /** How others become the user's friends: 0, 1 or 2. */
  getFriendAddOption: () => request<{ friendAddOption: number }>('/user/privacy/friend-add-option', { method: 'GET' }),

  setFriendAddOption: (friendAddOption: number) =>
    request('/user/privacy/friend-add-option', { method: 'POST', data: { friendAddOption } }),

  getNotificationSettings: () => request<NotificationSettings>('/user/notification/settings', { method: 'GET' }),

  /** One switch at a time; the reply tells its new position. */
  updateNotificationSettings: (change: Partial<NotificationSettings>) =>
    request<Partial<NotificationSettings>>('/user/notification/settings', { method: 'POST', data: change }),
});
