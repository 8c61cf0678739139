/*
 * Checks that the signed-in user belongs to a single browser tab and doesn't spread to others.
 * Both tests start with a signed-in first tab, then open a second one in the same browser context.
 */
import type { Page } from '@playwright/test';

import { AGREEMENT_ACCEPTED, expect, signInWithPassword, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

const openProfile = async (page: Page) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
};

test('after a reload, each browser tab still has its own signed-in user', async ({ page, context, sandbox }) => {
  await openProfile(page);
  await expect(page.getByText('林晓雨')).toBeVisible();

  // Pages of one context share `localStorage`, but each has its own `sessionStorage`. This tab has
  // to accept the agreement and sign in by itself.
  const merchantTab = await context.newPage();
  await merchantTab.goto('/');
  await merchantTab.getByRole('checkbox', { name: '我已阅读并同意' }).press('Space');
  await merchantTab.getByRole('button', { name: '同意并继续' }).click();
  await merchantTab.getByRole('tab', { name: '我的' }).click();
  await merchantTab.getByRole('button', { name: '登录' }).first().click();
  await signInWithPassword(merchantTab, sandbox, '13800000002');

  // Both tabs load again only after the second sign-in, so a session overwritten by it would show
  // the wrong name.
  for (const [tab, user] of [
    [page, '林晓雨'],
    [merchantTab, '陈建国'],
  ] as const) {
    await openProfile(tab);
    await expect(tab.getByText(user)).toBeVisible();
  }
});

test('asks for the user agreement in a duplicated browser tab, as on a new phone', async ({ page, context }) => {
  await openProfile(page);
  await expect(page.getByText('林晓雨')).toBeVisible();
  // The new tab starts with a copy of this tab's `sessionStorage`, like a duplicated tab.
  const [duplicate] = await Promise.all([context.waitForEvent('page'), page.evaluate(() => void open(location.href))]);
  await expect(duplicate.getByRole('button', { name: '同意并继续' })).toBeVisible();
});
