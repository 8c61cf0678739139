import type { Flag } from '../core/fields';
import type { Request } from '../core/request';

/** The server sends each setting as a `Flag`, but expects a boolean. */
export interface NotificationSettings<YesNo = Flag> {
  pushNotification: YesNo;
  smsNotification: YesNo;
  emailNotification: YesNo;
}

export const preferencesApi = (request: Request) => ({
  getPrivacySettings: () => request<{ allowPhoneSearch: Flag }>('/user/privacy/settings', { method: 'GET' }),

  updatePrivacySettings: (settings: { allowPhoneSearch: boolean }) =>
    request('/user/privacy/settings', { method: 'POST', data: settings }),

  /** Returns how the user handles friend requests. 0: accepts all, 1: decides each time, 2: rejects all. */
  getFriendAddOption: () => request<{ friendAddOption: number }>('/user/privacy/friend-add-option', { method: 'GET' }),

  setFriendAddOption: (friendAddOption: number) =>
    request('/user/privacy/friend-add-option', { method: 'POST', data: { friendAddOption } }),

  getNotificationSettings: () => request<NotificationSettings>('/user/notification/settings', { method: 'GET' }),

  /** Changes one setting. The response contains its new value. */
  updateNotificationSettings: (change: Partial<NotificationSettings<boolean>>) =>
    request<Partial<NotificationSettings>>('/user/notification/settings', { method: 'POST', data: change }),
});
