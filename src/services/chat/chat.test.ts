/*
 * Runs the chat service on simulated phones against the sandbox server. A test opens one
 * `IMService` per phone, acts through its methods, and compares what listeners, histories and
 * conversation lists report on each side. Through `getState(Chat)` and `fakeReplies` it also
 * changes the server directly, for example to break connections or lose replies. Events arrive
 * later than the calls that cause them, so tests wait for a number of recorded events before they
 * compare. Many expected values rely on the users and conversations that the sandbox starts with.
 */
import { waitFor } from '@testing-library/react-native';
import { File, Paths } from 'expo-file-system';

import { Chat, textContent } from '../../../sandbox/chat/Chat';
import { createPhoneChat } from '../../../tests/createPhoneChat';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { CHAT_SDK_APP_ID } from '../../config/settings';
import type { MessageSendStatus } from './events';
import type { IGroupMessage, IMessage } from './IMessage';
import { IMService } from './IMService';

/** These tests send messages between users through the sandbox server. */

const sandbox = sandboxForEachTest();
/**
 * Every chat that `openChat` creates, so that all of them are logged out after the test, even if
 * an expectation fails halfway.
 */
const openChats: IMService[] = [];

/** For tests that work only with the WebSocket chat, not with the vendor's SDK. */
const socketOnlyTest = CHAT_SDK_APP_ID ? test.skip : test;

/** Opens the app on a phone, and logs the user into chat. */
async function openChat(userID: string, device = userID): Promise<IMService> {
  // The device name defaults to the user, so two users get two phones. Opening the same user again
  // without a name reuses the device, which stands for a restart of the app. Another name stands
  // for a second phone.
  const chat = new IMService(createPhoneChat(device));
  openChats.push(chat);
  expect(await chat.init({ sdkAppID: 1 })).toBe(true);
  expect(await chat.login(userID, sandbox.server.getState(Chat).clients.issueSignature(userID))).toBe(true);
  return chat;
}

// `splice(0)` empties the list as it hands over the chats, so the next test doesn't log them out
// again.
afterEach(() => Promise.all(openChats.splice(0).map((chat) => chat.logout())));

/** Records all events from now on. `until` waits for a number of events. */
function recordEvents<Event>(add: (listener: (event: Event) => void) => void) {
  const heard: Event[] = [];
  // The checks of all `until` calls. They stay in the set after they have resolved, which does no
  // harm because a promise resolves only once.
  const waiting = new Set<() => void>();
  add((event) => {
    heard.push(event);
    for (const look of waiting) look();
  });
  return {
    heard,
    // The count includes events from before this call, back to the start of the recording. The
    // result is the live `heard` array, so it may hold more events than asked for, and later ones
    // still appear in it.
    until: (count: number) =>
      new Promise<Event[]>((resolve) => {
        const look = () => heard.length >= count && resolve(heard);
        waiting.add(look);
        // Looks at once, because the events may already be there and no further one might come.
        look();
      }),
  };
}

const contents = (messages: IMessage[]) => messages.map(({ content }) => content);

test('delivers each message between two users once and in order', async () => {
  const lin = await openChat('person-lin');
  const xu = await openChat('person-xu');
  const atXu = recordEvents<IMessage>(xu.addMessageListener);
  const atLin = recordEvents<IMessage>(lin.addMessageListener);

  // Waits for each message before it sends the next one, so the expected order is certain.
  for (const text of ['一', '二', '三']) await lin.sendTextMessage('person-xu', text);
  const [first] = await atXu.until(3);
  expect(contents(atXu.heard)).toEqual(['一', '二', '三']);
  expect(first).toMatchObject({ senderId: 'person-lin', isMe: false, type: 'text' });

  const reply = await xu.sendReplyMessage('person-lin', '收到', first!);
  expect(reply).toMatchObject({ isMe: true, replyToMessageId: first!.id, replyToAbstract: '一' });
  expect(await atLin.until(1)).toMatchObject([{ content: '收到', replyToSender: 'person-lin' }]);

  await lin.logout();
  // A new service has nothing in memory, so this history has to be loaded again. It lists the
  // newest message first.
  const linAgain = await openChat('person-lin');
  expect(contents(await linAgain.getC2CHistoryMessages('person-xu', 4))).toEqual(['收到', '三', '二', '一']);
});

test('loads a long conversation page by page back to its first message', async () => {
  const lin = await openChat('person-lin');
  const ids = new Set<string>();
  // Undefined for the first page. After that, it is the id of the oldest message loaded so far,
  // since pages run from new to old.
  let cursor: string | undefined;
  let hasMore = true;
  while (hasMore) {
    const page = await lin.getC2CHistoryPage('person-xu', 50, cursor);
    expect(page.failed).toBe(false);
    for (const { id } of page.messages) ids.add(id);
    cursor = page.messages.at(-1)?.id;
    ({ hasMore } = page);
  }
  // The set counts a message once even if two pages contain it, so a lower number means that
  // messages were skipped between pages.
  expect(ids.size).toBe(242);
});

test('deletes a message only for the user who deleted it', async () => {
  const lin = await openChat('person-lin');
  const xu = await openChat('person-xu');
  const [last] = await lin.getC2CHistoryMessages('person-xu', 1);
  await lin.deleteMessageFromLocalStorage(last!.id);
  expect(await lin.getC2CHistoryMessages('person-xu', 1)).not.toMatchObject([{ id: last!.id }]);
  // The other user's history still ends with the same message.
  expect(await xu.getC2CHistoryMessages('person-lin', 1)).toMatchObject([{ id: last!.id }]);
});

test('delivers a message only once if the phone repeats it after a reconnect', async () => {
  const lin = await openChat('person-lin');
  const xu = await openChat('person-xu');
  const atLin = recordEvents<IMessage>(lin.addMessageListener);
  const atXu = recordEvents<IMessage>(xu.addMessageListener);

  // The server receives the message, but the connection is lost before the response arrives. So the phone sends the
  // message again.
  sandbox.server.fakeReplies.add({ path: '/chat/sendMessage', lost: true, times: 1 });
  // Not awaited, because this call can't finish until the phone has repeated the message. The
  // other user already answers in the meantime.
  const sent = lin.sendTextMessage('person-xu', '听得到吗');
  await atXu.until(1);
  await xu.sendTextMessage('person-lin', '听得到');
  expect(await sent).toMatchObject({ content: '听得到吗' });
  await xu.sendTextMessage('person-lin', '你呢');
  await atLin.until(2);
  // The repeat must not reach the receiver a second time, nor come back to the sender as a
  // received message.
  expect(contents(atLin.heard)).toEqual(['听得到', '你呢']);
  expect(contents(atXu.heard)).toEqual(['听得到吗']);
});

test.each(['connected', 'offline'])(
  'logs the first phone out of chat when the user logs in on a second one: first phone %s',
  async (state) => {
    // The same user on two devices. With one device name, this would be a restart instead of a
    // second phone.
    const first = await openChat('person-lin', 'phone');
    const kicked = recordEvents<void>(first.addOnKickedOrExpiredListener);
    // The first phone has no connection when the second one logs in, so it can only learn
    // afterwards that it was replaced.
    if (state === 'offline') sandbox.server.getState(Chat).clients.breakConnections('person-lin');
    const second = await openChat('person-lin', 'tablet');
    await kicked.until(1);
    expect([first.getLoginStatus(), second.getLoginStatus()]).toEqual([false, true]);
    // A phone that was logged out returns an empty list instead of throwing an error.
    expect(await first.getConversationList()).toEqual([]);
    expect(await second.getConversationList()).not.toEqual([]);
  },
);

test('logs the user out of chat when the chat signature expires', async () => {
  const lin = await openChat('person-lin');
  const expired = recordEvents<void>(lin.addOnKickedOrExpiredListener);
  sandbox.server.getState(Chat).clients.expireSignatures('person-lin');
  await expired.until(1);
  expect(lin.getCurrentUserID()).toBe('');
});

test('marks a revoked message as revoked for both users', async () => {
  const lin = await openChat('person-lin');
  const xu = await openChat('person-xu');
  const atLin = recordEvents<IMessage>(lin.addMessageListener);
  const revoked = recordEvents<string>(lin.addRevokedListener);
  const sent = (await xu.sendTextMessage('person-lin', '发错了'))!;
  // The message has to be on the receiver's phone first, so that the attempt below fails because
  // of who sent it.
  await atLin.until(1);
  // Only the sender can revoke a message.
  expect(await lin.revokeMessage(sent.id)).toBe(false);
  expect(await xu.revokeMessage(sent.id)).toBe(true);
  expect(await revoked.until(1)).toEqual([sent.id]);

  await lin.logout();
  const linAgain = await openChat('person-lin');
  // Checks a freshly started receiver, which has to get the mark with the history, and the
  // sender's phone, which has been open all along.
  for (const chat of [linAgain, xu]) {
    const partner = chat === xu ? 'person-lin' : 'person-xu';
    expect(await chat.getC2CHistoryMessages(partner, 1)).toMatchObject([{ id: sent.id, isRevoked: true }]);
  }
});

test("a message to somebody who has blocked the user doesn't appear in the history", async () => {
  const lin = await openChat('person-lin');
  const xu = await openChat('person-xu');
  await xu.addToBlackList(['person-lin']);
  // This file doesn't exist, so the error differs from the one for a blocked sender below.
  expect(await lin.sendVoiceMessage('person-xu', 'nowhere.m4a', 3)).toBeNull();
  expect(lin.getLastSendError()).toMatchObject({ code: 6000 });
  for (const text of ['在吗', '？']) expect(await lin.sendTextMessage('person-xu', text)).toBeNull();
  expect(lin.getLastSendError()).toMatchObject({ code: 20007 });
  // The two newest messages are still the ones from before, so neither refused text was kept.
  expect(contents(await lin.getC2CHistoryMessages('person-xu', 2))).toEqual(['就是这碗！辣椒另放', '图片']);

  await xu.deleteFromBlackList(['person-lin']);
  expect(await lin.sendTextMessage('person-xu', '和好了？')).toMatchObject({ content: '和好了？' });
  // A successful send clears the error of the previous one.
  expect(lin.getLastSendError()).toBeNull();
});

socketOnlyTest('reports a sent message as failed if it wasn’t delivered after all', async () => {
  const lin = await openChat('person-lin');
  const sent = await lin.sendTextMessage('person-xu', '和好了？');
  // Recording starts after the send has succeeded, so the only event is the later failure.
  const failures = recordEvents<MessageSendStatus>(lin.addMessageSendStatusListener);
  sandbox.server.getState(Chat).markAsFailed(sent!.id);
  expect(await failures.until(1)).toEqual([{ messageId: sent!.id, sendStatus: 'failed' }]);
});

test('the receiver can download images and voice messages', async () => {
  const lin = await openChat('person-lin');
  const xu = await openChat('person-xu');
  const atXu = recordEvents<IMessage>(xu.addMessageListener);
  const [seen, spoken] = ['seen.jpg', 'spoken.m4a'].map((name) => {
    const file = new File(Paths.cache, name);
    // Each file contains its own name, so the downloaded text shows whether the right file
    // arrived.
    file.writeSync(new TextEncoder().encode(name));
    return file.uri;
  });
  // The sender's own copy keeps the path of the local file, while the receiver gets an address to
  // download from.
  expect(await lin.sendImageMessage('person-xu', seen!)).toMatchObject({ type: 'image', imageUri: seen });
  expect(await lin.sendVoiceMessage('person-xu', spoken!, 2)).toMatchObject({ type: 'voice', voiceDuration: 2 });
  const [picture, voice] = await atXu.until(2);
  expect(await xu.getVoiceMessageOnlineUrl(voice!.id)).toBe(voice!.voiceUri);
  for (const [address, name, ending, type] of [
    [picture!.imageUri!, 'seen.jpg', 'jpg', 'image/jpeg'],
    [voice!.voiceUri!, 'spoken.m4a', 'm4a', 'audio/mp4'],
  ] as const) {
    const response = await fetch(address);
    expect(await response.text()).toBe(name);
    // Both the ending of the address and the content type have to fit, such as m4a with audio/mp4.
    expect([address.split('.').at(-1), response.headers.get('Content-Type')]).toEqual([ending, type]);
  }
});

test('marks only the user’s own messages in a group as their own', async () => {
  const lin = await openChat('person-lin');
  const tang = await openChat('person-tang');
  const atTang = recordEvents<IGroupMessage>(tang.addGroupMessageListener);
  await lin.sendGroupTextMessage('hiking', '带伞');
  const order = { type: 'order', orderData: { shopName: '映月小笼包', totalPrice: 36 } };
  await tang.sendGroupCustomMessage('hiking', order);
  await atTang.until(1);
  // The list has to match in length too, so the listener must not report the user's own order to
  // them.
  expect(atTang.heard).toMatchObject([{ senderName: '林晓雨', content: '带伞', isMe: false }]);
  expect(await lin.getGroupHistoryMessages('hiking', 2)).toMatchObject([
    { type: 'order', orderData: order.orderData, isMe: false },
    { content: '带伞', isMe: true },
  ]);
});

test('ignores a forged sender in a group message', async () => {
  const lin = await openChat('person-lin');
  // Fields that the sender's app could write into the message itself. If the service believed
  // them, Lin would see the text as her own.
  const forged = { senderID: 'person-lin', senderId: 'person-lin', isMe: true, isRevoked: true, nickName: '林晓雨' };
  const message = { ...textContent('借我五千'), ...forged, msgID: 'forged', groupID: 'hiking' };
  expect(sandbox.server.getState(Chat).send('person-tang', message)).toMatchObject({ code: 0 });
  const [last] = await lin.getGroupHistoryMessages('hiking', 1);
  // The sender's id and name come from the account that really sent the message.
  expect(last).toMatchObject({ content: '借我五千', senderId: 'person-tang', senderName: '唐果', isMe: false });
  expect(last!.isRevoked).toBeUndefined();
});

test('updates the list of conversations when one is renamed, pinned or deleted', async () => {
  const lin = await openChat('person-lin');
  const updates = recordEvents(lin.addConversationUpdateListener);
  await lin.logout();
  await lin.login('person-lin', sandbox.server.getState(Chat).clients.issueSignature('person-lin'));

  const find = async (id: string) =>
    (await lin.getConversationList()).find(({ conversationID }) => conversationID === id);
  expect(await find('c2c_vaxo_services')).toMatchObject({ showName: '服务通知', type: 'C2C' });
  expect(await find('c2c_person-tang')).toMatchObject({ showName: '唐果', unreadCount: 1 });
  expect(await lin.markConversationAsRead('c2c_person-tang')).toBe(true);
  expect(await lin.pinConversation('c2c_person-tang', true)).toBe(true);
  expect(await lin.setFriendRemark('person-tang', '果果')).toBe(true);
  // `until` counts from the start of the recording, so both waits below add these: 2 + 2 = 4
  // updates, then 2 + 4 = 6.
  const renewals = 2;
  await updates.until(renewals + 2);
  // Pinning has moved the conversation to the top, and the remark replaces the user's name.
  expect((await lin.getConversationList())[0]).toMatchObject({ showName: '果果', unreadCount: 0, isPinned: true });

  // The prefix is in capitals here, but it has to name the same conversation as the lower-case
  // one.
  await lin.clearC2CLocalHistory('C2C_person-tang');
  expect(await lin.getC2CHistoryMessages('person-tang')).toEqual([]);
  expect(await lin.deleteConversation('c2c_person-tang')).toBe(true);
  expect(await find('c2c_person-tang')).toBeUndefined();
  await updates.until(renewals + 4);
  // A deletion is reported as an empty list of updates, so listeners can't read from it which
  // conversation is gone.
  expect(updates.heard.at(-1)).toEqual([]);
});

test('refuses messages to another user until that user accepts the friend request', async () => {
  const lin = await openChat('person-lin');
  const chen = await openChat('person-chen');
  expect(await lin.sendTextMessage('person-chen', '在吗')).toBeNull();
  // The code for a missing friendship, unlike 20007 for a blocked sender.
  expect(lin.getLastSendError()).toMatchObject({ code: 20009 });
  expect(await lin.addFriend({ to: 'person-chen', wording: '我是林晓雨' })).toBe(true);
  expect(await chen.getFriendApplicationList()).toMatchObject([{ userID: 'person-lin', addWording: '我是林晓雨' }]);
  expect(await chen.acceptFriendApplication('person-lin')).toBe(true);
  expect(await lin.sendTextMessage('person-chen', '在吗')).toMatchObject({ content: '在吗' });

  expect(await lin.getFriendAddOption()).toBe(1);
  await lin.setFriendAddOption(0);
  expect(await lin.getFriendAddOption()).toBe(0);
});

/** Closes the connection, and waits until the phone has reconnected and sent its waiting changes. */
async function breakConnection(phone: IMService, userID: string, meanwhile = () => {}): Promise<void> {
  // The listener is added before the connection breaks, so the signal can't be missed. An update
  // without conversations counts as the signal. Updates that contain some are ignored.
  const isBack = new Promise<void>((resolve) =>
    phone.addConversationUpdateListener((updates) => updates.length || resolve()),
  );
  sandbox.server.getState(Chat).clients.breakConnections(userID);
  // Runs right after the break, so whatever it changes on the server happens while the phone is
  // away.
  meanwhile();
  await isBack;
  await phone.getConversationList();
  // The server handles requests in order, so all earlier requests are done after this one.
  await phone.getGroupList();
}

// Each row gives the end of the test name, whether a newer message arrives while the phone is
// offline, and the unread counts that are accepted. The conversation starts with one unread
// message, so a newer one makes it 2.
test.each([
  ['read', false, [0]],
  // The vendor's SDK tells the server how far the user has read, so the older message may count as read.
  ['unread if a newer message has arrived', true, CHAT_SDK_APP_ID ? [1, 2] : [2]],
])('after a reconnect, marks a conversation that was read offline as %s', async (_what, isMoreSaid, unread) => {
  const chat = sandbox.server.getState(Chat);
  const lin = await openChat('person-lin');
  const conversationID = 'c2c_person-tang';
  const unreadNow = () => chat.getConversation('person-lin', conversationID).unreadCount;
  expect(unreadNow()).toBe(1);
  await lin.getConversationList();
  // Only the first attempt fails, so the phone can succeed when it repeats the change after the
  // reconnect.
  const lost = { body: { code: 6012, desc: 'request timeout' }, times: 1 };
  sandbox.server.fakeReplies.add({ method: 'CHAT', path: '/chat/markC2CMessageAsRead', ...lost });
  expect(await lin.markConversationAsRead(conversationID)).toBe(false);

  await breakConnection(lin, 'person-lin', () => {
    if (isMoreSaid) chat.write('person-tang', { userID: 'person-lin' }, textContent('还有'));
  });
  // Reads the count from the server, not from the phone, and tries again for a while in case the
  // change is still on its way.
  await waitFor(() => expect(unread).toContain(unreadNow()));
});

const timeout = { method: 'CHAT', body: { code: 6012, desc: 'request timeout' }, times: 1 };

test('after a restart, still hides a message that was deleted offline', async () => {
  const chat = sandbox.server.getState(Chat);
  const phone = await openChat('person-lin');
  const [last] = await phone.getC2CHistoryMessages('person-xu', 1);
  // Asks the server's own history, because the phone hides the message in either case.
  const isAtService = () => chat.getHistory('person-lin', 'c2c_person-xu', 1)[0]!.msgID === last!.id;
  // Two failures, so that the message is still on the server after the second login. `times`
  // replaces the 1 from `timeout`.
  sandbox.server.fakeReplies.add({ ...timeout, path: '/chat/deleteMessageFromLocalStorage', times: 2 });
  await phone.deleteMessageFromLocalStorage(last!.id);
  await phone.logout();

  const again = await openChat('person-lin');
  expect(await again.getC2CHistoryMessages('person-xu', 1)).not.toMatchObject([{ id: last!.id }]);
  expect(isAtService()).toBe(true);
  // Only now does the deletion get through to the server.
  await breakConnection(again, 'person-lin');
  expect(isAtService()).toBe(false);
});

/**
 * Each entry holds the word for the test name, the last part of the request path, and the action
 * that sends this request.
 */
const waysToEnd = [
  ['reading', 'markC2CMessageAsRead', (lin: IMService, id: string) => lin.markConversationAsRead(id)],
  ['deleting', 'deleteConversation', (lin: IMService, id: string) => lin.deleteConversation(id)],
  ['emptying', 'clearC2CHistoryMessage', (lin: IMService, id: string) => lin.clearC2CLocalHistory(id)],
] as const;

// The vendor's SDK repeats a deletion after the reconnect, and then also deletes newer messages. So only reading is
// tested with it.
test.each(CHAT_SDK_APP_ID ? waysToEnd.slice(0, 1) : waysToEnd)(
  'a new message stays unread if the connection breaks while the user is %s the conversation',
  async (_what, call, end) => {
    const chat = sandbox.server.getState(Chat);
    const lin = await openChat('person-lin');
    const id = 'c2c_person-tang';
    // Leaves the request without an answer, so the new message and the break both fall between the
    // request and its result.
    sandbox.server.fakeReplies.add({ method: 'CHAT', path: `/chat/${call}`, silent: true, times: 1 });
    const done = end(lin, id);
    await sandbox.server.waitForRequest(`/chat/${call}`);
    const written = chat.write('person-tang', { userID: 'person-lin' }, textContent('还有'));
    chat.clients.breakConnections('person-lin');
    // The action still reports success, although its first request was never answered.
    expect(await done).toBe(true);
    const talk = (await lin.getConversationList()).find(({ conversationID }) => conversationID === id);
    // One unread message was there before. A count of 2 would mean that the action was lost, and 0
    // that its repetition also covered the new message.
    expect(talk).toMatchObject({ unreadCount: 1, lastMessage: { id: written } });
  },
);

test('doesn’t mark a group as read for the next user after the previous one has read it offline', async () => {
  const chat = sandbox.server.getState(Chat);
  // Makes sure that the second user has something unread in this group.
  chat.write('person-gu', { groupID: 'noodles' }, textContent('还有'));
  const phone = await openChat('person-lin');
  const conversationID = 'group_noodles';
  const unreadNow = () => chat.getConversation('person-xu', conversationID).unreadCount;
  const unread = unreadNow();
  // With a count of 0, the last check would pass even if the group had been marked as read.
  expect(unread).toBeGreaterThan(0);
  await phone.getConversationList();
  const lost = { body: { code: 6012, desc: 'request timeout' }, times: 1 };
  sandbox.server.fakeReplies.add({ method: 'CHAT', path: '/chat/markGroupMessageAsRead', ...lost });
  expect(await phone.markConversationAsRead(conversationID)).toBe(false);

  await phone.logout();
  // The same service goes on with another user, so a change still waiting from the first one could
  // be sent in the wrong name.
  await phone.login('person-xu', chat.clients.issueSignature('person-xu'));
  // The reconnect is the moment when waiting changes are sent.
  await breakConnection(phone, 'person-xu');
  expect(unreadNow()).toBe(unread);
});
