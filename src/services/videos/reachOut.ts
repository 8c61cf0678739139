import type { ApiResult } from '../../api/core/ApiResult';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { loadFriends } from '../people/chatContacts';
import { sendFriendRequest, type FriendRequestResult } from '../people/friendRequests';

export const GREETING = '你好，想加你为好友';

/** Whether chat knows them as a friend of the user; failed where it can't be reached. */
export async function checkFriend(userId: string): Promise<ApiResult<boolean>> {
  const { data, ...answer } = await loadFriends();
  return { ...answer, data: data?.some((friend) => friend.userId === userId) };
}

/** Only friends write to each other: others are asked first. Yields nothing when people have read why that isn't done. */
export async function reachOut(
  asking: DialogOrigin,
  userId: string,
  failureMessage: string,
): Promise<FriendRequestResult | { outcome: 'friend'; message?: never } | undefined> {
  // Friends are made elsewhere, too, and nobody should be asked for what they have agreed to.
  const { data: isFriend, message } = await checkFriend(userId);
  if (isFriend === undefined) return void showAlert(asking, '提示', message || failureMessage);
  return isFriend ? { outcome: 'friend' } : sendFriendRequest(asking, userId, GREETING, { failureMessage });
}
