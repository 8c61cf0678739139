/*
 * Runs the customer-service chat against a simulated server and checks what agents receive and
 * what the user sees when requests fail, sessions change hands or users switch. A typical test
 * signs in through enter, gets an agent through beServed, then disturbs the server with fake
 * replies or named events. It compares the rows of the chat, which are the user's view, with the
 * agent's history from received. The variable leave links enter to signOut: it holds what has to
 * be called before the logout, so tests that sign in a second time call signOut first.
 */
import { waitFor } from '@testing-library/react-native';

import { Chat, textContent } from '../../../sandbox/chat/Chat';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { createRandomId } from '../../platform/crypto/randomId';
import { findSavedFile, saveFile } from '../../platform/storage/localFiles';
import { imService } from '../chat/startedService';
import { conversationStores } from '../chat/store/conversationStores';
import { checkAuth, login, logout } from '../session/session';
import { switchServiceChatTo } from './useServiceChat';

const sandbox = sandboxForEachTest();
/**
 * An upper limit, not a delay: waitFor returns as soon as its expectation holds.
 */
const SOON = { timeout: 40_000 };
const FAILED = '消息发送失败，请重试';
/**
 * Must equal the app's text exactly, because rowOf compares whole contents. One test expects this
 * row to be missing and would pass with outdated wording; the test that expects it to appear
 * guards against that.
 */
const FALLBACK_ANSWER = '感谢您的咨询。如需更详细的解答，请点击下方的"联系人工"按钮连接在线客服。';
/**
 * Faking a 504 for this path leaves the app unable to learn how the session stands, while sending
 * messages still works.
 */
const CURRENT = '/frontend/cs/session/current';

/** Signs in with this phone number and opens the customer-service chat. The phone keeps the data of earlier users. */
async function enter(phone: string) {
  const { server } = sandbox;
  // The number must belong to a user whom the sandbox already knows; otherwise the next line
  // throws.
  const user = server.users.findByPhone(phone)!;
  const { uuid } = user.profile;
  const signature = server.getState(Chat).clients.issueSignature(uuid);
  // The same uuid identifies the user to the app and to the chat, so the signature has to be
  // issued for exactly this id.
  await login(server.users.createToken(user), { phone, uuid }, { im_uid: uuid, im_token: signature });
  const chat = switchServiceChatTo(uuid);
  leave = chat.onScreenVisible();
  return chat;
}
/**
 * Does nothing until enter replaces it, so signOut also works if a test fails before anybody has
 * signed in.
 */
let leave = () => {};

async function signOut() {
  // Leaves the screen while the user is still signed in, and only then logs out.
  leave();
  await logout();
}
beforeEach(checkAuth);
// Runs after failed tests, too, so that the next test doesn't start with this user's chat open.
afterEach(signOut);

type TestChat = Awaited<ReturnType<typeof enter>>;

async function beServed(chat: TestChat) {
  await chat.requestAgent();
  sandbox.server.triggerEvent('现在就接待');
  // The server's event alone isn't enough: only when the app itself shows the agent does a message
  // sent next go to the agent instead of into the queue.
  await waitFor(() => expect(chat.getState()).toMatchObject({ phase: 'serving' }), SOON);
}

/**
 * Looks in the current state at each call, so call it again after a change instead of keeping the
 * row. If several rows have the same text, it returns the first.
 */
const rowOf = (chat: TestChat, words: string) => chat.getState().rows.find(({ entry }) => entry.content === words);

/** Returns the texts that an agent has received from a user, oldest first. */
const received = (agent: string, person = 'person-lin') =>
  sandbox.server
    .getState(Chat)
    .getHistory(agent, `c2c_${person}`, 20)
    .flatMap(({ isSelf, textElem }) => (isSelf || !textElem ? [] : (textElem as { text: string }).text))
    .toReversed();

// Both cases must spare the first agent. After a handover, the resent messages reach the next
// agent, in order. After the end of the session they reach nobody, because a message resent
// without an open session waits for an agent.
test.each([
  ['handed over', '转给客服小满', 'serving', ['在吗', '发票呢']],
  ['ended', '客服结束会话', 'ended', []],
])(
  'after a reconnect, doesn’t send waiting messages to an agent whose session was %s',
  async (_, event, status, receivedByNext) => {
    const { server } = sandbox;
    const chat = await enter('13800000001');
    await beServed(chat);
    // Agents may have earlier messages from this user, so the checks at the end compare with these
    // copies rather than with empty lists.
    const [before, othersBefore] = [received('service-1002'), received('service-1001')];
    // Without a limit on the number of times, each attempt fails until clear() is called. The app
    // has to take this code for a connection failure, which keeps the message waiting, and not for
    // a refusal.
    server.fakeReplies.add({
      method: 'CHAT',
      path: '/chat/sendMessage',
      body: { code: 6012, desc: 'request timeout' },
    });
    await chat.sendText('在吗');
    await chat.sendText('发票呢');
    await waitFor(() => expect(rowOf(chat, '发票呢')!.entry.waitsFor).toBe('connection'), SOON);
    // From here on, sending would work again. Only the app's own check of the session can keep the
    // messages from the former agent.
    server.fakeReplies.clear();
    server.triggerEvent(event);
    server.getState(Chat).clients.breakConnections('person-lin');
    await waitFor(() => expect(chat.getState().session).toMatchObject({ status }), SOON);
    await waitFor(() => expect(rowOf(chat, '发票呢')!.entry.waitsFor).not.toBe('connection'), SOON);
    await waitFor(() => expect(rowOf(chat, '发票呢')!.entry.sending).toBe('failed'), SOON);
    // Waits for each resend before the next, because the expected list also fixes the order.
    for (const text of ['在吗', '发票呢']) await chat.resend(rowOf(chat, text)!);
    // In the case of the ended session, nothing is added to the earlier messages, so this holds at
    // once.
    await waitFor(() => expect(received('service-1001')).toEqual([...othersBefore, ...receivedByNext]), SOON);
    expect(received('service-1002')).toEqual(before);
  },
);

test('after signing in again, sends a message to the agent, not to the automatic answers', async () => {
  await beServed(await enter('13800000001'));
  await signOut();
  const chat = await enter('13800000001');
  // Sent right after signing in, when the app may not know yet that the session is still open. It
  // has to ask the server before it falls back to automatic answers.
  await chat.sendText('还在吗');
  await waitFor(() => expect(received('service-1002')).toContain('还在吗'), SOON);
  // Checked after the message has arrived; earlier, a missing answer would prove nothing.
  expect(rowOf(chat, FALLBACK_ANSWER)).toBeUndefined();
});

test('keeps a question unsent if the server doesn’t say whether an agent is there', async () => {
  await beServed(await enter('13800000001'));
  await signOut();
  const { fakeReplies } = sandbox.server;
  fakeReplies.add({ path: CURRENT, status: 504 });
  const chat = await enter('13800000001');
  await chat.sendText('运费呢');
  await waitFor(() => expect(rowOf(chat, FALLBACK_ANSWER)).toBeDefined(), SOON);
  expect(rowOf(chat, '运费呢')!.entry.sending).toBe('failed');
  // Has to come before the screen is shown again, or the app's next question about the session
  // would fail as well.
  fakeReplies.clear();
  chat.onScreenVisible();
  await waitFor(() => expect(chat.getState().phase).toBe('serving'), SOON);
  await chat.resend(rowOf(chat, '运费呢')!);
  await waitFor(() => expect(received('service-1002')).toContain('运费呢'), SOON);
});

test('marks a message as not sent if the server can’t say whether the agent is still there', async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await beServed(chat);
  server.fakeReplies.add({ path: CURRENT, status: 504 });
  await chat.sendText('抬头写错了');
  // Needs no waitFor: sendText is expected to finish only when the failure is known.
  expect(rowOf(chat, '抬头写错了')!.entry.sending).toBe('failed');
  // Only the question about the session fails here; sending itself would succeed. A message in the
  // agent's history would mean that the app had sent it without checking.
  expect(received('service-1002')).not.toContain('抬头写错了');
});

test('after a lost connection, doesn’t deliver a message to an agent whose session has ended', async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await beServed(chat);
  server.fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', silent: true, times: 1 });
  // Starts to listen before the message is sent, so that the request can't be missed.
  const isSent = server.waitForRequest('/chat/sendMessage');
  // Not awaited, because the session has to end while this message is still under way.
  void chat.sendText('能换货吗');
  await isSent;
  server.triggerEvent('客服结束会话');
  server.getState(Chat).clients.breakConnections('person-lin');
  await waitFor(() => expect(rowOf(chat, '能换货吗')!.entry.sending).toBe('failed'), SOON);
  await waitFor(() => expect(chat.getState().phase).toBe('ended'), SOON);
  expect(received('service-1002')).not.toContain('能换货吗');
});

test('removes the failure notice when the message turns out to have arrived', async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await beServed(chat);
  // After a message has arrived, the app reports the next failure again.
  await chat.sendText('你好');
  server.fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', lost: true, times: 1 });
  // The message arrives, but its response is lost and the following check of the session fails, so
  // the app has to report a failure. Both replies apply once, which lets the app find out the
  // truth later.
  server.fakeReplies.add({ path: CURRENT, status: 504, times: 1 });
  await chat.sendText('还在吗');
  await waitFor(() => expect(rowOf(chat, FAILED)).toBeDefined(), SOON);
  // Forces a reconnect, after which the app can find the message in the agent's conversation and
  // withdraw the notice.
  server.getState(Chat).clients.breakConnections('person-lin');
  await waitFor(() => expect(rowOf(chat, '还在吗')!.entry.sending).toBeUndefined(), SOON);
  expect(rowOf(chat, FAILED)).toBeUndefined();
});

test('removes the warning that messages may fail as soon as one has reached the agent', async () => {
  const { server } = sandbox;
  const chat = await enter('13800000002');
  await chat.requestAgent();
  // The path contains the session's id, so it can be built only after the request for an agent.
  // The fake reply must be in place before the agent joins, when the app asks for the friendship.
  const path = `/frontend/cs/session/${chat.getState().session!.session_id}/ensure-friend`;
  server.fakeReplies.add({ path, status: 504, times: 1 });
  const WARNING = '客服 客服立夏 已接入，好友同步未完成，若发消息失败请稍后再试。';
  server.triggerEvent('现在就接待');
  await waitFor(() => expect(rowOf(chat, WARNING)).toBeDefined(), SOON);
  await chat.sendText('收到了吗');
  await waitFor(() => expect(received('service-1002', 'person-chen')).toContain('收到了吗'), SOON);
  await waitFor(() => expect(rowOf(chat, WARNING)).toBeUndefined());
});

test('sends a message to the next agent if the queue closed before anybody had read it', async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await chat.requestAgent();
  await chat.sendText('退款呢');
  await signOut();
  // The queue closes while nobody is signed in, so the app learns of it only from the server's
  // answer after the next sign-in.
  server.triggerEvent('关闭排队');

  const again = await enter('13800000001');
  await waitFor(() => expect(rowOf(again, '退款呢')!.entry.waitsFor).toBe('agent'), SOON);
  await beServed(again);
  await waitFor(() => expect(received('service-1002')).toContain('退款呢'), SOON);
});

test('if the agent hands the user over during sending, the message can be resent to the new agent', async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await beServed(chat);
  await waitFor(() => expect(rowOf(chat, '客服立夏将为您服务！')).toBeDefined(), SOON);
  const { contacts } = server.getState(Chat);
  // Removes the friendship on both sides, so that the next message makes the app ask for it again
  // through ensure-friend.
  contacts.relationsOf('person-lin').friends.delete('service-1002');
  contacts.relationsOf('service-1002').friends.delete('person-lin');
  const path = `/frontend/cs/session/${chat.getState().session!.session_id}/ensure-friend`;
  let answer = () => {};
  // Holds the reply until answer() is called. The function passed to the promise runs at once, so
  // answer is already the real one when the test needs it.
  server.fakeReplies.add({ path, after: new Promise<void>((resolve) => (answer = resolve)), times: 1 });
  const introductions = () => server.requests.filter((each) => each.path === path).length;
  // Joining may have caused such requests already, so the test waits for one more than before.
  const before = introductions();
  void chat.sendText('运费退吗');
  await waitFor(() => expect(introductions()).toBeGreaterThan(before), SOON);
  // The handover comes before the reply is released. Once the friendship is settled, the app would
  // try the first agent again unless it checks the session anew.
  server.triggerEvent('转给客服小满');
  answer();
  await waitFor(() => expect(rowOf(chat, FAILED)).toBeDefined(), SOON);
  await chat.resend(rowOf(chat, '运费退吗')!);
  await waitFor(() => expect(received('service-1001')).toContain('运费退吗'), SOON);
  expect(received('service-1002')).not.toContain('运费退吗');
});

test('after the user has left the queue, sends their waiting message only when they tap it', async () => {
  const chat = await enter('13800000001');
  await chat.requestAgent();
  await chat.sendText('退款呢');
  expect(rowOf(chat, '退款呢')!.entry.waitsFor).toBe('agent');
  await chat.endSession();
  expect(rowOf(chat, '退款呢')!.entry.waitsFor).toBe('user');
  // After the next sign-in, the app knows only what the server reports, so wait until the server shows the end.
  const shown = async () => (await apiService.csGetCurrentSession()).data?.status;
  await waitFor(async () => expect(await shown()).toBe('ended'), SOON);
  await signOut();

  const again = await enter('13800000001');
  await waitFor(() => expect(rowOf(again, '退款呢')).toBeDefined());
  await beServed(again);
  // The arrival of this later message shows that sending works, so the older one is missing
  // because the app holds it back.
  await again.sendText('你好');
  await waitFor(() => expect(received('service-1002')).toContain('你好'), SOON);
  expect(received('service-1002')).not.toContain('退款呢');
  void again.resend(rowOf(again, '退款呢')!);
  await waitFor(() => expect(received('service-1002').at(-1)).toBe('退款呢'), SOON);
});

test("after a restart, the user can resend a photo that wasn't sent", async () => {
  const chat = await enter('13800000001');
  await beServed(chat);
  await saveFile('src/assets/icon.png', 'photo.jpg');
  const imageUri = await findSavedFile('photo.jpg');
  const store = conversationStores.get('c2c_service-1002');
  const left = { key: 'photo', id: 'photo', type: 'image', content: '[图片]', imageUri, hasKeptFile: true } as const;
  // Imitates what an earlier run has left behind: a photo that failed, with its file still stored.
  // The sender is the user who is signed in.
  const failed = { ...left, senderId: 'person-lin', isMe: true, time: '', timestamp: 1, sending: 'failed' } as const;
  store.setEntries([failed, ...store.getEntries()]);
  void chat.resend(rowOf(chat, '[图片]')!);
  const photographs = () =>
    sandbox.server
      .getState(Chat)
      .getHistory('service-1002', 'c2c_person-lin', 20)
      .filter(({ imageElem }) => imageElem);
  await waitFor(() => expect(photographs()).toHaveLength(1), SOON);
  // The stored copy is needed only until the photo is sent, and has to be gone afterwards.
  await waitFor(async () => expect(await findSavedFile('photo.jpg')).toBeUndefined());
});

test('doesn’t send a message in the name of another user who signs in before it has been sent', async () => {
  await beServed(await enter('13800000001'));
  await signOut();

  const chat = await enter('13800000002');
  await beServed(chat);
  let answer = () => {};
  const after = new Promise<void>((resolve) => (answer = resolve));
  // Holds the check that precedes sending, so the message is still unsent when its author signs
  // out.
  sandbox.server.fakeReplies.add({ method: 'GET', path: CURRENT, after });
  const asked = sandbox.server.waitForRequest(CURRENT);
  await chat.sendText('我的秘密');
  await asked;
  await signOut();
  const other = await enter('13800000001');
  await waitFor(() => expect(imService.getCurrentUserID()).toBe('person-lin'), SOON);
  // Released only when the other user is logged in to the chat, the moment at which a late answer
  // could send the message under the wrong name.
  answer();
  await other.sendText('我回来了');
  await waitFor(() => expect(received('service-1002')).toContain('我回来了'), SOON);
  // By default, received reads the history with person-lin, the second user, where a message sent
  // in the wrong name would appear.
  expect(received('service-1002')).not.toContain('我的秘密');
  expect(rowOf(other, '我的秘密')).toBeUndefined();
});

test('the user can write to the agent although the previous user signed out during the chat login', async () => {
  const { server } = sandbox;
  await beServed(await enter('13800000002'));
  await signOut();
  let answer = () => {};
  const after = new Promise<void>((resolve) => (answer = resolve));
  server.fakeReplies.add({ method: 'CHAT', path: '/chat/login', after, times: 1 });
  const isLoggingIn = server.waitForRequest('/chat/login');
  await enter('13800000001');
  await isLoggingIn;
  await signOut();

  const chat = await enter('13800000002');
  await waitFor(() => expect(chat.getState().phase).toBe('serving'), SOON);
  // The first user's login completes only now, after the other user has signed in. It must not
  // leave the chat logged in as the first user.
  answer();
  await waitFor(() => expect(imService.getCurrentUserID()).toBe('person-chen'), SOON);
  await chat.sendText('你好');
  await waitFor(() => expect(received('service-1002', 'person-chen')).toContain('你好'), SOON);
});

test('sends a waiting photo to an agent who took over while the app was closed', async () => {
  const { server } = sandbox;
  const first = await enter('13800000002');
  const key = createRandomId();
  await saveFile('src/assets/icon.png', `${key}.jpg`);
  const imageUri = await findSavedFile(`${key}.jpg`);
  const waiting = conversationStores.get('c2c_service');
  // Adds the photo only after the stored entries have been loaded, so that the two can't
  // interfere.
  await waiting.restored;
  waiting.add({ key, type: 'image', content: '[图片]', imageUri, hasKeptFile: true }, 'agent');
  await first.requestAgent();
  await signOut();
  server.triggerEvent('现在就接待');
  // After a restart, no conversation is open.
  conversationStores.reset();
  let answer = () => {};
  const after = new Promise<void>((resolve) => (answer = resolve));
  server.fakeReplies.add({ method: 'CHAT', path: '/chat/login', after, times: 1 });
  const chat = await enter('13800000002');
  await waitFor(() => expect(chat.getState().phase).toBe('serving'), SOON);
  answer();
  const row = () => chat.getState().rows.find((each) => each.key === key);
  await waitFor(() => expect(row()?.conversationID).toBe('c2c_service-1002'), SOON);
  // Waits for any outcome first and then checks which one it is, so a failed photo is reported at
  // once instead of after the time limit.
  await waitFor(() => expect(row()!.entry.sending).not.toBe('underWay'), SOON);
  expect(row()!.entry.sending).toBeUndefined();
});

test('after a sign-out while a message is being sent, the next message still reaches the agent', async () => {
  const { server } = sandbox;
  const first = await enter('13800000001');
  await beServed(first);
  // This reply never comes, so whatever waits for it hangs for good. It applies once, so the check
  // after the next sign-in is answered.
  server.fakeReplies.add({ method: 'GET', path: CURRENT, after: new Promise(() => {}), times: 1 });
  const isChecked = server.waitForRequest(CURRENT);
  void first.sendText('能开专票吗');
  await isChecked;
  await signOut();

  const chat = await enter('13800000001');
  await chat.sendText('还在吗');
  // Deliberately shorter than SOON: the message must not be held up for long by the request that
  // hangs.
  await waitFor(() => expect(received('service-1002')).toContain('还在吗'), { timeout: 15_000 });
});

test('a question that was interrupted by a sign-out can be resent after the next sign-in', async () => {
  const { server } = sandbox;
  const first = await enter('13800000001');
  server.fakeReplies.add({ method: 'GET', path: CURRENT, after: new Promise(() => {}), times: 1 });
  const isAsked = server.waitForRequest(CURRENT);
  void first.sendText('能退款吗');
  await isAsked;
  await signOut();
  const chat = await enter('13800000001');
  await waitFor(() => expect(rowOf(chat, '能退款吗')).toBeDefined(), SOON);
  // Nothing is left that could finish the interrupted attempt, so a row still shown as under way
  // would stay so and couldn't be resent.
  expect(chat.getState().rows.filter(({ entry }) => entry.sending === 'underWay')).toEqual([]);
});

test("doesn't resend a failed message automatically in the next session with the same agent", async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await beServed(chat);
  const body = { code: 6012, desc: 'request timeout' };
  // Fails one attempt only. The later message gets through, so the first one could as well if the
  // app tried it by itself.
  server.fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', body, times: 1 });
  await chat.sendText('太慢了');
  expect(rowOf(chat, '太慢了')!.entry.waitsFor).toBe('connection');
  await chat.endSession();
  chat.closeEndedSession();
  await beServed(chat);
  await chat.sendText('你好');
  await waitFor(() => expect(received('service-1002')).toContain('你好'), SOON);
  expect(received('service-1002')).not.toContain('太慢了');
  expect(rowOf(chat, '太慢了')!.entry.sending).toBe('failed');
});

test('resends a message to the same agent who takes a new session in the meantime', async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await beServed(chat);
  const body = { code: 6012, desc: 'request timeout' };
  server.fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', body, times: 1 });
  await chat.sendText('还没退款');
  await chat.endSession();
  let answer = () => {};
  const after = new Promise<void>((resolve) => (answer = resolve));
  // Before it resends, the app searches the history for the message, in case the first attempt
  // arrived after all. Holding that search leaves time for a new session to begin.
  server.fakeReplies.add({ method: 'CHAT', path: '/chat/getC2CHistoryMessageList', after, times: 1 });
  const isSearching = server.waitForRequest('/chat/getC2CHistoryMessageList');
  const resent = chat.resend(rowOf(chat, '还没退款')!);
  await isSearching;
  await beServed(chat);
  answer();
  await resent;
  await waitFor(() => expect(received('service-1002').at(-1)).toBe('还没退款'), SOON);
  expect(rowOf(chat, '还没退款')).toBeDefined();
});

test("the user can ask for an agent again if the server doesn't report the end of a session", async () => {
  const { server } = sandbox;
  const chat = await enter('13800000001');
  await chat.requestAgent();
  // Comes first, so that the end triggered below is already one that the server conceals.
  server.triggerEvent('不再报告已结束的会话');
  server.triggerEvent('现在就接待');
  server.triggerEvent('客服结束会话');
  await waitFor(() => expect(rowOf(chat, '本次服务已结束，感谢您的咨询')).toBeDefined(), SOON);
  await waitFor(() => expect(chat.getState()).toMatchObject({ phase: 'idle', isRatingOpen: false }), SOON);
});

test('accepts a repeated rating if the response to the first one was lost', async () => {
  const { server } = sandbox;
  const { fakeReplies: faked } = server;
  const chat = await enter('13800000001');
  await beServed(chat);
  server.triggerEvent('客服结束会话');
  await waitFor(() => expect(chat.getState().isRatingOpen).toBe(true), SOON);
  // The server takes the rating but its response is lost, and the session can't be checked either,
  // so the first call has to return a notice. For the second call, undefined means success.
  faked.add({ path: '/frontend/cs/rating', lost: true, times: 1 });
  faked.add({ path: CURRENT, status: 504 });
  expect(await chat.rate(5, '')).toMatchObject({ title: '提示' });
  faked.clear();
  expect(await chat.rate(5, '')).toBeUndefined();
});

test('shows the notice about the queue only once if the user writes several messages', async () => {
  const chat = await enter('13800000001');
  const shown = () => chat.getState().rows.map(({ entry }) => entry.content);
  await chat.requestAgent();
  const expected = ['要发票', '抬头在备注里', '您正在排队中，客服接入后即可收到您的消息'];
  for (const words of expected.slice(0, 2)) await chat.sendText(words);
  // The filter keeps duplicates, so a second notice would make four entries instead of three. The
  // order also matters: the notice stands below both messages.
  expect(shown().filter((words) => expected.includes(words))).toEqual(expected);
  await chat.endSession();
  await chat.resend(rowOf(chat, '要发票')!);
  expect(rowOf(chat, '要发票')!.entry.waitsFor).toBe('agent');
});

test('removes the notice about the queue when an agent joins', async () => {
  const chat = await enter('13800000001');
  await chat.requestAgent();
  await chat.sendText('要发票');
  expect(rowOf(chat, '您正在排队中，客服接入后即可收到您的消息')).toBeDefined();
  await beServed(chat);
  // Checked without waiting: the notice has to be gone by the time the chat shows the agent.
  expect(rowOf(chat, '您正在排队中，客服接入后即可收到您的消息')).toBeUndefined();
});

test('after a restart, also shows the messages with the agent who handed the user over', async () => {
  const server = sandbox.server.getState(Chat);
  // In seconds, so the older message below, at now - 600, was written ten minutes before the newer
  // one.
  const now = Math.floor(Date.now() / 1000);
  const write = (agent: string, text: string, at: number) => {
    server.write(agent, { userID: 'person-chen' }, textContent(text), at);
    // Marks the whole conversation as read, so that no unread message draws the app's attention to
    // the former agent.
    server.updateView('person-chen', `c2c_${agent}`, (view, length) => (view.readCount = length));
  };
  write('service-1002', '我为您转给小满', now - 600);
  write('service-1001', '您好，我是小满', now);
  const chat = await enter('13800000002');
  await waitFor(() => expect(rowOf(chat, '我为您转给小满')).toBeDefined(), SOON);
});
