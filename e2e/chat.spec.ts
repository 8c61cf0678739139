import { text } from '../sandbox/chat/Chat';
import { AGREED, expect, test } from './lumora';

test.use({ stored: AGREED, signedInAs: '13800000001' });

test('a message shows on the tab, and a sign-in on another phone ends the session here', async ({
  page,
  browser,
  baseURL,
  sandbox,
}) => {
  const { chat } = sandbox.platform;
  const unread = chat.conversations('person-lin').reduce((sum, { unreadCount = 0 }) => sum + unreadCount, 0);
  await page.goto('/');
  const tab = page.getByRole('tab', { name: '消息' });
  await expect(tab).toContainText(String(unread));
  chat.write('person-xu', { userID: 'person-lin' }, text('到楼下了'));
  await expect(tab).toContainText(String(unread + 1));

  await page.reload();
  await expect(tab).toContainText(String(unread + 1));

  // The same person on a device of its own.
  const session = await page.evaluate(() => Object.entries(localStorage).filter(([key]) => key !== '@chat:device'));
  const phone = await browser.newContext({ baseURL });
  const otherPage = await phone.newPage();
  await otherPage.addInitScript((entries) => {
    for (const [key, value] of entries) localStorage.setItem(key, value);
  }, session);
  await otherPage.goto('/');
  await expect(page.getByText('登录已失效')).toBeVisible();
  await expect(otherPage.getByRole('tab', { name: '消息' })).toContainText(String(unread + 1));
  await phone.close();
});
