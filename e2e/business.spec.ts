import type { Page } from '@playwright/test';

import { AGREED, expect, openScreen, signInAgain, signInBeside, test } from './lumora';

const LIN = '13800000001';
const CHEN = '13800000002';

test.use({ stored: AGREED, signedInAs: CHEN });

async function openEntrance(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '商家入口' }).click();
  await expect(page.getByText('请选择入口')).toBeVisible();
}

const door = (page: Page, name: string) => page.getByRole('button', { name: `${name}，` });

test('a merchant is at their tabs after two taps, and leaves the business side whole', async ({ page }) => {
  await openEntrance(page);
  await door(page, '商家').click();
  await page.getByRole('tab', { name: '我的' }).last().click();
  await expect(page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' })).toBeVisible();

  await page.getByRole('button', { name: '线下订单' }).click();
  await expect(page.getByRole('heading', { name: '线下订单' })).toBeVisible();
  await page.goBack();
  await expect(page.getByText('商家账户')).toBeVisible();

  await page.getByRole('button', { name: '切换个人账户' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('button', { name: '商家入口' })).toBeVisible();
  await expect(page.getByText('商家账户')).toHaveCount(0);
  // The pages that were left together are left for good.
  await page.goBack();
  await expect(page.getByRole('heading', { name: '推荐' })).toBeVisible();
  await expect(page.getByRole('button', { name: '切换个人账户' })).toHaveCount(0);
});

test('a role opens only when the platform says so, and a lost answer leaves people where they are', async ({
  page,
  sandbox,
}) => {
  await openEntrance(page);
  await expect(page.getByText('我要成为代理商')).toBeVisible();
  sandbox.platform.faked.add({ path: '/user/buz/agent-status', times: 1, status: 500 });
  await door(page, '代理商').click();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('请选择入口')).toBeVisible();

  await door(page, '代理商').click();
  await expect(page.getByRole('heading', { name: '代理商' })).toBeVisible();
  await page.getByRole('button', { name: '返回' }).last().click();
  await expect(page.getByText('请选择入口')).toBeVisible();
});

test.describe('without a proven name', () => {
  test.use({ signedInAs: LIN });

  test('a role begins with the real name, above the business side', async ({ page }) => {
    await openEntrance(page);
    await door(page, '商家').click();
    await page.getByRole('button', { name: '去认证' }).click();
    await expect(page.getByRole('heading', { name: '实名认证', exact: true })).toBeVisible();
    await page.goBack();
    await expect(page.getByText('请选择入口')).toBeVisible();
  });
});

test('what a banner opens lies above the entrance, and back leads home in the end', async ({ page }) => {
  const banner = page.getByRole('button', { name: '打开' });
  const goHome = async () => {
    await expect(page.getByRole('heading', { name: '申请记录' })).toBeVisible();
    await page.goBack();
    await expect(page.getByText('请选择入口')).toBeVisible();
    await page.goBack();
    await expect(banner).toBeVisible();
  };
  await openScreen(page, 'Buz', { screen: 'ApplicationRecord' });
  await goHome();
  // The second time, nothing is left to load.
  await banner.click();
  await goHome();
});

test('the messages of a shop lead to the scanner and one’s own code, and back', async ({ page }) => {
  await openEntrance(page);
  await door(page, '商家').click();
  await page.getByRole('tab', { name: '消息' }).last().click();
  await page.getByRole('button', { name: '更多' }).click();
  await page.getByText('扫一扫', { exact: true }).last().click();
  await page.getByText('我的二维码').last().click();
  await expect(page.getByRole('heading', { name: '我的二维码' })).toBeVisible();
  await page.goBack();
  await page.goBack();
  await expect(page.getByRole('button', { name: '更多' })).toBeVisible();
});

test('whose session ends on the business side signs in above it, and goes on there', async ({ page, sandbox }) => {
  await openEntrance(page);
  await door(page, '商家').click();
  sandbox.platform.faked.add({ path: '/user/buz/merchant-account', status: 401, times: 1 });
  await page.getByRole('tab', { name: '我的' }).last().click();
  await expect(page.getByText('欢迎登录')).toBeVisible();
  await page.goBack();

  await page.getByRole('button', { name: '去登录' }).click();
  await signInAgain(page, sandbox, CHEN);
  await expect(page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' })).toBeVisible();
});

test.describe('an agent', () => {
  test.use({ signedInAs: '13800000003' });

  test('whoever takes their place in another window chooses a role of their own', async ({ page, sandbox }) => {
    await openEntrance(page);
    await door(page, '代理商').click();
    await expect(page.getByText('地区信息')).toBeVisible();
    await signInBeside(page, sandbox, CHEN);
    await page.getByRole('button', { name: '好的' }).click();
    await page.getByRole('button', { name: '商家入口' }).click();
    await door(page, '商家').click();
    await page.getByRole('tab', { name: '我的' }).last().click();
    await expect(page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' })).toBeVisible();
  });
});
