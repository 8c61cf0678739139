/*
 * Checks what stays on the screen when a session ends and the same or another user signs in. The
 * address tests leave a changed name unsaved, let the server revoke the tokens, and then try to
 * return to the form through the history. The unsaved name serves as the mark by which a kept form
 * is told from a reloaded one.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/startSandbox';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, signInWithPassword, test } from './fixtures';

const LIN_PHONE = '13800000001';
const CHEN_PHONE = '13800000002';
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: LIN_PHONE });

/** Opens one of the user's addresses and changes the name, without saving it. */
async function editAddress(page: Page) {
  await reloadAndOpenScreen(page, 'Address');
  await page.getByRole('button', { name: /^编辑/ }).first().click();
  const name = page.getByPlaceholder('请输入收货人姓名');
  await expect(name).toHaveValue('林晓雨');
  await name.fill('林小雨');
  return name;
}

/** Lets the server end the session, and waits for the sign-in page. */
async function endSession(page: Page, { server: { users } }: Sandbox) {
  // The page doesn't notice the revocation by itself. The save below sends the request that is
  // refused, so the new name never reaches the server.
  users.revokeAllTokens(users.findByPhone(LIN_PHONE)!);
  await page.getByRole('button', { name: '保存' }).click();
  await expect(page.getByPlaceholder('请输入手机号', { exact: true })).toBeVisible();
}

test('hides the pages of the previous user from another user, also in the browser’s history', async ({
  page,
  sandbox,
}) => {
  await editAddress(page);
  await endSession(page, sandbox);
  await signInWithPassword(page, sandbox, CHEN_PHONE);
  const home = page.getByRole('button', { name: '打开', exact: true });
  await expect(home).toBeVisible();
  // Try to reach the pages through the browser's history: first the address form, then the list below it.
  for (const step of [2, 1]) {
    // Two steps forward reach the form, and one step the list. Both must leave the other user on
    // the home page.
    await page.evaluate((steps) => history.go(steps), step);
    await expect(home).toBeVisible();
    await expect(page.getByText('林晓雨')).toHaveCount(0);
  }
});

test("after the session has ended, hides the user's page until the same user signs in again", async ({
  page,
  sandbox,
}) => {
  const name = await editAddress(page);
  await endSession(page, sandbox);
  await page.goBack();
  await expect(page.getByRole('heading', { name: '登录后查看' })).toBeVisible();
  await expect(name).toBeHidden();
  await page.screenshot({ path: 'build/cover.png' });

  await page.getByRole('button', { name: '去登录' }).click();
  await signInWithPassword(page, sandbox, LIN_PHONE);
  // The server still has the old name, so the new one proves that the form itself was kept.
  await expect(name).toHaveValue('林小雨');
});

test('keeps a shop open when another user signs in', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'ShopSimpleDetail', { shopId: '275001' });
  const favoriteButton = page.getByRole('button', { name: '收藏', exact: true });
  // A single 401 ends the session in the app, and later requests are answered normally.
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/user/favorites', status: 401, times: 1 });
  await favoriteButton.click();
  await signInWithPassword(page, sandbox, CHEN_PHONE);
  await expect(favoriteButton).toBeVisible();
});
