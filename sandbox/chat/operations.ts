/*
 * Translates SDK calls by name into changes and queries on Chat for one fixed user. The operations
 * come in three groups, merged into one record that index.ts looks up by call name. Message and
 * conversation operations address a conversation by an ID built from its kind and partner, or
 * given by the client, while friend operations work on the user's contacts. Results share one
 * form, with a code, a description and optional data.
 */
import { CODE, type SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { OutgoingMessage } from '../../src/platform/chat/socket/protocol';
import type { Chat } from './Chat';

const ok = (data?: unknown): SdkResult => ({ code: CODE.OK, desc: '', data });

// eslint-disable-next-line typescript/no-explicit-any -- each operation knows its own arguments
type Operations = Record<string, (...args: any[]) => SdkResult>;

/**
 * Returns the SDK's operations for one user. `seen` is the number of the last event that the client had received before
 * the call.
 */
export const createUserOperations = (chat: Chat, user: string, seen?: number): Operations => ({
  ping: () => ok(),

  ...messageOperations(chat, user, seen),
  ...conversationOperations(chat, user, seen),
  ...friendOperations(chat, user),
});

const messageOperations = (chat: Chat, user: string, seen?: number): Operations => ({
  sendMessage: (message: OutgoingMessage) => chat.send(user, message),
  // The user goes along, so that Chat knows who asks; the sandbox's own events leave it out.
  revokeMessage: (msgID: string) => chat.revoke(msgID, user),
  getMessageOnlineUrl: (msgID: string) => ok(chat.getMessage(user, msgID)),

  // The prefix turns a partner into a conversation ID: 'person-xu' becomes 'c2c_person-xu'. Groups
  // use 'group_' in the same way.
  getC2CHistoryMessageList: (userID: string, count: number, before?: string) =>
    ok(chat.getHistory(user, `c2c_${userID}`, count, before)),
  getGroupHistoryMessageList: (groupID: string, count: number) => ok(chat.getHistory(user, `group_${groupID}`, count)),

  markC2CMessageAsRead: (userID: string) => markAsRead(chat, user, `c2c_${userID}`, seen),
  markGroupMessageAsRead: (groupID: string) => markAsRead(chat, user, `group_${groupID}`, seen),
  // Adds the ID to this user's view instead of removing the message from the chat. An unknown
  // message changes nothing and still gives OK, and a repeated call has no further effect, as
  // deletedIds is a set.
  deleteMessageFromLocalStorage: ({ id }: { id: string }) => {
    const conversationID = chat.getMessage(user, id)?.conversationID;
    if (conversationID) chat.updateView(user, conversationID, ({ deletedIds }) => deletedIds.add(id));
    return ok();
  },
  clearC2CHistoryMessage: (userID: string) => {
    // Both counts move to the same length, so cleared messages are not left behind as unread.
    chat.updateView(user, `c2c_${userID}`, (view, length) => (view.readCount = view.clearedCount = length), seen);
    return ok();
  },
});

/**
 * With 12 messages read, a late call whose length is 10 leaves the count at 12.
 */
function markAsRead(chat: Chat, user: string, conversationID: string, seen?: number): SdkResult {
  // Never lower the number of read messages: a delayed request may arrive after a newer one.
  chat.updateView(user, conversationID, (view, length) => (view.readCount = Math.max(view.readCount, length)), seen);
  return ok();
}

const conversationOperations = (chat: Chat, user: string, seen?: number): Operations => ({
  // nextSeq is an offset written as text. With 45 conversations and a count of 20, '0' returns the
  // first 20 and '20' as the next offset; '40' returns the last five, and isFinished is true
  // because 60 >= 45.
  getConversationList: (count: number, nextSeq: string) => {
    const all = chat.getConversations(user);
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
    chat.updateView(user, conversationID, (view) => (view.isPinned = isPinned));
    return ok();
  },
});

function friendOperations({ contacts }: Chat, user: string): Operations {
  // The operations below read and change this object directly, so it has to be the stored one, not
  // a copy.
  const me = contacts.relationsOf(user);
  // Serves both refusing and deleting a request. The sender comes first in setStatus, then the
  // user who received it.
  const refuse = (_type: number, userID: string) => {
    contacts.requests.setStatus(userID, user, 2);
    return ok();
  };
  // Takes any iterable of IDs, because friends are the keys of a map, with the remark as value,
  // and blocked users are a set.
  const records = (userIDs: Iterable<string>) => ok([...userIDs].map((userID) => contacts.toSdkFriend(user, userID)));
  return {
    getFriendList: () => records(me.friends.keys()),
    setFriendInfo: (userID: string, remark: string) => {
      me.friends.set(userID, remark);
      return ok();
    },
    // Existing friends are turned away before a request is made. After that the outcome decides:
    // 'refused' gives 30515, 'pending' gives 30539, and anything else counts as success.
    addFriend: ({ userID, addWording }: { userID: string; addWording: string }) => {
      if (me.friends.has(userID)) return { code: 30540, desc: 'already friends' };
      const outcome = contacts.requestFriendship(user, userID, addWording);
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
          .map(({ from, wording }) => ({ ...contacts.getProfile(from), type: 1, addWording: wording })),
      }),
    // The friendship needs a pending request from that very user; otherwise nothing changes and
    // the call gives INVALID.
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
    getSelfInfo: () => ok({ ...contacts.getProfile(user), addOption: me.addOption }),
    getUserInfo: (userIDs: string[]) => ok(userIDs.map((userID) => contacts.getProfile(userID))),
    setSelfInfo: ({ addOption }: { addOption: number }) => {
      me.addOption = addOption;
      return ok();
    },
    // The member list is replaced by its length, so a group with four members is returned with
    // memberCount 4 and without their IDs.
    getJoinedGroupList: () =>
      ok(
        [...contacts.groups.values()]
          .filter(({ members }) => members.includes(user))
          .map(({ members, ...group }) => ({ ...group, memberCount: members.length })),
      ),
  };
}
