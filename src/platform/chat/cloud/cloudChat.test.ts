/*
 * Runs the cloud chat from `createCloudChat` against a fake SDK and checks what the app gets back
 * and which SDK calls were made. The mocked `loadSdk` hands out `FakeSdk`, whose responses come
 * from the shared table `FakeSdk.answers`. A test replaces entries there, calls the chat's
 * managers and plays the server's part by telling events to the newest fake instance. Time is
 * faked as well, so timeouts pass only when a test advances the clock, and pending promises need
 * such an advance, even by 0 ms, or an await to move on.
 */
import { File, Paths } from 'expo-file-system';

import { CODE, isConnectionError, type ChatEvents, type ChatManager, type MessageManager } from '../chatSdk.types';
import { createCloudChat } from './cloudChat';
import type { NetworkMonitor } from './NetworkMonitor';
import { loadSdk } from './sdk';
import type { Uploader } from './Uploader';

// Jest hoists this call above the imports, so the chat code already gets the mocked `loadSdk`. The
// `beforeEach` below gives it its result.
jest.mock('./sdk');

/**
 * With `never[]` as parameters, functions with any parameter types can be assigned to this type.
 * The price is a cast wherever one is called with real arguments.
 */
type Answer = (...args: never[]) => unknown;

/** A fake SDK that returns the given responses and records its calls. */
class FakeSdk {
  /**
   * Instances in the order of their creation. The length tells how many times a login got as far
   * as creating an SDK.
   */
  static readonly made: FakeSdk[] = [];
  /** Responses by method name. Tests replace some of them. */
  static answers: Record<string, Answer> = {};
  /**
   * Holds the arguments themselves, not copies. If a message is changed after the call, the change
   * also shows here.
   */
  readonly asked: [name: string, ...args: unknown[]][] = [];
  /**
   * The keys are the short names that `beforeEach` puts into `EVENT`, such as 'ready', not the
   * SDK's own event names.
   */
  private readonly listeners = new Map<string, Answer[]>();

  /**
   * The app gets the proxy, while `made` keeps the plain object for the tests. Both share the same
   * state, because the arrow functions below are bound to the plain object.
   */
  static create(): FakeSdk {
    const sdk = new FakeSdk();
    FakeSdk.made.push(sdk);
    return new Proxy(sdk, {
      // Members that exist, such as `on`, are used as they are. Any other name becomes a recording
      // function, so the fake needs no list of SDK methods. That includes `then`: awaiting the
      // proxy itself would never finish.
      get: (_, name: keyof FakeSdk) =>
        sdk[name] ??
        ((...args: never[]) => {
          // Recorded before the answer runs, so a call counts even if its answer throws, rejects
          // or never settles.
          sdk.asked.push([name, ...args]);
          // The answer is looked up at the time of the call, so a test can replace it after the
          // login. Without an answer, or if it returns undefined, the call succeeds with empty
          // data.
          return FakeSdk.answers[name]?.(...args) ?? Promise.resolve({ data: {} });
        }),
    });
  }

  on = (name: string, listener: Answer) =>
    void this.listeners.set(name, [...(this.listeners.get(name) ?? []), listener]);
  /**
   * Calls the listeners synchronously. `more` is merged beside `data`, not into it, because
   * `Session` reads `isSyncCompleted` from the event itself.
   */
  tell = (name: string, data?: unknown, more?: object) =>
    this.listeners.get(name)?.forEach((listener) => listener({ data, ...more } as never));
  /**
   * Returns one argument list per call, without the method name. An empty array means that the
   * method was never called.
   */
  callsOf = (name: string) => this.asked.filter(([each]) => each === name).map(([, ...args]) => args);
}

/**
 * Looked up anew on each use, because every login that gets through creates another instance.
 * Before the first one, this is undefined despite the `!`.
 */
const sdk = () => FakeSdk.made.at(-1)!;

/**
 * Isn't reset between tests, so generated ids and sequence numbers don't repeat within the run.
 */
let lastRandom = 0;
/**
 * The id is evaluated first and raises the counter, then `sequence` reads the same value: after 4,
 * the message gets the id '7-1000-5' and the sequence 5. `more` comes last and overrides any
 * field, but the id doesn't follow an overridden `time`.
 */
const createMessage = (text: string, more = {}) => ({
  ID: `7-1000-${(lastRandom += 1)}`,
  conversationID: 'C2Cfriend',
  type: 'TIMTextElem',
  elements: [{ type: 'TIMTextElem', content: { text } }],
  payload: { text },
  from: 'friend',
  flow: 'in',
  time: 1000,
  sequence: lastRandom,
  status: 'success',
  ...more,
});
type TestMessage = ReturnType<typeof createMessage>;
/**
 * Spread into a message to turn it into one that the logged-in user has sent. 'me' must match the
 * user ID in `openChat`.
 */
const own = { from: 'me', flow: 'out' };

/** A conversation as the SDK lists it, with a last message that has no id. */
const createConversation = ({
  time: lastTime,
  sequence: lastSequence,
  from: fromAccount,
  type,
  payload,
}: TestMessage) => ({
  conversationID: 'C2Cfriend',
  unreadCount: 0,
  userProfile: { nick: '小唐' },
  lastMessage: { lastTime, lastSequence, fromAccount, type, payload },
});

/** A conversation as the SDK lists it after its last message was deleted. */
const createEmptyConversation = () => ({
  ...createConversation(createMessage('')),
  lastMessage: { lastTime: 0, lastSequence: 0, fromAccount: '', type: '', payload: null },
});

beforeEach(() => {
  jest.useFakeTimers();
  FakeSdk.made.length = 0;
  // Built anew for each test, so that an answer replaced in one test doesn't reach the next.
  FakeSdk.answers = {
    // Builds the id from `clientTime` and `random` if they are given, so the same two values
    // produce the same id again. The id is set after `options` and wins over them.
    createTextMessage: (options: object) => {
      const { clientTime = 1000, random = (lastRandom += 1) } = options as Record<string, number>;
      return createMessage('', { ...own, ...options, ID: `7-${clientTime}-${random}`, status: 'unSend' });
    },
    // Changes the status on the very object it was given, so whoever holds that message sees
    // 'success', too.
    sendMessage: async (message: TestMessage) => ({ data: { message: Object.assign(message, { status: 'success' }) } }),
    getMessageListHopping: async () => ({ data: { messageList: [], isCompleted: true } }),
  };
  // Events of `Session` that are missing here are all registered under the key undefined, and no
  // test tells them. A test that needs one of them must add a name first.
  const names = {
    SDK_READY: 'ready',
    NET_STATE_CHANGE: 'line',
    MESSAGE_RECEIVED: 'said',
    CONVERSATION_LIST_UPDATED: 'list',
    FRIEND_LIST_UPDATED: 'friends',
    BLACKLIST_UPDATED: 'blacklist',
  };
  jest.mocked(loadSdk).mockResolvedValue({ create: FakeSdk.create, EVENT: names, TYPES: {} } as never);
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Returns a chat that is logged in and whose SDK has reported that it is ready. Tests that need a
 * login to hang or fail call `login` themselves.
 */
async function openChat(listener: ChatEvents = {}): Promise<ChatManager & MessageManager> {
  const chat = createCloudChat() as ChatManager & MessageManager;
  await chat.initSDK(1, 1, listener);
  // Must not be awaited yet: the login finishes only after the 'ready' event, which is told two
  // lines below.
  const entered = chat.login('me', 'signature');
  // Lets the pending promise steps run, so that the SDK instance exists and its listeners are
  // registered. Without this, `sdk()` would return undefined.
  await jest.advanceTimersByTimeAsync(0);
  sdk().tell('ready');
  expect(await entered).toMatchObject({ code: CODE.OK });
  return chat;
}

/**
 * Creates an answer with one complete history page. The messages are passed on as they are, so the
 * app and the test share the objects.
 */
const page =
  (...messageList: TestMessage[]) =>
  async () => ({ data: { messageList, isCompleted: true } });

test('after a chat login without a response, the next login succeeds with a restarted SDK', async () => {
  const chat = createCloudChat();
  await chat.initSDK(1, 1, {});
  let go = () => {};
  // Keeps the old instance from ending until the test calls `go`.
  FakeSdk.answers.destroy = () => new Promise<void>((resolve) => (go = resolve));
  const first = chat.login('me', 'signature');
  const isIn = jest.fn();
  void first.then(isIn);
  // 'ready' is never told, so the login runs into the limit of 20 seconds: still pending after 19,
  // ended after 21.
  await jest.advanceTimersByTimeAsync(19_000);
  expect(isIn).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(2_000);
  expect(isConnectionError((await first).code)).toBe(true);

  const second = chat.login('me', 'signature');
  await jest.advanceTimersByTimeAsync(0);
  // The second login must wait for the old instance to end, so there is still only one.
  expect(FakeSdk.made).toHaveLength(1);
  go();
  await jest.advanceTimersByTimeAsync(0);
  expect(FakeSdk.made).toHaveLength(2);
  sdk().tell('ready');
  expect(await second).toMatchObject({ code: CODE.OK });
});

test("a chat login ends with an error if the previous user's chat logout hangs", async () => {
  const chat = await openChat();
  FakeSdk.answers.destroy = () => new Promise(() => {});
  await chat.logout();
  const entered = chat.login('other', 'signature');
  await jest.advanceTimersByTimeAsync(20_000);
  // A settled login wins the race because it comes first. If it were still pending, the race would
  // give undefined and the check would fail at once instead of hanging.
  expect(isConnectionError((await Promise.race([entered, undefined]))?.code)).toBe(true);
  // The login gave up while waiting for the old instance, so it must not have created a second
  // one.
  expect(FakeSdk.made).toHaveLength(1);
});

test('a request to the chat SDK times out after 20 seconds', async () => {
  const chat = await openChat();
  FakeSdk.answers.getConversationList = () => new Promise(() => {});
  const asked = () => chat.getConversationManager().getConversationList(100, '0');
  const late = asked();
  await jest.advanceTimersByTimeAsync(20_000);
  expect(await late).toMatchObject({ code: CODE.NO_ANSWER });
  const cut = asked();
  // Lets the request get under way, so that the logout ends a pending call and not one that hasn't
  // started.
  await jest.advanceTimersByTimeAsync(0);
  await chat.logout();
  expect(await cut).toMatchObject({ code: CODE.NOT_LOGGED_IN });
});

describe('message without a response', () => {
  // Also returns `to`, so that a test can send or delete the same message again.
  const send = async (chat: MessageManager, formerID?: string) => {
    const { data } = await chat.createTextMessage('在吗');
    const to = { id: data!.id!, formerID, receiver: 'friend', groupID: '' };
    return { to, answer: await chat.sendMessage(to) };
  };

  test.each([true, false])("sends a message again only if it hasn't arrived (has arrived: %s)", async (hasArrived) => {
    const chat = await openChat();
    FakeSdk.answers.sendMessage = () => Promise.reject(Object.assign(new Error('timeout'), { code: 2801 }));
    FakeSdk.answers.resendMessage = async (message) => ({ data: { message } });
    const { to, answer } = await send(chat);
    expect(answer).toMatchObject({ code: CODE.NO_ANSWER });
    const [[message]] = sdk().callsOf('sendMessage') as [[TestMessage]];
    // Puts the message between two others, so it has to be found by its id and not by its place in
    // the page. In the other case the default answer, an empty history, stays.
    if (hasArrived) FakeSdk.answers.getMessageListHopping = page(createMessage('嗯'), message, createMessage('?'));
    expect(await chat.sendMessage(to)).toMatchObject({ code: CODE.OK, data: { msgID: to.id } });
    expect(sdk().callsOf('resendMessage')).toEqual(hasArrived ? [] : [[message]]);
  });

  test('when the user deletes a failed message that had arrived, deletes it on the server, too', async () => {
    const chat = await openChat();
    FakeSdk.answers.sendMessage = (message: TestMessage) => {
      message.status = 'fail';
      return Promise.reject(Object.assign(new Error('timeout'), { code: 2801 }));
    };
    const { to } = await send(chat);
    // A separate object with the same id but the status 'success', while the local one has 'fail'.
    // The last check can therefore tell that the message from the history was deleted.
    const arrived = createMessage('在吗', { ...own, ID: to.id });
    FakeSdk.answers.getMessageListHopping = page(arrived);
    expect(await chat.deleteMessageFromLocalStorage({ id: to.id })).toMatchObject({ code: CODE.OK });
    expect(sdk().callsOf('deleteMessage')).toEqual([[[arrived]]]);
  });

  test('after a restart, sends a message again under its former id', async () => {
    const chat = await openChat();
    // The fake builds ids from `clientTime` and `random`, so 900 and 12345 give this id again. The
    // single history request is the check whether the earlier attempt had arrived.
    const { answer } = await send(chat, '7-900-12345');
    expect(answer.data).toMatchObject({ msgID: '7-900-12345' });
    expect(sdk().callsOf('getMessageListHopping')).toHaveLength(1);
  });
});

test.each([
  ['once the connection is back, sends a message that was written offline', true],
  ["doesn't send a message that was written offline if the user has deleted it in the meantime", false],
])('%s', async (_title, isWanted) => {
  const chat = await openChat();
  const { data } = await chat.createTextMessage('在吗');
  sdk().tell('line', { state: 'disconnected' });
  const sent = chat.sendMessage({ id: data!.id!, receiver: 'friend', groupID: '', isWanted: () => isWanted });
  // Stays below the 20 seconds after which `Session.waitForConnection` gives up, so the message is
  // still waiting here.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(sdk().callsOf('sendMessage')).toEqual([]);
  sdk().tell('line', { state: 'connected' });
  expect(await sent).toMatchObject({ code: isWanted ? CODE.OK : CODE.NO_NETWORK });
  expect(sdk().callsOf('sendMessage')).toHaveLength(isWanted ? 1 : 0);
});

test('sends a failed voice message after the user has signed in again', async () => {
  const chat = await openChat();
  const files: unknown[] = [];
  FakeSdk.answers.createAudioMessage = (options: { payload: { file: object } }) => {
    files.push(options.payload.file);
    // Overwrites the file in the options it was given. A second creation gets the right file only
    // if the app has kept the original elsewhere.
    options.payload.file = { url: 'its own' };
    return createMessage('', { ...own, ...options });
  };
  const answers = { sendMessage: FakeSdk.answers.sendMessage };
  FakeSdk.answers.sendMessage = () => Promise.reject(Object.assign(new Error('timeout'), { code: 2801 }));
  // Isn't restored after the new login, so sending succeeds only if the app creates the message
  // again and doesn't use the old object.
  FakeSdk.answers.resendMessage = () => Promise.reject(new TypeError("reading 'payload'"));
  const file = new File(Paths.cache, 'spoken.m4a');
  file.writeSync(new Uint8Array(3));
  const { data } = await chat.createSoundMessage(file.uri, 2);
  const to = { id: data!.id!, receiver: 'friend', groupID: '' };
  expect(await chat.sendMessage(to)).toMatchObject({ code: CODE.NO_ANSWER });
  await chat.logout();
  const back = chat.login('me', 'signature');
  await jest.advanceTimersByTimeAsync(0);
  sdk().tell('ready');
  await back;
  Object.assign(FakeSdk.answers, answers);
  expect(await chat.sendMessage(to)).toMatchObject({ code: CODE.OK });
  // Two entries mean that the message was created exactly twice, and the second time with a file
  // equal to the first.
  expect(files).toEqual([files[0], files[0]]);
});

describe('voice message', () => {
  /** Sends a voice message. The fake SDK uploads its file with the app's plugin, and `answer` replaces `fetch`. */
  async function sendVoice(response: typeof fetch, isWanted?: () => boolean) {
    const chat = await openChat();
    // Takes the plugin from the recorded call, so the test runs the class that the app really
    // registered.
    const [[plugins]] = sdk().callsOf('registerPlugin') as [[{ 'tim-upload-plugin': typeof Uploader }]];
    FakeSdk.answers.createAudioMessage = ({ payload }: { payload: object }) =>
      createMessage('', { ...own, payload: payload as never });
    FakeSdk.answers.sendMessage = (message: TestMessage & { payload: { file?: { uri: string } } }) => {
      const upload = {
        url: 'https://files.test',
        resources: message.payload.file!.uri,
        fileKey: 'key',
        downloadUrl: '',
      };
      // The error is the same for every failed upload. The app can learn the reason only from
      // `Uploader.filesWithoutResponse`.
      const failed = Object.assign(new Error('not stored'), { code: 2400 });
      return new Promise((resolve, reject) => {
        const end = (error: object | null) => (error ? reject(failed) : resolve({ data: { message } }));
        void new plugins['tim-upload-plugin']().uploadFile(upload, end);
      });
    };
    jest.spyOn(globalThis, 'fetch').mockImplementation(response);
    const file = new File(Paths.cache, 'spoken.m4a');
    // The file must exist, because `Uploader` reads it before it calls `fetch`.
    file.writeSync(new Uint8Array(3));
    const { data } = await chat.createSoundMessage(file.uri, 2);
    return chat.sendMessage({ id: data!.id!, receiver: 'friend', groupID: '', isWanted });
  }
  const stored = async () => new Response('', { status: 200 });

  // If `fetch` rejects, the path stays in `Uploader.filesWithoutResponse`. With a 403 there was a
  // response and the path is removed, so the file counts as refused.
  test.each([
    ['no response', () => Promise.reject(new TypeError('network')), CODE.NO_NETWORK],
    ['refused by the server', async () => new Response('', { status: 403 }), CODE.FILE_FAILED],
  ])("returns the reason why the file of a voice message wasn't uploaded: %s", async (_, answer, code) => {
    expect(await sendVoice(answer)).toMatchObject({ code });
  });

  test("doesn't send a voice message that the user cancels during the upload", async () => {
    let isWanted = true;
    // The wish changes only while the file is being uploaded. `Uploader` asks again after the
    // response and reports an error despite the status 200, which keeps the message from being
    // sent.
    const answer = () => {
      isWanted = false;
      return stored();
    };
    expect(await sendVoice(answer, () => isWanted)).not.toMatchObject({ code: CODE.OK });
  });

  test('sends a voice message to customer service if the phone is connected', async () => {
    expect(await sendVoice(stored, () => false)).toMatchObject({ code: CODE.OK });
  });
});

test('loads all older messages even if many were sent in the same second', async () => {
  const chat = await openChat();
  // Oldest first: messages 0 to 19 have the time 1000, and 20 to 39 have 1001. A time alone
  // therefore doesn't tell where a page ended.
  const all = Array.from({ length: 40 }, (_, index) =>
    createMessage(`${index}`, { time: 1000 + Math.floor(index / 20) }),
  );
  // The server continues exactly where the last page ended only if no other time was requested in between.
  let next = { time: 0, end: 0 };
  // The first request returns messages 25 to 39 and keeps time 1001 and end 25. Asking for 1001
  // next returns 10 to 24, then 1000 returns 0 to 9. With another time in between, 1001 would
  // start again at 39 and repeat messages.
  FakeSdk.answers.getMessageListHopping = async ({ time }: { time?: number }) => {
    const older = time === next.time ? all.slice(0, next.end) : all.filter((each) => !time || each.time <= time);
    const messageList = older.slice(-15);
    next = { time: messageList[0]?.time ?? 0, end: older.length - messageList.length };
    return { data: { messageList, isCompleted: next.end === 0, nextMessageTime: next.time } };
  };
  const read: unknown[] = [];
  for (let last: string | undefined; ;) {
    // The app asks for 12 messages while the server sends 15, so the pages don't line up and the
    // remainder of each must not get lost.
    const { data } = await chat.getC2CHistoryMessageList('friend', 12, last);
    const page = data as { msgID: string; textElem: { text: string } }[];
    if (page.length === 0) break;
    read.push(...page.map(({ textElem }) => textElem.text));
    last = page.at(-1)!.msgID;
  }
  // Newest first, with each message exactly once: a gap or a repeated page would both fail here.
  expect(read).toEqual(all.map((_, index) => `${39 - index}`));
});

test("reports an error if the server can't be reached when the user deletes a conversation", async () => {
  const chat = await openChat();
  // An empty list that is complete at once. Only `checkFriend` hangs, so the error after 20
  // seconds comes from asking the server.
  const none = { conversationList: [], isSyncCompleted: true };
  Object.assign(FakeSdk.answers, {
    getConversationList: async () => ({ data: none }),
    checkFriend: () => new Promise(() => {}),
  });
  const deleted = chat.getConversationManager().deleteConversation('c2c_friend');
  await jest.advanceTimersByTimeAsync(20_000);
  expect(isConnectionError((await deleted).code)).toBe(true);
});

test.each([
  ['reconnects if the server sends no friend list', 'getFriendList', 1],
  ["doesn't reconnect if the server sends no blacklist", 'getBlackList', 0],
] as const)('%s', async (_title, name, times) => {
  const chat = await openChat();
  const [[plugins]] = sdk().callsOf('registerPlugin') as [[{ 'chat-network-monitor': NetworkMonitor }]];
  const reconnect = jest.fn();
  // Replaces the monitor's listener, so each network change reported to the SDK is counted here.
  plugins['chat-network-monitor'].addEventListener(reconnect);
  // No list event is told in this test, so either request ends after 20 seconds. Only the friend
  // list must also lead to a reconnect.
  const list = chat.getFriendshipManager()[name]();
  await jest.advanceTimersByTimeAsync(20_000);
  expect(isConnectionError((await list).code)).toBe(true);
  expect(reconnect).toHaveBeenCalledTimes(times);
});

test('right after the login, waits for the friend list before it deletes a friend', async () => {
  const chat = await openChat();
  FakeSdk.answers.deleteFriend = async () => ({ data: { failureUserIDList: [] } });
  const deleted = chat.getFriendshipManager().deleteFriend({ userIDList: ['friend'], deleteFriendType: 2 });
  await jest.advanceTimersByTimeAsync(1000);
  // The login is complete, but the friend list's event hasn't come, so the request must still be
  // held back.
  expect(sdk().callsOf('deleteFriend')).toEqual([]);
  sdk().tell('friends', []);
  expect(await deleted).toMatchObject({ code: CODE.OK });
  expect(sdk().callsOf('deleteFriend')).toHaveLength(1);
});

describe('conversation updates', () => {
  // The listed last message has no id. The advance by 0 ms lets the app finish its asynchronous
  // work on the event.
  const tellList = async (last: TestMessage) => {
    sdk().tell('list', [createConversation(last)], { isSyncCompleted: true });
    await jest.advanceTimersByTimeAsync(0);
  };

  test("shows a message from the user's other phone in the list of conversations", async () => {
    const onConversationChanged = jest.fn();
    await openChat({ onConversationChanged });
    await tellList(createMessage('在吗'));
    const elsewhere = createMessage('在', own);
    await tellList(elsewhere);
    // Neither message has been received with its id yet, so the app must not report the
    // conversation.
    expect(onConversationChanged).not.toHaveBeenCalled();
    sdk().tell('said', [elsewhere]);
    const lastMessage = expect.objectContaining({ msgID: elsewhere.ID, isSelf: true });
    expect(onConversationChanged).toHaveBeenCalledWith([expect.objectContaining({ lastMessage })]);
  });

  test('loads the conversations although they arrive before the response to the request for them', async () => {
    const chat = await openChat();
    let isSyncCompleted = false;
    FakeSdk.answers.getConversationList = async () => {
      // Takes the flag while it is still false, so this response stays incomplete although the
      // flag changes on the next line. The event with the complete list comes before the response,
      // and a listener added only afterwards would miss it.
      const data = { conversationList: [createConversation(createMessage('在吗'))], isSyncCompleted };
      isSyncCompleted = true;
      sdk().tell('list', data.conversationList, { isSyncCompleted });
      return { data };
    };
    const { data } = await chat.getConversationManager().getConversationList(100, '0');
    expect(data!.conversationList).toHaveLength(1);
  });

  test("doesn't show a deleted message as the last one of its conversation", async () => {
    const chat = await openChat();
    const last = createMessage('新的');
    const read = () => {
      // A fresh copy without `isDeleted`, like a page from before the deletion. The mark has to
      // come from the copy that the cache already holds.
      FakeSdk.answers.getMessageListHopping = page({ ...last });
      return chat.getC2CHistoryMessageList('friend', 20);
    };
    await read();
    // Loads the history in the middle of the deletion, so the old page arrives while the message
    // is being deleted.
    FakeSdk.answers.deleteMessage = read;
    await chat.deleteMessageFromLocalStorage({ id: last.ID });
    await read();
    const conversationList = [createEmptyConversation()];
    FakeSdk.answers.getConversationList = async () => ({ data: { conversationList, isSyncCompleted: true } });
    const { data } = await chat.getConversationManager().getConversationList(100, '0');
    expect(data!.conversationList).toMatchObject([{ lastMessage: null }]);
  });

  test('removes the last message from the list of conversations when the user clears a chat', async () => {
    const onConversationChanged = jest.fn();
    const chat = await openChat({ onConversationChanged });
    const last = createMessage('在吗');
    await tellList(last);
    sdk().tell('said', [last]);
    Object.assign(FakeSdk.answers, {
      // Still names the old last message, so the cleared chat would show it again if the app
      // relied on this list alone.
      getConversationList: async () => ({
        data: { conversationList: [createConversation(last)], isSyncCompleted: true },
      }),
      // Like the real SDK, reports the change before the response.
      clearHistoryMessage: async () => sdk().tell('list', [createEmptyConversation()], { isSyncCompleted: true }),
    });
    expect(await chat.clearC2CHistoryMessage!('friend')).toMatchObject({ code: CODE.OK });
    expect(onConversationChanged).toHaveBeenLastCalledWith([
      expect.objectContaining({ conversationID: 'c2c_friend', lastMessage: null }),
    ]);
  });

  test('keeps the last message of a conversation when an older one is deleted', async () => {
    const chat = await openChat();
    const [old, last] = [createMessage('旧的'), createMessage('新的', { time: 1001 })];
    FakeSdk.answers.getMessageListHopping = page(old, last);
    await chat.getC2CHistoryMessageList('friend', 20);
    // Marks the message on the object itself, which is how `MessageCache.findLastMessage` knows to
    // skip it.
    FakeSdk.answers.deleteMessage = async ([message]: TestMessage[]) =>
      void Object.assign(message!, { isDeleted: true });
    await chat.deleteMessageFromLocalStorage({ id: old.ID });
    FakeSdk.answers.getConversationList = async () => ({
      data: { conversationList: [createEmptyConversation()], isSyncCompleted: true },
    });
    const { data } = await chat.getConversationManager().getConversationList(100, '0');
    // The SDK's list names no last message and has the time 0. The cached message that isn't
    // deleted has the time 1001, which is later, so it is shown.
    expect(data!.conversationList).toMatchObject([{ lastMessage: { msgID: last.ID }, lastMessageTime: 1001 }]);
  });
});
