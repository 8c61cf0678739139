import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/startSandbox';
import { AGREED, expect, test } from './lumora';

const LIN = '13800000001';
const HOTPOT = 501;

test.use({ stored: AGREED, signedInAs: LIN });

/** A group that waits for its starter's payment, with everything else in place. */
function unpaidGroup({ platform }: Sandbox) {
  const group = platform.groupBuys.start(platform.people.withPhone(LIN)!, HOTPOT, 0)!;
  group.members[0]!.receiver = { receiver_name: '林晓雨', receiver_phone: LIN, receiver_address: '云栖路 8 号' };
  return group;
}

/** As a notice would. */
async function openOrder(page: Page, orderId: number): Promise<void> {
  const icon = {
    id: 1,
    label: '我的订单',
    icon_id: 'xgouwu',
    link_type: 'navigation',
    link_target: 'DrGroupBuyDetail',
    link_params: { orderId },
  };
  await page.route('**/api/public/shop-home-icons', (route) =>
    route.fulfill({ json: { success: true, data: [icon] } }),
  );
  await page.goto('/');
  await page.getByRole('button', { name: '我的订单' }).click();
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const alert = (page: Page, name: string) => page.getByRole('alert', { name });
const pay = (page: Page) => button(page, '去支付').click();
const choose = (page: Page, way: string) => alert(page, '支付方式').getByRole('button', { name: way }).click();
const inWechat = (page: Page, name: string) =>
  page.frameLocator('iframe[title="微信"]').getByRole('button', { name }).click();
const inAlipay = (page: Page, name: string) =>
  page.frameLocator('iframe[title="支付宝"]').getByRole('button', { name }).click();

/** Told once, and from then on the page asks for friends, not for money. */
async function expectPaid(page: Page): Promise<void> {
  await alert(page, '支付成功').getByRole('button', { name: '好的' }).click();
  await expect(button(page, '分享拼单')).toBeVisible();
  await expect(page.getByRole('alert')).toHaveCount(0);
}

test('a group begins with its payment, wherever that is made', async ({ page, sandbox }) => {
  await openOrder(page, unpaidGroup(sandbox).id);
  await expect(page.getByText('先支付，再分享。')).toBeVisible();
  await button(page, '去支付').dblclick();
  await choose(page, '支付宝');
  await inAlipay(page, '确认付款');
  await expectPaid(page);
  await expect(page.getByText('邀请好友参团（需登录）。')).toBeVisible();
});

test('the mini-program comes back with word of the payment, and it is told once', async ({ page, sandbox }) => {
  await openOrder(page, unpaidGroup(sandbox).id);
  await pay(page);
  await choose(page, '微信支付');
  await inWechat(page, '立即支付');
  await expectPaid(page);
});

test('whoever pays in WeChat and closes the app is told when they open the order again', async ({ page, sandbox }) => {
  const { id } = unpaidGroup(sandbox);
  await openOrder(page, id);
  await pay(page);
  await choose(page, '微信支付');
  const paid = page.waitForResponse(/wechat\/mini-program\/group-buys/);
  await page.frameLocator('iframe[title="微信"]').getByRole('button', { name: '立即支付' }).waitFor();
  await paid;
  sandbox.platform.groupBuys.pay(sandbox.platform.groupBuys.find(id)!);
  await page.reload();
  await button(page, '我的订单').click();
  await expectPaid(page);
});

test('money that is late is not paid twice, and is found when it has come', async ({ page, sandbox }) => {
  const { groupBuys } = sandbox.platform;
  const group = unpaidGroup(sandbox);
  groupBuys.delayMs = 3_600_000;
  await openOrder(page, group.id);
  await pay(page);
  await choose(page, '微信支付');
  await inWechat(page, '支付后直接切回 Lumora');

  await pay(page);
  await alert(page, '上一笔支付尚未到账').getByRole('button', { name: '稍后查看' }).click();
  // Cancelling asks first, too.
  group.members[0]!.paidAt = Date.now();
  groupBuys.settle(group);
  await page.getByText('取消拼团').click();
  await expectPaid(page);
  expect(group.status).toBe('ongoing');
});

test('without an answer about the last payment, no other one begins', async ({ page, sandbox }) => {
  const group = unpaidGroup(sandbox);
  await openOrder(page, group.id);
  await page.route('**/pay/confirm', (route) => route.abort());
  await pay(page);
  await choose(page, '微信支付');
  await inWechat(page, '支付后直接切回 Lumora');
  await page.route('**/talent-group-buy-orders/detail**', (route) => route.abort());
  await pay(page);
  await alert(page, '确认中').getByRole('button', { name: '好的' }).click();
  await expect(alert(page, '支付方式')).toHaveCount(0);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await pay(page);
  await expectPaid(page);
});
