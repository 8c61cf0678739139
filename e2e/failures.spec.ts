/*
 * Checks what the app shows when a request fails or the server reports an error: a message with a
 * retry button, built-in content or an empty list. Playwright routes cut off or replace single
 * requests, and must be registered before the step that sends them. Other requests still reach the
 * sandbox that the `test` fixture starts, so a retry gets its data from there. Two tables supply
 * the cases, and the functions at the end lead to pages that take several steps to reach.
 */
import type { Page } from '@playwright/test';

import { getPayLinkToken, testShops } from '../tests/testShops';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click();

/**
 * Must stand above `FAILING_PAGES`, which reads this constant as soon as the module loads.
 * `searchHotpot` and `openAgreement` can stand at the end because function declarations are
 * hoisted.
 */
const openCashier = (page: Page) =>
  reloadAndOpenScreen(page, 'PayWithCoupon', { share: getPayLinkToken(testShops.takesCoupons) });

/**
 * For each page: its name, the request that fails at first, how to open the page, and a text that appears when it has
 * loaded.
 */
const FAILING_PAGES: [string, RegExp, (page: Page) => Promise<void>, RegExp][] = [
  ['the results of a search', /\/shops\/search/, searchHotpot, /贵阳市 · 观山湖区/],
  [
    'the page of a shop',
    /\/api\/public\/shops\/\d+$/,
    (page) => press(page, '花溪牛肉粉（云栖店）'),
    /^贵州省贵阳市观山湖区/,
  ],
  ['the user’s addresses', /\/user\/addresses/, (page) => press(page, '当前位置'), /云栖路 8\s号/],
  ['the merchant’s name in the cashier', /merchant-by-share/, openCashier, /^付款金额/],
  ['the user agreement', /\/help\/agreements/, openAgreement, /七、账号注销/],
];

for (const [data, request, open, content] of FAILING_PAGES) {
  test(`after a network error, the retry button loads ${data}`, async ({ page }) => {
    // Only the first matching request is aborted. The one that the retry button sends goes through
    // to the sandbox.
    await page.route(request, (route) => route.abort(), { times: 1 });
    await page.goto('/');
    await open(page);
    await expect(page.getByText(/^网络连接失败/)).toBeVisible();
    await page.getByText('重试', { exact: true }).click();
    await expect(page.getByText(content).first()).toBeVisible();
    await expect(page.getByText(/^网络连接失败/)).toBeHidden();
  });
}

test('shows the built-in campaign rules when newer ones can’t be loaded', async ({ page }) => {
  // Without `times`, the request keeps failing, so the rules on the screen can't come from the
  // server.
  await page.route(/\/help\/daren-rules/, (route) => route.abort());
  await reloadAndOpenScreen(page, 'TalentRules');
  await expect(page.getByRole('button', { name: '达人拼团规则（用户版）' })).toBeVisible();
  await expect(page.getByText(/^网络连接失败/)).toBeVisible();
  // A search without a match hides the built-in rules, but must not hide the message that newer
  // ones are missing.
  await page.getByPlaceholder('搜索规则...').fill('没有这样的规则');
  await expect(page.getByRole('button', { name: '达人拼团规则（用户版）' })).toBeHidden();
  await expect(page.getByText(/^网络连接失败/)).toBeVisible();
});

/** For each screen: the request for its list, and the text that a new user sees instead of an empty list. */
const EMPTY_LISTS: [string, RegExp, string][] = [
  ['Orders', /\/user\/offline-orders/, '暂无相关订单'],
  ['ConsumptionTrajectory', /\/dividend-right\/region-pools/, '暂无有效分红池数据'],
  ['DrMyActivities', /\/talent-group-buy-orders\/my/, '暂无发起记录'],
  ['Promote', /\/user\/promoter\/records/, '暂无记录'],
  ['Favorite', /\/user\/favorites/, '暂无收藏'],
  ['MyVideos', /\/videos\/my/, '暂无视频'],
  ['Address', /\/user\/addresses/, '暂无收货地址'],
  ['LoginHistory', /\/login-history/, '暂无登录记录'],
  ['Coupon', /\/user\/coupon-ledger/, '暂无记录'],
  ['DiamondLedger', /\/user\/member\/diamond-ledger/, '共 0 条'],
];

test.describe('signed in as a new talent', () => {
  test.use({ signedInAs: '13800000003' });

  test('shows a new user empty lists when the server reports missing records as an error', async ({ page }) => {
    for (const [screen, request, words] of EMPTY_LISTS) {
      // The reply has HTTP status 200 and reports the error only in its body. Routes stay
      // registered through the loop. Where several match, Playwright runs the newest first, so the
      // home icon of the current round wins over the earlier ones.
      await page.route(request, (route) => route.fulfill({ json: { success: false, message: '未查询到记录' } }));
      await reloadAndOpenScreen(page, screen);
      await expect(page.getByText(words, { exact: true })).toBeVisible();
    }
  });
});

test('shows an error instead of an empty account when the profile can’t be loaded', async ({ page }) => {
  const profile = /\/user\/profile/;
  await page.route(profile, (route) => route.abort());
  await page.route(/\/user\/consumer-account/, (route) => route.abort());
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  // Looks only at visible messages, because a page that another one covers can stay in the
  // document with its own message.
  const failed = page.getByText(/^网络连接失败/).filter({ visible: true });
  await expect(failed).toBeVisible();
  await expect(page.getByText(/^当前等级/)).toHaveCount(0);
  await press(page, '设置');
  await press(page, '账户安全');
  await expect(failed).toBeVisible();
  await expect(page.getByText(/未设置|未绑定|账号安全等级/)).toHaveCount(0);

  // Only the profile can load again. The request for the consumer account still fails.
  await page.unroute(profile);
  await page.getByText('重试', { exact: true }).filter({ visible: true }).click();
  await expect(page.getByText('已设置')).toBeVisible();
});

async function searchHotpot(page: Page): Promise<void> {
  await page.getByRole('button', { name: '搜索店铺' }).click();
  const field = page.getByPlaceholder('全站搜索店铺（名称/地址）');
  await field.fill('老火锅');
  await field.press('Enter');
}

async function openAgreement(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '我的' }).click();
  await press(page, '设置');
  await press(page, /^关于我们/);
  await expect(page.getByText('官方网站')).toBeVisible();
  await press(page, '用户协议');
}
