import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import type { Sandbox } from '../sandbox/startSandbox';
import { AGREED, expect, loseAnswer, openScreen, test } from './lumora';
import { goBack, title } from './paying';

test.use({ stored: AGREED, signedInAs: '13800000002' });

const EXECUTE = '**/offline-orders/refund/execute';

const openOrders = async (page: Page, params?: object) => {
  await openScreen(page, 'Buz', { screen: 'ShopOfflineOrders', params });
  await expect(title(page, '线下订单')).toBeVisible();
};
const newestPaid = ({ platform }: Sandbox, nth = 0) =>
  platform
    .of(CounterOrders)
    .known()
    .filter(({ state, shop }) => state === 'paid' && shop.detail.owner_uuid === 'person-chen')[nth]!;
const look = (page: Page, words: string) => page.getByRole('button', { name: words, exact: true }).first().click();

async function refundNext(page: Page): Promise<void> {
  await look(page, '申请退款');
  await page.getByRole('button', { name: '下一步' }).click();
  await page.getByRole('button', { name: '确认退款' }).click();
}

test('a refund whose answer is lost gives the money back once, and the merchant hears that it is done', async ({
  page,
  sandbox,
}) => {
  const order = newestPaid(sandbox);
  await openOrders(page);
  await look(page, '订单状态，已支付');
  await expect(page.getByText(order.orderNo)).toBeVisible();
  await loseAnswer(page, 'POST', EXECUTE);
  await refundNext(page);
  await expect(page.getByRole('alert', { name: '退款成功' })).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText(order.orderNo)).toHaveCount(0);
  expect(order.state).toBe('refunded');
  expect(sandbox.platform.requests.filter(({ path }) => path.endsWith('/refund/execute'))).toHaveLength(1);
});

test('refunds run side by side, and none can be begun again by whoever leaves and comes back', async ({
  page,
  sandbox,
}) => {
  const orders = [newestPaid(sandbox), newestPaid(sandbox, 1)];
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route(EXECUTE, async (route) => {
    await answered;
    await route.continue();
  });
  await openScreen(page, 'Buz', { screen: 'BuzMainTabs' });
  await page.getByRole('tab', { name: '我的' }).last().click();
  await look(page, '线下订单');
  await look(page, '订单状态，已支付');
  const running = page.getByRole('button', { name: '退款处理中...' });
  await refundNext(page);
  await expect(running).toHaveCount(1);
  await refundNext(page);
  await expect(running).toHaveCount(2);

  await goBack(page);
  await look(page, '线下订单');
  await look(page, '订单状态，已支付');
  await expect(running).toHaveCount(2);
  await expect(running.first()).toBeDisabled();
  answer();
  await expect(running).toHaveCount(0);
  expect(orders.map(({ state }) => state)).toEqual(['refunded', 'refunded']);
});

test('a notice opens its order, however far down the list it stands, and only once', async ({ page, sandbox }) => {
  const { id, orderNo } = newestPaid(sandbox, 150);
  await openOrders(page, { initialOrderId: String(id), initialOrderNo: orderNo });
  await expect(title(page, '线下订单详情')).toBeVisible();
  await expect(page.getByText(orderNo)).toBeVisible();
  await goBack(page);
  await expect(page.getByText('统计期间')).toBeVisible();
  await expect(title(page, '线下订单详情')).toHaveCount(0);
});
