import type { ApiResult } from '../../api/core/ApiResult';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { loadFriends } from '../people/chatContacts';
import { sendFriendRequest, type FriendRequestResult } from '../people/friendRequests';

export const FRIEND_REQUEST_MESSAGE = '你好，想加你为好友';

/** Returns whether the chat knows this user as a friend. `data` is missing if the chat can't be reached. */
export async function checkIsFriend(userId: string): Promise<ApiResult<boolean>> {
  const { data, ...response } = await loadFriends();
  return { ...response, data: data?.some((friend) => friend.userId === userId) };
}

/**
 * Sends a friend request, because only friends can chat. Does nothing if the two users are friends already. Returns
 * undefined if the request was not sent, after telling the user why.
 */
export async function sendFriendRequestIfNeeded(
  origin: DialogOrigin,
  userId: string,
  failureMessage: string,
): Promise<FriendRequestResult | { outcome: 'friend'; message?: never } | undefined> {
  // Check first, because the users may have become friends on another device.
  const { data: isFriend, message } = await checkIsFriend(userId);
  if (isFriend === undefined) return void showAlert(origin, '提示', message || failureMessage);
  return isFriend
    ? { outcome: 'friend' }
    : sendFriendRequest(origin, userId, FRIEND_REQUEST_MESSAGE, { failureMessage });
}
