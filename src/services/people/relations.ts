import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { v2TIMManager as sdk } from '../../platform/chat/chatSdk';
import type { SdkAnswer, SdkFriend } from '../../platform/chat/chatSdk.types';
import { isStaff } from '../chat/staff';
import { checkAndLoginIM } from '../chat/startUp';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { NAMELESS, personName } from './personName';

/** Somebody whom the user has added, or blocked. */
export interface Friend {
  userId: string;
  /** What the user calls them, else what they call themselves. */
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

/** Chat knows people by this record. */
export function readFriend({ userID, userId, friendRemark, userProfile = {} }: SdkFriend): Friend {
  const { nickName, faceUrl, phone, gender, birthday, bio } = userProfile;
  const remark = readText(friendRemark);
  const id = readText(userID ?? userId);
  const nickname = personName(id, readText(nickName), remark);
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

/** Calls wait longer than people do for the line to come back. A slow one needs it twice: first, chat lets people in. */
const LIMIT_MS = 6000;
const AWAY = { success: false, message: '暂时连接不上消息服务' };

/** Tells a service that did not answer from a user who knows nobody. */
async function read<T extends object>(call: () => SdkAnswer<T[]>): Promise<ApiResult<T[]>> {
  const entered = checkAndLoginIM().then((success): ApiResult<T[]> => (success ? { success } : AWAY));
  const entry = await callWithTimeout(LIMIT_MS, entered);
  return entry.success ? callWithTimeout(LIMIT_MS, ask(call)) : entry;
}

async function ask<T extends object>(call: () => SdkAnswer<T[]>): Promise<ApiResult<T[]>> {
  try {
    const { code, data } = await call();
    return code === 0 ? { success: true, data: readRows(data) } : AWAY;
  } catch {
    return AWAY;
  }
}

async function readPeople(call: () => SdkAnswer<SdkFriend[]>): Promise<ApiResult<Friend[]>> {
  const { data, ...result } = await read(call);
  return { ...result, data: data?.map(readFriend).filter((friend) => friend.userId && !isStaff(friend.userId)) };
}

export const readFriends = () => readPeople(() => sdk.getFriendshipManager().getFriendList());

export async function readGroups(): Promise<ApiResult<Group[]>> {
  const { data, ...result } = await read(() => sdk.getGroupManager().getJoinedGroupList());
  const groups = data?.map(({ groupID, groupName, faceUrl, memberCount }) => ({
    groupId: readText(groupID),
    name: readText(groupName) || '群组',
    picture: readText(faceUrl) || undefined,
    memberCount: readNumber(memberCount) ?? undefined,
  }));
  return { ...result, data: groups };
}

/** Chat often knows no more of them than their ids; the platform knows the rest. */
export async function readBlackList(): Promise<ApiResult<Friend[]>> {
  const { data: blocked, ...result } = await readPeople(() => sdk.getFriendshipManager().getBlackList());
  const unknown = blocked?.filter(({ picture, nickname }) => !picture || nickname === NAMELESS) ?? [];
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
