/*
 * Tests friend requests, the list of friends, blocking and notifications. The tests act on the
 * app's pages and compare them with the chat state of the sandbox, which they reach through
 * `getState(Chat)`. Entries in `fakeReplies` delay, refuse or hold back single server calls, and
 * must be added before the action that causes the call. `sendNotice` plays the part of another
 * sender while the app is open.
 */
import type { Page } from '@playwright/test';

import { Chat } from '../sandbox/chat/Chat';
import { sendNotice } from '../sandbox/chat/notices';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

const LIN_ID = 'person-lin';

/**
 * The name matches by substring, so a tab is still found when its label also contains a number.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const closeAlert = (page: Page, words: string | RegExp) =>
  page.getByRole('alert').filter({ hasText: words }).getByRole('button').last().click();

test('accepts a friend request only once after a double tap', async ({ page, sandbox }) => {
  const { requests, fakeReplies } = sandbox.server;
  await reloadAndOpenScreen(page, 'SystemNotification');
  await page.getByText('去处理').first().click();
  await expect(tab(page, '申请')).toHaveAttribute('aria-selected', 'true');
  await expect(tab(page, '申请')).toContainText('2');

  // The entry has no body, so the sandbox still handles the request, only 500 ms later. The second
  // tap thus falls into the time when the first request is unanswered.
  fakeReplies.add({ path: '/user/friend/request/respond', delayMs: 500 });
  await page.getByRole('button', { name: '同意' }).first().dblclick();
  await closeAlert(page, '已同意好友申请');
  // One of the two requests is left. A count of requests on the server follows, because the number
  // on the tab alone wouldn't reveal a repeated one.
  await expect(tab(page, '申请')).toContainText('1');
  expect(requests.filter(({ path }) => path === '/user/friend/request/respond')).toHaveLength(1);
  await tab(page, '好友').click();
  await expect(page.getByRole('button', { name: '赵小北' })).toBeVisible();
});

test('keeps showing the list of friends when it can’t be reloaded', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Contacts');
  await page.getByRole('button', { name: '许佳宁' }).click();
  await expect(page.getByRole('textbox')).toBeVisible();
  // The friends have loaded once by now. Coming back from the chat loads them again, and this time
  // the call fails.
  sandbox.server.fakeReplies.add({ path: '/chat/getFriendList', body: { code: 6012, desc: 'request timeout' } });
  await press(page, '返回');
  await expect(page.getByText('暂时连接不上消息服务')).toBeVisible();
  await expect(page.getByRole('button', { name: '许佳宁' })).toBeVisible();
  // The entry has no `times`, so it would also make the retry fail if it stayed.
  sandbox.server.fakeReplies.clear();
  await press(page, '重试');
  await expect(page.getByText('暂时连接不上消息服务')).toBeHidden();
});

test('keeps the greeting of a friend request that couldn’t be sent', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  await reloadAndOpenScreen(page, 'AddFriend');
  await page.getByPlaceholder('请输入手机号').fill('13800000002');
  await press(page, '搜索');
  await press(page, '添加');
  await page.getByPlaceholder('请输入打招呼文字，让对方更好地了解你').fill('我常去您的店');
  // Only the first attempt is refused. The second one reaches the sandbox, and since the test
  // doesn't type the greeting again, the stored `wording` proves that the form kept it.
  fakeReplies.add({ path: '/user/friend/add', body: { success: false, message: '操作过于频繁' }, times: 1 });
  await press(page, '发送');
  await closeAlert(page, '操作过于频繁');
  await press(page, '发送');
  await closeAlert(page, '等待对方处理');
  expect(chat.contacts.requests.all.at(-1)).toMatchObject({ from: LIN_ID, wording: '我常去您的店', status: 0 });
  await expect(page.getByText('输入手机号搜索好友')).toBeVisible();

  // Only the server knows that these users are friends already.
  const alreadyFriends = { success: true, data: { status: 'friends' }, message: '你们已经是好友了' };
  // This reply counts as a success although no request was created. The app must show its message
  // instead of 等待对方处理.
  fakeReplies.add({ path: '/user/friend/add', body: alreadyFriends, times: 1 });
  await page.getByPlaceholder('请输入手机号').fill('13800000002');
  await press(page, '搜索');
  await press(page, '添加');
  await press(page, '发送');
  await closeAlert(page, '你们已经是好友了');
});

test('deletes the chat with a friend whom the user blocks', async ({ page, sandbox }) => {
  const chat = sandbox.server.getState(Chat);
  await reloadAndOpenScreen(page, 'Contacts');
  await page.getByRole('button', { name: '何一鸣' }).click();
  await expect(page.getByText('豆米', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: '何一鸣的资料' }).last().click();
  await press(page, '加入黑名单');
  await expect(page.getByText(/聊天记录将一并清空。/)).toBeVisible();
  await press(page, '加入');
  await closeAlert(page, '已加入黑名单');
  await expect(page.getByText('豆米', { exact: true })).toBeHidden();
  // The page could hide the chat without blocking anybody, so the relation is checked on the
  // server too.
  expect(chat.contacts.relationsOf(LIN_ID).blocked.has('person-he')).toBe(true);

  await press(page, '返回');
  await tab(page, '黑名单').click();
  await page.getByRole('button', { name: '何一鸣' }).click();
  await press(page, '移出黑名单');
  await press(page, '移出');
  await closeAlert(page, '已移出黑名单');
  // Once the block is lifted, the profile must offer to send messages again.
  await expect(page.getByRole('button', { name: '发送消息' })).toBeVisible();
});

test('shows a notification that arrives while the list of notifications is open', async ({ page, sandbox }) => {
  const chat = sandbox.server.getState(Chat);
  // Gives `undefined` if the conversation doesn't exist, so the check for 0 below can't pass by
  // mistake.
  const unread = () => chat.getConversations(LIN_ID).find(({ userID }) => userID === 'vaxo_orders')?.unreadCount;
  await reloadAndOpenScreen(page, 'SystemNotification', { userID: 'vaxo_orders' });
  await expect(page.getByText('感谢光临，分红权益已经生效。')).toBeVisible();
  sendNotice(chat, { from: 'vaxo_orders', to: LIN_ID, title: '退款已到账' });
  await expect(page.getByText('退款已到账')).toBeVisible();
  // The app reports the notification as read only after showing it, so the count on the server is
  // polled.
  await expect.poll(unread).toBe(0);

  await press(page, '通知设置');
  await press(page, '清空所有记录');
  await press(page, '清空');
  await closeAlert(page, '已清空所有记录');
  await expect(page.getByText('暂无通知')).toBeVisible();
  await expect(page.getByText('退款已到账')).toBeHidden();
});

test('shows the newest notification while the others are still loading', async ({ page, sandbox }) => {
  await page.goto('/');
  await tab(page, '消息').click();
  let sendHistory = () => {};
  const after = new Promise<void>((resolve) => (sendHistory = resolve));
  // Holds back only the history of the conversation. What the page shows until `sendHistory` runs
  // must come from data that the app already has.
  sandbox.server.fakeReplies.add({ method: 'CHAT', path: '/chat/getC2CHistoryMessageList', after });
  await page.getByRole('button', { name: /^服务通知/ }).click();
  await expect(page.getByText('查看分红')).toBeVisible();
  // This older notification is part of the history. If it were visible here, the history wouldn't
  // have been held back and the test would prove nothing.
  await expect(page.getByText('去处理')).toBeHidden();
  sendHistory();
  await expect(page.getByText('去处理')).toBeVisible();
});
