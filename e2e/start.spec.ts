import { expect, test } from './lumora';

test('the app opens at its five tabs', async ({ page }) => {
  await page.goto('/');
  for (const tab of ['首页', '视频', '达人广场', '消息', '我的']) {
    await expect(page.getByRole('tab', { name: tab })).toBeVisible();
  }
});
