/*
 * Tests a merchant's offline orders and payment code through the browser, and compares what the
 * page shows with what the sandbox platform recorded. The order tests take a live order object
 * from the platform, drive the list and refund screens, and then read the same object again, so a
 * refund carried out by the platform shows up in it. Several tests hold back or lose an answer,
 * which has to be arranged before the click that sends the request. The payment code tests instead
 * read the code back from a screenshot or a saved picture, under settings that change its size or
 * colours.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import type { Sandbox } from '../sandbox/startSandbox';
import { AGREED, expect, loseAnswer, openScreen, test } from './lumora';
import { goBack, title } from './paying';
import { readCode } from './readCode';

// This account has to fit newestPaid, which picks only orders from shops owned by person-chen.
test.use({ stored: AGREED, signedInAs: '13800000002' });

const EXECUTE = '**/offline-orders/refund/execute';

const openOrders = async (page: Page, params?: object) => {
  await openScreen(page, 'Buz', { screen: 'ShopOfflineOrders', params });
  await expect(title(page, '线下订单')).toBeVisible();
};
/**
 * The result is the platform's own record, so its state can be read after a refund or changed by a
 * test. The filter runs at the call and nth counts from zero among orders still paid, so take an
 * order before refunding it. With fewer than nth + 1 such orders the result is undefined, despite
 * the exclamation mark.
 */
const newestPaid = ({ platform }: Sandbox, nth = 0) =>
  platform
    .of(CounterOrders)
    .known()
    .filter(({ state, shop }) => state === 'paid' && shop.detail.owner_uuid === 'person-chen')[nth]!;
/**
 * With a string the whole name must match; with a pattern Playwright ignores exact. If several
 * buttons match, the first in the page is pressed.
 */
const look = (page: Page, words: string | RegExp) =>
  page.getByRole('button', { name: words, exact: true }).first().click();

/**
 * Refunds the first order in the list that still offers a refund, and returns without waiting for
 * the outcome. Callers check that themselves.
 */
async function refundNext(page: Page): Promise<void> {
  await look(page, /^申请退款，/);
  await page.getByRole('button', { name: '下一步' }).click();
  await page.getByRole('button', { name: '确认退款' }).click();
}

test('a refund whose answer is lost gives the money back once, and the merchant hears that it is done', async ({
  page,
  sandbox,
}) => {
  const order = newestPaid(sandbox);
  await openOrders(page);
  // Narrows the list to paid orders, so that a refunded one has to disappear from it, as checked
  // at the end.
  await look(page, '订单状态，已支付');
  await expect(page.getByText(order.orderNo)).toBeVisible();
  await loseAnswer(page, 'POST', EXECUTE);
  await refundNext(page);
  await expect(page.getByRole('alert', { name: '退款成功' })).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText(order.orderNo)).toHaveCount(0);
  expect(order.state).toBe('refunded');
  // One request in all means that the page learned of the success in another way than by sending
  // the refund again.
  expect(sandbox.platform.requests.filter(({ path }) => path.endsWith('/refund/execute'))).toHaveLength(1);
});

test('after a refund far down the list people are still there', async ({ page, sandbox }) => {
  const orders = sandbox.platform.of(CounterOrders);
  const { person, shop } = newestPaid(sandbox);
  // The orders lie about one second apart, from 60 seconds ago to 1 second ago. The amount equals
  // the age in seconds, so no two are alike.
  for (let ago = 60; ago > 0; ago -= 1)
    orders.recall({ person, shop, amount: ago, coupons: 0, method: 'wechat' }, new Date(Date.now() - ago * 1000));
  // Index 36 is the 37th paid order. It must lie deep enough that scrolling to it loads page 2,
  // which is awaited below.
  const wanted = newestPaid(sandbox, 36);
  await openOrders(page);
  // The wheel acts where the mouse is, so the pointer must first be over the list.
  await page.getByText(newestPaid(sandbox).orderNo).hover();
  const number = page.getByText(wanted.orderNo);
  // Each round scrolls 400 pixels and looks for only 100 ms, because the order may need several
  // more rounds to come into view.
  await expect(async () => {
    await page.mouse.wheel(0, 400);
    await expect(number).toBeInViewport({ timeout: 100 });
  }).toPass({ intervals: [50] });

  const placeOf = async () => (await number.boundingBox())!.y;
  // refundNext would take the first order, so this one is found by the order number at the end of
  // the button's name.
  await page.getByRole('button', { name: new RegExp(`^申请退款，.*${wanted.orderNo}$`) }).click();
  // Measured only after the click, since Playwright may scroll to reach the button.
  const before = await placeOf();
  await page.getByRole('button', { name: '下一步' }).click();
  // The wait begins before the click so that the response can't be missed. It is awaited before
  // measuring, because the renewed list is what could move the order.
  const renewed = page.waitForResponse(/offline-orders\?.*page=2/);
  await page.getByRole('button', { name: '确认退款' }).click();
  await expect(page.getByRole('alert', { name: '退款成功' })).toBeVisible();
  await renewed;
  await page.getByRole('button', { name: '好的' }).click();
  expect(wanted.state).toBe('refunded');
  expect(Math.abs((await placeOf()) - before)).toBeLessThan(2);
});

test('an order that another phone has refunded meanwhile is not called failed', async ({ page, sandbox }) => {
  const order = newestPaid(sandbox);
  await openOrders(page);
  await look(page, '订单状态，已支付');
  await expect(page.getByText(order.orderNo)).toBeVisible();
  // The page has already drawn the order as paid, so it still offers the refund that the platform
  // no longer needs.
  order.state = 'refunded';
  await refundNext(page);
  await expect(page.getByRole('alert', { name: '退款成功' })).toBeVisible();
  expect(sandbox.platform.requests.filter(({ path }) => path.includes('/refund/execute'))).toEqual([]);
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText(order.orderNo)).toHaveCount(0);
});

test('refunds run side by side, and none can be begun again by whoever leaves and comes back', async ({
  page,
  sandbox,
}) => {
  // Both are taken before any refund, as a refunded order leaves the filter and shifts the
  // indexes.
  const orders = [newestPaid(sandbox), newestPaid(sandbox, 1)];
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // Every refund request waits here on the same promise, so a single call of answer releases them
  // all.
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
  // Until the first order shows as running, its refund button could still be the first one, and
  // the next refundNext would press it again.
  await expect(running).toHaveCount(1);
  await refundNext(page);
  await expect(running).toHaveCount(2);

  await goBack(page);
  await look(page, '线下订单');
  await look(page, '订单状态，已支付');
  // The list was left and opened anew, so the running refunds must be remembered outside that
  // screen.
  await expect(running).toHaveCount(2);
  await expect(running.first()).toBeDisabled();
  answer();
  await expect(running).toHaveCount(0);
  expect(orders.map(({ state }) => state)).toEqual(['refunded', 'refunded']);
});

test('a refund during which the app was closed is told at the next visit, once', async ({ page, sandbox }) => {
  const { orderNo } = newestPaid(sandbox);
  await openOrders(page);
  const begun = sandbox.platform.requested('/user/buz/offline-orders/refund/execute');
  // Sends the request on to the platform but never fulfils the route, so the page gets no answer.
  await page.route(EXECUTE, (route) => void route.fetch());
  await look(page, '订单状态，已支付');
  await refundNext(page);
  // Without this wait the page could be opened anew before the platform has received the refund.
  await begun;

  await openOrders(page);
  await expect(page.getByRole('alert', { name: '退款成功' })).toContainText(orderNo);
  await look(page, '好的');
  await openOrders(page);
  // Shows that the list has loaded. The check for no alert would otherwise pass on an empty page.
  await expect(page.getByText(orderNo)).toBeVisible();
  await expect(page.getByRole('alert', { name: '退款成功' })).toHaveCount(0);
});

test('a notice opens its order, however far down the list it stands, and only once', async ({ page, sandbox }) => {
  const { id, orderNo } = newestPaid(sandbox, 150);
  const params = { initialOrderId: String(id), initialOrderNo: orderNo };
  await openScreen(page, 'Buz', { screen: 'ShopOfflineOrders', params });
  await expect(title(page, '线下订单详情')).toBeVisible();
  await expect(page.getByText(orderNo)).toBeVisible();
  // The list has nothing to say before.
  await expect(page.getByText('统计期间')).toHaveCount(0);
  await goBack(page);
  await expect(page.getByText('统计期间')).toBeVisible();
  await expect(title(page, '线下订单详情')).toHaveCount(0);
});

test('an order that nobody has paid tells of no payment', async ({ page }) => {
  // The order comes entirely from the parameters. It carries a channelPrincipal of 37.98, yet the
  // received amount must show a dash.
  const order = { id: 1, amount: 37.98, orderStatus: 0, createdAt: '2026-12-20 12:00:00', channelPrincipal: 37.98 };
  await openScreen(page, 'Buz', { screen: 'ShopOfflineOrderDetail', params: { order } });
  for (const label of ['支付时间', '聚合支付实收'])
    await expect(page.getByText(label, { exact: true }).locator('..')).toHaveText(`${label}—`);
});

test.describe('on a phone whose page is twice as large', () => {
  test.use({ viewport: { width: 195, height: 422 } });

  test('customers can scan the code at the till', async ({ page }) => {
    await openScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
    // The screenshot covers just the viewport, so the code has to be scrolled into it first.
    await page.getByRole('img', { name: '收款码' }).scrollIntoViewIfNeeded();
    expect(await readCode(await page.screenshot())).toContain('pay');
  });
});

test.describe('in a browser that shows pages at half their size', () => {
  test.use({ deviceScaleFactor: 0.5 });

  test('the code is saved fine enough to be printed', async ({ page }) => {
    await openScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
    const download = page.waitForEvent('download');
    await look(page, '保存图片');
    // path() waits until the download is finished. In a PNG the width follows 8 bytes of
    // signature, 4 of length and 4 of chunk type, hence offset 16 below.
    const picture = await readFile(await (await download).path());
    // Where a PNG file tells its width.
    expect(picture.readUInt32BE(16)).toBeGreaterThan(1000);
    expect(await readCode(picture)).toContain('pay');
  });
});

test.describe('on a device that has everything dark', () => {
  test.use({ colorScheme: 'dark' });

  test('customers can scan the code at the till', async ({ page, context }) => {
    const browser = await context.newCDPSession(page);
    const darkenPages = (enabled: boolean) => browser.send('Emulation.setAutoDarkModeOverride', { enabled });
    await darkenPages(true);
    await openScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
    await page.getByRole('img', { name: '收款码' }).scrollIntoViewIfNeeded();
    expect(await readCode(await page.screenshot())).toContain('pay');
    // Automatic darkening ends before forced colours begin, so that each is tried alone on the
    // open page.
    await darkenPages(false);
    await page.emulateMedia({ forcedColors: 'active' });
    expect(await readCode(await page.screenshot())).toContain('pay');
  });
});

test('the code at the till asks for an amount until that is taken out, and stays while the line is broken', async ({
  page,
  sandbox,
}) => {
  // Must come before the screen opens, so that the app's timers run on the controlled clock.
  await page.clock.install();
  /** So long that the account is asked for again. */
  const pass = () => page.clock.fastForward(2000);
  await openScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
  const code = page.getByRole('img', { name: '收款码' });
  await expect(code).toBeVisible();
  const account = { path: '/user/buz/merchant-account' };
  sandbox.platform.faked.add({ ...account, lost: true });
  await look(page, '设置金额');
  // Covers two things at once: the comma is dropped, and the third decimal doesn't round up, so
  // 1000.00 is expected and not 1000.01.
  await page.getByRole('textbox', { name: '收款金额（选填）' }).fill('1,000.005');
  await pass();
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith(account.path));
  await look(page, '生成收款码');
  await expect(page.getByText('1000.00 元')).toBeVisible();
  // Only after the request has failed does a visible code prove that the failure left it in place.
  await failed;
  await expect(code).toBeVisible();

  sandbox.platform.faked.clear();
  await look(page, '设置金额');
  await look(page, '生成收款码');
  await expect(page.getByText('当前二维码支持微信、支付宝、消费券买单')).toBeVisible();
  // Unlike a lost answer, this is a definite refusal, so the code must vanish.
  sandbox.platform.faked.add({ ...account, status: 403, body: { success: false, message: '店铺已停用' } });
  await look(page, '设置金额');
  await pass();
  await goBack(page);
  await expect(page.getByText('店铺已停用')).toBeVisible();
  await expect(code).toHaveCount(0);
});

test('whoever turns coupons off sees how the platform has it, and customers are told', async ({ page, sandbox }) => {
  await openScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
  const coupons = page.getByRole('switch', { name: '通兑消费券收款' });
  await expect(coupons).toBeChecked();
  await loseAnswer(page, 'POST', '**/universal-exchange-coupon-enabled');
  await coupons.click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('已关闭')).toBeVisible();
  await expect(coupons).not.toBeChecked();
  const { shop } = newestPaid(sandbox);
  // Asks as a customer's page would, apart from the merchant's screen, to prove that the platform
  // itself has changed.
  const answer = await page.request.post('/api/public/pay/merchant-by-share', {
    data: { share: `counter-${shop.id}` },
  });
  expect(await answer.json()).toMatchObject({ data: { universal_exchange_coupon_enabled: false } });
});

test('the speaker that was saved stands in the sheet, also for who has closed and opened that meanwhile', async ({
  page,
  sandbox,
}) => {
  const path = '/user/buz/cloud-speaker-settings';
  sandbox.platform.faked.add({ method: 'GET', path, body: { success: false, message: '未绑定云音响' }, times: 1 });
  await openScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
  await look(page, '语音播报设置');
  const device = page.getByLabel('设备ID（SN号）');
  await device.fill('SN2026');
  let answer = () => {};
  const after = new Promise<void>((resolve) => (answer = resolve));
  // Holds the answer to the save until answer is called, which leaves time to close and reopen the
  // sheet.
  sandbox.platform.faked.add({ method: 'POST', path, after, times: 1 });
  await look(page, '保存设置');
  await look(page, '关闭');
  await expect(device).toHaveCount(0);
  await look(page, '语音播报设置');
  await expect(device).toHaveValue('SN2026');
  answer();
  await expect(page.getByText('云音响设置已保存')).toBeVisible();
  await look(page, '好的');
  await expect(device).toHaveValue('SN2026');
});

test('an application for other points that got no answer is found to have come in', async ({ page }) => {
  await openScreen(page, 'Buz', { screen: 'ShopOfflineProfitSetting', params: { profitRatio: 15 } });
  const points = page.getByRole('textbox', { name: '积分比（%）' });
  await points.fill('21');
  await look(page, '提交申请');
  // 21 is just above the upper limit of 20, while 12, entered next, lies within the range.
  await expect(page.getByRole('alert').getByText('积分比需在 5%~20% 之间')).toBeVisible();
  await look(page, '好的');
  await points.fill('12');
  await loseAnswer(page, 'POST', '**/offline-profit-ratio/apply');
  await look(page, '提交申请');
  await expect(page.getByText('已提交，请等待审核')).toBeVisible();
});

test('an example order that is accepted in its detail is accepted in the list, too', async ({ page }) => {
  await openScreen(page, 'Buz', { screen: 'OrderDetail', params: { id: '2' } });
  await expect(page.getByText('等待您接单')).toBeVisible();
  await look(page, '接单');
  await page.getByRole('button', { name: '自己配送' }).click();
  await look(page, '确认');
  await look(page, '好的');
  await expect(title(page, '店铺订单')).toBeVisible();
  // One of the two that waited.
  await expect(page.getByRole('button', { name: /^接单，/ })).toHaveCount(1);
});
