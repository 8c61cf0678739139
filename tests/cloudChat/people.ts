/*
 * Builds the part of the SDK that deals with friends, the blacklist, friend applications, groups
 * and profiles, on top of requests sent over a Wire. Four lists made by the same helper hold
 * converted copies of the service's answers, and the user's own profile is held beside them.
 * Methods that change something send their request first; some then renew the list concerned,
 * others leave that to the next look. Successful results are wrapped with yes, and refusals
 * decided here are thrown with no.
 */
import TencentCloudChat, { type ChatSDK } from '@tencentcloud/chat/index.js';

import type { SdkFriend, SdkFriendApplication, SdkGroup, SdkUserInfo } from '../../src/platform/chat/chatSdk.types';
import { TYPES } from './Message';
import type { Emit } from './sdk';
import { no, yes, type SdkError, type Wire } from './Wire';

const { EVENT } = TencentCloudChat;
/**
 * Used in both directions: profileFrom turns addOption into a type, so 2 gives
 * ALLOW_TYPE_DENY_ANY, and updateMyProfile turns that type back into 2. Reordering would change
 * the meaning of both.
 */
const ALLOW_TYPES = [TYPES.ALLOW_TYPE_ALLOW_ANY, TYPES.ALLOW_TYPE_NEED_CONFIRM, TYPES.ALLOW_TYPE_DENY_ANY];

/** So long a change may be on its way; the SDK itself waits for none. */
const PUSH_LIMIT_MS = 500;
const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/**
 * Optional fields get defaults, so a profile with nothing but a userID still converts: empty
 * texts, birthday 0 and the first allow type. Any gender other than 'female' that isn't empty
 * becomes male.
 */
const profileFrom = ({ userID, nickName, faceUrl, addOption, gender, birthday, bio }: SdkUserInfo) => ({
  userID,
  nick: nickName ?? '',
  avatar: faceUrl ?? '',
  gender: gender ? `Gender_Type_${gender === 'female' ? 'Female' : 'Male'}` : '',
  birthday: Number(String(birthday ?? 0).replaceAll('-', '')),
  selfSignature: bio ?? '',
  allowType: ALLOW_TYPES[Number(addOption ?? 0)],
});

const friendFrom = ({ userID, friendRemark, userProfile }: SdkFriend) => ({
  userID: userID!,
  remark: friendRemark ?? '',
  groupList: [],
  profile: profileFrom(userProfile!),
});

const applicationFrom = ({ userID, nickName, faceUrl, addWording }: SdkFriendApplication) => ({
  userID,
  nick: nickName ?? '',
  avatar: faceUrl ?? '',
  wording: addWording ?? '',
  type: TYPES.SNS_APPLICATION_SENT_TO_ME,
});

const groupFrom = ({ groupID, groupName, faceUrl, memberCount }: SdkGroup) => ({
  groupID,
  name: groupName ?? '',
  avatar: faceUrl ?? '',
  memberCount,
});

/**
 * What the SDK keeps of people and groups: nothing, until the service has told it after the login. From then on it hears of
 * each change at once, for which here the service is asked whenever somebody looks.
 */
function list<Local, Item>(emit: Emit, event: string, ask: () => Promise<Local[]>, convert: (each: Local) => Item) {
  let items: Item[] | undefined;
  // Asks the service, replaces the items and sends the event if they differ. It swallows a failed
  // question, which leaves items and listeners untouched.
  const renew = async () => {
    const before = JSON.stringify(items);
    const told = await ask().catch(() => undefined);
    if (told) items = told.map(convert);
    // The event gets a function instead of the value, so the items are read when a listener is
    // called.
    if (JSON.stringify(items) !== before) emit(event, () => items);
  };
  return {
    renew,
    known: () => items ?? [],
    // Does not start the first load: until renew has brought an answer, the result is an empty
    // list. Afterwards each look asks again and settles for the known items when the answer takes
    // longer than PUSH_LIMIT_MS.
    look: async () => {
      if (items) await Promise.race([renew(), wait(PUSH_LIMIT_MS)]);
      return items ?? [];
    },
    // Tells an empty list that the service has confirmed from one that has not arrived yet; known
    // gives an empty array for both.
    isThere: () => items !== undefined,
    forget: () => (items = undefined),
  };
}

export function people(wire: Wire, emit: Emit) {
  const friends = list(emit, EVENT.FRIEND_LIST_UPDATED, () => wire.request<SdkFriend[]>('getFriendList'), friendFrom);
  const blacklist = list(
    emit,
    EVENT.BLACKLIST_UPDATED,
    () => wire.request<SdkFriend[]>('getBlackList'),
    ({ userID }) => userID!,
  );
  const applications = list(
    emit,
    EVENT.FRIEND_APPLICATION_LIST_UPDATED,
    async () => (await wire.request<{ friendApplicationList: [] }>('getFriendApplicationList')).friendApplicationList,
    applicationFrom,
  );
  const groups = list(emit, EVENT.GROUP_LIST_UPDATED, () => wire.request<SdkGroup[]>('getJoinedGroupList'), groupFrom);
  const lists = [friends, blacklist, applications, groups];
  let own: SdkUserInfo | undefined;
  // Keeps the service's raw form; callers convert it with profileFrom each time. After forget or
  // updateMyProfile has cleared it, the next call asks again.
  const self = async () => (own ??= await wire.request<SdkUserInfo>('getSelfInfo'));

  // Looks only at what is already known, so before the first answer nobody counts as a friend.
  const friend = (id: string) => friends.known().find(({ userID }) => userID === id);

  return {
    friend,
    // One list that cannot be loaded does not hold up the others, because each renew handles its
    // own failed question.
    renew: () => void Promise.all(lists.map(({ renew }) => renew())),
    forget(): void {
      for (const { forget } of lists) forget();
      own = undefined;
    },

    api: {
      getFriendList: async () => yes(await friends.look()),
      getBlacklist: async () => yes(await blacklist.look()),
      getFriendApplicationList: async () => yes({ friendApplicationList: await applications.look(), unreadCount: 0 }),
      getGroupList: async () => yes({ groupList: await groups.look(), isSyncCompleted: groups.isThere() }),

      // It looks for the new ones at the wrong place of the answer.
      async addToBlacklist({ userIDList }) {
        // Taken before the request and the renewal, since this is the list to be returned. The new
        // one reaches the app through the blacklist event or a later look.
        const before = blacklist.known();
        await wire.request('addToBlackList', [userIDList]);
        void blacklist.renew();
        return yes(before);
      },
      async removeFromBlacklist({ userIDList }) {
        await wire.request('deleteFromBlackList', [userIDList]);
        return yes(await blacklist.look());
      },

      async addFriend({ to, source, remark = '', wording }) {
        if (!/^AddSource_Type_.{0,8}$/.test(source) || remark.length > 96) throw new Error('Params validate failed.');
        try {
          await wire.request('addFriend', [{ userID: to, addWording: wording }]);
        } catch (error) {
          // The other one is asked.
          if ((error as SdkError).code !== 30539) throw error;
          // A pending request counts as a success with its own code, so callers tell it from an
          // immediate friendship by 30539 instead of 0.
          return yes({ userID: to, code: 30539 });
        }
        return yes({ userID: to, code: 0 });
      },
      async deleteFriend({ userIDList }) {
        // The friends known before the request decide the result: for ['a', 'b', 'c'] with only
        // 'b' known, one ID is deleted and two are reported with code 2700.
        const known = userIDList.filter(friend);
        if (known.length > 0) await wire.request('deleteFriend', [{ userIDList: known }]);
        const strangers = userIDList.filter((id) => !known.includes(id));
        return yes({
          successUserIDList: known.map((userID) => ({ userID })),
          failureUserIDList: strangers.map((userID) => ({ userID, code: 2700 })),
        });
      },
      async updateFriend({ userID, remark }) {
        // A stranger is refused here, before anything is sent.
        if (!friend(userID)) throw no(2700);
        await wire.request('setFriendInfo', [userID, remark]);
        // Must finish before the friend is looked up again, because the returned entry comes from
        // the renewed list.
        await friends.renew();
        return yes(friend(userID));
      },
      async checkFriend({ userIDList }) {
        await wire.request('getSelfInfo');
        // Knows two results: both ways for a known friend, no relation for everybody else. Each ID
        // therefore lands in the success list with code 0.
        const relationOf = (id: string) => (friend(id) ? TYPES.SNS_TYPE_BOTH_WAY : TYPES.SNS_TYPE_NO_RELATION);
        const successUserIDList = userIDList.map((userID) => ({ userID, code: 0, relation: relationOf(userID) }));
        return yes({ successUserIDList, failureUserIDList: [] });
      },

      // Both answer nothing at all when it has worked.
      async acceptFriendApplication({ userID }) {
        await wire.request('acceptFriendApplication', [1, 1, userID]);
      },
      async refuseFriendApplication({ userID }) {
        await wire.request('refuseFriendApplication', [1, userID]);
      },
      async deleteFriendApplication({ userID }) {
        // Checks the applications known so far without asking the service, so an unknown one fails
        // with 2716 and no request is sent.
        if (!applications.known().some((each) => each.userID === userID)) throw no(2716);
        await wire.request('deleteFriendApplication', [1, userID]);
        return yes();
      },

      // Without a question, once it is known.
      getMyProfile: async () => yes(profileFrom(await self())),
      async updateMyProfile({ allowType }) {
        const addOption = ALLOW_TYPES.indexOf(String(allowType));
        await wire.request('setSelfInfo', [{ addOption }]);
        // Without this, self would return the profile from before the change.
        own = undefined;
        return yes(profileFrom(await self()));
      },
      // At most the first 1000 IDs are sent; of 1200, the last 200 get no profile in the result.
      getUserProfile: async ({ userIDList }) =>
        yes((await wire.request<SdkUserInfo[]>('getUserInfo', [userIDList.slice(0, 1000)])).map(profileFrom)),
    } satisfies Partial<ChatSDK> as Partial<ChatSDK>,
  };
}
