import type { Page } from '@playwright/test';

import { AGREED, expect, openScreen, test } from './lumora';

const CHEN = '13800000002';

test.use({ stored: AGREED, signedInAs: CHEN });

const title = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('a balance that nobody knows keeps no merchant from withdrawing', async ({ page, sandbox }) => {
  const account = { path: '/user/buz/merchant-account' };
  sandbox.platform.faked.add({ ...account, body: { success: true, data: { merchant_id: 1, coupon_balance: '0.00' } } });
  await openScreen(page, 'Buz', { screen: 'BuzWallet' });
  await page.getByRole('button', { name: '提现', exact: true }).click();
  await page.getByRole('alert').filter({ hasText: '当前无可提现消费券' }).getByRole('button').click();

  sandbox.platform.faked.clear();
  sandbox.platform.faked.add({ ...account, body: { success: true, data: { merchant_id: 1 } } });
  await openScreen(page, 'Buz', { screen: 'BuzWallet' });
  await page.getByRole('button', { name: '提现', exact: true }).click();
  await expect(title(page, '店铺提现')).toBeVisible();
});

test('the ledger finds what lies under hundreds of dividends', async ({ page, sandbox }) => {
  sandbox.platform.happen('分红到账');
  await openScreen(page, 'Buz', { screen: 'WalletDetails' });
  await page.getByText('消费收款').first().click();
  await expect(page.getByText('线下买单·订单本金')).toBeVisible();
  await page.getByRole('button', { name: '老黔贵酸汤鱼馆' }).click();
  await expect(page.getByText('老黔贵酸汤鱼馆').last()).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: '返回', exact: true }).last().click();

  await page.getByRole('button', { name: '分类，提现' }).click();
  await expect(page.getByText('-¥2,900.00')).toBeVisible();
  await expect(page.getByText('暂无交易记录')).toHaveCount(0);
});
