/*
 * Tests the user's favorites and browsing history, above all when several deletions run or
 * responses come late or get lost. The tests work on the app through the page, and read or fill
 * the sandbox behind it to see what really reached the server. To control timing, a route holds
 * responses or requests back on a promise that the test resolves later. The browsing history needs
 * no server data: its entries are put into `localStorage` before the app starts.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/startSandbox';
import { AGREEMENT_ACCEPTED, expect, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

async function openFavorites(page: Page) {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '收藏', exact: true }).click();
}

/**
 * Reads the sandbox's own log, so it counts the requests that arrived there, whatever the app
 * shows.
 */
const countDeletions = ({ server }: Sandbox) =>
  server.requests.filter(({ method, path }) => method === 'DELETE' && path.startsWith('/user/favorites')).length;

test('keeps favorite videos when the user clears all favorite shops', async ({ page, sandbox }) => {
  const lin = sandbox.server.users.findByUuid('person-lin')!;
  // `page.request` doesn't use the app's `localStorage`, so the token must be sent explicitly.
  const headers = {
    authorization: `Bearer ${sandbox.server.users.createToken(lin)}`,
    'content-type': 'application/json',
  };
  // 102 shops are two more than the 100 deletions expected from one clearing, so a second round is
  // needed.
  for (let number = 1; number <= 102; number += 1) {
    const data = { item_type: 'shop', item_id: String(number), item_name: `第 ${number} 家`, item_image: '' };
    await page.request.post(`${sandbox.origin}/user/favorites`, { headers, data });
  }
  await openFavorites(page);
  await page.getByRole('button', { name: '店铺', exact: true }).click();
  await expect(page.getByRole('button', { name: /^第 102 家/ })).toBeVisible();

  const clear = async () => {
    await page.getByRole('link', { name: '清空' }).click();
    await page.getByRole('button', { name: '清空', exact: true }).click();
  };
  await clear();
  await expect(page.getByRole('button', { name: /^第 2 家/ })).toBeVisible();
  // This check doesn't retry. It relies on the line above to wait for the list after the clearing.
  expect(countDeletions(sandbox)).toBe(100);
  await clear();
  await expect(page.getByText('暂无店铺收藏')).toBeVisible();

  await page.getByRole('button', { name: '视频', exact: true }).click();
  await expect(page.getByRole('button', { name: /贵阳一下雨/ }).first()).toBeVisible();
});

test('shows only favorite shops when the user selects them before all favorites have loaded', async ({ page }) => {
  // The promise runs its callback at once, so `sendResponses` already releases the responses when
  // the route is registered.
  let sendResponses = () => {};
  const responsesAllowed = new Promise<void>((resolve) => (sendResponses = resolve));
  await page.route(/\/user\/favorites\?.*item_type=all/, async (route) => {
    const response = await route.fetch();
    await responsesAllowed;
    await route.fulfill({ response });
  });
  await openFavorites(page);
  await page.getByRole('button', { name: '店铺', exact: true }).click();
  await expect(page.getByRole('button', { name: /^慢时光咖啡/ })).toBeVisible();
  // Start waiting before the release, or the response could pass unnoticed. Without waiting for
  // its end, the count of zero below could succeed before the late list had arrived.
  const lateResponse = page.waitForResponse(/item_type=all/);
  sendResponses();
  await (await lateResponse).finished();
  await expect(page.getByRole('button', { name: /^当季混合花束/ })).toHaveCount(0);
});

test('removes a favorite although the response is lost', async ({ page }) => {
  await openFavorites(page);
  const shop = page.getByRole('button', { name: /^慢时光咖啡/ });
  await expect(shop).toBeVisible();
  await page.route(/\/user\/favorites\/\d+/, async (route) => {
    // The sandbox handles the deletion, and only then does the app see a network error.
    await route.fetch();
    await route.abort();
  });
  await page.getByRole('button', { name: '删除慢时光咖啡' }).click();
  await expect(page.getByText('确定要取消收藏这个店铺吗？')).toBeVisible();
  await page.getByRole('button', { name: '删除', exact: true }).click();
  await expect(shop).toHaveCount(0);
  await expect(page.getByText('错误')).toHaveCount(0);
});

test('removes a second favorite while the first one is still being removed', async ({ page, sandbox }) => {
  let sendResponses = () => {};
  const responsesAllowed = new Promise<void>((resolve) => (sendResponses = resolve));
  await page.route(/\/user\/favorites\/\d+/, async (route) => {
    await responsesAllowed;
    await route.fallback();
  });
  await openFavorites(page);
  // The dot requires a name after 删除, which leaves out the plain 删除 button of the confirmation.
  const deleteButtons = page.getByRole('button', { name: /^删除./ });
  await expect(deleteButtons).toHaveCount(6);
  for (const row of [0, 1]) {
    await deleteButtons.nth(row).click();
    // The name matches by substring, so the search is limited to the alert. Otherwise 删除 would
    // match the buttons of the rows too.
    await page.getByRole('alert').getByRole('button', { name: '删除' }).click();
  }
  // Both deletions are still held back here. The list may be cleared again only when they have
  // finished, with 6 - 2 = 4 favorites left.
  await expect(page.getByRole('link', { name: '清空' })).toBeDisabled();
  sendResponses();
  await expect(deleteButtons).toHaveCount(4);
  await expect(page.getByRole('link', { name: '清空' })).toBeEnabled();
  expect(countDeletions(sandbox)).toBe(2);
});

test.describe('browsing history', () => {
  const ago = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
  // 61 minutes are just over an hour and 1441 minutes just over a day (24 × 60 = 1440), so the
  // labels read 1小时前 and 1天前. The `null` is the damaged entry, which must not hide its neighbours.
  const visits = [
    { id: 'a', type: 'shop', itemId: '1', name: '老地方', image: '', viewedAt: ago(61), distance: '800 m' },
    null,
    { id: 'b', type: 'video', itemId: 'v1001', name: '火锅', image: '', viewedAt: ago(1441), likes: 0 },
  ];
  test.use({ initialStorage: { ...AGREEMENT_ACCEPTED, '@life:browse_history': JSON.stringify(visits) } });

  test('shows the browsing history even if one of its entries is damaged', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    await page.getByRole('button', { name: '历史记录' }).click();
    await expect(page.getByText('1小时前')).toBeVisible();
    await expect(page.getByText('1天前')).toBeVisible();

    await page.getByRole('button', { name: /^老地方/ }).click();
    await expect(page.getByText('0.80km').first()).toBeVisible();
    await page.goBack();
    // Opening the shop renews its visit, so its label changes from 1小时前 to 刚刚.
    await expect(page.getByText('刚刚')).toBeVisible();

    await page.getByRole('link', { name: '清空' }).click();
    await page.getByRole('button', { name: '清空', exact: true }).click();
    await expect(page.getByText('浏览过的内容会显示在这里')).toBeVisible();
    // This button returns to the home screen that is already open below. It must not open a second one.
    await page.getByRole('button', { name: '去逛逛' }).click();
    await expect(page.getByRole('tab', { name: '首页', selected: true })).toBeVisible();
    // `includeHidden` also counts a home screen that is covered by another, so a second one would
    // make this 2.
    await expect(page.getByRole('tab', { name: '首页', includeHidden: true })).toHaveCount(1);
  });
});
