/*
 * These tests run the friend, request and phone book services against a sandbox server. Most sign
 * in as the same person first, then change the state of the server or add a fake reply, and call
 * the service. They compare its result, and at times also what the server has stored or received.
 * Because the services are real and only the phone book and alerts are mocked, the order matters:
 * a fake reply must be in place before the call that should meet it.
 */
import { Alert } from 'react-native';

import { Chat } from '../../../sandbox/chat/Chat';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { CHAT_SDK_APP_ID } from '../../config/settings';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { requestPhoneBook } from '../../platform/device/phoneBook';
import { imService } from '../chat';
import { initIM } from '../chat/startUp';
import { login } from '../session/session';
import { loadFriends } from './chatContacts';
import { endFriendship, loadContactProfile } from './contactProfile';
import { normalizeContactsTab } from './contactsTab';
import {
  answerOrCancelFriendRequest,
  loadFriendRequests,
  loadPendingRequestTo,
  sendFriendRequest,
} from './friendRequests';
import { maskFriendPhone } from './maskFriendPhone';
import { loadPhoneBookWithUsers, normalizePhone } from './phoneBook';

// The mock has no result of its own. A test that calls `loadPhoneBookWithUsers` must set one
// first, because that function takes `access` and `contacts` from the resolved value.
jest.mock('../../platform/device/phoneBook', () => ({ requestPhoneBook: jest.fn() }));

const sandbox = sandboxForEachTest();
const LIN = 'person-lin';

/**
 * The platform and chat each need their own credential for the same person: a token for `login`, a
 * signature for `initIM`.
 */
async function signIn() {
  const { users } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  const lin = users.findByUuid(LIN)!;
  await login(users.createToken(lin), { phone: lin.profile.phone, uuid: LIN });
  await initIM({ userID: LIN, userSig: chat.clients.issueSignature(LIN) });
}

test('accepts only mobile numbers from mainland China', () => {
  // The last number ends in eleven valid digits, 13800000001. It is refused only because its 00
  // isn't followed by 86, which is checked before the text is cut to eleven digits.
  const numbers = ['+86 138-0000-0001', '008613800000001', '138 0000 0001', '+1 415 555 2671', '001 13800000001'];
  expect(numbers.map(normalizePhone)).toEqual(['13800000001', '13800000001', '13800000001', '', '']);
  // None of these has a foreign prefix, so the check of the digits themselves must refuse them.
  // The landline has twelve digits, of which 85185551234 remain after the cut.
  expect(['0851-85551234', '1234567890', '12800000001', undefined].map(normalizePhone)).toEqual(['', '', '', '']);
});

test('shows which contacts of the phone book use the app', async () => {
  await signIn();
  // Four numbers become three items: the landline is dropped, while the two spellings of one
  // mobile number both stay. The empty name turns into 未知.
  const contacts = [
    { name: ' 小顾 ', phones: ['+86 138-0851-2290', '138 0851 2290', '0851 1234567'] },
    { name: '', phones: ['13700000000'] },
  ];
  jest.mocked(requestPhoneBook).mockResolvedValue({ access: 'granted', contacts });
  const { items } = await loadPhoneBookWithUsers();
  expect(items.map(({ name, user }) => [name, user?.nickname])).toEqual([
    ['小顾', '顾南星'],
    ['小顾', '顾南星'],
    ['未知', undefined],
  ]);
  // Three items lead to two numbers in the request, since duplicates are removed after
  // normalizing.
  expect(sandbox.server.requests.at(-1)?.body).toEqual({ phones: ['13808512290', '13700000000'] });

  // Both replies are unsuccessful, but the second message means that nobody is registered, which
  // isn't a failure. The items must survive in either case.
  for (const [message, failure] of [
    ['太频繁', '太频繁'],
    ['暂无已注册的联系人', undefined],
  ]) {
    sandbox.server.fakeReplies.add({
      path: '/user/friend/contacts-check',
      body: { success: false, message },
      times: 1,
    });
    expect(await loadPhoneBookWithUsers()).toMatchObject({ failure, items: [{}, {}, {}] });
  }
});

test("reports an error, not an empty friend list, if chat doesn't respond", async () => {
  // A code other than 0 counts as no answer. With an empty list instead, the user would seem to
  // have no friends.
  sandbox.server.fakeReplies.add({ path: '/chat/getFriendList', body: { code: 6012, desc: 'request timeout' } });
  await signIn();
  expect(await loadFriends()).toMatchObject({ success: false, data: undefined });
  expect(await loadContactProfile('person-xu', { name: '许佳宁' })).toMatchObject({ success: false });
});

test('loads the friend list even if the login to chat takes seconds', async () => {
  // `readFriends` allows 6000 ms for the login and another 6000 ms for the list. At 3200 ms each,
  // the two take 6400 ms, which a single limit for both would cut off.
  const { users, fakeReplies } = sandbox.server;
  // The real chat SDK sends an additional request for the friends' names, so each request may take less time.
  fakeReplies.add({ method: 'CHAT', delayMs: CHAT_SDK_APP_ID ? 2400 : 3200 });
  const signature = sandbox.server.getState(Chat).clients.issueSignature(LIN);
  const { phone } = users.findByUuid(LIN)!.profile;
  // The chat credentials go in with `login`, and nothing here waits for `initIM`, so `loadFriends`
  // has to cope with a chat login that isn't finished.
  await login(users.createToken(users.findByUuid(LIN)!), { phone, uuid: LIN }, { im_uid: LIN, im_token: signature });
  expect(await loadFriends()).toMatchObject({ success: true });
});

test.each([
  ['小许', '小许'],
  ['person-xu', '用户'],
])('never shows the id of a friend as their name: %s', async (given, name) => {
  await signIn();
  // Without a nickname, the name can only come from the caller. An id given as the name is
  // ignored, which leaves 用户.
  sandbox.server.users.findByUuid('person-xu')!.profile.nickname = '';
  expect(await loadContactProfile('person-xu', { name: given })).toMatchObject({
    data: { name, nickname: name, isFriend: true },
  });
  // The conversation list isn't told the given name, so it shows 用户 in both cases.
  const talk = (await imService.getConversationList()).find(({ userID }) => userID === 'person-xu');
  expect(talk?.showName).toBe('用户');
});

test("shows the name that the user has given a friend instead of the friend's nickname", async () => {
  await signIn();
  // This nickname equals the placeholder for people without a name. The name given by the user
  // must win even then, and the nickname must stay as it is.
  sandbox.server.users.findByUuid('person-xu')!.profile.nickname = '用户';
  sandbox.server.getState(Chat).contacts.relationsOf(LIN).friends.set('person-xu', '小许');
  expect(await loadContactProfile('person-xu', { name: '' })).toMatchObject({
    data: { name: '小许', nickname: '用户' },
  });
});

test('recognizes that a friend request was accepted if the response was lost', async () => {
  await signIn();
  const { fakeReplies } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  const request = (await loadFriendRequests()).data!.find(({ nickname }) => nickname === '沈知夏')!;
  // The server carries out the request although its response is lost, as the check of `friends`
  // below confirms.
  fakeReplies.add({ path: '/user/friend/request/respond', lost: true, times: 1 });
  expect(await answerOrCancelFriendRequest(request, 'accept', (result) => result, createDialogOrigin())).toMatchObject({
    outcome: 'done',
  });
  expect(chat.contacts.relationsOf(LIN).friends.has('person-shen')).toBe(true);

  // This builds on the friendship accepted above. Success has to be established without the
  // response to the deletion.
  fakeReplies.add({ path: '/user/friend/delete', lost: true, times: 1 });
  expect(await endFriendship('person-shen')).toMatchObject({ success: true });
});

test('adds a friend at once if the other user accepts everybody', async () => {
  await signIn();
  // The mock keeps dialogs from opening and records their title and text for the checks below.
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  const { fakeReplies } = sandbox.server;
  const refusal = { title: '添加失败', failureMessage: '请稍后重试' };
  const chat = sandbox.server.getState(Chat);
  chat.contacts.relationsOf('person-chen').addOption = 0;
  expect(await sendFriendRequest(createDialogOrigin(), 'person-chen', '', refusal)).toMatchObject({ outcome: 'added' });
  fakeReplies.add({ path: '/user/friend/add', lost: true, times: 1 });
  expect(await sendFriendRequest(createDialogOrigin(), 'person-shen', '你好', refusal)).toMatchObject({
    outcome: 'pending',
  });
  const known = { success: true, data: { status: 'friends' }, message: '你们已经是好友了' };
  // The first call has already made this user a friend. The status in the reply differs from a new
  // request, so the result carries the server's message.
  fakeReplies.add({ path: '/user/friend/add', body: known, times: 1 });
  const asked = await sendFriendRequest(createDialogOrigin(), 'person-chen', '', refusal);
  expect(asked).toMatchObject({ hasOtherStatus: true, message: known.message });
  chat.contacts.relationsOf('person-zhao').addOption = 2;
  expect(await sendFriendRequest(createDialogOrigin(), 'person-zhao', '', refusal)).toBeUndefined();
  expect(alert.mock.lastCall?.slice(0, 2)).toEqual(['添加失败', '对方拒绝添加好友']);
  // A 504 leaves open whether the request arrived, so the alert must not use the failure title
  // from `refusal`.
  fakeReplies.add({ path: '/user/friend/add', status: 504, times: 1 });
  expect(await sendFriendRequest(createDialogOrigin(), 'person-zhao', '', refusal)).toBeUndefined();
  expect(alert.mock.lastCall?.slice(0, 2)).toEqual(['提示', expect.stringContaining('暂未收到结果')]);
});

test('finds the pending friend request to one of several users', async () => {
  await signIn();
  const { requests } = sandbox.server.getState(Chat).contacts;
  // With two requests pending, the right one can only be found by its recipient.
  const toChen = requests.add(LIN, 'person-chen', '你好');
  requests.add(LIN, 'person-zhao', '你好');
  expect(await loadPendingRequestTo('person-chen')).toMatchObject({ success: true, data: toChen.id });
  requests.setStatus(LIN, 'person-chen', 3);
  // Success without data means that no request is pending, as opposed to a failed lookup.
  expect(await loadPendingRequestTo('person-chen')).toMatchObject({ success: true, data: undefined });
});

test("hides the middle of a friend's phone number", () => {
  expect(['139****0637', '139 8512 0637', '12345678', '123456', ''].map(maskFriendPhone)).toEqual([
    '139****0637',
    '139**0637',
    '12345678',
    '未设置',
    '未设置',
  ]);
});

test('a link to the contacts opens the tab that it names', () => {
  // Case and outer spaces don't matter, and a missing or unknown name falls back to the friends
  // tab.
  expect([' View_Requests', 'phone', 'GROUPS', 'else', undefined].map(normalizeContactsTab)).toEqual([
    'requests',
    'phonebook',
    'groups',
    'friends',
    'friends',
  ]);
});
