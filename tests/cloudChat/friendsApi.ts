/*
 * Answers the SDK's calls about friends, blocked users, friend requests, groups and profiles from
 * lists fetched from the local server. sdk.ts calls renew after a login or a reconnect and clear
 * when the session ends, and it lets the api methods run only while the instance is ready. Calls
 * that read a list ask the server again through loadCurrent, while checks such as findFriend look
 * at the cached items without a request. Whenever a reload changes a list, its event goes out
 * through emit.
 */
import TencentCloudChat, { type ChatSDK } from '@tencentcloud/chat/index.js';

import type { SdkFriend, SdkFriendApplication, SdkGroup, SdkUserInfo } from '../../src/platform/chat/chatSdk.types';
import { TYPES } from './Message';
import type { Emit } from './sdk';
import { createError, createResponse, type SdkError, type ServerConnection } from './ServerConnection';

const { EVENT } = TencentCloudChat;
/**
 * The position in this array is the server's addOption number: 0 lets anyone add the user, 1 needs
 * a confirmation, 2 denies. toCloudProfile reads by index and updateMyProfile goes back with
 * indexOf, so the order must not change.
 */
const ALLOW_TYPES = [TYPES.ALLOW_TYPE_ALLOW_ANY, TYPES.ALLOW_TYPE_NEED_CONFIRM, TYPES.ALLOW_TYPE_DENY_ANY];

/** How long to wait for a change from the local server. The real SDK never waits. */
const CHANGE_TIMEOUT_MS = 500;
const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/**
 * The birthday becomes a number made of its digits: '1990-05-17' gives 19900517, and a missing one
 * gives 0. A missing gender stays an empty string.
 */
const toCloudProfile = ({ userID, nickName, faceUrl, addOption, gender, birthday, bio }: SdkUserInfo) => ({
  userID,
  nick: nickName ?? '',
  avatar: faceUrl ?? '',
  gender: gender ? `Gender_Type_${gender === 'female' ? 'Female' : 'Male'}` : '',
  birthday: Number(String(birthday ?? 0).replaceAll('-', '')),
  selfSignature: bio ?? '',
  allowType: ALLOW_TYPES[Number(addOption ?? 0)],
});

/**
 * The server's friend must carry a userProfile, because toCloudProfile destructures it and would
 * throw on undefined.
 */
const toCloudFriend = ({ userID, friendRemark, userProfile }: SdkFriend) => ({
  userID: userID!,
  remark: friendRemark ?? '',
  groupList: [],
  profile: toCloudProfile(userProfile!),
});

const toCloudApplication = ({ userID, nickName, faceUrl, addWording }: SdkFriendApplication) => ({
  userID,
  nick: nickName ?? '',
  avatar: faceUrl ?? '',
  wording: addWording ?? '',
  type: TYPES.SNS_APPLICATION_SENT_TO_ME,
});

const toCloudGroup = ({ groupID, groupName, faceUrl, memberCount }: SdkGroup) => ({
  groupID,
  name: groupName ?? '',
  avatar: faceUrl ?? '',
  memberCount,
});

/**
 * Creates a list of users or groups, as the SDK stores it. The list is empty until the server has sent it after the
 * login.
 *
 * The real SDK receives each change at once. This fake asks the local server whenever the list is read.
 */
function createSyncedList<Local, Item>(
  emit: Emit,
  event: string,
  load: () => Promise<Local[]>,
  convert: (each: Local) => Item,
) {
  // Undefined means that the server has not answered since the start or the last clear; an empty
  // array means that it answered with no items.
  let items: Item[] | undefined;
  const reload = async () => {
    const before = JSON.stringify(items);
    // A failed request counts as no answer: the previous items stay and no event is sent, so
    // callers of reload need not handle the error.
    const response = await load().catch(() => undefined);
    if (response) items = response.map(convert);
    // Comparing JSON detects changes inside items too. The first answer always counts as a change,
    // even an empty list, because undefined differs from '[]'.
    if (JSON.stringify(items) !== before) emit(event, () => items);
  };
  return {
    renew: reload,
    getCached: () => items ?? [],
    loadCurrent: async () => {
      // Before the first answer this returns an empty list without a request. Later it waits for
      // the reload, but for 500 ms at most; a slower reload still goes on, stores its result and
      // sends its event.
      if (items) await Promise.race([reload(), wait(CHANGE_TIMEOUT_MS)]);
      return items ?? [];
    },
    hasLoaded: () => items !== undefined,
    clear: () => (items = undefined),
  };
}

export function createFriendsApi(connection: ServerConnection, emit: Emit) {
  const friends = createSyncedList(
    emit,
    EVENT.FRIEND_LIST_UPDATED,
    () => connection.request<SdkFriend[]>('getFriendList'),
    toCloudFriend,
  );
  const blacklist = createSyncedList(
    emit,
    EVENT.BLACKLIST_UPDATED,
    () => connection.request<SdkFriend[]>('getBlackList'),
    ({ userID }) => userID!,
  );
  const applications = createSyncedList(
    emit,
    EVENT.FRIEND_APPLICATION_LIST_UPDATED,
    async () =>
      (await connection.request<{ friendApplicationList: [] }>('getFriendApplicationList')).friendApplicationList,
    toCloudApplication,
  );
  const groups = createSyncedList(
    emit,
    EVENT.GROUP_LIST_UPDATED,
    () => connection.request<SdkGroup[]>('getJoinedGroupList'),
    toCloudGroup,
  );
  const lists = [friends, blacklist, applications, groups];
  let ownProfile: SdkUserInfo | undefined;
  // A failed request throws before the assignment, so the next call asks again.
  const loadOwnProfile = async () => (ownProfile ??= await connection.request<SdkUserInfo>('getSelfInfo'));

  const findFriend = (id: string) => friends.getCached().find(({ userID }) => userID === id);

  return {
    findFriend,
    // The reloads run side by side and the caller doesn't wait; each list reports its own change.
    renew: () => void Promise.all(lists.map(({ renew: reload }) => reload())),
    clear(): void {
      for (const { clear } of lists) clear();
      ownProfile = undefined;
    },

    api: {
      getFriendList: async () => createResponse(await friends.loadCurrent()),
      getBlacklist: async () => createResponse(await blacklist.loadCurrent()),
      getFriendApplicationList: async () =>
        createResponse({ friendApplicationList: await applications.loadCurrent(), unreadCount: 0 }),
      // hasLoaded runs after the await, so the flag describes the state once the list has been
      // read.
      getGroupList: async () =>
        createResponse({ groupList: await groups.loadCurrent(), isSyncCompleted: groups.hasLoaded() }),

      // Returns the old blacklist, like the real SDK, which reads the new one from the wrong field of the response.
      async addToBlacklist({ userIDList }) {
        // The list must be taken before the reload. A reload puts a new array in place of the old
        // one, so this reference keeps the old content.
        const before = blacklist.getCached();
        await connection.request('addToBlackList', [userIDList]);
        void blacklist.renew();
        return createResponse(before);
      },
      async removeFromBlacklist({ userIDList }) {
        await connection.request('deleteFromBlackList', [userIDList]);
        // Returns the list without the removed users if the reload finishes within the time limit,
        // otherwise the cached one.
        return createResponse(await blacklist.loadCurrent());
      },

      async addFriend({ to, source, remark = '', wording }) {
        // Up to 8 characters may follow the prefix, so 'AddSource_Type_Android' with 7 passes. A
        // remark of 96 characters passes, one of 97 is refused before any request.
        if (!/^AddSource_Type_.{0,8}$/.test(source) || remark.length > 96) throw new Error('Params validate failed.');
        try {
          await connection.request('addFriend', [{ userID: to, addWording: wording }]);
        } catch (error) {
          // Code 30539 means that the other user has to accept the request first.
          if ((error as SdkError).code !== 30539) throw error;
          return createResponse({ userID: to, code: 30539 });
        }
        return createResponse({ userID: to, code: 0 });
      },
      async deleteFriend({ userIDList }) {
        // Splits the IDs by the cached friends. With 'a' as a friend and 'b' as a stranger, the
        // request names only 'a', and 'b' comes back as a failure with code 2700. Without any
        // friend among them, no request is sent.
        const known = userIDList.filter(findFriend);
        if (known.length > 0) await connection.request('deleteFriend', [{ userIDList: known }]);
        const strangers = userIDList.filter((id) => !known.includes(id));
        return createResponse({
          successUserIDList: known.map((userID) => ({ userID })),
          failureUserIDList: strangers.map((userID) => ({ userID, code: 2700 })),
        });
      },
      async updateFriend({ userID, remark }) {
        if (!findFriend(userID)) throw createError(2700);
        await connection.request('setFriendInfo', [userID, remark]);
        // Waits for the whole reload instead of using loadCurrent, whose time limit could let the
        // next line return the friend with the old remark.
        await friends.renew();
        return createResponse(findFriend(userID));
      },
      async checkFriend({ userIDList }) {
        // The answer is not used; the relations come from the cached friends. If the request
        // fails, the whole call fails.
        await connection.request('getSelfInfo');
        const relationOf = (id: string) => (findFriend(id) ? TYPES.SNS_TYPE_BOTH_WAY : TYPES.SNS_TYPE_NO_RELATION);
        const successUserIDList = userIDList.map((userID) => ({ userID, code: 0, relation: relationOf(userID) }));
        return createResponse({ successUserIDList, failureUserIDList: [] });
      },

      // Like the real SDK, accepting and refusing return nothing after a success.
      async acceptFriendApplication({ userID }) {
        await connection.request('acceptFriendApplication', [1, 1, userID]);
      },
      async refuseFriendApplication({ userID }) {
        await connection.request('refuseFriendApplication', [1, userID]);
      },
      async deleteFriendApplication({ userID }) {
        if (!applications.getCached().some((each) => each.userID === userID)) throw createError(2716);
        await connection.request('deleteFriendApplication', [1, userID]);
        return createResponse();
      },

      // Only the first call sends a request. The SDK then keeps the profile until the user changes it.
      getMyProfile: async () => createResponse(toCloudProfile(await loadOwnProfile())),
      async updateMyProfile({ allowType }) {
        const addOption = ALLOW_TYPES.indexOf(String(allowType));
        await connection.request('setSelfInfo', [{ addOption }]);
        // Dropped only after the server has accepted the change, so that the next line fetches the
        // new profile. If the request fails, the cached profile stays.
        ownProfile = undefined;
        return createResponse(toCloudProfile(await loadOwnProfile()));
      },
      getUserProfile: async ({ userIDList }) =>
        createResponse(
          (await connection.request<SdkUserInfo[]>('getUserInfo', [userIDList.slice(0, 1000)])).map(toCloudProfile),
        ),
    } satisfies Partial<ChatSDK> as Partial<ChatSDK>,
  };
}
