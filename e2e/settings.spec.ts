import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/startSandbox';
import { AGREED, expect, test } from './lumora';

const CHAT = { '@life:im_uid': 'person-lin', '@life:im_token': 'signature-of-lin' };

test.use({ stored: { ...AGREED, ...CHAT }, signedInAs: '13800000001' });

/** By an entry that the platform puts on the home page. */
async function openSettings(page: Page, { platform }: Sandbox) {
  const entry = { id: 1, label: '设置', icon_id: 'xshezhi', link_type: 'navigation', link_target: 'Settings' };
  platform.faked.add({ path: '/api/public/shop-home-icons', body: { success: true, data: [entry] } });
  await page.goto('/');
  await page.getByRole('button', { name: '设置' }).click();
  await expect(page.getByRole('heading', { name: '设置', exact: true })).toBeVisible();
}

const everythingStored = (page: Page) => page.evaluate(() => JSON.stringify({ ...localStorage }));

test('signing out leaves the sign-in alone on the screen, and nothing of the user in the storage', async ({ page, sandbox }) => {
  await openSettings(page, sandbox);
  const token = sandbox.platform.requests.find((request) => request.token)!.token!;
  expect(await everythingStored(page)).toContain(token);

  await page.getByRole('button', { name: '退出登录' }).click();
  await page.getByRole('button', { name: '确定退出' }).click();
  await expect(page.getByRole('heading', { name: /登录/ })).toBeVisible();
  const left = await everythingStored(page);
  for (const trace of [token, '13800000001', 'person-lin', 'signature-of-lin']) expect(left).not.toContain(trace);

  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test('a switch stands where the platform says', async ({ page, sandbox }) => {
  await openSettings(page, sandbox);
  const sms = page.getByRole('switch', { name: '短信通知' });
  await sms.click();
  await expect(sms).toBeChecked();

  sandbox.platform.faked.add({ path: '/user/notification', body: { success: false, message: '通道维护中' }, times: 1 });
  await sms.click();
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
  await expect(sms).toBeChecked();

  await page.reload();
  await page.getByRole('button', { name: '设置' }).click();
  await expect(sms).toBeChecked();
});
