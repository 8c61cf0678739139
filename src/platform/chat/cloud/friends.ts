import type { ChatSDK, Friend, FriendApplication, Group, Profile } from '@tencentcloud/chat';

import {
  CODE,
  type FriendshipManager,
  type GroupManager,
  type SdkFriend,
  type SdkResult,
  type SdkUserInfo,
} from '../chatSdk.types';
import { NO_ANSWER, type EventName, type SdkCall, type Session } from './Session';

/** The index of each option is the app's number for it. */
const ADD_OPTIONS = ['AllowType_Type_AllowAny', 'AllowType_Type_NeedConfirm', 'AllowType_Type_DenyAny'];
const GENDERS: Record<string, string | undefined> = { Gender_Type_Male: 'male', Gender_Type_Female: 'female' };
const RECEIVED = 1;
const SENT = 2;
const BOTH_DIRECTIONS = 2;
const NOT_MY_FRIEND = 2700;
const MAX_PROFILES_PER_CALL = 100;

/** Creates the SDK operations for friends, friend requests, the blacklist, groups and the user's own profile. */
export function createFriendOperations(session: Session) {
  /** Users who were blocked in this run. The SDK adds them to its own list only when the server reports them. */
  const blockedInThisRun = new Set<string>();

  async function loadProfiles(chat: ChatSDK, userIDs: string[]): Promise<SdkUserInfo[]> {
    const parts = Array.from({ length: Math.ceil(userIDs.length / MAX_PROFILES_PER_CALL) }, (_, part) =>
      chat.getUserProfile({
        userIDList: userIDs.slice(part * MAX_PROFILES_PER_CALL, (part + 1) * MAX_PROFILES_PER_CALL),
      }),
    );
    return (await Promise.all(parts)).flatMap(({ data }) => (data as Profile[]).map(toUserInfo));
  }

  /** Loads the users' profiles, because the SDK's lists contain no names. */
  async function addProfiles(chat: ChatSDK, users: { userID: string; remark?: string }[]): Promise<SdkFriend[]> {
    const ids = users.map(({ userID }) => userID);
    const infos = new Map((await loadProfiles(chat, ids)).map((info) => [info.userID, info]));
    return users.map(({ userID, remark }) => ({ userID, friendRemark: remark, userProfile: infos.get(userID) }));
  }

  /**
   * Waits until the SDK has loaded the list that `call` needs, and then runs `call`.
   *
   * The SDK loads its lists after the login. If that fails, the SDK tries again only after a reconnect, so this
   * function reconnects after a timeout. For the blacklist, this wouldn't help: the SDK never loads it again.
   */
  async function callWhenListLoaded<T>(listEvent: EventName, call: SdkCall<T>): Promise<SdkResult<T>> {
    const result = await session.call<T>(async (...sdk) => {
      await session.waitForFirst(listEvent);
      return call(...sdk);
    });
    if (result.code === CODE.NO_ANSWER && listEvent !== 'BLACKLIST_UPDATED') session.reconnect();
    return result;
  }

  return {
    getFriendList: () =>
      callWhenListLoaded('FRIEND_LIST_UPDATED', async (chat) => {
        const { data } = await chat.getFriendList();
        return { data: await addProfiles(chat, data as Friend[]) };
      }),
    // Wait for the friend list: before it is loaded, the SDK treats every friend as a stranger.
    setFriendInfo: (userID, remark) =>
      callWhenListLoaded('FRIEND_LIST_UPDATED', (chat) => chat.updateFriend({ userID, remark })),
    addFriend: ({ userID, addSource, remark, addWording }) =>
      session.call((chat, types) =>
        chat.addFriend({
          to: userID,
          source: addSource.replace(/^AddType_/, 'AddSource_Type_'),
          remark,
          wording: addWording,
          type: types.SNS_ADD_TYPE_BOTH,
        }),
      ),
    async deleteFriend({ userIDList, deleteFriendType }) {
      const { data, ...result } = await callWhenListLoaded<{ failureUserIDList: { code: number; message: string }[] }>(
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
      callWhenListLoaded('FRIEND_APPLICATION_LIST_UPDATED', async (chat) => {
        const { data } = await chat.getFriendApplicationList();
        return { data: (data.friendApplicationList as FriendApplication[]).map(toFriendApplication) };
      }),
    acceptFriendApplication: (responseType, _type, userID) =>
      session.call((chat, types) =>
        chat.acceptFriendApplication({
          userID,
          type: responseType === 0 ? types.SNS_APPLICATION_AGREE_AND_ADD : types.SNS_APPLICATION_AGREE,
        }),
      ),
    refuseFriendApplication: (_type, userID) => session.call((chat) => chat.refuseFriendApplication({ userID })),
    deleteFriendApplication: (type, userID) =>
      session.call((chat, types) =>
        chat.deleteFriendApplication({
          userID,
          type: type === SENT ? types.SNS_APPLICATION_SENT_BY_ME : types.SNS_APPLICATION_SENT_TO_ME,
        }),
      ),

    getBlackList: () =>
      callWhenListLoaded('BLACKLIST_UPDATED', async (chat) => {
        const { data } = await chat.getBlacklist();
        const ids = new Set([...(data as string[]), ...blockedInThisRun]);
        return {
          data: await addProfiles(
            chat,
            [...ids].map((userID) => ({ userID })),
          ),
        };
      }),
    addToBlackList: (userIDs) =>
      session.call(async (chat) => {
        await chat.addToBlacklist({ userIDList: userIDs });
        for (const userID of userIDs) blockedInThisRun.add(userID);
      }),
    deleteFromBlackList: (userIDs) =>
      session.call(async (chat) => {
        await chat.removeFromBlacklist({ userIDList: userIDs });
        for (const userID of userIDs) blockedInThisRun.delete(userID);
      }),

    /**
     * Asks the server first, because the app also uses this call to check the connection. The SDK itself returns the
     * profile from its cache.
     */
    async getSelfInfo(): Promise<SdkResult<SdkUserInfo>> {
      if (!(await session.isServerReachable())) return NO_ANSWER;
      const { data, ...result } = await session.call<Profile>((chat) => chat.getMyProfile());
      return { ...result, data: data && toUserInfo(data) };
    },
    getUserInfo: (userIDs) => session.call(async (chat) => ({ data: await loadProfiles(chat, userIDs) })),
    setSelfInfo: ({ addOption }) =>
      session.call((chat, types) => {
        const { ALLOW_TYPE_ALLOW_ANY, ALLOW_TYPE_NEED_CONFIRM, ALLOW_TYPE_DENY_ANY } = types;
        return chat.updateMyProfile({
          allowType: [ALLOW_TYPE_ALLOW_ANY, ALLOW_TYPE_NEED_CONFIRM, ALLOW_TYPE_DENY_ANY][addOption],
        });
      }),

    async getJoinedGroupList() {
      const { data, ...result } = await session.loadCompleteList<{ groupList: Group[]; isSyncCompleted: boolean }>(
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
    reset: () => blockedInThisRun.clear(),
  } satisfies FriendshipManager & GroupManager & { reset: () => void };
}

const toUserInfo = ({ userID, nick, avatar, allowType, gender, birthday, selfSignature }: Profile): SdkUserInfo => ({
  userID,
  nickName: nick,
  faceUrl: avatar,
  addOption: ADD_OPTIONS.indexOf(String(allowType)),
  gender: GENDERS[gender],
  birthday: birthday || undefined,
  bio: selfSignature,
});

const toFriendApplication = ({ userID, nick, avatar, type, wording }: FriendApplication) => ({
  userID,
  nickName: nick,
  faceUrl: avatar,
  type: String(type) === 'Pendency_Type_SendOut' ? SENT : RECEIVED,
  addWording: wording,
});
