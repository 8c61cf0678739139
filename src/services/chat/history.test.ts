/*
 * Runs the chat service against a fake SDK to check how it loads history, lists conversations and
 * deletes messages. Each test logs in through `logIn` and sets the SDK's answers, either up front
 * or later by replacing an entry in `results`. It then checks what the service returns, what its
 * listeners hear or which SDK calls were recorded. `pageOf` imitates the SDK's paging by reading
 * the arguments of the latest recorded call.
 */
import { createFakeChatSdk } from '../../../tests/fakeChatSdk';
import type { SdkConversation, SdkMessage } from '../../platform/chat/chatSdk.types';
import { IMService } from './IMService';

/**
 * Creates a new fake and a new service each time, so cached conversations don't carry over between
 * tests. The user is 'me', so messages with that sender are the user's own.
 */
async function logIn(answers: Parameters<typeof createFakeChatSdk>[0] = {}) {
  const fake = createFakeChatSdk(answers);
  const chat = new IMService(fake.sdk);
  await chat.init({ sdkAppID: 1 });
  await chat.login('me', 'sig');
  return { ...fake, chat };
}

/**
 * A text message from the other user whose text equals its id. `more` is spread last, so it can
 * override each default.
 */
const message = (id: string, more: SdkMessage = {}): SdkMessage => ({
  msgID: id,
  elemType: 1,
  textElem: { text: id },
  sender: 'you',
  status: 2,
  ...more,
});
const withLast = (lastMessage: SdkMessage, more: SdkConversation = {}): SdkConversation => ({
  conversationID: 'c2c_you',
  type: 1,
  userID: 'you',
  lastMessage,
  ...more,
});
const listOf = (...conversationList: SdkConversation[]) => ({ code: 0, data: { conversationList } });
const ids = (list: { id: string }[]) => list.map(({ id }) => id);

/** Returns the page that the SDK would return for the last of these calls. */
function pageOf(stored: SdkMessage[], calls: { args: unknown[] }[]): SdkMessage[] {
  const [, count, cursor] = calls.at(-1)!.args as [string, number, string?];
  // `stored` is ordered from newest to oldest, and a page starts after the cursor: with '3' in 5,
  // 4, 3, 2, 1 it starts at index 3. Without a cursor, or with an unknown one, `findIndex` gives
  // -1 and the page starts at the newest message.
  const start = stored.findIndex(({ msgID }) => msgID === cursor) + 1;
  return stored.slice(start, start + count);
}

test('skips the user’s unsent messages when it loads a page of chat history', async () => {
  // Only '4' is both the user's own and failed, with its status given as text. '3' has the failed
  // status too but comes from the other user, so it must stay.
  const stored = [
    message('5'),
    message('4', { sender: 'me', status: '3' }),
    message('3', { status: 3 }),
    message('2'),
    message('1'),
  ];
  const { chat, results, getCalls } = await logIn();
  results.getC2CHistoryMessageList = async () => ({
    code: 0,
    data: { messageList: pageOf(stored, getCalls('getC2CHistoryMessageList')) },
  });
  // The skipped '4' must not shorten the page: it still holds two messages. The spaces around the
  // user id, and the count given as text below, must not matter either.
  const newest = await chat.getC2CHistoryPage(' you ', 2);
  expect([ids(newest.messages), newest.hasMore]).toEqual([['5', '3'], true]);
  const oldest = await chat.getC2CHistoryPage('you', '3', '3');
  expect([ids(oldest.messages), oldest.hasMore]).toEqual([['2', '1'], false]);
});

// In the first case, turning `url` into text throws, because its `toString` isn't a function.
test.each<[string, object]>([
  ['an image URL that isn’t text', { elemType: 2, customElem: { data: '{"type":"image","url":{"toString":0}}' } }],
  ['an image path that is a number', { elemType: 3, imageElem: { path: 5 } }],
  ['a text that is a number', { elemType: 1, text: 5 }],
])('loads the other messages of a conversation if one is invalid: %s', async (_name, content) => {
  const odd = (id: string) => message(id, content);
  const stored = [odd('7'), message('6'), odd('5'), odd('4'), message('3'), message('2'), odd('1')];
  const { chat, results, getCalls, listeners } = await logIn({
    getConversationList: listOf(withLast(odd('7'), { unreadCount: 1 })),
    getGroupHistoryMessageList: { code: 0, data: stored },
  });
  // Here the SDK returns the messages as a bare array instead of under `messageList`; both forms
  // have to work.
  results.getC2CHistoryMessageList = async () => ({
    code: 0,
    data: pageOf(stored, getCalls('getC2CHistoryMessageList')),
  });
  const newest = await chat.getC2CHistoryPage('you', 2);
  expect([ids(newest.messages), newest.hasMore]).toEqual([['6', '3'], true]);
  // '1' is invalid, so only '2' is left, and the end of the history is still recognized.
  const oldest = await chat.getC2CHistoryPage('you', 2, '3');
  expect([ids(oldest.messages), oldest.hasMore]).toEqual([['2'], false]);
  expect(ids(await chat.getGroupHistoryMessages('g'))).toEqual(['6', '3', '2']);

  // The conversation stays in the list with its unread count and loses only the message that can't
  // be converted.
  const [talk] = await chat.getConversationList();
  expect(talk).toMatchObject({ unreadCount: 1, lastMessage: undefined });
  const heard: string[] = [];
  chat.addMessageListener(({ id }) => heard.push(id));
  // '8' can't be converted and is dropped, which must not keep '9' from reaching the listener.
  for (const each of [odd('8'), message('9')]) listeners.message[0]!.onRecvNewMessage!(each);
  expect(heard).toEqual(['9']);
});

// The columns are the name, the SDK's answer, the ids that `getC2CHistoryMessages` returns, and
// whether the page counts as failed.
test.each<[string, object | undefined, string[], boolean]>([
  ['an empty list', { code: 0, data: [] }, [], false],
  ['“no history”', { code: 6017, desc: '' }, [], false],
  ['“userID cannot be nil”', { code: 1, desc: 'userID cannot be nil' }, [], false],
  ['an error', { code: 9, desc: 'busy' }, ['last'], true],
  ['no result', undefined, ['last'], true],
])(
  'distinguishes an empty chat history from a failed load: the SDK returns %s',
  async (_name, answer, found, failed) => {
    const { chat } = await logIn({
      getC2CHistoryMessageList: answer,
      getConversationList: listOf(withLast(message('last'))),
    });
    // After a failed load, the last message from the conversation list stands in for the history.
    // An empty history must not bring it back.
    expect(ids(await chat.getC2CHistoryMessages('you'))).toEqual(found);
    expect(await chat.getC2CHistoryPage('you')).toEqual({ messages: [], hasMore: failed, failed });
  },
);

test('reports a failed load if the history doesn’t arrive within 30 seconds', async () => {
  // The only message that could stand in for the history is an own one that failed, so the list
  // below has to be empty.
  const failedSend = message('mine', { sender: 'me', status: 3 });
  const { chat, results } = await logIn({ getConversationList: listOf(withLast(failedSend)) });
  results.getC2CHistoryMessageList = () => new Promise(() => {});
  // Switched on only after the login, which therefore runs with real timers.
  jest.useFakeTimers();
  const page = chat.getC2CHistoryPage('you');
  const list = chat.getC2CHistoryMessages('you');
  // The async variant also lets promise callbacks run, which both loads need in order to finish
  // after the timeout.
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await page).toMatchObject({ hasMore: true, failed: true });
  expect(await list).toEqual([]);
  jest.useRealTimers();
});

// If the record has a `userID` or `groupID`, it wins over a conversation id in an unknown format.
// Records without an id are left out of the list, hence undefined.
test.each<[SdkConversation, string | undefined]>([
  [{ type: 1, conversationID: 'C2Cyou' }, 'c2c_you'],
  [{ type: 1, conversationID: 'c2c_you' }, 'c2c_you'],
  [{ type: 1, conversationID: 'other', userID: 'you' }, 'c2c_you'],
  [{ type: 1, userID: 'you' }, 'c2c_you'],
  [{ type: 2, conversationID: 'g1' }, 'group_g1'],
  [{ type: 2, conversationID: 'other', groupID: 'g1' }, 'group_g1'],
  [{ type: 2 }, undefined],
  [{ type: 1 }, undefined],
])('converts the conversation %j to the id %s', async (record, conversationID) => {
  const { chat } = await logIn({ getConversationList: listOf(record) });
  expect((await chat.getConversationList())[0]?.conversationID).toBe(conversationID);
});

test('shows a conversation once if the SDK lists it twice', async () => {
  // The third record replaces the first because it has a last message, but keeps the first one's
  // position. The fourth adds nothing that is missing, so 'm' stays and 'n' is dropped.
  const records = [
    withLast(undefined!, { unreadCount: 0 }),
    { type: 2, groupID: 'g' },
    withLast(message('m')),
    withLast(message('n')),
  ];
  const { chat } = await logIn({ getConversationList: listOf(...records) });
  const list = await chat.getConversationList();
  expect(list.map(({ conversationID, lastMessage }) => [conversationID, lastMessage?.id])).toEqual([
    ['c2c_you', 'm'],
    ['group_g', undefined],
  ]);
});

test('converts the last message of a conversation again only if it has changed', async () => {
  const list = Array.from({ length: 100 }, (_, index) =>
    withLast(message(`m${index}`), { conversationID: `c2c_${index}`, userID: String(index) }),
  );
  const { chat, results, listeners } = await logIn({ getConversationList: listOf(...list) });
  const first = await chat.getConversationList();

  const changed = withLast(message('new'), { conversationID: 'c2c_7', userID: '7' });
  // A deep copy, so a reload would bring equal records that are different objects.
  results.getConversationList = structuredClone(listOf(...list.with(7, changed)));
  listeners.conversation[0]?.onConversationChanged?.([changed]);
  const second = await chat.getConversationList();
  // Compares by identity, so a message that was converted again shows up even if its content is
  // equal. Comparing by index works because no record has a time: the stable sort leaves the
  // changed conversation at index 7.
  expect(
    second.flatMap(({ lastMessage }, index) => (lastMessage === first[index]!.lastMessage ? [] : [lastMessage!.id])),
  ).toEqual(['new']);

  // No conversation event follows, so the service itself has to renew the converted messages 'm3'
  // and 'm4'. The empty id must not mark anything as revoked.
  listeners.message[0]?.onRecvMessageRevoked?.({ msgIDList: ['m3', '', 'm4'] });
  const third = await chat.getConversationList();
  expect(third.flatMap(({ lastMessage }) => (lastMessage?.isRevoked ? [lastMessage.id] : []))).toEqual(['m3', 'm4']);
});

test('deletes all messages one by one if the SDK can’t clear a conversation', async () => {
  // Without this SDK method, the service has to collect the ids page by page and delete each
  // message.
  const { chat, results, getCalls } = await logIn({ clearC2CHistoryMessage: null });
  // 120 messages don't fit into one page of 50, so the ids have to be collected across several
  // pages.
  const stored = Array.from({ length: 120 }, (_, index) => message(`m${index}`));
  results.getC2CHistoryMessageList = async () => ({
    code: 0,
    data: pageOf(stored, getCalls('getC2CHistoryMessageList')),
  });
  // Contains no user id, so it must not delete anything. The next call shows that the prefix is
  // recognized in capitals too.
  await chat.clearC2CLocalHistory('c2c_');
  await chat.clearC2CLocalHistory('C2C_you');
  expect(getCalls('deleteMessageFromLocalStorage').map(({ args }) => args[0])).toEqual(
    stored.map(({ msgID }) => ({ id: msgID })),
  );
});
