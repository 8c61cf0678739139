/*
 * Checks when a new message makes the phone vibrate or play a sound. Messages go through a real
 * `IMService` with a fake SDK; mocks count the alerts, and `heard` collects what the listeners
 * receive. The mute cache is the real module and keeps its flags between tests, so the tests that
 * read from storage need conversation ids of their own.
 */
import { waitFor } from '@testing-library/react-native';

import { createFakeChatSdk } from '../../../tests/fakeChatSdk';
import type { SdkMessage } from '../../platform/chat/chatSdk.types';
import * as foreground from '../../platform/device/foreground';
import { vibrate } from '../../platform/device/vibrate';
import { playShortSound } from '../../platform/media/sound';
import { storage } from '../../platform/storage/storage';
import { IMService } from './IMService';
import { isConversationMuted, loadMutedConversations, saveConversationMuted, setMutedCache } from './muteCache';

jest.mock('../../platform/device/vibrate', () => ({ vibrate: jest.fn() }));
jest.mock('../../platform/media/sound', () => ({ playShortSound: jest.fn() }));
/**
 * `clearAllMocks` forgets the calls but keeps this return value, so the app counts as visible in
 * every test that doesn't override it.
 */
const isScreenVisible = jest.spyOn(foreground, 'isAppInForeground').mockReturnValue(true);

let chat: IMService;
const heard: string[] = [];
beforeEach(async () => {
  jest.clearAllMocks();
  heard.length = 0;
  chat = new IMService(createFakeChatSdk().sdk);
  await chat.init({ sdkAppID: 1 });
  await chat.login('me', 'sig');
  // Registered first on purpose: the listener after it must still receive the message.
  chat.addMessageListener(() => {
    throw new Error('a broken screen');
  });
  chat.addMessageListener(({ content }) => heard.push(content));
  chat.addGroupMessageListener(({ content }) => heard.push(content));
});

const from = (sender: string, more: SdkMessage = {}): SdkMessage => ({
  msgID: 'm',
  elemType: 1,
  textElem: { text: sender },
  sender,
  ...more,
});

test.each<[string, SdkMessage, number, string[]]>([
  ['a friend', from('friend'), 1, ['friend']],
  ['a muted friend', from('muted'), 0, ['muted']],
  ['a muted friend under the SDK’s own id', from('muted', { conversationID: 'C2Cmuted' }), 0, ['muted']],
  ['a muted group', from('friend', { groupID: 'G1' }), 0, ['friend']],
  ['the user’s other device', from('me'), 0, []],
  ['the user in a group', from('me', { groupID: 'g2' }), 0, ['me']],
])('vibrates only for unmuted messages of others: a message from %s', (_name, message, alerts, seen) => {
  // The flags are cached beforehand, so the alert is decided at once and the checks needn't wait.
  // Their spelling differs from the ids in the messages to cover the normalization: ' C2C_Muted'
  // becomes 'c2c_muted'.
  setMutedCache('c2c_friend', false);
  setMutedCache(' C2C_Muted', true);
  setMutedCache('group_g1', true);
  chat.handleNewMessage(message);
  expect(vibrate).toHaveBeenCalledTimes(alerts);
  expect(heard).toEqual(seen);
});

test('reads from storage whether a conversation is muted', async () => {
  // The space after the 1 must be ignored when the flag is read.
  await storage.setItem('@chat_mute:c2c_quiet', '1 ');
  chat.handleNewMessage(from('loud'));
  chat.handleNewMessage(from('quiet'));
  await waitFor(() => expect(playShortSound).toHaveBeenCalledTimes(1));
  expect(await isConversationMuted('c2c_quiet')).toBe(true);
  // The flag of 'loud' is cached by now, so this message vibrates without waiting and makes the
  // count 2.
  chat.handleNewMessage(from('loud'));
  expect(vibrate).toHaveBeenCalledTimes(2);
});

test('doesn’t vibrate while the app is in the background', () => {
  isScreenVisible.mockReturnValueOnce(false);
  setMutedCache('c2c_friend', false);
  chat.handleNewMessage(from('friend'));
  expect(vibrate).not.toHaveBeenCalled();
});

test('keeps a conversation muted if the user mutes it while the old setting is being read', async () => {
  await storage.setItem('@chat_mute:c2c_switched', '0');
  const reading = isConversationMuted('c2c_switched');
  const listing = loadMutedConversations(['c2c_switched', 'c2c_other']);
  // Must run while both reads are pending. If they began at change count 4, this makes it 5, and
  // since 5 > 4 the stored '0' is dropped.
  await saveConversationMuted('c2c_switched', true);
  expect(await reading).toBe(true);
  expect(await listing).toEqual(new Set(['c2c_switched']));
  expect(await storage.getItem('@chat_mute:c2c_switched')).toBe('1');
});

test('stays silent if it can’t read whether a conversation is muted', async () => {
  jest.spyOn(storage, 'multiGet').mockRejectedValueOnce(new Error('locked'));
  expect(await isConversationMuted('c2c_locked')).toBe(true);
  // The failure wasn't cached, so the flag is read again, and a missing flag means not muted.
  expect(await isConversationMuted('c2c_locked')).toBe(false);
});
