import { AGREED, expect, test } from './lumora';

test.use({ stored: AGREED });

test('signed out, only help and rules are open; everything else leads to the sign-in', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await expect(page.getByText('登录后查看会员信息、积分等')).toBeVisible();

  for (const way of ['未登录', '设置', '商家入口', '钱包', '待收货', '我的购物分红池', '联系客服']) {
    await page.getByRole('button', { name: way, exact: true }).click();
    await expect(page.getByText('欢迎登录')).toBeVisible();
    await page.getByRole('button', { name: '返回' }).click();
  }
  await page.getByRole('button', { name: '帮助中心' }).click();
  await expect(page.getByRole('heading', { name: '帮助中心' })).toBeVisible();
});

test.describe('signed in', () => {
  test.use({ signedInAs: '13800000002' });

  test('a merchant sees their level, their shop’s dividends, and a warning until they want none', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    await expect(page.getByText('还需成长值 1000 升级至 黄金会员')).toBeVisible();
    await expect(page.getByRole('button', { name: '我的店铺商品分红' })).toBeVisible();

    const warning = page.getByText('账户安全等级中等');
    await page.getByRole('button', { name: '不再提示' }).click();
    await expect(warning).toBeHidden();
    await page.reload();
    await page.getByRole('tab', { name: '我的' }).click();
    await expect(page.getByRole('button', { name: '我的店铺商品分红' })).toBeVisible();
    await expect(warning).toBeHidden();
  });
});
