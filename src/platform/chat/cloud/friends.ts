import type { ChatSDK, Friend, FriendApplication, Group, Profile } from '@tencentcloud/chat';

import {
  CODE,
  type FriendshipManager,
  type GroupManager,
  type SdkFriend,
  type SdkResult,
  type SdkUserInfo,
} from '../chatSdk.types';
import { NO_ANSWER, type EventName, type Question, type Session } from './Session';

/** In the order of the app's numbers for them. */
const ADD_OPTIONS = ['AllowType_Type_AllowAny', 'AllowType_Type_NeedConfirm', 'AllowType_Type_DenyAny'];
const GENDERS: Record<string, string | undefined> = { Gender_Type_Male: 'male', Gender_Type_Female: 'female' };
const RECEIVED = 1;
const SENT = 2;
const BOTH_DIRECTIONS = 2;
const NOT_MY_FRIEND = 2700;
const MOST_PROFILES = 100;

/** Friends, requests, the blacklist, groups and the user's own profile. */
export function friends(session: Session) {
  /** The SDK's own list takes them in only when the service tells of them. */
  const blocked = new Set<string>();

  async function profilesOf(chat: ChatSDK, userIDs: string[]): Promise<SdkUserInfo[]> {
    const parts = Array.from({ length: Math.ceil(userIDs.length / MOST_PROFILES) }, (_, part) =>
      chat.getUserProfile({ userIDList: userIDs.slice(part * MOST_PROFILES, (part + 1) * MOST_PROFILES) }),
    );
    return (await Promise.all(parts)).flatMap(({ data }) => (data as Profile[]).map(infoOf));
  }

  /** The SDK's lists of people lack their names. */
  async function named(chat: ChatSDK, people: { userID: string; remark?: string }[]): Promise<SdkFriend[]> {
    const ids = people.map(({ userID }) => userID);
    const infos = new Map((await profilesOf(chat, ids)).map((info) => [info.userID, info]));
    return people.map(({ userID, remark }) => ({ userID, friendRemark: remark, userProfile: infos.get(userID) }));
  }

  /** The SDK reads its lists after the login, and where that fails, anew only on another connection; the blacklist never. */
  async function listed<T>(isRead: EventName, question: Question<T>): Promise<SdkResult<T>> {
    const result = await session.ask<T>(async (...sdk) => {
      await session.first(isRead);
      return question(...sdk);
    });
    if (result.code === CODE.NO_ANSWER && isRead !== 'BLACKLIST_UPDATED') session.renewLine();
    return result;
  }

  return {
    getFriendList: () =>
      listed('FRIEND_LIST_UPDATED', async (chat) => {
        const { data } = await chat.getFriendList();
        return { data: await named(chat, data as Friend[]) };
      }),
    // To an SDK that has yet to read its list, nobody is a friend.
    setFriendInfo: (userID, remark) => listed('FRIEND_LIST_UPDATED', (chat) => chat.updateFriend({ userID, remark })),
    addFriend: ({ userID, addSource, remark, addWording }) =>
      session.ask((chat, types) =>
        chat.addFriend({
          to: userID,
          source: addSource.replace(/^AddType_/, 'AddSource_Type_'),
          remark,
          wording: addWording,
          type: types.SNS_ADD_TYPE_BOTH,
        }),
      ),
    async deleteFriend({ userIDList, deleteFriendType }) {
      const { data, ...result } = await listed<{ failureUserIDList: { code: number; message: string }[] }>(
        'FRIEND_LIST_UPDATED',
        (chat, { SNS_DELETE_TYPE_BOTH, SNS_DELETE_TYPE_SINGLE }) => {
          const type = deleteFriendType === BOTH_DIRECTIONS ? SNS_DELETE_TYPE_BOTH : SNS_DELETE_TYPE_SINGLE;
          return chat.deleteFriend({ userIDList, type });
        },
      );
      const failed = data?.failureUserIDList.find(({ code }) => code !== NOT_MY_FRIEND);
      return failed ? { code: failed.code, desc: failed.message } : result;
    },

    getFriendApplicationList: () =>
      listed('FRIEND_APPLICATION_LIST_UPDATED', async (chat) => {
        const { data } = await chat.getFriendApplicationList();
        return { data: (data.friendApplicationList as FriendApplication[]).map(applicationOf) };
      }),
    acceptFriendApplication: (responseType, _type, userID) =>
      session.ask((chat, types) =>
        chat.acceptFriendApplication({
          userID,
          type: responseType === 0 ? types.SNS_APPLICATION_AGREE_AND_ADD : types.SNS_APPLICATION_AGREE,
        }),
      ),
    refuseFriendApplication: (_type, userID) => session.ask((chat) => chat.refuseFriendApplication({ userID })),
    deleteFriendApplication: (type, userID) =>
      session.ask((chat, types) =>
        chat.deleteFriendApplication({
          userID,
          type: type === SENT ? types.SNS_APPLICATION_SENT_BY_ME : types.SNS_APPLICATION_SENT_TO_ME,
        }),
      ),

    getBlackList: () =>
      listed('BLACKLIST_UPDATED', async (chat) => {
        const { data } = await chat.getBlacklist();
        const ids = new Set([...(data as string[]), ...blocked]);
        return {
          data: await named(
            chat,
            [...ids].map((userID) => ({ userID })),
          ),
        };
      }),
    addToBlackList: (userIDs) =>
      session.ask(async (chat) => {
        await chat.addToBlacklist({ userIDList: userIDs });
        for (const userID of userIDs) blocked.add(userID);
      }),
    deleteFromBlackList: (userIDs) =>
      session.ask(async (chat) => {
        await chat.removeFromBlacklist({ userIDList: userIDs });
        for (const userID of userIDs) blocked.delete(userID);
      }),

    /** The SDK knows it by heart, and the app asks whether anybody is there by asking for it. */
    async getSelfInfo(): Promise<SdkResult<SdkUserInfo>> {
      if (!(await session.isHeard())) return NO_ANSWER;
      const { data, ...result } = await session.ask<Profile>((chat) => chat.getMyProfile());
      return { ...result, data: data && infoOf(data) };
    },
    getUserInfo: (userIDs) => session.ask(async (chat) => ({ data: await profilesOf(chat, userIDs) })),
    setSelfInfo: ({ addOption }) =>
      session.ask((chat, types) => {
        const { ALLOW_TYPE_ALLOW_ANY, ALLOW_TYPE_NEED_CONFIRM, ALLOW_TYPE_DENY_ANY } = types;
        return chat.updateMyProfile({
          allowType: [ALLOW_TYPE_ALLOW_ANY, ALLOW_TYPE_NEED_CONFIRM, ALLOW_TYPE_DENY_ANY][addOption],
        });
      }),

    async getJoinedGroupList() {
      const { data, ...result } = await session.whole<{ groupList: Group[]; isSyncCompleted: boolean }>(
        'GROUP_LIST_UPDATED',
        (chat) => chat.getGroupList(),
      );
      const groups = data?.groupList.map(({ groupID, name, avatar, memberCount }) => ({
        groupID,
        groupName: name,
        faceUrl: avatar,
        memberCount,
      }));
      return { ...result, data: groups };
    },
    forget: () => blocked.clear(),
  } satisfies FriendshipManager & GroupManager & { forget: () => void };
}

const infoOf = ({ userID, nick, avatar, allowType, gender, birthday, selfSignature }: Profile): SdkUserInfo => ({
  userID,
  nickName: nick,
  faceUrl: avatar,
  addOption: ADD_OPTIONS.indexOf(String(allowType)),
  gender: GENDERS[gender],
  birthday: birthday || undefined,
  bio: selfSignature,
});

const applicationOf = ({ userID, nick, avatar, type, wording }: FriendApplication) => ({
  userID,
  nickName: nick,
  faceUrl: avatar,
  type: String(type) === 'Pendency_Type_SendOut' ? SENT : RECEIVED,
  addWording: wording,
});
