import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { shopOwnedBy } from '../sandbox/shops/shopList';
import { AGREED, expect, loseAnswer, openScreen, test } from './lumora';

test.use({ stored: AGREED, signedInAs: '13800000002' });

const openTab = (page: Page, screen: string) => openScreen(page, 'Buz', { screen: 'BuzMainTabs', params: { screen } });

test('a payment at the counter shows on both tabs of its merchant, to the cent', async ({ page, sandbox }) => {
  const { platform } = sandbox;
  await openTab(page, 'ShopManage');
  await expect(page.getByText('¥4286.50')).toBeVisible();
  await expect(page.getByText('63 笔').first()).toBeVisible();

  const counterOrders = platform.of(CounterOrders);
  const order = { shop: shopOwnedBy('person-chen')!, amount: 36.45, coupons: 0, method: 'wechat' } as const;
  counterOrders.pay(counterOrders.open({ person: platform.people.withPhone('13800000001')!, ...order }, 'lunch'));
  await page.getByRole('tab', { name: '首页' }).last().click();
  await expect(page.getByText('¥4,322.95').first()).toBeVisible();
  await expect(page.getByText('较昨日 ↑ 26.1%')).toBeVisible();
  await page.getByRole('tab', { name: '店铺管理' }).click();
  await expect(page.getByText('¥4322.95')).toBeVisible();
  await expect(page.getByText('64 笔').last()).toBeVisible();
});

test('the switch shows how the shop stands, also when the answer is lost', async ({ page }) => {
  await openTab(page, 'ShopManage');
  const open = page.getByRole('switch');
  await loseAnswer(page, 'PUT', '**/merchant-account/is-open');
  await open.click();
  await expect(page.getByText('店铺已暂停营业')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('switch', { name: '休息中' })).not.toBeChecked();
});

test('without its settings a shop is not said to give no points, and one that gives none cannot open', async ({
  page,
  sandbox,
}) => {
  const settings = { path: '/user/buz/shop-settings' };
  sandbox.platform.faked.add({ ...settings, times: 2, status: 500 });
  await openTab(page, 'ShopManage');
  await page.getByRole('switch').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('未填写')).toHaveCount(0);
  await page.getByRole('switch', { name: '休息中' }).click();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByRole('switch', { name: '休息中' })).toBeVisible();

  sandbox.platform.faked.add({ ...settings, body: { success: true, data: { offline_profit_ratio: '' } } });
  await page.getByRole('switch').click();
  await page.getByRole('button', { name: '去设置' }).click();
  await expect(page.getByRole('heading', { name: '让利设置' })).toBeVisible();
});
