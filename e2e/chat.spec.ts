/*
 * Browser tests drive the chat screens of an app against a sandbox server whose chat state a test
 * can read and change directly. Most tests open a conversation by its visible name, act through
 * the page, and then compare the screen with the message history on the server. Messages from
 * other people are written straight into that state. Refusals and delays come from entries in
 * `fakeReplies`; an entry that waits for a promise lets the test choose the moment of the reply.
 * Reloading the page or leaving it stands for a restart of the app, which separates stored data
 * from data in memory.
 */
import type { Page } from '@playwright/test';

import config, { BROWSER } from '../playwright.config';
import { Chat, textContent } from '../sandbox/chat/Chat';
import type { Sandbox } from '../sandbox/startSandbox';
import {
  AGREEMENT_ACCEPTED,
  createStoredSession,
  expect,
  holdRequests,
  rejectMediaLater,
  signInWithPassword,
  test,
} from './fixtures';

/**
 * `test.use` replaces an option as a whole and doesn't merge it. The configured values are read
 * here so that they can be spread into the new ones; without that, this suite would lose them.
 */
const { launchOptions, permissions } = config.use!;

// The extra browser argument provides an artificial microphone, so the voice tests need no
// hardware. The permission is granted in advance because nobody can answer a browser prompt during
// a test.
test.use({
  initialStorage: AGREEMENT_ACCEPTED,
  signedInAs: '13800000001',
  permissions: [...permissions!, 'microphone'],
  launchOptions: {
    ...launchOptions,
    executablePath: BROWSER,
    args: [...launchOptions!.args!, '--use-fake-device-for-media-stream'],
  },
});

test('ends the session when the user signs in on another phone', async ({ page, browser, baseURL, sandbox }) => {
  const chat = sandbox.server.getState(Chat);
  // The expected number is computed from the server’s conversations, so the test doesn’t depend on
  // how many unread messages the sandbox starts with. A conversation without a count adds 0.
  const unread = chat.getConversations('person-lin').reduce((sum, { unreadCount = 0 }) => sum + unreadCount, 0);
  await page.goto('/');
  const tab = page.getByRole('tab', { name: '消息' });
  await expect(tab).toContainText(String(unread));
  chat.write('person-xu', { userID: 'person-lin' }, textContent('到楼下了'));
  await expect(tab).toContainText(String(unread + 1));

  // After a reload, the message must be neither forgotten nor counted a second time.
  await page.reload();
  await expect(tab).toContainText(String(unread + 1));

  // Copy the session to a second device, but not the device ID: each device has its own.
  const session = await page.evaluate(() => Object.entries(localStorage).filter(([key]) => key !== '@chat:device'));
  // Two browsers open the app twice each, which takes long.
  test.slow();
  // A new context shares no storage with the first one, so the app in it behaves like a separate
  // device.
  const phone = await browser.newContext({ baseURL });
  const otherPage = await phone.newPage();
  // An init script runs before the scripts of the page. The app therefore finds the session when
  // it starts and shows no sign-in screen.
  await otherPage.addInitScript((entries) => {
    for (const [key, value] of entries) localStorage.setItem(key, value);
  }, session);
  await otherPage.goto('/');
  // The first device must lose its session, while the second one keeps working and shows the same
  // number of unread messages.
  await expect(page.getByText('登录已失效')).toBeVisible();
  await expect(otherPage.getByRole('tab', { name: '消息' })).toContainText(String(unread + 1));
  await phone.close();
});

const messageField = (page: Page) => page.getByRole('textbox', { name: '输入消息' });
/**
 * Without `exact`, a name matches as a substring, and every button whose name merely contains
 * these characters would be found too.
 */
const sendButton = (page: Page) => page.getByRole('button', { name: '发送', exact: true });

/**
 * Loads the app anew, so whatever it kept only in memory is gone afterwards; some tests call this
 * function for that reason. The accessible name of a row starts with the name of the conversation
 * and goes on with other text, so only the beginning is matched. The name goes into the pattern
 * unescaped and must contain no special characters. Callers can type at once because the text
 * field is already visible on return.
 */
async function openConversation(page: Page, name: string): Promise<void> {
  await page.goto('/');
  await page.getByRole('tab', { name: '消息' }).click();
  await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
  await expect(messageField(page)).toBeVisible();
}

/**
 * Returns the message list of the open conversation. A search of the whole page would also find the last message in the
 * conversation list behind it.
 */
const messageList = (page: Page) => page.getByRole('log');

/**
 * Counts the requests of all users since the sandbox started, including those that were refused.
 * Tests therefore compare it with a total, not with the number since their last step.
 */
const countSendRequests = ({ server }: Sandbox) =>
  server.requests.filter(({ path }) => path === '/chat/sendMessage').length;

test('two users with bad connections see all messages once and in the same order', async ({
  page,
  browser,
  baseURL,
  sandbox,
}) => {
  test.slow();
  const phone = await browser.newContext({ baseURL });
  const otherPage = await phone.newPage();
  // The second user gets a stored session of their own, plus the accepted agreement, which
  // `initialStorage` provides for the first page.
  await otherPage.addInitScript(
    (values) => {
      for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value);
    },
    { ...AGREEMENT_ACCEPTED, ...createStoredSession(sandbox, '13811110001') },
  );
  await Promise.all([openConversation(page, '许佳宁'), openConversation(otherPage, '林晓雨')]);

  // The first page writes sentences 0, 2, 3 and 5, the other one 1 and 4. The connection of the
  // first user breaks just before sentence 2 and that of the second user just after sentence 3, so
  // each of them has to send and receive around a break.
  for (const [index, writer] of [page, otherPage, page, page, otherPage, page].entries()) {
    if (index === 2) sandbox.server.getState(Chat).clients.breakConnections('person-lin');
    await messageField(writer).fill(`第${index}句`);
    // Users in a hurry press twice. The message must be sent only once.
    await sendButton(writer).dblclick();
    // The second press must not open the panel with the album button either.
    await expect(writer.getByRole('button', { name: '相册' })).toBeHidden();
    if (index === 3) sandbox.server.getState(Chat).clients.breakConnections('person-xu');
  }
  const sentText = /^第\d句$/;
  // The sentences run from 第0句 to 第5句. An exact count of 6 fails both when one is lost and when
  // one appears twice.
  await expect(messageList(page).getByText(sentText)).toHaveCount(6);
  await expect(messageList(otherPage).getByText(sentText)).toHaveCount(6);
  // The order on the first page becomes the expectation for the other page. The test demands no
  // particular order, only that both users see the same one.
  const order = await messageList(page).getByText(sentText).allInnerTexts();
  await expect(messageList(otherPage).getByText(sentText)).toHaveText(order);

  // After a reload, the messages must be in the same order.
  await openConversation(page, '许佳宁');
  await expect(messageList(page).getByText(sentText)).toHaveText(order);
  await phone.close();
});

test('shows the conversation list without waiting for the names of shops', async ({ page, sandbox }) => {
  const chat = sandbox.server.getState(Chat);
  await holdRequests(page, '**/merchant-info-by-owner-uuids*');
  await page.goto('/');
  await page.getByRole('tab', { name: '消息' }).click();
  await expect(page.getByRole('button', { name: /^服务通知/ })).toBeVisible();
  // A message every 400 ms means about twelve within the 5 seconds allowed below. A list that
  // waited for a pause in the traffic would not appear in time.
  const writing = setInterval(() => chat.write('person-tang', { groupID: 'hiking' }, textContent('出发')), 400);
  // `finally` stops the timer even if the expectation fails. Otherwise it would go on writing
  // messages after the test.
  await expect(page.getByRole('button', { name: /^许佳宁/ }))
    .toBeVisible({ timeout: 5000 })
    .finally(() => clearInterval(writing));
});

test('keeps text that is typed while the chat screen is still loading', async ({ page }) => {
  // Type as soon as the text field exists. On a slow phone, hardly anything else is rendered at that time.
  await page.addInitScript(() => {
    const observer = new MutationObserver(() => {
      const input = document.querySelector<HTMLTextAreaElement>('textarea');
      if (!input) return;
      // Stop observing before typing. Otherwise later changes to the page would run this callback
      // again and insert the text a second time.
      observer.disconnect();
      input.focus();
      // This command fires input events as real typing does. Setting `value` from a script would
      // fire none, and the app would not learn about the text.
      for (const letter of '在路上') document.execCommand('insertText', false, letter);
    });
    // The whole document is observed because the body doesn’t exist yet when an init script runs.
    observer.observe(document, { childList: true, subtree: true });
  });
  await openConversation(page, '许佳宁');
  await expect(sendButton(page)).toBeVisible();
  await expect(messageField(page)).toHaveValue('在路上');
});

test('keeps an unsent message and a draft when the user leaves the chat', async ({ page, sandbox }) => {
  await openConversation(page, '许佳宁');
  // A promise runs its executor at once, so `refuse` already is the resolver when it is called
  // below. That call comes after the user has returned to the list, so the failure arrives while
  // the chat is closed. Because of `times: 1`, the later attempt to resend isn’t refused.
  let refuse = () => {};
  const after = new Promise<void>((resolve) => (refuse = resolve));
  const refusal = { body: { code: 6000, desc: 'failed' }, after, times: 1 };
  sandbox.server.fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', ...refusal });
  await messageField(page).fill('到哪儿了？');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: '返回' }).click();
  refuse();
  await page.getByRole('button', { name: /^唐果/ }).click();
  // The text that failed in the first conversation must not turn up in this one.
  await expect(messageField(page)).toHaveValue('');
  await messageField(page).fill('票买好了');
  await page.getByRole('button', { name: '返回' }).click();

  const row = page.getByRole('button', { name: /^许佳宁/ });
  await expect(row).toContainText('[未发送] 到哪儿了？');
  await row.click();
  // The refused text is back in the field as well as in the failed message. Resending the message
  // must therefore empty the field too, or the user could easily send the same words twice.
  await expect(messageField(page)).toHaveValue('到哪儿了？');
  await page.getByText('发送失败，点击重发').click();
  await expect(page.getByText('发送失败，点击重发')).toBeHidden();
  await expect(messageField(page)).toHaveValue('');
  await expect(messageList(page).getByText('到哪儿了？')).toHaveCount(1);
  const chat = sandbox.server.getState(Chat);
  // The history starts with the newest message. The older message directly behind the new one
  // proves that the text arrived only once.
  expect(chat.getHistory('person-xu', 'c2c_person-lin', 2).map(({ textElem }) => textElem)).toEqual([
    { text: '到哪儿了？' },
    { text: '就是这碗！辣椒另放' },
  ]);
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: /^唐果/ }).click();
  await expect(messageField(page)).toHaveValue('票买好了');
  // `openConversation` reloads the page. The unsent text must still be there.
  await openConversation(page, '唐果');
  await expect(messageField(page)).toHaveValue('票买好了');
});

test('after a restart, shows the messages that were written offline as unsent', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  const failedMessages = page.getByText('发送失败，点击重发');
  await openConversation(page, '许佳宁');
  // The reply is held until all three messages are written. The entry has no `times`, so it
  // applies to each of them and to further attempts until `fakeReplies.clear()`.
  let failRequests = () => {};
  const after = new Promise<void>((resolve) => (failRequests = resolve));
  fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', body: { code: 6012, desc: 'request timeout' }, after });
  for (const words of ['我到北门了', '没看到你', '我去南门找']) {
    await messageField(page).fill(words);
    await page.keyboard.press('Enter');
  }
  failRequests();
  await page.getByRole('alert').getByRole('button', { name: '好的' }).click();
  await expect(failedMessages).toHaveCount(3);
  // Three messages have failed, but after one alert is closed, no other may follow.
  await expect(page.getByRole('alert')).toHaveCount(0);

  await page.goto('/');
  await page.getByRole('tab', { name: '消息' }).click();
  const row = page.getByRole('button', { name: /^许佳宁/ });
  // Of several unsent messages, the row shows the one written last.
  await expect(row).toContainText('[未发送] 我去南门找');
  await row.click();
  await expect(failedMessages).toHaveCount(3);
  fakeReplies.clear();
  // Each tap sends one message, the topmost of those left, so the number of failed ones falls from
  // 3 to 2, 1 and 0.
  for (const left of [2, 1, 0]) {
    await failedMessages.first().click();
    await expect(failedMessages).toHaveCount(left);
  }
  const getReceived = () => sandbox.server.getState(Chat).getHistory('person-xu', 'c2c_person-lin', 3);
  // The newest message comes first, so this is the reverse of the order in which the messages were
  // tapped.
  await expect
    .poll(() => getReceived().map(({ textElem }) => textElem))
    .toEqual([{ text: '我去南门找' }, { text: '没看到你' }, { text: '我到北门了' }]);
  await page.getByRole('button', { name: '返回' }).click();
  await expect(row).not.toContainText('未发送');
});

test('shows an unsent message in the list of conversations although newer ones have arrived', async ({
  page,
  sandbox,
}) => {
  const { fakeReplies } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  const failedMessages = page.getByText('发送失败，点击重发');
  await openConversation(page, '许佳宁');
  // Only the first message is refused. The next one is sent while this one remains unsent.
  fakeReplies.add({
    method: 'CHAT',
    path: '/chat/sendMessage',
    body: { code: 6012, desc: 'request timeout' },
    times: 1,
  });
  await messageField(page).fill('带上雨伞');
  await page.keyboard.press('Enter');
  await page.getByRole('alert').getByRole('button', { name: '好的' }).click();

  await openConversation(page, '许佳宁');
  await expect(failedMessages).toHaveCount(1);
  let sendResponse = () => {};
  const after = new Promise<void>((resolve) => (sendResponse = resolve));
  // This entry has no `body`: it delays the reply but refuses nothing, as the check of the history
  // below shows.
  fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', after, times: 1 });
  await messageField(page).fill('我出门了');
  await page.keyboard.press('Enter');
  // The two requests are the refused one and the one that is being held. Leaving the page before
  // the second has reached the server would test a message that was never sent.
  await expect.poll(() => countSendRequests(sandbox)).toBe(2);
  // Close the app before the response arrives.
  await page.goto('about:blank');
  sendResponse();
  // The answer from the other user may be written only once this message is in the history.
  // Otherwise their order would be left to chance.
  await expect.poll(() => chat.getHistory('person-xu', 'c2c_person-lin', 1)[0]?.textElem).toEqual({ text: '我出门了' });
  chat.write('person-xu', { userID: 'person-lin' }, textContent('好的'));

  await page.goto('/');
  await page.getByRole('tab', { name: '消息' }).click();
  const row = page.getByRole('button', { name: /^许佳宁/ });
  await expect(row).toContainText('[未发送] 带上雨伞');
  await row.click();
  await expect(failedMessages).toHaveCount(1);
  // The unsent message keeps its place in time: after the old message but before the two newer
  // ones. The pattern picks out these four texts and ignores the rest of the conversation.
  await expect(messageList(page).getByText(/^(就是这碗！辣椒另放|带上雨伞|我出门了|好的)$/)).toHaveText([
    '就是这碗！辣椒另放',
    '带上雨伞',
    '我出门了',
    '好的',
  ]);
});

test('doesn’t send an unsent message while another user is signed in', async ({ page, sandbox }) => {
  const text = '钱已经转给你了';
  const { fakeReplies } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  const getNewest = (userID: string) => chat.getHistory('person-xu', `c2c_${userID}`, 1)[0];
  // The tab bar must be within reach when this is called, which is why the test goes back from the
  // chat first.
  const signInAs = async (phone: string) => {
    await page.getByRole('tab', { name: '我的' }).click();
    await page.getByRole('button', { name: '设置', exact: true }).click();
    await page.getByRole('button', { name: '退出登录' }).click();
    await page.getByRole('button', { name: '确定退出' }).click();
    await signInWithPassword(page, sandbox, phone);
    await page.getByRole('tab', { name: '消息' }).click();
  };
  await openConversation(page, '许佳宁');
  fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', body: { code: 6012, desc: 'request timeout' } });
  await messageField(page).fill(text);
  await sendButton(page).click();
  await page.getByRole('alert').getByRole('button', { name: '好的' }).click();
  await page.getByRole('button', { name: '返回' }).click();

  await signInAs('13800000002');
  // From here on, the server would accept the message. An attempt to send it for the wrong user
  // would succeed and be noticed.
  fakeReplies.clear();
  // The chat connection of this user must be there before the test can say that nothing was sent.
  chat.write('person-xu', { userID: 'person-chen' }, textContent('你好'));
  await expect(page.getByRole('button', { name: /^许佳宁/ })).toContainText('你好');
  // The single request is the failed attempt of the first user. Any attempt after the change of
  // user would make it 2.
  expect(countSendRequests(sandbox)).toBe(1);

  await signInAs('13800000001');
  await page.getByRole('button', { name: /^许佳宁/ }).click();
  await page.getByText('发送失败，点击重发').click();
  await expect.poll(() => getNewest('person-lin')?.textElem).toEqual({ text });
  // Seen by person-xu, the newest message in this conversation is still their own greeting, so
  // nothing was sent from the second account.
  expect(getNewest('person-chen')?.isSelf).toBe(true);
});

test('marks messages as read only while the chat is visible', async ({ page, sandbox }) => {
  const chat = sandbox.server.getState(Chat);
  const unread = () => chat.getConversation('person-lin', 'c2c_person-xu').unreadCount;
  await openConversation(page, '许佳宁');
  chat.write('person-xu', { userID: 'person-lin' }, textContent('你看'));
  await expect(messageList(page).getByText('你看')).toBeInViewport();
  await expect.poll(unread).toBe(0);

  await page.getByRole('button', { name: '聊天详情' }).click();
  chat.write('person-xu', { userID: 'person-lin' }, textContent('还在吗'));
  // There is no event to wait for when something must not happen. The pause gives a wrong read
  // mark time to reach the server.
  await page.waitForTimeout(300);
  expect(unread()).toBe(1);
  await page.getByRole('button', { name: '返回' }).click();
  await expect.poll(unread).toBe(0);

  const beginning = page.getByText('没有更早的消息了');
  await messageList(page).hover();
  // One turn of the wheel may not reach the beginning of the conversation, so scrolling is
  // repeated until the text is in view. The short timeout lets the next round start soon.
  await expect(async () => {
    await page.mouse.wheel(0, -4000);
    await expect(beginning).toBeInViewport({ timeout: 200 });
  }).toPass();
  // The user is now far from the end. The new message is announced by a button, and pressing it
  // leads to the message.
  chat.write('person-xu', { userID: 'person-lin' }, textContent('回来'));
  await page.getByRole('button', { name: '有新消息' }).click();
  await expect(messageList(page).getByText('回来')).toBeInViewport();
});

test('keeps the user’s message in view when others arrive while it is being sent', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  await openConversation(page, '许佳宁');
  // The reply is held back so that three messages from the other user arrive while the user’s own
  // is still being sent.
  let sendResponse = () => {};
  const after = new Promise<void>((resolve) => (sendResponse = resolve));
  fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', after, times: 1 });
  await messageField(page).fill('我到了');
  await page.keyboard.press('Enter');
  for (const words of ['到哪儿了', '我在北门', '看到你了'])
    chat.write('person-xu', { userID: 'person-lin' }, textContent(words));
  await expect(messageList(page).getByText('看到你了')).toBeVisible();
  await expect(page.getByText('发送中...')).toBeInViewport();
  sendResponse();
  await expect(page.getByText('发送中...')).toBeHidden();
  // A ratio of 1 requires the whole message to be in view, not just an edge of it.
  await expect(messageList(page).getByText('我到了')).toBeInViewport({ ratio: 1 });
});

test('keeps the scroll position of a chat while another screen is open', async ({ page, sandbox }) => {
  await openConversation(page, '许佳宁');
  const getScrollTop = () => messageList(page).evaluate(({ scrollTop }) => scrollTop);
  // The target is computed before scrolling. From a position of 2000, for example, it is 1700, and
  // anything between 1650 and 1750 is accepted.
  const expectedScrollTop = (await getScrollTop()) - 300;
  // Allow a small difference: the real height of rows that scroll into view may differ from the estimate.
  const getScrollError = async () => Math.abs((await getScrollTop()) - expectedScrollTop);
  await messageList(page).hover();
  await page.mouse.wheel(0, -300);
  await expect.poll(getScrollError).toBeLessThan(50);
  await page.getByRole('button', { name: '聊天详情' }).click();
  await expect(messageList(page)).toBeHidden();
  sandbox.server.getState(Chat).write('person-xu', { userID: 'person-lin' }, textContent('看到了吗'));
  await page.getByRole('button', { name: '返回' }).click();
  // The button shows that the message has arrived and that the list hasn’t jumped to it.
  await expect(page.getByRole('button', { name: '有新消息' })).toBeVisible();
  // The callback of the second frame runs after the first frame has been rendered. A late jump of
  // the list would have happened by then and would be measured.
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));
  expect(await getScrollError()).toBeLessThan(50);
});

test('shows an empty chat after the user has cleared it', async ({ page }) => {
  await openConversation(page, '许佳宁');
  await page.getByRole('button', { name: '聊天详情' }).click();
  await page.getByRole('button', { name: '查找聊天记录' }).click();
  // Earlier screens can remain in the page behind the current one, so `last()` chooses the element
  // of the screen opened most recently.
  await page.getByRole('searchbox').last().fill('肠旺面');
  await page.keyboard.press('Enter');
  await expect(page.getByText('肠旺面老字号，青云路那家').last()).toBeVisible();
  await page.getByRole('button', { name: '返回' }).last().click();

  await page.getByRole('button', { name: '清空聊天记录' }).click();
  // `exact` is needed because the name of the button pressed before, 清空聊天记录, also begins with 清空.
  await page.getByRole('button', { name: '清空', exact: true }).click();
  await expect(page.getByText('暂无消息')).toBeVisible();
  await expect(messageList(page)).toBeHidden();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByRole('tab', { name: '消息' })).toBeVisible();
});

test('sends an image again after a failed upload', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  const getNewest = () => chat.getHistory('person-xu', 'c2c_person-lin', 1)[0]!.customElem?.data;
  await openConversation(page, '许佳宁');
  const before = getNewest();
  const pictures = messageList(page).getByRole('button', { name: /：图片$/ });
  await expect(pictures).toHaveCount(1);
  // The delay leaves time for the picture to appear in the chat before its upload fails.
  fakeReplies.add({
    path: '/user/cos/chat-media-credentials',
    body: { success: false, message: '存储已满' },
    delayMs: 300,
    times: 1,
  });

  await page.getByRole('button', { name: '更多' }).click();
  // Waiting must begin before the click that opens the chooser, or the event could be missed. The
  // promise is awaited only after that click.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '相册' }).click();
  await (await chooser).setFiles('src/assets/icon.png');
  await expect(pictures).toHaveCount(2);
  await expect(page.getByText('存储已满')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  // A failed upload must leave the conversation on the server as it was.
  expect(getNewest()).toBe(before);

  await page.getByText('发送失败，点击重发').click();
  await expect(page.getByText('发送失败，点击重发')).toBeHidden();
  await expect.poll(getNewest).toMatch(/"type":"image","url":"http/);
  // The second attempt reuses the row of the failed picture. A new row would make it 3.
  await expect(pictures).toHaveCount(2);
  await pictures.last().click();
  await expect(page.getByRole('button', { name: '关闭' })).toBeVisible();
});

test.describe(() => {
  // The test reports the same user again at once, so the server must already know the first report.
  test.use({ behaviour: { changesVisible: 'at once' } });

  test('refuses to report the same user twice a day', async ({ page, sandbox }) => {
    await openConversation(page, '许佳宁');
    await page.getByRole('button', { name: '聊天详情' }).click();
    const report = page.getByRole('button', { name: '投诉', exact: true });
    await report.click();
    await page.getByRole('button', { name: '垃圾信息' }).click();
    await page.getByRole('textbox', { name: /^请简要描述/ }).fill('每天发同样的广告');
    // Only one request is refused, which exposes a double press that isn’t caught: a second
    // request would be accepted, and the submission further down would then no longer be the
    // first.
    sandbox.server.fakeReplies.add({
      path: '/user/friend/report',
      body: { success: false, message: '系统繁忙' },
      times: 1,
      method: 'POST',
    });
    const submit = page.getByRole('button', { name: '提交举报' });
    await submit.dblclick();
    await expect(page.getByText('系统繁忙')).toBeVisible();
    await page.getByRole('button', { name: '好的' }).click();
    // The description must survive the failure, so that the user can submit again without retyping
    // it.
    await expect(page.getByRole('textbox', { name: /^请简要描述/ })).toHaveValue('每天发同样的广告');
    await submit.click();
    await expect(page.getByText('举报已提交，我们会尽快处理')).toBeVisible();
    await page.getByRole('button', { name: '好的' }).click();
    await report.click();
    await expect(page.getByText('您今天已举报过该用户，请明天再试')).toBeVisible();
  });
});

test('sends only the tapped one of several unsent messages', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  const failedMessages = page.getByText('发送失败，点击重发');
  await openConversation(page, '周末爬山小分队');
  let failRequests = () => {};
  const after = new Promise<void>((resolve) => (failRequests = resolve));
  fakeReplies.add({ method: 'CHAT', path: '/chat/sendMessage', body: { code: 6012, desc: 'request timeout' }, after });
  for (const words of ['谁都别来了', '气话', '几点集合']) {
    await messageField(page).fill(words);
    await page.keyboard.press('Enter');
  }
  failRequests();
  await page.getByRole('alert').getByRole('button', { name: '好的' }).click();
  await expect(failedMessages).toHaveCount(3);
  await messageList(page).getByText('谁都别来了').click({ button: 'right' });
  await page.getByRole('menuitem', { name: '删除' }).click();
  await page.getByRole('alert').getByRole('button', { name: '删除' }).click();
  await expect(messageList(page).getByText('谁都别来了')).toHaveCount(0);

  fakeReplies.clear();
  // The last failed message is the newest one. The other one stays unsent although the server
  // would accept it now.
  await failedMessages.last().click();
  await expect(failedMessages).toHaveCount(1);
  const arrived = sandbox.server.getState(Chat).getHistory('person-he', 'group_hiking', 2);
  // Only the first entry is fixed. The second may be whatever the group contained before, but not
  // the message that wasn’t tapped.
  expect(arrived.map(({ textElem }) => textElem)).toEqual([
    { text: '几点集合' },
    expect.not.objectContaining({ text: '气话' }),
  ]);
});

test('sends a voice message to a group unless the user cancels it', async ({ page, sandbox }) => {
  const chat = sandbox.server.getState(Chat);
  const getNewest = () => chat.getHistory('person-he', 'group_hiking', 1)[0]!;
  const before = getNewest().msgID;
  await openConversation(page, '周末爬山小分队');
  await expect(page.getByText('4人')).toBeVisible();
  // The mouse works with page coordinates, so the position of the button is measured once before
  // recording.
  const place = (await page.getByRole('button', { name: '按住说话' }).boundingBox())!;
  const recordVoice = async (cancelled: boolean) => {
    await page.mouse.move(place.x + 20, place.y + 20);
    await page.mouse.down();
    // The first digit must not be 0: 1秒 matches and 0秒 doesn’t. Every recording thus lasts at
    // least a second, which the check of the duration below relies on.
    await expect(page.getByText(/^[1-9]\d*秒/)).toBeVisible();
    // The pointer moves from 20 pixels below the top of the button to 90 above it, 110 in all.
    // Releasing it there cancels the recording.
    if (cancelled) await page.mouse.move(place.x + 20, place.y - 90, { steps: 3 });
    await page.mouse.up();
  };
  await recordVoice(true);
  await expect(page.getByText(/秒 - /)).toBeHidden();
  await recordVoice(false);
  await expect(messageList(page).getByText(/^\d"$/)).toHaveCount(1);
  await expect.poll(() => getNewest().msgID).not.toBe(before);
  expect(getNewest().soundElem?.duration).toBeGreaterThanOrEqual(1);
  // The message that was newest at the start is now second, so exactly one was added and the
  // cancelled recording never arrived.
  expect(chat.getHistory('person-he', 'group_hiking', 2)[1]!.msgID).toBe(before);
});

test('sends the recorded part if the microphone is unplugged', async ({ page }) => {
  await page.addInitScript(() => {
    const { start } = MediaRecorder.prototype;
    // The wrapper gives the test access to the recorder that the app creates: each start puts an
    // `unplug` function for that recorder on `window` and then calls the original method.
    MediaRecorder.prototype.start = function () {
      const unplug = () =>
        new Promise((stopped) => {
          // The listener is added before the tracks stop. A recorder whose tracks have all ended
          // stops by itself, and `unplug` resolves only then.
          this.addEventListener('stop', stopped);
          for (const track of this.stream.getTracks()) track.stop();
        });
      Object.assign(window, { unplug });
      start.call(this);
    };
  });
  await openConversation(page, '周末爬山小分队');
  // The first round loses the microphone, and the second is an ordinary recording, which proves
  // that the app can record again afterwards.
  for (const count of [1, 2]) {
    await page.getByRole('button', { name: '按住说话' }).hover();
    await page.mouse.down();
    await expect(page.getByText(/^[1-9]\d*秒/)).toBeVisible();
    if (count === 1) {
      await page.evaluate('unplug()');
      // The microphone was unplugged while the user was holding the button. The app sends the recording without waiting
      // for the release.
      await expect(messageList(page).getByText(/^\d"$/)).toHaveCount(1);
      await expect(page.getByText(/^\d+秒/)).toBeHidden();
    }
    // In the first round, the recording has already been sent, so this release must not send
    // another: the count stays at 1.
    await page.mouse.up();
    await expect(messageList(page).getByText(/^\d"$/)).toHaveCount(count);
  }
});

test('explains why a recording couldn’t be started', async ({ page }) => {
  await openConversation(page, '周末爬山小分队');
  for (const [reason, words] of [
    ['NotAllowedError', '麦克风权限被禁用'],
    ['NotFoundError', '开始录音失败，请重试'],
    ['NotReadableError', '开始录音失败，请重试'],
  ]) {
    // The replacement lasts until the page is loaded again, and each round overwrites it. The
    // exception has an empty message, so only its name tells the app the reason.
    await page.evaluate((name) => {
      navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', name));
    }, reason);
    await page.getByRole('button', { name: '按住说话' }).click();
    const alert = page.getByRole('alert');
    await expect(alert).toContainText(words!);
    await alert.getByRole('button', { name: /取消|好的/ }).click();
  }

  // A user who has left the conversation must see no message about the microphone at all.
  const refuse = await rejectMediaLater(page, 'NotFoundError');
  await page.getByRole('button', { name: '按住说话' }).click();
  await page.getByRole('button', { name: '返回' }).click();
  await refuse();
  // Playwright clicks only an element that nothing covers, so a dialog over the tab bar would make
  // this step fail.
  await page.getByRole('tab', { name: '首页' }).click();
});

test('a user can reply to a message with the keyboard alone', async ({ page }) => {
  await openConversation(page, '许佳宁');
  await messageField(page).fill('十一点见');
  await sendButton(page).click();
  await expect(messageList(page).getByText('十一点见')).toBeVisible();
  await messageField(page).focus();
  // The number of elements between the field and the message isn’t fixed. Each failed attempt
  // leaves the focus one step further back, until it reaches the message.
  await expect(async () => {
    await page.keyboard.press('Shift+Tab');
    expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('我：十一点见');
  }).toPass();
  await page.keyboard.press('Enter');
  await page.getByRole('menuitem', { name: '引用' }).press('Enter');
  await expect(page.getByText('回复: 十一点见')).toBeVisible();
  // The focus must return to the text field, so that the user can write the reply without a
  // pointer.
  await expect(messageField(page)).toBeFocused();
});
