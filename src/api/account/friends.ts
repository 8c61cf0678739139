import type { Flag, Id } from '../core/fields';
import type { Request } from '../core/request';

export interface FoundUser {
  /** The same id is used in the chat. */
  uuid: string;
  nickname: string;
  avatar?: string;
  allowPhoneSearch?: Flag;
}

export interface KnownUser {
  userId: string;
  nickname: string;
  avatar?: string;
}

/** "added" if both users are friends now, "pending" if the other user still has to accept the request. */
export interface FriendRequestOutcome {
  status: 'added' | 'pending';
}

export interface FriendRequest {
  id: Id;
  requestId: Id;
  /** "received" for a request from another user. All other values stand for a request that the user has sent. */
  type: string;
  /** 0: pending, 1: accepted, 2: rejected, 3: cancelled. */
  status: number;
  nickname?: string;
  username?: string;
  avatar?: string;
  message?: string;
  createdAt: string;
}

export interface UserReport {
  reportedUserId: string;
  reportType: 'harassment' | 'spam' | 'fraud' | 'inappropriate_content' | 'other';
  reportContent?: string;
  reportImageUrls?: string[];
}

export const friendsApi = (request: Request) => ({
  searchUser: (search: { phone: string }) => request<FoundUser>('/user/search', { method: 'POST', data: search }),

  addFriend: (friend: { targetUserId: string; message: string }) =>
    request<FriendRequestOutcome>('/user/friend/add', { method: 'POST', data: friend }),

  /** Expects the complete text of the QR code. */
  scanAddFriend: (scan: { qrToken: string }) =>
    request<FriendRequestOutcome>('/user/friend/scan-add', { method: 'POST', data: scan }),

  addFriendByQRCode: (code: object) => request('/user/friend/add-by-qrcode', { method: 'POST', data: code }),

  ensureMerchantContact: (merchantOwnerUuid: string) =>
    request('/user/friend/ensure-merchant-contact', {
      method: 'POST',
      data: { merchantOwnerUuid },
      hasNoVisibleEffect: true,
    }),

  ensureCsContact: (staffImUid: string) =>
    request('/user/friend/ensure-cs-contact', { method: 'POST', data: { staffImUid }, hasNoVisibleEffect: true }),

  deleteCsContact: (staffImUid: string) =>
    request('/user/friend/delete-cs-contact', { method: 'POST', data: { staffImUid } }),

  deleteFriend: (targetUserId: string) => request('/user/friend/delete', { method: 'POST', data: { targetUserId } }),

  /** Returns which phone numbers from the user's contacts have an account. */
  getContactsCheck: (phones: string[]) =>
    request<{ list: (KnownUser & { phone: string })[] }>('/user/friend/contacts-check', {
      method: 'POST',
      defaultData: { list: [] },
      data: { phones },
    }),

  getFriendRequests: (query?: { type: string }) =>
    request<{ requests: FriendRequest[] }>('/user/friend/requests', {
      method: 'GET',
      defaultData: { requests: [] },
      params: query,
    }),

  respondFriendRequest: (response: { requestId: Id; action: 'accept' | 'reject' }) =>
    request<{ friendId?: string }>('/user/friend/request/respond', { method: 'POST', data: response }),

  cancelFriendRequest: (requestId: Id) =>
    request('/user/friend/request/cancel', { method: 'POST', data: { requestId } }),

  getFriendList: (query?: object) => request('/user/friend/list', { method: 'GET', params: query }),

  getFriendProfile: (im_uid: string) =>
    request<{ phoneMasked?: string }>('/user/friend/profile', { method: 'GET', params: { im_uid } }),

  getUsersBatchInfo: (userIds: string[]) =>
    request<{ list: KnownUser[] }>('/user/friend/users-batch-info', {
      method: 'POST',
      defaultData: { list: [] },
      data: { userIds },
      isReadOnly: true,
    }),

  getBlacklist: () => request('/user/friend/blacklist', { method: 'GET' }),

  /** If `canReport` is false, the message of the response contains the reason. */
  checkCanReportUser: (reportedUserId: string) =>
    request<{ canReport: Flag }>('/user/friend/report-check', { method: 'GET', params: { reportedUserId } }),

  reportUser: (report: UserReport) => request('/user/friend/report', { method: 'POST', data: report }),
});
