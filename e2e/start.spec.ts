/*
 * Checks how the app starts in a browser: the agreement gate, recovery from scripts that fail to
 * load, and a walk through frequently used screens. The first test passes the gate itself, while
 * the others begin with the acceptance already in storage. Routes of Playwright hold back or abort
 * scripts; requests to the backend are read from the list that the sandbox server records.
 */
import { AGREEMENT_ACCEPTED, createStoredSession, expect, reloadAndOpenScreen, test } from './fixtures';

const TABS = ['首页', '视频', '达人广场', '消息', '我的'];

test('sends no request before the user accepts the agreement', async ({ page, sandbox }) => {
  await page.goto('/');
  const agree = page.getByRole('button', { name: '同意并继续' });
  await expect(agree).toBeDisabled();

  await page.getByRole('button', { name: '不同意' }).click();
  await expect(page.getByText('您需要同意用户协议和隐私政策才能使用本应用。')).toBeVisible();
  await page.getByRole('button', { name: '重新查看' }).click();
  // Refusing and reopening the agreement come before this check, so a request sent by either step
  // fails the test too.
  expect(sandbox.server.requests).toEqual([]);

  await page.getByRole('checkbox', { name: '我已阅读并同意' }).press('Space');
  await agree.click();
  for (const tab of TABS) await expect(page.getByRole('tab', { name: tab })).toBeVisible();

  await page.reload();
  // Wait for the tab first: `toBeHidden` would also pass on a page that is still blank.
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await expect(agree).toBeHidden();
});

test.describe('after the agreement was accepted', () => {
  test.use({ initialStorage: AGREEMENT_ACCEPTED });

  test('requests the nearby shops while the code of the app is still loading', async ({ page, sandbox }) => {
    // The handler neither continues nor aborts the request, so the script stays pending. Waiting
    // for `load` could therefore take until the timeout, and `goto` waits for `commit` instead.
    await page.route(/\/index-/, () => {});
    await page.goto('/', { waitUntil: 'commit' });
    await sandbox.server.waitForRequest('/api/public/shops/nearby');
  });

  test('shows a retry button if the first script fails to load', async ({ page }) => {
    // With `times: 1`, the second attempt reaches the server, so the retry can succeed.
    await page.route(/\/index-/, (route) => route.abort(), { times: 1 });
    await page.goto('/');
    await expect(page.getByRole('alert')).toHaveText('网络连接失败，点击重试');
    await expect(page.getByRole('img', { name: 'Lumora' })).toBeHidden();
    // A single Tab must reach the retry button, which a click wouldn't prove.
    await page.keyboard.press('Tab');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  });

  test('shows a retry button if the script of the search page fails to load', async ({ page }) => {
    await page.route(/ShopSearch/, (route) => route.abort(), { times: 1 });
    await page.goto('/');
    await page.getByLabel('搜索店铺').click();
    await page.getByRole('button', { name: '重试' }).click();
    await expect(page.getByPlaceholder('全站搜索店铺')).toBeVisible();
  });

  test('opens the most used screens right after the start', async ({ page, sandbox }) => {
    const errors: Error[] = [];
    // Listen before the first navigation, so that errors during the start are collected too.
    page.on('pageerror', (error) => errors.push(error));
    // An init script runs before the scripts of the page on each navigation, so the app finds the
    // session as soon as it reads the storage.
    await page.addInitScript(
      (values) => Object.assign(localStorage, values),
      createStoredSession(sandbox, '13800000001'),
    );

    await page.goto('/');
    await page.getByRole('button', { name: '慢时光咖啡' }).click();
    await expect(page.getByText('店铺信息')).toBeVisible();
    await page.goBack();
    await page.getByRole('button', { name: '扫一扫' }).click();
    await expect(page.getByRole('button', { name: '相册' })).toBeVisible();
    await page.goBack();
    await page.getByRole('tab', { name: '消息' }).click();
    await expect(page.getByText('清空未读')).toBeVisible();
    await page.getByRole('tab', { name: '达人广场' }).click();
    await page.getByRole('tab', { name: '我的' }).click();
    await expect(page.getByRole('button', { name: '设置' })).toBeVisible();
    // The business side also uses the code of this screen, so the bundler writes no script of its own for the screen.
    await reloadAndOpenScreen(page, 'AccountSecurity');
    await expect(page.getByRole('button', { name: /^微信/ })).toBeVisible();
    expect(errors).toEqual([]);
  });
});
