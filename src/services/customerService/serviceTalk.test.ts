/*
 * Plays whole conversations with customer service against a sandbox platform and checks two sides:
 * the rows the user sees and the messages an agent has received. A test signs somebody in with
 * enter, usually gets them an agent with beServed, and then disturbs the course of things:
 * `happen` triggers an event at the platform, while entries in `faked` delay, drop or replace
 * responses until they are cleared. Much depends on the order of these steps, since the tests are
 * about what the app does while it knows less than the platform. The cleanup after each test ends
 * the visit and signs the user out.
 */
import { waitFor } from '@testing-library/react-native';

import { Chat } from '../../../sandbox/chat/Chat';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { isOffline } from '../../platform/device/network';
import { keepFile, keptFile } from '../../platform/storage/localFiles';
import { imService } from '../chat/startedService';
import { conversationStores } from '../chat/store/conversationStores';
import { checkAuth, login, logout } from '../session/session';
import { talkOf } from './useServiceTalk';

// The phone counts as online unless a test says otherwise. The listener for the network's return
// never fires, so no test can rely on it to get waiting messages moving.
jest.mock('../../platform/device/network', () => ({ isOffline: jest.fn(() => false), onNetworkBack: () => () => {} }));

const sandbox = sandboxForEachTest();
const SOON = { timeout: 40_000 };
const FAILED = '消息发送失败，请重试';
/**
 * The app asks here which session is current. A test that fakes a 504 for this path leaves the app
 * unable to learn of a new, changed or ended session.
 */
const CURRENT = '/frontend/cs/session/current';

/** Opens the service on the same phone, whoever was there before. */
async function enter(phone: string) {
  const { platform } = sandbox;
  const person = platform.people.withPhone(phone)!;
  const { uuid } = person.profile;
  const signature = platform.of(Chat).clients.issueSignature(uuid);
  await login(platform.people.signIn(person), { phone, uuid }, { im_uid: uuid, im_token: signature });
  const talk = talkOf(uuid);
  // Kept for signOut, which has to end this visit. Later calls of attend in the tests make the app
  // look again and drop the returned function.
  leave = talk.attend();
  return talk;
}
/**
 * Does nothing at first, so that signOut also works if a test fails before enter gets this far.
 */
let leave = () => {};

async function signOut() {
  leave();
  await logout();
}
beforeEach(checkAuth);
afterEach(signOut);

type Talk = Awaited<ReturnType<typeof enter>>;

/**
 * Asks for an agent and has one accept at once. The request must come first, as it puts the user
 * in the queue. Returns once the app itself knows that it is being served; in these tests the
 * agent is service-1002.
 */
async function beServed(talk: Talk) {
  await talk.start();
  sandbox.platform.happen('现在就接待');
  await waitFor(() => expect(talk.getShown()).toMatchObject({ phase: 'serving' }), SOON);
}

/**
 * Finds the first row with exactly this content, be it a message or a notice of the app. Returns
 * undefined if there is none, which tests use to check that a notice is gone.
 */
const rowOf = (talk: Talk, words: string) => talk.getShown().rows.find(({ entry }) => entry.content === words);

/** What an agent has from somebody, the oldest first. */
const received = (agent: string, person = 'person-lin') =>
  sandbox.platform
    .of(Chat)
    .history(agent, `c2c_${person}`, 20)
    .flatMap(({ isSelf, textElem }) => (isSelf || !textElem ? [] : (textElem as { text: string }).text))
    .toReversed();

// After a handover the session is still being served, so both messages go to the new agent,
// service-1001, in the order written. After the end there is nobody to receive them, and they stay
// marked as failed. In both cases the history of service-1002 must not change.
test.each([
  ['handed over', '转给客服小满', 'serving', undefined, ['在吗', '发票呢']],
  ['ended', '客服结束会话', 'ended', 'failed', []],
])(
  'of what waits for the line, nothing reaches an agent whose case was %s',
  async (_, event, status, sending, taken) => {
    const talk = await enter('13800000001');
    await beServed(talk);
    // The histories may already hold messages, so the test compares against this state instead of
    // an empty list.
    const before = [received('service-1001'), received('service-1002')];
    const silence = { method: 'CHAT', path: '/chat/sendMessage', body: { code: 6012, desc: 'request timeout' } };
    sandbox.platform.faked.add(silence);
    await talk.write('在吗');
    await talk.write('发票呢');
    // Waits for the failure before the line is restored. Otherwise a message could still reach the
    // former agent before the event.
    await waitFor(() => expect(rowOf(talk, '发票呢')!.entry.sending).toBe('failed'), SOON);
    sandbox.platform.faked.clear();
    sandbox.platform.happen(event);
    await waitFor(() => expect(talk.getShown().session).toMatchObject({ status }), SOON);
    await waitFor(() => expect(rowOf(talk, '发票呢')!.entry.sending).toBe(sending), SOON);
    expect([received('service-1001'), received('service-1002')]).toEqual([[...before[0]!, ...taken], before[1]]);
  },
);

test('what is written before anybody knows of the case reaches its agent; without a line the app answers meanwhile', async () => {
  await beServed(await enter('13800000001'));
  // The session continues at the platform after signing out, so on the next visit the app has an
  // agent without knowing it yet.
  await signOut();
  const { faked } = sandbox.platform;
  const talk = await enter('13800000001');
  const answers = (to: Talk) =>
    to.getShown().rows.filter(({ entry }) => entry.content.startsWith('感谢您的咨询')).length;
  await talk.write('还在吗');
  await waitFor(() => expect(received('service-1002')).toContain('还在吗'), SOON);
  expect(answers(talk)).toBe(0);
  await signOut();

  // Now the app can't find out about the session. It answers by itself and shows the question as
  // sent, but must still pass it on once the platform responds again.
  faked.add({ path: CURRENT, status: 504 });
  const again = await enter('13800000001');
  await again.write('运费呢');
  await waitFor(() => expect(answers(again)).toBe(1), SOON);
  expect(rowOf(again, '运费呢')!.entry.sending).toBeUndefined();
  faked.clear();
  again.attend();
  await waitFor(() => expect(received('service-1002')).toContain('运费呢'), SOON);
});

test('what only the app has answered, while an agent may have had the case, is not taken for said once that is over', async () => {
  const { platform } = sandbox;
  await beServed(await enter('13800000001'));
  await signOut();
  platform.faked.add({ path: CURRENT, status: 504 });
  const talk = await enter('13800000001');
  await talk.write('能开专票吗');
  await waitFor(() => expect(rowOf(talk, '能开专票吗')!.entry.sending).toBeUndefined(), SOON);
  // The session ends before the platform responds again, so the first thing the app can learn is
  // that it is over. No agent has read the question, and the mark of failure has to return.
  platform.happen('客服结束会话');
  platform.faked.clear();
  talk.attend();
  await waitFor(() => expect(rowOf(talk, '能开专票吗')!.entry.sending).toBe('failed'), SOON);
});

test('words go on to an agent of whom nothing else is told while the platform is silent, but not past a hand-over', async () => {
  const { platform } = sandbox;
  const talk = await enter('13800000001');
  await beServed(talk);
  // The app already knows its agent here, so a silent platform alone must not hold back the
  // message.
  platform.faked.add({ path: CURRENT, status: 504 });
  await talk.write('发票呢');
  await waitFor(() => expect(received('service-1002')).toContain('发票呢'), SOON);
  platform.happen('转给客服小满');
  // Once this notice is visible, the app knows that its former agent is no longer responsible.
  // With the platform still silent it has to hold back the next message rather than send it to
  // service-1002.
  await waitFor(() => expect(rowOf(talk, '客服小满将为您服务！')).toBeDefined(), SOON);
  await talk.write('抬头呢');
  await waitFor(() => expect(rowOf(talk, '抬头呢')!.entry.sending).toBe('failed'), SOON);
  platform.faked.clear();
  talk.attend();
  await waitFor(() => expect(received('service-1001')).toContain('抬头呢'), SOON);
  expect(received('service-1002')).not.toContain('抬头呢');
});

test('words reach their agent on a line so slow that the chat is asked before the platform has answered', async () => {
  const { platform } = sandbox;
  const talk = await enter('13800000001');
  await beServed(talk);
  let answer = () => {};
  platform.faked.add({
    path: CURRENT,
    after: new Promise<void>((resolve) => (answer = resolve)),
  });
  // Leaves the chat's own check without a response as well. The platform's answer is released only
  // after this check has been requested, which is the order that the test is about.
  platform.faked.add({ method: 'CHAT', path: '/chat/getSelfInfo', silent: true });
  const isChatAsked = platform.requested('/chat/getSelfInfo');
  await talk.write('能改地址吗');
  await isChatAsked;
  answer();
  const hasArrived = () => received('service-1002').includes('能改地址吗');
  // Stops waiting at either outcome, so that a wrongly reported failure shows at once and not
  // after 40 seconds. The next line then tells which of the two it was.
  await waitFor(() => expect(hasArrived() || rowOf(talk, FAILED) !== undefined).toBe(true), SOON);
  expect(hasArrived()).toBe(true);
});

test('nothing leaves on a line that stands still, and would deliver it after the end of the talk', async () => {
  const { platform } = sandbox;
  const talk = await enter('13800000001');
  await beServed(talk);
  let goOn = () => {};
  const after = new Promise<void>((resolve) => (goOn = resolve));
  platform.faked.add({ path: CURRENT, status: 504 });
  // Without a path, this entry holds back chat requests of whatever kind until goOn is called.
  platform.faked.add({ method: 'CHAT', after });
  await talk.write('能换货吗');
  const isHeld = waitFor(() => expect(rowOf(talk, FAILED)).toBeDefined(), SOON);
  // The app may either report a failure or already have asked to send. The test goes on in both
  // cases, because what counts is that nothing arrives once the line moves again after the end.
  await Promise.race([isHeld, platform.requested('/chat/sendMessage')]);
  platform.happen('客服结束会话');
  platform.faked.clear();
  goOn();
  talk.attend();
  await waitFor(() => expect(rowOf(talk, '能换货吗')!.entry.sending).toBe('failed'), SOON);
  expect(received('service-1002')).not.toContain('能换货吗');
});

test('no failure stays under words that turn out to have arrived', async () => {
  const { platform } = sandbox;
  const talk = await enter('13800000001');
  await beServed(talk);
  const breakLine = () => platform.of(Chat).clients.breakConnections('person-lin');
  let arrive = () => {};
  const after = new Promise<void>((resolve) => (arrive = resolve));
  // Holds the message on its way, so that the connection can break after it was sent but before
  // the app hears of its arrival.
  platform.faked.add({ method: 'CHAT', path: '/chat/sendMessage', after });
  const isSent = platform.requested('/chat/sendMessage');
  await talk.write('还在吗');
  await isSent;
  // So nobody sends it a second time once the line is back.
  platform.faked.add({ path: CURRENT, status: 504 });
  breakLine();
  await waitFor(() => expect(rowOf(talk, FAILED)).toBeDefined(), SOON);
  arrive();
  await waitFor(() => expect(received('service-1002')).toContain('还在吗'), SOON);
  // The message has arrived by now, but the app still shows it as failed. After this second break
  // it must notice the arrival and remove both the mark and the notice.
  breakLine();
  await waitFor(() => expect(rowOf(talk, '还在吗')!.entry.sending).toBeUndefined(), SOON);
  expect(rowOf(talk, FAILED)).toBeUndefined();
});

test('nobody reads that an agent may be out of reach who has got their words', async () => {
  const { platform } = sandbox;
  const talk = await enter('13800000002');
  await talk.start();
  const path = `/frontend/cs/session/${talk.getShown().session!.session_id}/ensure-friend`;
  // Fails just once, so the warning appears but a later attempt can succeed. The session id is
  // already known while the user is still in the queue.
  platform.faked.add({ path, status: 504, times: 1 });
  const WARNING = '客服 客服立夏 已接入，好友同步未完成，若发消息失败请稍后再试。';
  platform.happen('现在就接待');
  await waitFor(() => expect(rowOf(talk, WARNING)).toBeDefined(), SOON);
  await talk.write('收到了吗');
  await waitFor(() => expect(received('service-1002', 'person-chen')).toContain('收到了吗'), SOON);
  // A message that has reached the agent disproves the warning, so it must disappear.
  await waitFor(() => expect(rowOf(talk, WARNING)).toBeUndefined());
});

test('nothing leaves for an agent while the phone knows that it has no network', async () => {
  const talk = await enter('13800000001');
  await beServed(talk);
  jest.mocked(isOffline).mockReturnValue(true);
  sandbox.platform.faked.add({ path: CURRENT, status: 504 });
  await talk.write('发票呢');
  await waitFor(() => expect(rowOf(talk, FAILED)).toBeDefined(), SOON);
  // The session ends while the phone is still offline. When the network is back, the message must
  // not go out to the agent of a finished session.
  sandbox.platform.happen('客服结束会话');
  // The mock keeps its value beyond this test, so it has to be set back for the following ones
  // too.
  jest.mocked(isOffline).mockReturnValue(false);
  sandbox.platform.faked.clear();
  await waitFor(() => expect(talk.getShown()).toMatchObject({ phase: 'ended' }), SOON);
  expect(rowOf(talk, '发票呢')!.entry.sending).toBe('failed');
  expect(received('service-1002')).not.toContain('发票呢');
});

test.each(['tells of it', 'tells of none', 'refuses to tell'])(
  'what waits in a queue that closes while the app is closed reaches the next agent, where the platform %s',
  async (how) => {
    const { platform } = sandbox;
    const talk = await enter('13800000001');
    await talk.start();
    await talk.write('退款呢');
    await signOut();
    // Applies to the last two cases: the platform no longer mentions the closed queue. In the last
    // one it even refuses the request, so the app has to conclude from its own records that the
    // queue is gone.
    if (how !== 'tells of it') platform.happen('不再报告已结束的会话');
    if (how === 'refuses to tell')
      platform.faked.add({ path: CURRENT, method: 'GET', body: { success: false, message: '当前没有会话' } });
    platform.happen('关闭排队');

    const again = await enter('13800000001');
    await waitFor(() => expect(rowOf(again, '排队已结束，请再次点击「联系人工」')).toBeDefined(), SOON);
    // The message is kept, but now depends on the user asking for an agent again. When that
    // happens, it goes out without being resent.
    expect(rowOf(again, '退款呢')).toMatchObject({ waits: '尚未发出，点「联系人工客服」后自动送达' });
    platform.faked.clear();
    await beServed(again);
    await waitFor(() => expect(received('service-1002')).toContain('退款呢'), SOON);
  },
);

test('what waits until an agent is a friend again reaches whoever has the case by then', async () => {
  const { platform } = sandbox;
  const talk = await enter('13800000001');
  await beServed(talk);
  await waitFor(() => expect(rowOf(talk, '客服立夏将为您服务！')).toBeDefined(), SOON);
  const { contacts } = platform.of(Chat);
  // The friendship is removed on both sides, so the app has to request it again before the message
  // can be delivered.
  contacts.of('person-lin').friends.delete('service-1002');
  contacts.of('service-1002').friends.delete('person-lin');
  const path = `/frontend/cs/session/${talk.getShown().session!.session_id}/ensure-friend`;
  let answer = () => {};
  platform.faked.add({ path, after: new Promise<void>((resolve) => (answer = resolve)), times: 1 });
  const introductions = () => platform.requests.filter((each) => each.path === path).length;
  // Connecting the agent may already have caused such requests. Only a higher count proves that
  // the message has triggered a new one.
  const before = introductions();
  await talk.write('运费退吗');
  await waitFor(() => expect(introductions()).toBeGreaterThan(before), SOON);
  // The handover happens while that request is still open. Its answer concerns service-1002, but
  // by then the message belongs to service-1001.
  platform.happen('转给客服小满');
  answer();
  await waitFor(() => expect(received('service-1001')).toContain('运费退吗'), SOON);
  expect(received('service-1002')).not.toContain('运费退吗');
});

test('what somebody gave up in the queue is there again for them, and reaches an agent only when they say so', async () => {
  const talk = await enter('13800000001');
  await talk.start();
  await talk.write('退款呢');
  expect(rowOf(talk, '退款呢')).toMatchObject({ waits: '等待客服接入', entry: { sending: 'failed' } });
  await talk.end();
  // Ending the wait is the user's own decision, so the message no longer waits for anyone. Unlike
  // after a queue closed by the platform, the next agent must not get it automatically.
  expect(rowOf(talk, '退款呢')).toMatchObject({ waits: undefined, entry: { sending: 'failed' } });
  // The next run knows only what the platform shows.
  const shown = async () => (await apiService.csGetCurrentSession()).data?.status;
  await waitFor(async () => expect(await shown()).toBe('ended'), SOON);
  await signOut();

  const again = await enter('13800000001');
  await waitFor(() => expect(rowOf(again, '退款呢')).toBeDefined());
  await beServed(again);
  await again.write('你好');
  await waitFor(() => expect(received('service-1002')).toContain('你好'), SOON);
  expect(received('service-1002')).not.toContain('退款呢');
  again.resend(rowOf(again, '退款呢')!);
  await waitFor(() => expect(received('service-1002').at(-1)).toBe('退款呢'), SOON);
});

test('a photograph of an earlier run that the chat could not bring to its agent is whole when it is sent again', async () => {
  const talk = await enter('13800000001');
  await beServed(talk);
  await keepFile('src/assets/icon.png', 'photo.jpg');
  const imageUri = await keptFile('photo.jpg');
  const store = conversationStores.of('c2c_service-1002');
  const left = { key: 'photo', id: 'photo', type: 'image', content: '[图片]', imageUri, hasKeptFile: true } as const;
  const failed = { ...left, senderId: 'person-lin', isMe: true, time: '', timestamp: 1, sending: 'failed' } as const;
  // Puts the failed photograph directly into the conversation, as if left over from an earlier
  // run. It goes in front because its timestamp, 1, makes it the oldest.
  store.setEntries([failed, ...store.getEntries()]);
  talk.resend(rowOf(talk, '[图片]')!);
  const photographs = () =>
    sandbox.platform
      .of(Chat)
      .history('service-1002', 'c2c_person-lin', 20)
      .filter(({ imageElem }) => imageElem);
  await waitFor(() => expect(photographs()).toHaveLength(1), SOON);
  // The stored copy is needed until the photograph has arrived, and must be gone afterwards.
  await waitFor(async () => expect(await keptFile('photo.jpg')).toBeUndefined());
});

test('what one person is about to say never leaves in the name of the next', async () => {
  await beServed(await enter('13800000001'));
  await signOut();

  const talk = await enter('13800000002');
  await beServed(talk);
  let answer = () => {};
  const after = new Promise<void>((resolve) => (answer = resolve));
  // Stops the second person's message at the question about the current session, so that it is
  // still pending when they sign out.
  sandbox.platform.faked.add({ method: 'GET', path: CURRENT, after });
  const asked = sandbox.platform.requested(CURRENT);
  await talk.write('我的秘密');
  await asked;
  await signOut();
  const other = await enter('13800000001');
  // The chat must already belong to the next person before the pending answer is released. Only
  // then could the old message go out under the wrong name.
  await waitFor(() => expect(imService.getCurrentUserID()).toBe('person-lin'), SOON);
  answer();
  await other.write('我回来了');
  // The arrival of this later message shows that sending works again, so the absence of the
  // earlier one means something.
  await waitFor(() => expect(received('service-1002')).toContain('我回来了'), SOON);
  expect(received('service-1002')).not.toContain('我的秘密');
  expect(rowOf(other, '我的秘密')).toBeUndefined();
});

test('a case that is taken and ended before anybody hears of it leaves the way to another one open', async () => {
  const { platform } = sandbox;
  const talk = await enter('13800000001');
  await talk.start();
  // There is no await between these events, so the app gets no chance to see the session being
  // served. It must end up idle, without asking for a rating, so that a new request is possible.
  platform.happen('不再报告已结束的会话');
  platform.happen('现在就接待');
  platform.happen('客服结束会话');
  await waitFor(() => expect(rowOf(talk, '本次服务已结束，感谢您的咨询')).toBeDefined(), SOON);
  await waitFor(() => expect(talk.getShown()).toMatchObject({ phase: 'idle', isRating: false }), SOON);
});

test('a rating that is refused because the first one had arrived unheard has arrived', async () => {
  const { platform } = sandbox;
  const { faked } = platform;
  const talk = await enter('13800000001');
  await beServed(talk);
  platform.happen('客服结束会话');
  await waitFor(() => expect(talk.getShown().isRating).toBe(true), SOON);
  // The first rating is stored, but its response gets lost. As the current session can't be loaded
  // either, the app can only report an unknown result.
  faked.add({ path: '/frontend/cs/rating', lost: true, times: 1 });
  faked.add({ path: CURRENT, status: 504 });
  expect(await talk.rate(5, '')).toMatchObject({ title: '提示' });
  faked.clear();
  // The platform refuses the second rating. The app now sees that the session is already rated and
  // treats this as success.
  expect(await talk.rate(5, '')).toBeUndefined();
});

test('several questions in the queue get one answer, and what is to leave after it shows the way to a person', async () => {
  const talk = await enter('13800000001');
  const shown = () => talk.getShown().rows.map(({ entry }) => entry.content);
  await talk.start();
  const expected = ['要发票', '抬头在备注里', '您正在排队中，客服接入后即可收到您的消息'];
  for (const words of expected.slice(0, 2)) await talk.write(words);
  // The filter would keep a repeated answer, so this proves that there is just one, below both
  // questions.
  expect(shown().filter((words) => expected.includes(words))).toEqual(expected);
  await talk.end();
  // Resending without an agent or a queue can't deliver anything, so the row has to say how to
  // reach an agent.
  talk.resend(rowOf(talk, '要发票')!);
  expect(rowOf(talk, '要发票')).toMatchObject({ waits: '尚未发出，点「联系人工客服」后自动送达' });
});
