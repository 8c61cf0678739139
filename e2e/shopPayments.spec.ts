/*
 * Tests the merchant's side of payments: refunds of counter orders, the payment code and its
 * settings, and the acceptance of an order. The sandbox server runs within reach of the test, so a
 * test takes an order object from its state, works in the page and then reads the same object
 * again to see what really happened. A refund follows a fixed path: open the list, choose the paid
 * orders if needed, then press through the three steps of refundNext. Lost, held and faked
 * responses check that the app neither repeats a payment action nor reports a wrong result.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import type { Sandbox } from '../sandbox/startSandbox';
import { AGREEMENT_ACCEPTED, expect, loseNextResponse, reloadAndOpenScreen, test } from './fixtures';
import { getHeading, goBack } from './payment';
import { readQrCode } from './readQrCode';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000002' });

const REFUND_URL = '**/offline-orders/refund/execute';

/**
 * Returns only when the heading is visible. Since it loads the app anew, a second call also works
 * as a restart of the app.
 */
const openOrders = async (page: Page, params?: object) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrders', params });
  await expect(getHeading(page, '线下订单')).toBeVisible();
};
/**
 * Counts from 0 in the order of listAll, and only among the paid orders of the merchant who is
 * signed in here. A refunded order drops out, so the same nth then means another order: fetch the
 * orders that a test needs before their refund.
 */
const findNewestPaidOrder = ({ server }: Sandbox, nth = 0) =>
  server
    .getState(CounterOrders)
    .listAll()
    .filter(({ state, shop }) => state === 'paid' && shop.detail.owner_uuid === 'person-chen')[nth]!;
/**
 * Takes the first match, because a list repeats its buttons for each order. exact applies to plain
 * texts; Playwright ignores it for a regular expression.
 */
const press = (page: Page, words: string | RegExp) =>
  page.getByRole('button', { name: words, exact: true }).first().click();

async function refundNext(page: Page): Promise<void> {
  // Picks the topmost order that still offers a refund. While a refund is running, the button of
  // that order has another name, so a second call reaches the next order.
  await press(page, /^申请退款，/);
  await page.getByRole('button', { name: '下一步' }).click();
  await page.getByRole('button', { name: '确认退款' }).click();
}

test('refunds an order only once when the response is lost', async ({ page, sandbox }) => {
  // This is the server's own object, not a copy of its values, so the state read at the end is the
  // current one.
  const order = findNewestPaidOrder(sandbox);
  await openOrders(page);
  await press(page, '订单状态，已支付');
  await expect(page.getByText(order.orderNo)).toBeVisible();
  // The server carries out the refund, but the page doesn't get the answer. The app must find out
  // the result without sending the refund again, which the count of requests below confirms.
  await loseNextResponse(page, 'POST', REFUND_URL);
  await refundNext(page);
  await expect(page.getByRole('alert', { name: '退款成功' })).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  // The list shows just the paid orders here, so a refunded one has to leave it.
  await expect(page.getByText(order.orderNo)).toHaveCount(0);
  expect(order.state).toBe('refunded');
  expect(sandbox.server.requests.filter(({ path }) => path.endsWith('/refund/execute'))).toHaveLength(1);
});

test('keeps the scroll position after a refund in a long list of orders', async ({ page, sandbox }) => {
  const orders = sandbox.server.getState(CounterOrders);
  const { customer, shop } = findNewestPaidOrder(sandbox);
  // Adds 60 orders, from 60 seconds ago to 1 second ago, so the newest is added last. The list
  // becomes long enough to need a second page.
  for (let ago = 60; ago > 0; ago -= 1)
    orders.addPastOrder(
      { customer, shop, amount: ago, coupons: 0, method: 'wechat' },
      new Date(Date.now() - ago * 1000),
    );
  // Index 0 is the order from 1 second ago, so index 36 is the one from 37 seconds ago, as long as
  // the other orders are older. It has to be on the second page, which the test waits for later.
  const wanted = findNewestPaidOrder(sandbox, 36);
  await openOrders(page);
  // Puts the mouse over the list, because the wheel scrolls whatever is under the pointer.
  await page.getByText(findNewestPaidOrder(sandbox).orderNo).hover();
  const number = page.getByText(wanted.orderNo);
  // Further orders load while the user scrolls, so one long turn of the wheel could end too early.
  // Each round scrolls 400 pixels and looks for the order for a tenth of a second.
  await expect(async () => {
    await page.mouse.wheel(0, 400);
    await expect(number).toBeInViewport({ timeout: 100 });
  }).toPass({ intervals: [50] });

  const getTop = async () => (await number.boundingBox())!.y;
  await page.getByRole('button', { name: new RegExp(`^申请退款，.*${wanted.orderNo}$`) }).click();
  // Measure after the click above, not before: Playwright may scroll a button into view in order
  // to click it, which would move the order.
  const before = await getTop();
  await page.getByRole('button', { name: '下一步' }).click();
  // The list is loaded again after the refund. Waiting for its second page makes sure that the
  // position is measured after the renewal, when a jump would show. The wait begins before the
  // press so that it can't miss the response.
  const renewed = page.waitForResponse(/offline-orders\?.*page=2/);
  await page.getByRole('button', { name: '确认退款' }).click();
  await expect(page.getByRole('alert', { name: '退款成功' })).toBeVisible();
  await renewed;
  await page.getByRole('button', { name: '好的' }).click();
  expect(wanted.state).toBe('refunded');
  // Allows a difference of less than 2 pixels, for rounding in the layout.
  expect(Math.abs((await getTop()) - before)).toBeLessThan(2);
});

test('reports success when another device has already refunded the order', async ({ page, sandbox }) => {
  const order = findNewestPaidOrder(sandbox);
  await openOrders(page);
  await press(page, '订单状态，已支付');
  await expect(page.getByText(order.orderNo)).toBeVisible();
  // Changes the order on the server behind the app's back. The page still shows the refund button
  // of an order that is already refunded.
  order.state = 'refunded';
  await refundNext(page);
  await expect(page.getByRole('alert', { name: '退款成功' })).toBeVisible();
  // The app must learn the new state before it sends the refund, so the server receives no such
  // request at all.
  expect(sandbox.server.requests.filter(({ path }) => path.includes('/refund/execute'))).toEqual([]);
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText(order.orderNo)).toHaveCount(0);
});

test('keeps the refund button disabled when the merchant reopens the list during a refund', async ({
  page,
  sandbox,
}) => {
  // Take both orders now. After the first refund, index 1 would mean a different order.
  const orders = [findNewestPaidOrder(sandbox), findNewestPaidOrder(sandbox, 1)];
  let sendResponse = () => {};
  const responseAllowed = new Promise<void>((resolve) => {
    sendResponse = resolve;
  });
  // Both refunds wait for the same promise, so one call of sendResponse lets both continue.
  await page.route(REFUND_URL, async (route) => {
    await responseAllowed;
    await route.continue();
  });
  // Starts at the tabs, so that the list can be closed and opened again without loading the app
  // anew. A reload would end the running refunds in the page.
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzMainTabs' });
  await page.getByRole('tab', { name: '我的' }).last().click();
  await press(page, '线下订单');
  await press(page, '订单状态，已支付');
  const running = page.getByRole('button', { name: '退款处理中...' });
  await refundNext(page);
  await expect(running).toHaveCount(1);
  // The button of the first order now says that its refund is running, so this call refunds the
  // second one.
  await refundNext(page);
  await expect(running).toHaveCount(2);

  await goBack(page);
  await press(page, '线下订单');
  await press(page, '订单状态，已支付');
  // The reopened list must still know both running refunds, although the screen that started them
  // is gone.
  await expect(running).toHaveCount(2);
  await expect(running.first()).toBeDisabled();
  sendResponse();
  await expect(running).toHaveCount(0);
  expect(orders.map(({ state }) => state)).toEqual(['refunded', 'refunded']);
});

test('after a restart, reports that an interrupted refund has succeeded', async ({ page, sandbox }) => {
  const { orderNo } = findNewestPaidOrder(sandbox);
  await openOrders(page);
  const begun = sandbox.server.waitForRequest('/user/buz/offline-orders/refund/execute');
  // route.fetch passes the refund on to the server, but the route is never answered. The order
  // gets refunded and the page goes on waiting, as if the app had been closed in between.
  await page.route(REFUND_URL, (route) => void route.fetch());
  await press(page, '订单状态，已支付');
  await refundNext(page);
  // Don't reload before the server has the request, or there would be no refund to report.
  await begun;

  await openOrders(page);
  await expect(page.getByRole('alert', { name: '退款成功' })).toContainText(orderNo);
  await press(page, '好的');
  // A third start checks that the message doesn't come back once the merchant has confirmed it.
  // The order is awaited first, so that the check for no message doesn't pass on a page that is
  // still empty.
  await openOrders(page);
  await expect(page.getByText(orderNo)).toBeVisible();
  await expect(page.getByRole('alert', { name: '退款成功' })).toHaveCount(0);
});

test('opens an old order from its notification', async ({ page, sandbox }) => {
  // Index 150 lies far down the list, so the order must be found by its ID and number and not
  // among the first orders loaded.
  const { id, orderNo } = findNewestPaidOrder(sandbox, 150);
  const params = { initialOrderId: String(id), initialOrderNo: orderNo };
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrders', params });
  await expect(getHeading(page, '线下订单详情')).toBeVisible();
  await expect(page.getByText(orderNo)).toBeVisible();
  // The order opens first. The list below it isn't rendered until the user goes back.
  await expect(page.getByText('统计期间')).toHaveCount(0);
  await goBack(page);
  await expect(page.getByText('统计期间')).toBeVisible();
  await expect(getHeading(page, '线下订单详情')).toHaveCount(0);
});

test('shows no payment time for an unpaid order', async ({ page }) => {
  // The order has an amount for the second label, 37.98, but it is unpaid, so both rows must show
  // a dash.
  const order = { id: 1, amount: 37.98, orderStatus: 0, createdAt: '2026-12-20 12:00:00', channelPrincipal: 37.98 };
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrderDetail', params: { order } });
  // The step to the parent selects the row with label and value. toHaveText compares the whole
  // text, so nothing but the dash may follow the label.
  for (const label of ['支付时间', '聚合支付实收'])
    await expect(page.getByText(label, { exact: true }).locator('..')).toHaveText(`${label}—`);
});

test.describe('on a phone that enlarges pages', () => {
  // A page enlarged to 200% has half as many CSS pixels in each direction: 390 × 844 becomes 195 ×
  // 422.
  test.use({ viewport: { width: 195, height: 422 } });

  test('shows a payment code that customers can scan on an enlarged page', async ({ page }) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
    await page.getByRole('img', { name: '收款码' }).scrollIntoViewIfNeeded();
    // Reads the code from a screenshot, as a camera would see it. A code that is cut off or
    // covered can't be read.
    expect(await readQrCode(await page.screenshot())).toContain('pay');
  });
});

test.describe('in a browser that zooms out to 50%', () => {
  // A picture drawn in screen pixels would have half its size here. The saved image must not
  // depend on this factor.
  test.use({ deviceScaleFactor: 0.5 });

  test('saves the payment code as an image that is large enough to print', async ({ page }) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
    const download = page.waitForEvent('download');
    await press(page, '保存图片');
    // path() waits until the download is complete. In a PNG file, 8 bytes of signature, 4 of
    // length and 4 of chunk type come before the width, hence offset 16.
    const picture = await readFile(await (await download).path());
    // A PNG file has its width at this position.
    expect(picture.readUInt32BE(16)).toBeGreaterThan(1000);
    expect(await readQrCode(picture)).toContain('pay');
  });
});

test.describe('in dark mode', () => {
  test.use({ colorScheme: 'dark' });

  test('shows a payment code that customers can scan in dark mode', async ({ page, context }) => {
    const browser = await context.newCDPSession(page);
    // Makes Chromium darken pages by itself, even those without a dark design. A code with changed
    // colors might no longer be readable for a scanner.
    const darkenPages = (enabled: boolean) => browser.send('Emulation.setAutoDarkModeOverride', { enabled });
    await darkenPages(true);
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
    await page.getByRole('img', { name: '收款码' }).scrollIntoViewIfNeeded();
    expect(await readQrCode(await page.screenshot())).toContain('pay');
    // Turn the automatic darkening off first, so that the next screenshot tests the forced colors
    // of the system alone.
    await darkenPages(false);
    await page.emulateMedia({ forcedColors: 'active' });
    expect(await readQrCode(await page.screenshot())).toContain('pay');
  });
});

test('keeps showing the shop’s payment code when the network fails', async ({ page, sandbox }) => {
  // The clock must be installed before the app starts, so that the app measures the age of its
  // data with the controlled time.
  await page.clock.install();
  /** Lets so much time pass that the app will load the merchant's account again. */
  const expireAccountCache = () => page.clock.fastForward(2000);
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
  const code = page.getByRole('img', { name: '收款码' });
  await expect(code).toBeVisible();
  const account = { path: '/user/buz/merchant-account' };
  // This reply has no limit on its uses, so loading the account keeps failing until the replies
  // are cleared below.
  sandbox.server.fakeReplies.add({ ...account, lost: true });
  await press(page, '设置金额');
  // The comma is dropped and two decimals are kept: 1,000.005 becomes 1000.00.
  await page.getByRole('textbox', { name: '收款金额（选填）' }).fill('1,000.005');
  await expireAccountCache();
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith(account.path));
  await press(page, '生成收款码');
  await expect(page.getByText('1000.00 元')).toBeVisible();
  // Check the code only after the request has failed. Before that, it would be visible in any
  // case.
  await failed;
  await expect(code).toBeVisible();

  sandbox.server.fakeReplies.clear();
  await press(page, '设置金额');
  await press(page, '生成收款码');
  await expect(page.getByText('当前二维码支持微信、支付宝、消费券买单')).toBeVisible();
  // Unlike a lost connection, this is an answer from the server: the shop is disabled. Now the
  // code must disappear instead of staying on the screen.
  sandbox.server.fakeReplies.add({ ...account, status: 403, body: { success: false, message: '店铺已停用' } });
  await press(page, '设置金额');
  await expireAccountCache();
  await goBack(page);
  await expect(page.getByText('店铺已停用')).toBeVisible();
  await expect(code).toHaveCount(0);
});

test('turns coupon payments off although the response is lost', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
  const coupons = page.getByRole('switch', { name: '通兑消费券收款' });
  await expect(coupons).toBeChecked();
  await loseNextResponse(page, 'POST', '**/universal-exchange-coupon-enabled');
  await coupons.click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('已关闭')).toBeVisible();
  await expect(coupons).not.toBeChecked();
  // The order only serves to find the ID of the merchant's shop.
  const { shop } = findNewestPaidOrder(sandbox);
  // Asks the server directly, as the page of a paying customer would, because the switch shows no
  // more than what the app believes.
  const response = await page.request.post('/api/public/pay/merchant-by-share', {
    data: { share: `counter-${shop.id}` },
  });
  expect(await response.json()).toMatchObject({ data: { universal_exchange_coupon_enabled: false } });
});

test('keeps the typed speaker ID when the merchant reopens the speaker settings before they are saved', async ({
  page,
  sandbox,
}) => {
  const path = '/user/buz/cloud-speaker-settings';
  // The first load reports that no speaker is connected, so the form starts without an ID. With
  // times: 1, later loads get the server's real reply.
  sandbox.server.fakeReplies.add({ method: 'GET', path, body: { success: false, message: '未绑定云音响' }, times: 1 });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopPaymentCode' });
  await press(page, '语音播报设置');
  const device = page.getByLabel('设备ID（SN号）');
  await device.fill('SN2026');
  let sendResponse = () => {};
  const after = new Promise<void>((resolve) => (sendResponse = resolve));
  // Holds back the reply to saving until sendResponse is called, so the settings can be closed and
  // reopened in between.
  sandbox.server.fakeReplies.add({ method: 'POST', path, after, times: 1 });
  await press(page, '保存设置');
  await press(page, '关闭');
  // The old field must be gone first. Otherwise the next check could read the typed ID from the
  // form that was still closing.
  await expect(device).toHaveCount(0);
  await press(page, '语音播报设置');
  await expect(device).toHaveValue('SN2026');
  sendResponse();
  await expect(page.getByText('云音响设置已保存')).toBeVisible();
  await press(page, '好的');
  await expect(device).toHaveValue('SN2026');
});

test('confirms the application for a new points ratio although the response is lost', async ({ page }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineProfitSetting', params: { profitRatio: 15 } });
  const points = page.getByRole('textbox', { name: '积分比（%）' });
  // 21 is just above the limit of 20. The app must refuse it before the test prepares the lost
  // response, which is meant for the valid 12.
  await points.fill('21');
  await press(page, '提交申请');
  await expect(page.getByRole('alert').getByText('积分比需在 5%~20% 之间')).toBeVisible();
  await press(page, '好的');
  await points.fill('12');
  await loseNextResponse(page, 'POST', '**/offline-profit-ratio/apply');
  await press(page, '提交申请');
  await expect(page.getByText('已提交，请等待审核')).toBeVisible();
});

test('removes the accept button from the list after the merchant has accepted the order', async ({ page }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'OrderDetail', params: { id: '2' } });
  await expect(page.getByText('等待您接单')).toBeVisible();
  await press(page, '接单');
  await page.getByRole('button', { name: '自己配送' }).click();
  await press(page, '确认');
  await press(page, '好的');
  // Accepting leads from the order to the list. The buttons there have a longer name, with a comma
  // after the word, so the pattern doesn't match the button of the detail page.
  await expect(getHeading(page, '店铺订单')).toBeVisible();
  // Two orders were waiting. One of them is accepted now.
  await expect(page.getByRole('button', { name: /^接单，/ })).toHaveCount(1);
});
