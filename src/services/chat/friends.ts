import type {
  ChatManager,
  FriendshipManager,
  SdkAnswer,
  SdkFriend,
  SdkFriendApplication,
  SdkGroup,
  SdkUserInfo,
} from '../../platform/chat/chatSdk.types';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ConversationPart } from './conversations';
import { succeeds } from './succeeds';

const RECEIVED = 1;
const BOTH_DIRECTIONS = 2;
const CONSENT_NEEDED = 1;
/** The other one is a friend already, or has been asked. */
const AS_GOOD_AS_ADDED = [30539, 30540, 30535];

export interface FriendToAdd {
  to: string;
  source?: string;
  remark?: string;
  wording?: string;
}

/** Friends, applications, groups and the blacklist, as the SDK has them: nothing is kept here. */
export function friends(sdk: ChatManager, state: ChatState, { forgetConversations }: ConversationPart) {
  const manager = () => sdk.getFriendshipManager();

  const change = (isComplete: unknown, call: (manager: FriendshipManager) => SdkAnswer): Promise<boolean> =>
    state.isLoggedIn && isComplete ? succeeds(() => call(manager())) : Promise.resolve(false);

  async function read<T>(call: () => SdkAnswer<T>): Promise<T | undefined> {
    if (!state.isLoggedIn) return undefined;
    try {
      const { code, data } = await call();
      return code === 0 ? data : undefined;
    } catch (error) {
      imWarn('[IMService]', error);
      return undefined;
    }
  }

  const getFriendList = async (): Promise<SdkFriend[]> => (await read(() => manager().getFriendList())) ?? [];

  return {
    getFriendList,
    getGroupList: async (): Promise<SdkGroup[]> => (await read(() => sdk.getGroupManager().getJoinedGroupList())) ?? [],
    getBlackList: async (): Promise<SdkFriend[]> => (await read(() => manager().getBlackList())) ?? [],

    addToBlackList: (userIDs: string[]) => change(userIDs?.length, (friendship) => friendship.addToBlackList(userIDs)),
    deleteFromBlackList: (userIDs: string[]) =>
      change(userIDs?.length, (friendship) => friendship.deleteFromBlackList(userIDs)),
    /** The conversation goes by the same name. */
    setFriendRemark: (userID: string, remark?: string) =>
      change(userID, (friendship) => friendship.setFriendInfo(userID, remark ?? '')).finally(forgetConversations),

    async addFriend({ to, source = 'AddType_Sdk', remark = '', wording = '' }: FriendToAdd): Promise<boolean> {
      if (!state.isLoggedIn || !to) return false;
      const request = { userID: to, addSource: source, remark, addWording: wording };
      try {
        const { code } = await manager().addFriend(request);
        return code === 0 || AS_GOOD_AS_ADDED.includes(code);
      } catch (error) {
        return AS_GOOD_AS_ADDED.includes((error as { code?: number }).code!);
      }
    },

    deleteFriend: (userIDList: string[]) =>
      change(userIDList?.length, (friendship) =>
        friendship.deleteFriend({ userIDList, deleteFriendType: BOTH_DIRECTIONS }),
      ),

    async getFriendApplicationList(): Promise<SdkFriendApplication[]> {
      const data = await read(() => manager().getFriendApplicationList());
      const list = Array.isArray(data) ? data : data?.friendApplicationList;
      return Array.isArray(list) ? list : [];
    },

    acceptFriendApplication: (userID: string, responseType = 0) =>
      change(userID, (friendship) => friendship.acceptFriendApplication(responseType, RECEIVED, userID)),
    refuseFriendApplication: (type: number, userID: string) =>
      change(userID, (friendship) => friendship.refuseFriendApplication(type, userID)),
    deleteFriendApplication: (type: number, userID: string) =>
      change(userID, (friendship) => friendship.deleteFriendApplication(type, userID)),

    /** 0 anybody may add the user as a friend, 1 the user is asked, 2 nobody may. */
    async getFriendAddOption(): Promise<number> {
      const own = optionIn(await read(() => manager().getSelfInfo()));
      if (own !== undefined) return own;
      const infos = await read(() => manager().getUserInfo([state.currentUserID]));
      return optionIn(infos?.[0]) ?? CONSENT_NEEDED;
    },

    setFriendAddOption: (addOption: number) => change(true, (friendship) => friendship.setSelfInfo({ addOption })),
  };
}

function optionIn(info: SdkUserInfo | undefined): number | undefined {
  const option = info?.addOption ?? info?.friendAddOption;
  return option === undefined || option === null || option === '' ? undefined : Number(option);
}
