/*
 * Checks how `loadUnreadCounts` splits unread messages into two totals, with the chat module
 * mocked and the mute settings written to storage. Each test starts signed in with the same five
 * conversations.
 */
import { storage } from '../../platform/storage/storage';
import type { Conversation } from '../chat/conversations';
import * as chat from '../chat/startUp';
import { loadUnreadCounts } from './useUnreadCounts';

jest.mock('../chat/startUp');

const withUser = (userID: string, unreadCount?: number) => ({ conversationID: `c2c_${userID}`, userID, unreadCount });

const conversations = [
  withUser('Friend-1', 5),
  withUser('vaxo_orders', 2),
  withUser('service_07', 3),
  withUser('friend-2'),
  { conversationID: 'group_Food', groupID: 'Food', unreadCount: 40 },
] as Conversation[];

beforeEach(() => {
  jest.mocked(chat.getLoginStatus).mockReturnValue(true);
  jest.mocked(chat.getConversationList).mockResolvedValue(conversations);
});
afterEach(() => storage.clear());

test('counts unread messages from customer service separately', async () => {
  // 5 + 2 + 40 = 47. The 3 of service_07 are counted apart, and the missing count of friend-2 adds
  // 0.
  expect(await loadUnreadCounts()).toEqual({ messages: 47, service: 3 });
});

test("doesn't count unread messages in muted conversations", async () => {
  await storage.multiSet([
    ['@chat_mute:c2c_friend-1', '1'],
    ['@chat_mute:group_food', '1'],
    ['@chat_mute:c2c_service_07', '1'],
  ]);
  // The lower-case mute keys must also match Friend-1 and group_Food, which leaves the 2 of
  // vaxo_orders. Muting service_07 changes nothing.
  expect(await loadUnreadCounts()).toEqual({ messages: 2, service: 3 });
});

test("counts all unread messages if the mute settings can't be read", async () => {
  jest.spyOn(storage, 'multiGet').mockRejectedValueOnce(new Error('full'));
  expect(await loadUnreadCounts()).toEqual({ messages: 47, service: 3 });
});

test('shows no unread messages while the user is signed out of chat', async () => {
  jest.mocked(chat.getConversationList).mockRejectedValueOnce(new Error('lost'));
  expect(await loadUnreadCounts()).toEqual({ messages: 0, service: 0 });
  // The zeros above come from the catch block. Signed out, the function returns before it requests
  // the list.
  jest.mocked(chat.getLoginStatus).mockReturnValue(false);
  expect(await loadUnreadCounts()).toEqual({ messages: 0, service: 0 });
});
