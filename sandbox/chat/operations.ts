import { CODE, type SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { OutgoingMessage } from '../../src/platform/chat/socket/protocol';
import type { Chat } from './Chat';

const ok = (data?: unknown): SdkResult => ({ code: CODE.OK, desc: '', data });

// eslint-disable-next-line typescript/no-explicit-any -- each operation knows its own arguments
type Operations = Record<string, (...args: any[]) => SdkResult>;

/** The SDK's operations, as `user` calls them, who had `seen` that event. */
export const operationsOf = (chat: Chat, user: string, seen?: number): Operations => ({
  ping: () => ok(),

  ...messages(chat, user, seen),
  ...conversations(chat, user, seen),
  ...friends(chat, user),
});

const messages = (chat: Chat, user: string, seen?: number): Operations => ({
  sendMessage: (message: OutgoingMessage) => chat.send(user, message),
  revokeMessage: (msgID: string) => chat.revoke(msgID, user),
  getMessageOnlineUrl: (msgID: string) => ok(chat.message(user, msgID)),

  getC2CHistoryMessageList: (userID: string, count: number, before?: string) =>
    ok(chat.history(user, `c2c_${userID}`, count, before)),
  getGroupHistoryMessageList: (groupID: string, count: number) => ok(chat.history(user, `group_${groupID}`, count)),

  markC2CMessageAsRead: (userID: string) => markAsRead(chat, user, `c2c_${userID}`, seen),
  markGroupMessageAsRead: (groupID: string) => markAsRead(chat, user, `group_${groupID}`, seen),
  deleteMessageFromLocalStorage: ({ id }: { id: string }) => {
    const conversationID = chat.message(user, id)?.conversationID;
    if (conversationID) chat.change(user, conversationID, ({ deleted }) => deleted.add(id));
    return ok();
  },
  clearC2CHistoryMessage: (userID: string) => {
    chat.change(user, `c2c_${userID}`, (view, length) => (view.read = view.cleared = length), seen);
    return ok();
  },
});

function markAsRead(chat: Chat, user: string, conversationID: string, seen?: number): SdkResult {
  // One that has waited for the line may come after a newer one.
  chat.change(user, conversationID, (view, length) => (view.read = Math.max(view.read, length)), seen);
  return ok();
}

const conversations = (chat: Chat, user: string, seen?: number): Operations => ({
  getConversationList: (count: number, nextSeq: string) => {
    const all = chat.conversations(user);
    const end = Number(nextSeq) + count;
    return ok({
      conversationList: all.slice(Number(nextSeq), end),
      isFinished: end >= all.length,
      nextSeq: String(end),
    });
  },
  deleteConversation: (conversationID: string) => {
    chat.deleteConversation(user, conversationID, seen);
    return ok();
  },
  pinConversation: (conversationID: string, isPinned: boolean) => {
    chat.change(user, conversationID, (view) => (view.isPinned = isPinned));
    return ok();
  },
});

function friends({ contacts }: Chat, user: string): Operations {
  const me = contacts.of(user);
  const refuse = (_type: number, userID: string) => {
    contacts.requests.settle(userID, user, 2);
    return ok();
  };
  const records = (userIDs: Iterable<string>) => ok([...userIDs].map((userID) => contacts.asFriend(user, userID)));
  return {
    getFriendList: () => records(me.friends.keys()),
    setFriendInfo: (userID: string, remark: string) => {
      me.friends.set(userID, remark);
      return ok();
    },
    addFriend: ({ userID, addWording }: { userID: string; addWording: string }) => {
      if (me.friends.has(userID)) return { code: 30540, desc: 'already friends' };
      const outcome = contacts.ask(user, userID, addWording);
      if (outcome === 'refused') return { code: 30515, desc: 'the user accepts no friends' };
      return outcome === 'pending' ? { code: 30539, desc: 'waiting for confirmation' } : ok();
    },
    deleteFriend: ({ userIDList }: { userIDList: string[] }) => {
      for (const userID of userIDList) contacts.unfriend(user, userID);
      return ok();
    },
    getFriendApplicationList: () =>
      ok({
        friendApplicationList: contacts.requests
          .pendingTo(user)
          .map(({ from, wording }) => ({ ...contacts.profile(from), type: 1, addWording: wording })),
      }),
    acceptFriendApplication: (_response: number, _type: number, userID: string) => {
      if (!contacts.requests.pendingTo(user).some(({ from }) => from === userID))
        return { code: CODE.INVALID, desc: 'no such application' };
      contacts.befriend(user, userID);
      return ok();
    },
    refuseFriendApplication: refuse,
    deleteFriendApplication: refuse,
    getBlackList: () => records(me.blocked),
    addToBlackList: (userIDs: string[]) => {
      for (const userID of userIDs) me.blocked.add(userID);
      return ok();
    },
    deleteFromBlackList: (userIDs: string[]) => {
      for (const userID of userIDs) me.blocked.delete(userID);
      return ok();
    },
    getSelfInfo: () => ok({ ...contacts.profile(user), addOption: me.addOption }),
    getUserInfo: (userIDs: string[]) => ok(userIDs.map((userID) => contacts.profile(userID))),
    setSelfInfo: ({ addOption }: { addOption: number }) => {
      me.addOption = addOption;
      return ok();
    },
    getJoinedGroupList: () =>
      ok(
        [...contacts.groups.values()]
          .filter(({ members }) => members.includes(user))
          .map(({ members, ...group }) => ({ ...group, memberCount: members.length })),
      ),
  };
}
