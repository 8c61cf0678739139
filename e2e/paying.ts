import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import type { Sandbox } from '../sandbox/startSandbox';
import { expect, loseAnswer } from './lumora';

/** Who pays in the journeys, and the coupons that they have. */
export const LIN = '13800000001';
export const COUPONS = 268.5;

export const ORDERS = '**/user/offline-orders';

export const title = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
export const goBack = (page: Page) => page.getByRole('button', { name: '返回', exact: true }).click();
export const balanceOf = ({ platform }: Sandbox) => platform.people.withPhone(LIN)!.account.coupon_balance;
export const ordersOf = ({ platform }: Sandbox) => platform.of(CounterOrders).all;

export const confirmWithPassword = (page: Page, password = '123456') =>
  page.getByLabel('支付密码', { exact: true }).fill(password);

export const closeAlert = (page: Page, name: string, button = '好的') =>
  page.getByRole('alert', { name }).getByRole('button', { name: button }).click();

/** The payment's own page opens. Nobody can say there what became of it, until `ORDERS` answers again. */
export async function payAndHearNothing(page: Page): Promise<void> {
  await loseAnswer(page, 'POST', '**/api/pay/offline/coupon');
  await page.route(ORDERS, (route) => route.abort());
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await confirmWithPassword(page);
  await expect(title(page, '支付结果确认中')).toBeVisible();
}
