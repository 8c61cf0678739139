/*
 * Wraps the SDK's friendship and group managers so that callers get plain values instead of SDK
 * answers. Reads go through `loadData`, which turns a missing login, a non-zero code or an
 * exception into undefined; the list getters then return an empty list, so callers can't tell
 * "none" from "failed". Changes go through `callIfLoggedIn` and resolve to a boolean, except
 * `addFriend`, which has to look at the code itself. The login state is checked at each call, so
 * the functions can be handed out before the user logs in.
 */
import type {
  ChatManager,
  FriendshipManager,
  SdkAnswer,
  SdkFriend,
  SdkFriendApplication,
  SdkGroup,
  SdkUserInfo,
} from '../../platform/chat/chatSdk.types';
import { trySdkCall } from './callSdk';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ConversationPart } from './conversations';

const RECEIVED = 1;
const BOTH_DIRECTIONS = 2;
const CONFIRMATION_REQUIRED = 1;
/** These codes count as success: the other user is already a friend, or still has to accept the request. */
const ALREADY_ADDED_CODES = [30539, 30540, 30535];

export interface FriendToAdd {
  to: string;
  source?: string;
  remark?: string;
  wording?: string;
}

/** Loads and changes friends, friend requests, groups and the blacklist. Nothing is cached here. */
export function createContactPart(sdk: ChatManager, state: ChatState, { clearConversationCache }: ConversationPart) {
  // Looked up at each use, so creating this part doesn't touch the SDK yet.
  const manager = () => sdk.getFriendshipManager();

  // `isComplete` is judged only by its truthiness: an empty id or a list length of 0 gives `false`
  // without an SDK call.
  const callIfLoggedIn = (isComplete: unknown, call: (manager: FriendshipManager) => SdkAnswer): Promise<boolean> =>
    state.isLoggedIn && isComplete ? trySdkCall(() => call(manager())) : Promise.resolve(false);

  async function loadData<T>(call: () => SdkAnswer<T>): Promise<T | undefined> {
    if (!state.isLoggedIn) return undefined;
    try {
      const { code, data } = await call();
      // An answer with code 0 but no data also ends up as undefined.
      return code === 0 ? data : undefined;
    } catch (error) {
      imWarn('[IMService]', error);
      return undefined;
    }
  }

  const getFriendList = async (): Promise<SdkFriend[]> => (await loadData(() => manager().getFriendList())) ?? [];

  return {
    getFriendList,
    getGroupList: async (): Promise<SdkGroup[]> =>
      (await loadData(() => sdk.getGroupManager().getJoinedGroupList())) ?? [],
    getBlackList: async (): Promise<SdkFriend[]> => (await loadData(() => manager().getBlackList())) ?? [],

    addToBlackList: (userIDs: string[]) =>
      callIfLoggedIn(userIDs?.length, (friendship) => friendship.addToBlackList(userIDs)),
    deleteFromBlackList: (userIDs: string[]) =>
      callIfLoggedIn(userIDs?.length, (friendship) => friendship.deleteFromBlackList(userIDs)),
    /** Also clears the conversation cache, because the conversation list shows the same name. */
    setFriendRemark: (userID: string, remark?: string) =>
      callIfLoggedIn(userID, (friendship) => friendship.setFriendInfo(userID, remark ?? '')).finally(
        clearConversationCache,
      ),

    async addFriend({ to, source = 'AddType_Sdk', remark = '', wording = '' }: FriendToAdd): Promise<boolean> {
      if (!state.isLoggedIn || !to) return false;
      const request = { userID: to, addSource: source, remark, addWording: wording };
      try {
        const { code } = await manager().addFriend(request);
        return code === 0 || ALREADY_ADDED_CODES.includes(code);
      } catch (error) {
        // The SDK may also report these codes by throwing. An error without a code isn't in the
        // list and gives `false`.
        return ALREADY_ADDED_CODES.includes((error as { code?: number }).code!);
      }
    },

    deleteFriend: (userIDList: string[]) =>
      callIfLoggedIn(userIDList?.length, (friendship) =>
        friendship.deleteFriend({ userIDList, deleteFriendType: BOTH_DIRECTIONS }),
      ),

    async getFriendApplicationList(): Promise<SdkFriendApplication[]> {
      const data = await loadData(() => manager().getFriendApplicationList());
      // Accepts both a bare array and an object that contains the list.
      const list = Array.isArray(data) ? data : data?.friendApplicationList;
      return Array.isArray(list) ? list : [];
    },

    acceptFriendApplication: (userID: string, responseType = 0) =>
      callIfLoggedIn(userID, (friendship) => friendship.acceptFriendApplication(responseType, RECEIVED, userID)),
    // Only `userID` decides whether the call is made, so a `type` of 0 still reaches the SDK.
    refuseFriendApplication: (type: number, userID: string) =>
      callIfLoggedIn(userID, (friendship) => friendship.refuseFriendApplication(type, userID)),
    deleteFriendApplication: (type: number, userID: string) =>
      callIfLoggedIn(userID, (friendship) => friendship.deleteFriendApplication(type, userID)),

    /** Returns who may add the user as a friend: 0 = everyone, 1 = only after the user's confirmation, 2 = nobody. */
    async getFriendAddOption(): Promise<number> {
      const ownOption = getAddOption(await loadData(() => manager().getSelfInfo()));
      if (ownOption !== undefined) return ownOption;
      // A second request is made only if the user's own info lacks the option or couldn't be
      // loaded. If this one brings nothing either, the answer is 1.
      const infos = await loadData(() => manager().getUserInfo([state.currentUserID]));
      return getAddOption(infos?.[0]) ?? CONFIRMATION_REQUIRED;
    },

    // Passes `true` rather than `addOption` as the condition, because 0 is a valid option and
    // would block the call.
    setFriendAddOption: (addOption: number) =>
      callIfLoggedIn(true, (friendship) => friendship.setSelfInfo({ addOption })),
  };
}

function getAddOption(info: SdkUserInfo | undefined): number | undefined {
  // An empty string has to count as missing, because `Number('')` is 0, which would mean that
  // everyone may add the user. For example, '2' becomes 2 and a real 0 stays 0.
  const option = info?.addOption ?? info?.friendAddOption;
  return option === undefined || option === null || option === '' ? undefined : Number(option);
}
