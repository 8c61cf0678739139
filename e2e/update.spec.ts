/*
 * Checks that an offered build can be put off, comes back after a reload, and is gone once the
 * user has taken it and the page has loaded again.
 */
import { AGREED, expect, test } from './lumora';

test.use({ stored: AGREED });

test('a newer build is offered until it is taken', async ({ page, sandbox }) => {
  sandbox.platform.offeredUpdate = {
    versionCode: 2,
    apkUrl: `${sandbox.origin}/lumora.apk`,
    description: '新版本更快、更省电。',
    releaseNotes: ['附近的店铺打开更快', '修复了一些小问题'],
  };
  await page.goto('/');
  const offer = page.getByRole('alert', { name: '发现新版本' });
  await expect(offer).toContainText('- 附近的店铺打开更快');
  await offer.getByRole('button', { name: '稍后再说' }).click();
  await expect(offer).toBeHidden();
  await page.reload();

  // Listening starts before the click, because the load that follows the update could otherwise be
  // over too soon to be noticed.
  const anew = page.waitForEvent('load');
  await offer.getByRole('button', { name: '立即更新' }).click();
  await anew;
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await expect(offer).toBeHidden();
});
