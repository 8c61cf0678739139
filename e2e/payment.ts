import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import type { Sandbox } from '../sandbox/startSandbox';
import { expect, loseNextResponse } from './fixtures';

/** The demo user who pays in these tests, and their coupon balance in yuan. */
export const LIN_PHONE = '13800000001';
export const COUPON_BALANCE = 268.5;

export const ORDERS_URL = '**/user/offline-orders';

export const getHeading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
export const goBack = (page: Page) => page.getByRole('button', { name: '返回', exact: true }).click();
export const getLinsCouponBalance = ({ server }: Sandbox) =>
  server.users.findByPhone(LIN_PHONE)!.account.coupon_balance;
export const getNewCounterOrders = ({ server }: Sandbox) => server.getState(CounterOrders).newOrders;

export const enterPaymentPassword = (page: Page, password = '123456') =>
  page.getByLabel('支付密码', { exact: true }).fill(password);

export const closeAlert = (page: Page, name: string, button = '好的') =>
  page.getByRole('alert', { name }).getByRole('button', { name: button }).click();

/**
 * Pays with coupons, but the app gets no response. The app can't load the order list either, until the test removes the
 * route `ORDERS_URL`.
 */
export async function payWithUnknownOutcome(page: Page): Promise<void> {
  await loseNextResponse(page, 'POST', '**/api/pay/offline/coupon');
  await page.route(ORDERS_URL, (route) => route.abort());
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page);
  await expect(getHeading(page, '支付结果确认中')).toBeVisible();
}
