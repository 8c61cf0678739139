/*
 * Exercises how chat messages are sent, received, merged, restored and deleted. Most tests connect
 * an `IMService` to the sandbox server, act through a `ConversationStore` and then read the
 * server's `Chat` state to see what has arrived. Others use a fake SDK, where they fire listeners
 * by hand and count calls. Queued `fakeReplies` replace single responses, which is how timeouts
 * and refusals are produced. The merge functions are also tested directly, with conversations
 * written as strings of one-letter ids.
 */
import { waitFor } from '@testing-library/react-native';

import { Chat, textContent } from '../../../../sandbox/chat/Chat';
import { createPhoneChat } from '../../../../tests/createPhoneChat';
import { createFakeChatSdk } from '../../../../tests/fakeChatSdk';
import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { CHAT_SDK_APP_ID } from '../../../config/settings';
import { findSavedFile, saveFile } from '../../../platform/storage/localFiles';
import { storage } from '../../../platform/storage/storage';
import { clearFormDrafts } from '../../forms/Draft';
import { unfinishedForms } from '../../forms/unfinishedForms';
import { login, logout } from '../../session/session';
import type { IMessage } from '../IMessage';
import { IMService } from '../IMService';
import { uploadChatMediaToCos } from '../media/uploadChatMedia';
import type { ConversationStore } from './ConversationStore';
import { ConversationStores, conversationStores } from './conversationStores';
import { addOrUpdateMessage, mergeNewestPage, mergePage, type Entry } from './entries';
import { UnsentMessages } from './unsentMessages';

// Uploads are mocked, so that a test can decide when an upload ends and with which address.
jest.mock('../media/uploadChatMedia');

/**
 * Gives the tests a shared handle to the server. Its state is looked up when needed, as in
 * `sandbox.server.getState(Chat)`.
 */
const sandbox = sandboxForEachTest();
const openChats: IMService[] = [];
// `splice(0)` empties the list while passing on its services, so the next test starts with none.
// Services that a test creates itself with a fake SDK aren't in this list.
afterEach(() => Promise.all(openChats.splice(0).map((chat) => chat.logout())));

/** Opens the app on a phone, and logs the user into chat. */
async function openChat(userID: string) {
  // Each call creates a separate phone, service and set of stores. Opening the same user twice
  // therefore acts like a second device or, after a logout, like a restarted app. Unsent messages
  // are stored under the user's ID, so a later call finds what an earlier one has saved.
  const chat = new IMService(createPhoneChat(userID));
  openChats.push(chat);
  await chat.init({ sdkAppID: 1 });
  const logIn = () => chat.login(userID, sandbox.server.getState(Chat).clients.issueSignature(userID));
  // The second argument is what a store calls when it needs a login. If the service is already
  // logged in, no new login is started.
  const stores = new ConversationStores(
    chat,
    async () => chat.getLoginStatus() || logIn(),
    async () => new UnsentMessages(userID),
  );
  // Comes after the stores were created, because their constructor registers the listeners that
  // receive the events of this login.
  await logIn();
  return { chat, stores };
}

/**
 * Resolves as soon as the condition holds, and checks it again after each change of the store. It
 * has no time limit of its own, so a condition that never holds ends with the timeout of the test.
 */
const until = (store: ConversationStore, isSo: () => boolean) =>
  new Promise<void>((resolve) => {
    const look = () => {
      if (!isSo()) return;
      stop();
      resolve();
    };
    // `look` uses `stop`, so it may run only after this assignment. The direct call below covers a
    // condition that already holds, for which no further change might come.
    const stop = store.subscribe(look);
    look();
  });

/** Makes the next message end with a timeout. */
const SEND_TIMEOUT = {
  method: 'CHAT',
  path: '/chat/sendMessage',
  body: { code: 6012, desc: 'request timeout' },
  times: 1,
};

/**
 * Contents in the order in which they are displayed, including failed messages and those still
 * being sent.
 */
const words = (store: ConversationStore) => store.getState().entries.map(({ content }) => content);

/**
 * Returns the promise without waiting, so that tests can write several messages in a row. It
 * resolves to `undefined` on success, otherwise to the reason of the failure.
 */
function write(store: ConversationStore, content: string) {
  store.changeDraft({ text: content });
  return store.sendDraft();
}

test('shows no technical error if an image can’t be uploaded', async () => {
  const store = (await openChat('person-lin')).stores.get('c2c_person-he');
  await store.loadNewest();
  // The request succeeds, but the empty region and key make `stored` throw its plain error.
  const data = { bucket: 'chat', region: '', key: '' };
  sandbox.server.fakeReplies.add({ path: '/user/cos/chat-media-credentials', body: { success: true, data }, times: 1 });
  const picture = { type: 'image', content: '图片', imageUri: 'file:///a.jpg' } as const;
  // The result has no `message`, so the alert falls back to the general words for a failed image
  // instead of showing the text of the exception.
  expect(await store.send(picture)).toEqual({ reason: 'failed' });
});

test('two users see the same messages in the same order after a lost connection', async () => {
  const lin = (await openChat('person-lin')).stores.get('c2c_person-he');
  const he = (await openChat('person-he')).stores.get('c2c_person-lin');
  await Promise.all([lin.loadNewest(), he.loadNewest()]);
  // Both phones start from the same history, so differences found later can only come from the new
  // messages.
  const before = words(lin);
  expect(words(he)).toEqual(before);

  const said = Array.from({ length: 12 }, (_, index) => `第${index}句`);
  // Indexes 0, 3, 6 and 9 are written by one user and the other eight by the other. Nothing is
  // awaited in between, so the connection breaks at index 5 before any earlier result has been
  // awaited.
  const sent = said.map((content, index) => {
    if (index === 5) sandbox.server.getState(Chat).clients.breakConnections('person-lin');
    // If the user taps the send button twice, the second tap finds an empty input field.
    const failure = write(index % 3 === 0 ? he : lin, content);
    expect((index % 3 === 0 ? he : lin).getDraft().text).toBe('');
    return failure;
  });
  // Each `undefined` is a success: the break of the connection must not surface as a failure of
  // any message.
  expect(await Promise.all(sent)).toEqual(said.map(() => undefined));
  await until(he, () => words(he).length === before.length + 12);
  await until(lin, () => words(lin).length === before.length + 12);
  // The phones are compared with each other and not with `said`, because two users who write at
  // the same time have no fixed common order. The sorted comparison below then shows that no
  // message was lost or doubled.
  expect(words(lin)).toEqual(words(he));
  expect(words(lin).toSorted()).toEqual([...before, ...said].toSorted());

  // A newly opened phone knows only what the server's history tells it. It loads a single page, so
  // it is compared with the last 20 messages.
  const again = (await openChat('person-lin')).stores.get('c2c_person-he');
  await again.loadNewest();
  expect(words(again)).toEqual(words(he).slice(-20));
});

test('sends a text while a video is still uploading', async () => {
  const lin = (await openChat('person-lin')).stores.get('c2c_person-he');
  const he = (await openChat('person-he')).stores.get('c2c_person-lin');
  await Promise.all([lin.loadNewest(), he.loadNewest()]);
  const data = { bucket: 'chat', region: 'gz', key: 'a.mp4' };
  sandbox.server.fakeReplies.add({ path: '/user/cos/chat-media-credentials', body: { success: true, data }, times: 1 });
  let store = (_url: string) => {};
  // `store` is the resolver of the upload here, not a conversation store. The upload stays pending
  // until the test calls it.
  jest.mocked(uploadChatMediaToCos).mockReturnValueOnce(new Promise((resolve) => (store = resolve)));
  const film = lin.send({ type: 'video', content: '视频', videoUri: 'file:///a.mp4' });
  // Resolves while `film` is still pending, which proves that the upload doesn't hold up later
  // messages.
  expect(await write(lin, '我到楼下了')).toBeUndefined();
  store('https://lumora.example/a.mp4');
  expect(await film).toBeUndefined();

  const newest = (talk: ConversationStore) => talk.getState().entries.slice(-2);
  await until(he, () => newest(he)[1]?.type === 'video');
  // The video was started first but reached the server last, so both users see it below the text.
  for (const talk of [lin, he]) expect(newest(talk)).toMatchObject([{ content: '我到楼下了' }, { type: 'video' }]);
});

test('loads each message of a long conversation once', async () => {
  const { stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-xu');
  await store.loadNewest();
  // Takes away the oldest loaded message, which would otherwise mark where the older page begins.
  // Loading must carry on from the next one.
  store.remove(store.getState().entries[0]!);
  while (store.getState().hasOlder) await store.loadOlder();
  const { entries } = store.getState();
  expect(new Set(entries.map(({ id }) => id)).size).toBe(241);
  // `toSorted` without a comparator compares numbers as text. That gives the right order here
  // because the timestamps have equally many digits.
  expect(entries.map(({ timestamp }) => timestamp)).toEqual(entries.map(({ timestamp }) => timestamp).toSorted());
});

test('puts a message that the server refuses back into the input field', async () => {
  const { stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-zhao');
  expect(await write(store, '在吗')).toEqual({ reason: 'stranger' });
  expect(store.getDraft().text).toBe('在吗');
  // The refused text is now in two places: as a failed entry, followed by the notice that explains
  // it, and in the input field.
  expect(store.getState().entries).toMatchObject([{ content: '在吗', sending: 'failed' }, { notice: 'stranger' }]);

  const refused = write(store, '在吗');
  // Typed while the message is under way. When the refusal arrives, the field is no longer empty,
  // and the newer text must not be overwritten.
  store.changeDraft({ text: '算了' });
  await refused;
  expect(store.getDraft().text).toBe('算了');

  const xu = stores.get('c2c_person-xu');
  await xu.loadNewest();
  // Person-xu blocks person-lin, so the server refuses what person-lin writes, although the
  // conversation already has a history.
  sandbox.server.getState(Chat).contacts.relationsOf('person-xu').blocked.add('person-lin');
  expect(await write(xu, '晚安')).toEqual({ reason: 'blocked' });
  expect(xu.getState().entries.slice(-2)).toMatchObject([
    { content: '晚安', sending: 'failed', failCode: 20007 },
    { notice: 'blocked' },
  ]);
  // When the conversation is opened again, the server reports the refused message as the last one.
  await xu.loadNewest();
  // The notice is still the last entry, hence `-2`. Loading the page must neither confirm the
  // refused message nor remove its notice.
  expect(xu.getState().entries.at(-2)).toMatchObject({ content: '晚安', sending: 'failed' });
  sandbox.server.getState(Chat).contacts.relationsOf('person-xu').blocked.clear();
  // Sends the text that the refusal has put back into the field. The failed entry has to make way
  // for the new message, so the text appears once.
  expect(await xu.sendDraft()).toBeUndefined();
  expect(words(xu).filter((content) => content === '晚安')).toHaveLength(1);
  expect(words(xu).at(-1)).toBe('晚安');
  expect(xu.getState().entries.at(-1)!.sending).toBeUndefined();
});

test('sends a reply without its quote if the quoted message was revoked', async () => {
  const { stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-xu');
  await store.loadNewest();
  // Written directly on the server as person-xu. The returned id serves to recognise the message
  // on the phone and to revoke it.
  const written = sandbox.server
    .getState(Chat)
    .write('person-xu', { userID: 'person-lin' }, textContent('密码是一二三'));
  await until(store, () => store.getState().entries.at(-1)!.id === written);
  // The draft takes its quote before the revocation, so the store has to check the quoted message
  // again when it sends the reply.
  store.changeDraft({ text: '好', replyTo: store.getState().entries.at(-1) });
  sandbox.server.getState(Chat).revoke(written);
  await until(store, () => store.getState().entries.at(-1)!.isRevoked === true);
  await store.sendDraft();
  // Histories come newest first, so a limit of 1 gives the reply. It is read as the receiver, who
  // must not get the revoked text with it.
  const [reply] = sandbox.server.getState(Chat).getHistory('person-xu', 'c2c_person-lin', 1);
  expect(reply).toMatchObject({ textElem: { text: '好' } });
  // The quote of a reply travels in this field, as the next test shows. Without a quote the field
  // isn't set at all.
  expect(reply!.cloudCustomData).toBeUndefined();
});

test('keeps the quote of a reply if the quoted message isn’t loaded', async () => {
  const platform = sandbox.server.getState(Chat);
  const { chat, stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-xu');
  await store.loadNewest();
  // The last three messages, oldest first. One stays available to the SDK, one is deleted on the
  // phone and one is revoked.
  const [far, deleted, withdrawn] = store.getState().entries.slice(-3);
  // Empties the display, so the store can't take the quoted messages from its own entries.
  store.setEntries([]);
  await chat.deleteMessageFromLocalStorage(deleted!.id);
  platform.revoke(withdrawn!.id);
  // The revocation reaches the phone by an event. Without waiting for it, the third reply could be
  // sent before the service knows about it.
  await waitFor(() => expect(chat.isRevoked(withdrawn!.id)).toBe(true));
  // The first quote is passed off as an image, so that its type has to come from the draft.
  // `getQuotedMessage` would otherwise fall back to `text`.
  for (const replyTo of [{ ...far!, type: 'image' as const }, deleted, withdrawn]) {
    store.changeDraft({ text: '好', replyTo });
    await store.sendDraft();
  }
  const quotes = platform.getHistory('person-xu', 'c2c_person-lin', 3).map(({ cloudCustomData }) => cloudCustomData);
  // Newest first, so the reply to `far`, which was sent first, is the last of the three. The other
  // two were sent without a quote.
  expect(quotes).toEqual([undefined, undefined, expect.stringContaining(`"messageID":"${far!.id}"`)]);
  expect(quotes[2]).toContain('"messageType":2');
});

test('shows a refused message only once after the user has sent it again from the input field', async () => {
  const store = (await openChat('person-lin')).stores.get('c2c_person-xu');
  await store.loadNewest();
  const { fakeReplies } = sandbox.server;
  // Replies are used up in order: the first attempt is refused with 10017, and the resend then
  // runs into the timeout.
  fakeReplies.add({ ...SEND_TIMEOUT, body: { code: 10017, desc: 'muted' } });
  fakeReplies.add(SEND_TIMEOUT);
  await write(store, '几点集合');
  // Changes the field, so that it differs from the failed entry while that entry is sent again.
  // Afterwards the field gets exactly the old text.
  store.changeDraft({ text: '几点集合？' });
  await store.resend(store.getState().entries.at(-1)!.key);
  store.changeDraft({ text: '几点集合' });
  await store.sendDraft();
  // The message before the text is from the earlier history, so neither failed attempt has left an
  // entry of its own.
  expect(words(store).slice(-2)).toEqual(['就是这碗！辣椒另放', '几点集合']);
});

test("if the server hasn't responded, sends the message again under the same id", async () => {
  // With this SDK, each created message gets the id `m1` and each attempt to send ends with a
  // timeout, until the test changes the results.
  const { sdk, results, getCalls, listeners } = createFakeChatSdk({
    createTextMessage: { code: 0, data: { id: 'm1' } },
    sendMessage: { code: 6012, desc: 'request timeout' },
  });
  const chat = new IMService(sdk);
  await chat.init({ sdkAppID: 1 });
  const stores = new ConversationStores(
    chat,
    () => chat.login('me', 'sig'),
    async () => new UnsentMessages('me'),
  );
  const store = stores.get('c2c_you');
  await store.loadNewest();
  expect(await write(store, '好')).toEqual({ reason: 'failed' });
  await store.resend(store.getState().entries[0]!.key);
  // Reports a connection. The entry still waits for one, so the store sends it once more without
  // the user.
  listeners.sdk.onConnectSuccess!();
  await until(store, () => store.getState().entries[0]!.sending === 'failed');
  // The three calls are the first attempt, the resend by the user and the attempt after the
  // reconnect.
  expect(getCalls('sendMessage').map(({ args }) => (args[0] as { id: string }).id)).toEqual(['m1', 'm1', 'm1']);
  expect(store.getState().entries).toMatchObject([{ content: '好', sending: 'failed' }]);

  // The server has the message after all and reports it as the last one of the conversation.
  // Because the id matches, the existing entry loses its `sending` mark and no second entry
  // appears.
  const lastMessage = { msgID: 'm1', sender: 'me', elemType: 1, textElem: { text: '好' } };
  listeners.conversation[0]!.onConversationChanged!([{ conversationID: 'c2c_you', lastMessage }]);
  expect(store.getState().entries.map(({ id, sending }) => [id, sending])).toEqual([['m1', undefined]]);

  // The next user sees none of these messages, and nothing is sent in that user's name.
  results.sendMessage = { code: 0, data: { msgID: 'm2' } };
  store.changeDraft({ text: '秘密' });
  await chat.logout();
  // Not awaited, so that the change of user takes place while this message is on its way.
  const late = store.sendDraft();
  await chat.login('another', 'sig');
  expect(await late).toMatchObject({ reason: 'failed' });
  // Still the three calls from before: the text of the former user was never handed to the SDK
  // under the new login.
  expect(getCalls('sendMessage')).toHaveLength(3);
  expect(stores.get('c2c_you').getDraft().text).toBe('');
});

test("doesn't send a message in the user's name that another user has forged", async () => {
  const { sdk, getCalls, listeners } = createFakeChatSdk();
  const chat = new IMService(sdk);
  await chat.init({ sdkAppID: 1 });
  const stores = new ConversationStores(
    chat,
    () => chat.login('me', 'sig'),
    async () => new UnsentMessages('me'),
  );
  const store = stores.get('group_g');
  await store.loadNewest();
  // These names are fields of `IMessage` and `Entry`, but the SDK doesn't set them. The true
  // sender is in `sender`, which says `you`.
  const forged = { id: 'm1', key: 'm1', type: 'text', content: '借我五千', senderId: 'me', isMe: true };
  // If the extra fields were copied into an entry, it would look like the user's own failed
  // message that waits for a connection, and the reconnect below would send it.
  const lastMessage = { msgID: 'm1', sender: 'you', elemType: 1, ...forged, sending: 'failed', waitsFor: 'connection' };
  listeners.conversation[0]!.onConversationChanged!([
    { conversationID: 'group_g', type: 2, groupID: 'g', lastMessage },
  ]);
  listeners.sdk.onConnectSuccess!();
  // Messages are sent in order, so the forged message would have been sent before this one.
  await write(store, '好');
  // Only the text that the user wrote was created, and the group doesn't display the forged one
  // either.
  expect(getCalls('createTextMessage').map(({ args }) => args)).toEqual([['好']]);
  expect(words(store)).toEqual(['好']);
});

// Uses the app's shared `conversationStores` and the real session functions, because the stores
// are reset when the session reports another user.
test('hides a draft from the next user of the phone', async () => {
  await login('first', { phone: '13800000001' });
  conversationStores.get('c2c_person-xu').changeDraft({ text: '秘密' });
  await logout();
  await login('second', { phone: '13811110002' });
  expect(conversationStores.get('c2c_person-xu').getDraft().text).toBe('');
  // The chat draft of the first user has to survive this step as well as the session of the second
  // user.
  await clearFormDrafts();
  await logout();
  await login('first', { phone: '13800000001' });
  // The store is new and reads its saved draft asynchronously, so the field is empty at first.
  await waitFor(() => expect(conversationStores.get('c2c_person-xu').getDraft().text).toBe('秘密'));
});

test('after a crash, doesn’t restore a draft that was already sent', async () => {
  const store = (await openChat('person-lin')).stores.get('c2c_person-xu');
  await store.loadNewest();
  // A second instance for the same user works on the same storage as the one inside the store, so
  // each sees what the other has saved.
  const unsent = new UnsentMessages('person-lin');
  store.changeDraft({ text: '到了' });
  // The app saves the draft after a second of typing.
  unsent.saveDraft(store.id, store.getDraft());
  await store.sendDraft();
  // Reads from storage, as the app would after a crash. Emptying the field in memory alone would
  // bring the sent text back.
  expect(await unsent.loadDraft(store.id)).toBeUndefined();
});

test('keeps a half-filled form although the user leaves unsent text in more than 20 chats', async () => {
  const form = JSON.stringify(['person-lin', 'form']);
  await unfinishedForms.save(form, 'filled in');
  const unsent = new UnsentMessages('person-lin');
  // Saves drafts for `c2c_0` to `c2c_24`. With room for 20, the five oldest give way, so `c2c_4`
  // is the last one dropped and `c2c_5` the first one kept.
  for (let index = 0; index < 25; index += 1) unsent.saveDraft(`c2c_${index}`, { text: `给${index}` });
  // The form was saved before all the drafts. If both shared one limit, it would have been the
  // first to go.
  expect(await unfinishedForms.read(form)).toBe('filled in');
  expect(await unsent.loadDraft('c2c_24')).toEqual({ text: '给24' });
  expect(await unsent.loadDraft('c2c_4')).toBeUndefined();
});

test('after a reconnect, sends the waiting messages in order', async () => {
  const { stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-xu');
  await store.loadNewest();
  const { fakeReplies } = sandbox.server;
  fakeReplies.add({
    method: 'CHAT',
    path: '/chat/sendMessage',
    body: { code: 6012, desc: 'request timeout' },
    times: 2,
  });
  const written = ['在楼下', '带伞了吗', '我先上去'];
  const failures = await Promise.all(written.map((content) => write(store, content)));
  // Only the first message reports the failure, so the user gets one alert. The others resolve to
  // `undefined` although their entries are marked as failed too.
  expect(failures).toEqual([{ reason: 'failed' }, undefined, undefined]);
  // Unlike a refused text, a message that waits for the connection doesn't return to the input
  // field, where it could be sent twice.
  expect(store.getDraft().text).toBe('');
  expect(store.getState().entries.slice(-3)).toMatchObject(written.map((content) => ({ content, sending: 'failed' })));
  // Written while three messages wait. The checks below show that it doesn't overtake them,
  // neither on the phone nor on the server.
  expect(await write(store, '好了')).toBeUndefined();

  // Breaking the connection makes the phone connect again, and that triggers the waiting messages.
  sandbox.server.getState(Chat).clients.breakConnections('person-lin');
  await until(store, () => store.getState().entries.every(({ sending }) => !sending));
  expect(words(store).slice(-4)).toEqual([...written, '好了']);
  const arrived = sandbox.server.getState(Chat).getHistory('person-xu', 'c2c_person-lin', 4);
  expect(arrived.toReversed().map(({ textElem }) => textElem)).toEqual(
    [...written, '好了'].map((each) => ({ text: each })),
  );
});

test('after a restart, sends an unsent message only when the user taps it', async () => {
  const chat = sandbox.server.getState(Chat);
  const phone = await openChat('person-lin');
  const store = phone.stores.get('c2c_person-xu');
  await store.loadNewest();
  // The server receives the first message, but its response is lost.
  sandbox.server.fakeReplies.add(SEND_TIMEOUT);
  await Promise.all([write(store, '到了吗'), write(store, '我在北门')]);
  // The id has to be read before the logout, because the server is about to receive the first
  // message under exactly this id.
  const { id } = store.getState().entries.at(-2)!;
  await phone.chat.logout();
  chat.send('person-lin', { msgID: id, userID: 'person-xu', ...textContent('到了吗') });

  const again = (await openChat('person-lin')).stores.get('c2c_person-xu');
  // Nothing was loaded from the server yet, so these two entries can only come from the phone's
  // storage.
  await until(again, () => words(again).length === 2);
  expect(again.getState().entries).toMatchObject([{ sending: 'failed' }, { sending: 'failed' }]);
  // The server already has this message. Sending it under its old id has to confirm the entry
  // instead of delivering a second copy.
  await again.resend(again.getState().entries[0]!.key);
  await again.loadNewest();
  // The user hasn't sent the second message again.
  expect(words(again).slice(-2)).toEqual(['到了吗', '我在北门']);
  expect(again.getState().entries.at(-1)).toMatchObject({ content: '我在北门', sending: 'failed' });
  // The newest message on the server is still the first one: neither the restart nor `loadNewest`
  // has sent the second.
  expect(chat.getHistory('person-xu', 'c2c_person-lin', 1)).toMatchObject([{ textElem: { text: '到了吗' } }]);
  await again.resend(again.getState().entries.at(-1)!.key);
  expect(words(again).slice(-3)).toEqual(['就是这碗！辣椒另放', '到了吗', '我在北门']);
  expect(again.getState().entries.some(({ sending }) => sending)).toBe(false);
  expect(chat.getHistory('person-xu', 'c2c_person-lin', 2).map(({ textElem }) => textElem)).toEqual([
    { text: '我在北门' },
    { text: '到了吗' },
  ]);
});

test('doesn’t deliver a message twice that had arrived before the restart', async () => {
  const chat = sandbox.server.getState(Chat);
  // Remembers the newest message before the test, if there is one. At the end it must directly
  // precede the single new message.
  const [before] = chat.getHistory('person-he', 'c2c_person-lin', 1);
  const phone = await openChat('person-lin');
  sandbox.server.fakeReplies.add(SEND_TIMEOUT);
  await write(phone.stores.get('c2c_person-he'), '到了吗');
  const { id } = phone.stores.get('c2c_person-he').getState().entries[0]!;
  await phone.chat.logout();
  chat.send('person-lin', { msgID: id, userID: 'person-he', ...textContent('到了吗') });

  const { stores, chat: service } = await openChat('person-lin');
  // Clears the history on the phone, so the store shows only the restored entry, whose message has
  // long arrived.
  await service.clearC2CLocalHistory('c2c_person-he');
  const store = stores.get('c2c_person-he');
  await until(store, () => words(store).length === 1);
  expect(await store.resend(store.getState().entries[0]!.key)).toBeUndefined();
  expect(store.getState().entries.map((entry) => [entry.id, entry.sending])).toEqual([[id, undefined]]);
  const [last, lastButOne] = chat.getHistory('person-he', 'c2c_person-lin', 2);
  // A second copy would stand where `before` is expected.
  expect([last!.msgID, lastButOne?.msgID]).toEqual([id, before?.msgID]);
});

test('after the user has deleted a failed message, shows it again if it has arrived after all', async () => {
  const store = (await openChat('person-lin')).stores.get('c2c_person-he');
  await store.loadNewest();
  sandbox.server.fakeReplies.add(SEND_TIMEOUT);
  await write(store, '到了吗');
  const unsent = store.getState().entries.at(-1)!;
  // Removes only the entry. The id must not be ignored from now on, because the message may still
  // arrive under it.
  store.remove(unsent);
  const message = { msgID: unsent.id, userID: 'person-he', ...textContent('到了吗') };
  sandbox.server.getState(Chat).send('person-lin', message);
  await until(store, () => words(store).at(-1) === '到了吗');
});

test('after a reconnect, shows the messages that an open conversation has missed', async () => {
  const { sdk, results, listeners } = createFakeChatSdk();
  const chat = new IMService(sdk);
  await chat.init({ sdkAppID: 1 });
  const logIn = () => chat.login('me', 'sig');
  const stores = new ConversationStores(chat, logIn, async () => new UnsentMessages('me'));
  const store = stores.get('c2c_you');
  await store.loadNewest();
  const createMessage = (text: string) => ({ msgID: text, sender: 'you', elemType: 1, textElem: { text } });
  // The SDK returns the newest message first, so the store has to show these two in reverse. `as
  // never` gets past the type of the fake's results.
  results.getC2CHistoryMessageList = { code: 0, data: ['开门', '来了'].map(createMessage) as never };
  // Starts to watch before the reconnect is reported, so the change can't be overlooked.
  const isShown = until(store, () => words(store).length === 2);
  listeners.sdk.onConnectSuccess!();
  await isShown;
  expect(words(store)).toEqual(['来了', '开门']);
});

test("doesn't send a message to customer service automatically if it is older than a day", async () => {
  const unsent = new UnsentMessages('person-lin');
  await unsent.ready;
  const createWaiting = (id: string, ageInDays: number): Entry => ({
    ...said(id, Date.now() / 1000 - ageInDays * 24 * 60 * 60),
    key: id,
    sending: 'failed',
    waitsFor: 'agent',
  });
  unsent.save('c2c_service', [createWaiting('new', 0.5), createWaiting('old', 2), createWaiting('expired', 8)]);
  unsent.save('c2c_person-xu', [createWaiting('to a friend', 8)]);
  // `save` doesn't wait for the storage. The text of the last saved entry shows that everything
  // was written before the second instance reads it.
  await waitFor(async () => expect(await storage.getItem('@chat_unsent_messages:person-lin')).toContain('to a friend'));
  const restored = new UnsentMessages('person-lin');
  await restored.ready;
  // After half a day the message still goes to the next agent, after two days it needs the user,
  // and after eight days it is dropped. The message to a friend is just as old as the dropped one
  // but is kept for the user.
  expect(restored.getAll().map(({ entry }) => [entry.key, entry.waitsFor])).toEqual([
    ['new', 'agent'],
    ['old', 'user'],
    ['to a friend', 'user'],
  ]);
});

test.each(['c2c_person-he', 'group_hiking'])(
  'after a long offline phase, shows all missed messages of the open conversation %s in order',
  async (id) => {
    const chat = sandbox.server.getState(Chat);
    const { chat: service, stores } = await openChat('person-lin');
    const store = stores.get(id);
    await store.loadNewest();
    // Installed after the first page was loaded, so it sees only the calls that follow the
    // reconnect.
    const loadPage = jest.spyOn(service, id === 'group_hiking' ? 'getGroupHistoryPage' : 'getC2CHistoryPage');
    // An empty listener stands for a screen that has the conversation open.
    const close = store.subscribe(() => {});
    let goOnline = () => {};
    const after = new Promise<void>((resolve) => (goOnline = resolve));
    // Holds back the reply to the login until `goOnline` is called. All 30 messages are therefore
    // sent while the phone is offline.
    sandbox.server.fakeReplies.add({ method: 'CHAT', path: '/chat/login', after });
    const isReconnecting = sandbox.server.waitForRequest('/chat/login');
    chat.clients.breakConnections('person-lin');
    await isReconnecting;
    // More than the 20 messages of one page, so the store has to load older pages until they meet
    // the ones it already has.
    const texts = Array.from({ length: 30 }, (_, index) => `第${index}句`);
    const to = id === 'group_hiking' ? { groupID: 'hiking' } : { userID: 'person-lin' };
    for (const text of texts) chat.send('person-he', { msgID: text, ...to, ...textContent(text) });
    // Worked out before the phone is online again, so `words` still gives only the old messages.
    const expected = [...words(store), ...texts];
    goOnline();
    await waitFor(() => expect(loadPage).toHaveBeenCalled(), { timeout: 20_000 });
    await loadPage.mock.results[0]!.value;
    await waitFor(() => expect(words(store)).toEqual(expected), { timeout: 10_000 });
    close();
  },
);

describe('if only the newest of the messages that were missed offline can be loaded', () => {
  const missed = Array.from({ length: 20 }, (_, index) => `第${index}句`);
  test.each([
    ['a chat between two users shows the newest messages', 'c2c_you', missed],
    ['a group keeps its old messages', 'group_hiking', ['早']],
  ])('%s', async (_, id, expected) => {
    const { sdk, results } = createFakeChatSdk();
    const chat = new IMService(sdk);
    await chat.init({ sdkAppID: 1 });
    const logIn = () => chat.login('me', 'sig');
    const store = new ConversationStores(chat, logIn, async () => new UnsentMessages('me')).get(id);
    // The texts also serve as ids. The list is reversed because the SDK returns the newest message
    // first.
    const createPage = (texts: string[]) => ({
      code: 0,
      data: texts.map((text) => ({ msgID: text, sender: 'you', elemType: 1, textElem: { text } })).toReversed(),
    });
    // The default result is a timeout. The two results queued below are used first, so only the
    // third request fails.
    const loadPage = jest.fn().mockResolvedValue({ code: 6012, desc: 'request timeout' });
    results.getC2CHistoryMessageList = results.getGroupHistoryMessageList = loadPage;
    loadPage.mockResolvedValueOnce(createPage(['早'])).mockResolvedValueOnce(createPage(missed));
    await store.loadNewest();
    await store.loadNewest();
    // The first load, the newest page after the gap, and one attempt to load the page that would
    // close the gap.
    expect(loadPage).toHaveBeenCalledTimes(3);
    // The 20 new messages don't overlap with the old one. In a chat between two users they replace
    // it, while a group stays as it was.
    expect(words(store)).toEqual(expected);
  });
});

test('deletes the stored copy of an unsent photo to customer service after a week', async () => {
  await saveFile('src/assets/icon.png', 'old.jpg');
  const imageUri = await findSavedFile('old.jpg');
  // A timestamp of 1 is one second after the start of 1970, so the entry is far older than a week.
  const entry = { key: 'old', id: 'old', type: 'image', imageUri, timestamp: 1, sending: 'failed' };
  await storage.setItem('@chat_unsent_messages:me', JSON.stringify([{ conversationID: 'c2c_service', entry }]));
  // Loading alone starts the clean-up. It may go on after `ready`, so both checks below repeat
  // until the file and the stored entry are gone.
  await new UnsentMessages('me').ready;
  await waitFor(async () => expect(await findSavedFile('old.jpg')).toBeUndefined());
  await waitFor(async () => expect(await storage.getItem('@chat_unsent_messages:me')).toBe('[]'));
});

test('deletes the unsent messages together with their conversation', async () => {
  const phone = await openChat('person-lin');
  sandbox.server.fakeReplies.add(SEND_TIMEOUT);
  await write(phone.stores.get('c2c_person-xu'), '到了吗');
  await phone.chat.logout();

  // Creates a new instance for each count, so the number comes from storage and not from the
  // memory of a store.
  const left = async () => {
    const unsent = new UnsentMessages('person-lin');
    await unsent.ready;
    return unsent.getAll().length;
  };
  expect(await left()).toBe(1);
  // Clears a conversation that was only just opened, so its stored messages have to go even if
  // they were not displayed yet.
  (await openChat('person-lin')).stores.get('c2c_person-xu').clear();
  await waitFor(async () => expect(await left()).toBe(0));
});

test.each([
  ['deleted', (store: ConversationStore) => store.delete()],
  ['emptied', (store: ConversationStore) => store.clearHistory()],
])('after a reconnect, doesn’t send the waiting messages of a conversation that was %s', async (_, end) => {
  const { stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-xu');
  const chat = sandbox.server.getState(Chat);
  const { fakeReplies } = sandbox.server;
  // A function, so that the server is asked again at the end.
  const arrived = () => chat.getHistory('person-xu', 'c2c_person-lin', 1).map(({ textElem }) => textElem);
  const before = arrived();
  const fails = { method: 'CHAT', body: { code: 6012, desc: 'request timeout' }, times: 1 };
  fakeReplies.add({ ...fails, path: '/chat/sendMessage' });
  expect(await write(store, '气话')).toEqual({ reason: 'failed' });

  // Each case calls one of these two requests, so its first attempt to end the conversation fails.
  fakeReplies.add({ ...fails, path: '/chat/deleteConversation' });
  fakeReplies.add({ ...fails, path: '/chat/clearC2CHistoryMessage' });
  chat.clients.breakConnections('person-lin');
  expect(await end(store)).toBe(false);
  // Because the request failed, the conversation and its waiting message must stay as they were.
  expect(words(store)).toEqual(['气话']);
  chat.clients.breakConnections('person-lin');
  expect(await end(store)).toBe(true);
  expect(words(store)).toEqual([]);
  await store.loadNewest();
  // Each reconnect was an occasion to send the waiting message, yet the receiver's newest message
  // is still the earlier one.
  expect(arrived()).toEqual(before);
});

test("when the user deletes a conversation, doesn't send its waiting messages", async () => {
  const { stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-xu');
  let goOn = () => {};
  // Keeps the first message unanswered until `goOn` is called, so the second one has to wait in
  // line behind it.
  const after = new Promise<void>((resolve) => (goOn = resolve));
  sandbox.server.fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', after, times: 1 });
  const sent = [write(store, '等一下'), write(store, '气话')];
  await sandbox.server.waitForRequest('/chat/sendMessage');
  // The deletion must succeed without waiting for the message that is under way.
  expect(await store.delete()).toBe(true);
  goOn();
  // The second message was dropped together with the conversation, which doesn't count as a
  // failure, so no alert follows.
  expect(await Promise.all(sent)).toEqual([undefined, undefined]);
  // The first message was already with the server and can't be taken back, so it appears in the
  // conversation again.
  expect(words(store)).toEqual(['等一下']);
  const [last] = sandbox.server.getState(Chat).getHistory('person-xu', 'c2c_person-lin', 1);
  expect(last).toMatchObject({ textElem: { text: '等一下' } });
});

// The vendor's SDK sends a message again by itself, so deleting the conversation can't stop it.
const testOwnSdk = CHAT_SDK_APP_ID ? test.skip : test;

testOwnSdk.each(['c2c_person-he', 'group_hiking'])(
  'after a reconnect, doesn’t send a message of the deleted conversation %s',
  async (id) => {
    const chat = sandbox.server.getState(Chat);
    // Looks at the chat as person-he, for whom it is called `c2c_person-lin`. The group's id
    // contains no `person-he` and stays unchanged.
    const newest = () => chat.getHistory('person-he', id.replace('person-he', 'person-lin'), 1)[0]!.textElem;
    const before = newest();
    const store = (await openChat('person-lin')).stores.get(id);
    await store.loadNewest();
    sandbox.server.fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', times: 1, silent: true });
    const sent = write(store, '气话');
    await sandbox.server.waitForRequest('/chat/sendMessage');
    // Not awaited, so the connection breaks while both the message and the deletion are open.
    const end = store.delete();
    chat.clients.breakConnections('person-lin');
    expect(await end).toBe(true);
    expect(await sent).toBeUndefined();
    expect(words(store)).toEqual([]);
    expect(newest()).toEqual(before);
  },
);

/**
 * Builds a message of another user whose text equals its id. Tests further up can use it too,
 * because they run only after the whole module was evaluated.
 */
const said = (id: string, timestamp = 1): IMessage => ({
  id,
  timestamp,
  type: 'text',
  content: id,
  senderId: 'you',
  isMe: false,
  time: '',
});
/**
 * `abXc1` gives the confirmed messages a, b and c, the failed message X and the message 1 that is
 * being sent. All have the timestamp 1, so time can't decide their order.
 */
const entries = (marks: string): Entry[] =>
  [...marks].map((id) => ({
    ...said(id),
    key: id,
    // Capital letters are failed messages, digits are messages that are being sent.
    ...(/[A-Z]/.test(id) && { sending: 'failed' as const }),
    ...(/\d/.test(id) && { sending: 'underWay' as const }),
  }));
const page = (ids: string) => [...ids].map((id) => said(id));
/**
 * Turns a list back into such a string, so that a merge can be compared at a glance.
 */
const read = (list: Entry[]) => list.map(({ id }) => id).join('');

// For `abXc1` and the page `bcde`, the overlap starts at b. X follows b and 1 follows c, which
// gives `bXc1de`; then 1 moves to the end, and with a in front the result is `abXcde1`. In `ab12`
// with `ab1c`, the page confirms 1, so only 2 is moved behind c.
test.each([
  ['adds the first page', '', 'abc', 'abc'],
  ['adds an older page', 'def', 'abc', 'abcdef'],
  ['adds a page that overlaps', 'cdef', 'abcd', 'abcdef'],
  ['keeps a message that arrived while the first page was loaded', 'de', 'abcd', 'abcde'],
  ['keeps failed and pending messages when a newer page arrives', 'abXc1', 'bcde', 'abXcde1'],
  ['moves a pending message that has arrived before the other pending ones', 'ab12', 'ab1c', 'ab1c2'],
  ['inserts a missed message between the others', 'ac', 'abc', 'abc'],
])('%s', (_name, held, told, merged) => expect(read(mergePage(entries(held), page(told)))).toBe(merged));

test('sorts an unsent message by the time when it was written', () => {
  const at = (id: string, timestamp: number, more: Partial<Entry> = {}) => ({
    ...said(id, timestamp),
    key: id,
    ...more,
  });
  // Here y is marked as failed but is also on the page, so the history begins with it. X stands
  // before it and is inserted by time: 9 is less than 10, so it lands between b and y.
  const held = [at('X', 9, { sending: 'failed' }), at('y', 10, { sending: 'failed' })];
  expect(read(mergePage(held, [said('a', 1), said('b', 2), said('y', 10)]))).toBe('abXy');
  // The page doesn't reach c, so it is placed in front of it. X, written at 9, then goes before b,
  // the first message with a later time.
  expect(read(mergePage([held[0]!, at('c', 11)], [said('a', 1), said('b', 10)]))).toBe('aXbc');
});

test('hides older messages if others may be missing between them and the newest ones', () => {
  const held = entries('abX');
  // The same objects have to be in both lists, because old entries are recognised by identity. The
  // page contains neither a nor b, so these are removed. The failed X is kept below the page, and
  // 1 stays at the end.
  expect(read(mergeNewestPage([...held, ...entries('s1')], page('pqrs'), held))).toBe('pqrsX1');
});

test('shows a missed older message above the newest ones', () => {
  const shown = entries('a');
  const newestPage = [said('c', 3), said('d', 4)];
  const received = ['b', 'c', 'd'].map((id, index) => ({ ...said(id, index + 2), key: id }));
  // a was there before loading and is removed. b arrived meanwhile, and its time 2 is earlier than
  // 3, the time of the first message on the page, so it goes on top.
  expect(read(mergeNewestPage([...shown, ...received], newestPage, shown))).toBe('bcd');
});

test('shows a new message above the messages that are still being sent', () => {
  // The timestamp 0 is earlier than all others, but the position doesn't depend on it: c goes
  // directly before 1, the first message being sent.
  const after = addOrUpdateMessage(entries('ab12'), said('c', 0));
  expect(read(after)).toBe('abc12');
  // 2 was still being sent, so it isn't updated in place. It leaves the end of the list and is
  // inserted as confirmed before 1.
  expect(read(addOrUpdateMessage(after, said('2')))).toBe('abc21');
});

test('ignores the local file path in a message of another user', () => {
  // `toEntry` keeps an address that isn't a web address only for the user's own messages. For
  // others it would point to a file on this phone.
  const [entry] = addOrUpdateMessage([], { ...said('a'), type: 'image', imageUri: 'file:///data/secret.jpg' });
  expect(entry!.imageUri).toBeUndefined();
});

test('adds a new message to a conversation that was opened before', async () => {
  const { stores } = await openChat('person-lin');
  const store = stores.get('c2c_person-xu');
  await store.loadNewest();
  // The message comes in by the listener, which finds the store by the sender's ID. `loadNewest`
  // isn't called again.
  sandbox.server.getState(Chat).write('person-xu', { userID: 'person-lin' }, textContent('到楼下了'));
  await until(store, () => words(store).at(-1) === '到楼下了');
});
