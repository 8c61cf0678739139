import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { v2TIMManager as sdk } from '../../platform/chat/chatSdk';
import type { SdkAnswer, SdkFriend } from '../../platform/chat/chatSdk.types';
import { isCustomerServiceAccount } from '../chat/staff';
import { checkAndLoginIM } from '../chat/startUp';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { DEFAULT_USER_NAME, pickDisplayName } from './displayName';

/** A user whom the signed-in user has added as a friend, or blocked. */
export interface Friend {
  userId: string;
  /** The name that the signed-in user has given to the friend, otherwise the friend's nickname. */
  name: string;
  nickname: string;
  remark: string;
  picture?: string;
  phone: string;
  gender: string;
  birthday: string;
  bio: string;
}

export interface Group {
  groupId: string;
  name: string;
  picture?: string;
  memberCount?: number;
}

/** Converts a user record of the chat SDK. */
export function toFriend({ userID, userId, friendRemark, userProfile = {} }: SdkFriend): Friend {
  const { nickName, faceUrl, phone, gender, birthday, bio } = userProfile;
  const remark = readText(friendRemark);
  const id = readText(userID ?? userId);
  const nickname = pickDisplayName(id, readText(nickName), remark);
  return {
    userId: id,
    name: remark || nickname,
    nickname,
    remark,
    picture: readText(faceUrl) || undefined,
    phone: readText(phone),
    gender: readText(gender),
    birthday: readText(birthday),
    bio: readText(bio),
  };
}

/**
 * Without this limit, calls of the chat SDK would wait too long for a connection. The login and the call itself each
 * get this time.
 */
const CHAT_TIMEOUT_MS = 6000;
const CHAT_UNAVAILABLE = { success: false, message: '暂时连接不上消息服务' };

/**
 * Logs in to the chat, then runs the SDK call. If the chat doesn't respond, returns a failure, so that the user doesn't
 * seem to have an empty list.
 */
async function loadFromChat<T extends object>(call: () => SdkAnswer<T[]>): Promise<ApiResult<T[]>> {
  const login = checkAndLoginIM().then((success): ApiResult<T[]> => (success ? { success } : CHAT_UNAVAILABLE));
  const loginResult = await callWithTimeout(CHAT_TIMEOUT_MS, login);
  return loginResult.success ? callWithTimeout(CHAT_TIMEOUT_MS, callSdk(call)) : loginResult;
}

async function callSdk<T extends object>(call: () => SdkAnswer<T[]>): Promise<ApiResult<T[]>> {
  try {
    const { code, data } = await call();
    return code === 0 ? { success: true, data: readRows(data) } : CHAT_UNAVAILABLE;
  } catch {
    return CHAT_UNAVAILABLE;
  }
}

async function loadPeople(call: () => SdkAnswer<SdkFriend[]>): Promise<ApiResult<Friend[]>> {
  const { data, ...result } = await loadFromChat(call);
  return {
    ...result,
    data: data?.map(toFriend).filter((friend) => friend.userId && !isCustomerServiceAccount(friend.userId)),
  };
}

/** Loads the user's friends from the chat, without the accounts of the customer service. Logs in to the chat first. */
export const loadFriends = () => loadPeople(() => sdk.getFriendshipManager().getFriendList());

export async function loadGroups(): Promise<ApiResult<Group[]>> {
  const { data, ...result } = await loadFromChat(() => sdk.getGroupManager().getJoinedGroupList());
  const groups = data?.map(({ groupID, groupName, faceUrl, memberCount }) => ({
    groupId: readText(groupID),
    name: readText(groupName) || '群组',
    picture: readText(faceUrl) || undefined,
    memberCount: readNumber(memberCount) ?? undefined,
  }));
  return { ...result, data: groups };
}

/**
 * Loads the users whom the signed-in user has blocked. The chat service often knows only their ids, so names and
 * avatars come from the server.
 */
export async function loadBlackList(): Promise<ApiResult<Friend[]>> {
  const { data: blocked, ...result } = await loadPeople(() => sdk.getFriendshipManager().getBlackList());
  const unknown = blocked?.filter(({ picture, nickname }) => !picture || nickname === DEFAULT_USER_NAME) ?? [];
  if (unknown.length === 0) return { ...result, data: blocked };
  const { data } = await apiService.getUsersBatchInfo(unknown.map(({ userId }) => userId));
  const infos = new Map(readRows(data?.list).map((info) => [info.userId, info]));
  const completed = blocked?.map((friend) => {
    const info = infos.get(friend.userId);
    const nickname = readText(info?.nickname) || friend.nickname;
    return { ...friend, nickname, name: friend.remark || nickname, picture: readText(info?.avatar) || friend.picture };
  });
  return { ...result, data: completed };
}
