import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import { imService } from '../chat';
import { conversationStores } from '../chat/store/conversationStores';
import { loadBlackList, loadFriends, toFriend, type Friend } from './chatContacts';
import { DEFAULT_USER_NAME, pickDisplayName } from './displayName';

/** Another user, and how the signed-in user relates to them. */
export interface ContactProfile extends Friend {
  isFriend: boolean;
  isBlocked: boolean;
}

/** Shown if the screen was opened without a name. */
const DEFAULT_FRIEND_NAME = '好友';

/**
 * Loads the profile of another user. `given` is what the previous screen knows about them. Fails if the chat doesn't
 * respond, because only the chat knows whether the two users are friends.
 */
export async function loadContactProfile(
  userId: string,
  given: { name: string; picture?: string },
): Promise<ApiResult<ContactProfile>> {
  const known = { ...given, name: pickDisplayName(userId, given.name || DEFAULT_FRIEND_NAME) };
  const [friends, blackList] = await Promise.all([loadFriends(), loadBlackList()]);
  if (!friends.data || !blackList.data) return { success: false, message: friends.message ?? blackList.message };
  const isSameUser = (friend: Friend) => friend.userId === userId;
  const friend = friends.data.find(isSameUser);
  const [person, phone] = await Promise.all([
    friend ?? loadStranger(userId, known),
    friend?.phone || apiService.getFriendProfile(userId).then(({ data }) => readText(data?.phoneMasked)),
  ]);
  return {
    success: true,
    data: {
      ...person,
      ...(person.nickname === DEFAULT_USER_NAME && !person.remark && { name: known.name, nickname: known.name }),
      picture: person.picture ?? known.picture,
      phone,
      isFriend: friend !== undefined,
      isBlocked: blackList.data.some(isSameUser),
    },
  };
}

async function loadStranger(userId: string, { name, picture }: { name: string; picture?: string }): Promise<Friend> {
  const known = toFriend({ userID: userId, userProfile: { nickName: name, faceUrl: picture } });
  if (picture && ![DEFAULT_FRIEND_NAME, DEFAULT_USER_NAME].includes(name)) return known;
  const [info] = readRows((await apiService.getUsersBatchInfo([userId])).data?.list);
  const nickname = readText(info?.nickname) || known.nickname;
  return { ...known, nickname, name: nickname, picture: readText(info?.avatar) || known.picture };
}

/** Blocks or unblocks a user. If the response is lost, checks the list of blocked users. Returns whether it worked. */
export async function setBlocked(userId: string, shouldBlock: boolean): Promise<boolean> {
  const isDone = await (shouldBlock ? imService.addToBlackList([userId]) : imService.deleteFromBlackList([userId]));
  if (isDone) return true;
  const { data } = await loadBlackList();
  return data !== undefined && data.some((each) => each.userId === userId) === shouldBlock;
}

/** Deletes the chat with this user, and clears it on a chat screen that is still open below. */
export async function deleteChatWith(userId: string): Promise<void> {
  const conversation = conversationStores.get(`c2c_${userId}`);
  await conversation.clearHistory();
  await conversation.delete();
  imService.requestConversationClear(conversation.id);
}

/** Removes the friendship for both users. If the response is lost, checks the list of friends. */
export async function endFriendship(userId: string): Promise<ApiResult> {
  const response = await apiService.deleteFriend(userId);
  if (!response.outcomeUnknown) return response;
  const { data } = await loadFriends();
  if (!data) return { success: false, message: '暂未收到结果，请稍后到通讯录查看。' };
  return data.some((each) => each.userId === userId) ? response : { success: true };
}
