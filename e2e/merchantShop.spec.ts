/*
 * Browser tests use the app as the owner of a shop and cover its revenue, refunds, opening state,
 * settings and replies to reviews. The sandbox server plays everyone else: tests pay, refund or
 * submit changes through its state, and fake replies make requests fail, wait or return nothing.
 * Changed settings take effect only after approval, which triggerEvent grants or refuses for the
 * latest request, so a request has to be submitted first. The list of received requests shows what
 * the page really sent, and how often.
 */
import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { ShopChangeRequests } from '../sandbox/shop/ShopChangeRequests';
import { findShopByOwner } from '../sandbox/shops/shopList';
import { AGREEMENT_ACCEPTED, expect, loseNextResponse, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000002' });

/**
 * The tab is nested two levels deep: Buz opens BuzMainTabs, which opens the given screen.
 */
const openTab = (page: Page, screen: string) =>
  reloadAndOpenScreen(page, 'Buz', { screen: 'BuzMainTabs', params: { screen } });

test('adds a customer’s payment to the shop’s revenue of the day', async ({ page, sandbox }) => {
  const { server } = sandbox;
  await openTab(page, 'ShopManage');
  await expect(page.getByText('¥4286.50')).toBeVisible();
  await expect(page.getByText('63 笔').first()).toBeVisible();

  const counterOrders = server.getState(CounterOrders);
  // The constant assertion keeps the payment method as the literal 'wechat' instead of any string.
  const order = { shop: findShopByOwner('person-chen')!, amount: 36.45, coupons: 0, method: 'wechat' } as const;
  // Pays on the server while the merchant's page stays open, so the page has to fetch the new
  // figures itself. 4286.50 plus 36.45 is 4322.95, and 63 payments become 64. The two tabs format
  // the amount differently, with and without a comma.
  counterOrders.pay(counterOrders.create({ customer: server.users.findByPhone('13800000001')!, ...order }, 'lunch'));
  await page.getByRole('tab', { name: '首页' }).last().click();
  await expect(page.getByText('¥4,322.95').first()).toBeVisible();
  await expect(page.getByText('较昨日 ↑ 26.1%')).toBeVisible();
  await page.getByRole('tab', { name: '店铺管理' }).click();
  await expect(page.getByText('¥4322.95')).toBeVisible();
  await expect(page.getByText('64 笔').last()).toBeVisible();
});

test.describe('refunding an order', () => {
  const REFUNDED_LABEL = '订单状态，已退款';
  // Stops after the last confirmation without waiting for a result, because the callers give the
  // refund different outcomes. Several orders may have this amount, so it takes the first.
  const refund = async (page: Page) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await page
      .getByRole('button', { name: /^申请退款，67.8 元/ })
      .first()
      .click();
    await page.getByRole('button', { name: '下一步' }).click();
    await page.getByRole('button', { name: '确认退款' }).click();
  };
  const REFUND_PATH = '/user/buz/offline-orders/refund/execute';

  test('reloads the orders after a refund without a response', async ({ page, sandbox }) => {
    // The faked 504 stands for a refund whose outcome the app can't know. It applies to one
    // request only.
    sandbox.server.fakeReplies.add({ path: REFUND_PATH, status: 504, times: 1 });
    await refund(page);
    await expect(page.getByText(/请先到「线下订单」查看/)).toBeVisible();
    // Counted before the server makes the refund, so exactly one more label is expected
    // afterwards.
    const before = await page.getByLabel(REFUNDED_LABEL).count();
    const orders = sandbox.server.getState(CounterOrders);
    // The refund is made while the message is still open. The page can show it only by loading the
    // orders again after the message is closed.
    orders.refund(orders.listAll().find(({ amount, state }) => amount === 67.8 && state === 'paid')!);
    await page.getByRole('button', { name: '好的' }).click();
    await expect(page.getByLabel(REFUNDED_LABEL)).toHaveCount(before + 1);
  });

  test("shows the refund on the order's page if the merchant opens it before the refund is confirmed", async ({
    page,
    sandbox,
  }) => {
    // The empty function gives the variable a value from the start. The promise runs its callback
    // immediately, so the real function is in place before the refund is requested.
    let sendResponse = () => {};
    sandbox.server.fakeReplies.add({
      path: REFUND_PATH,
      after: new Promise<void>((resolve) => (sendResponse = resolve)),
      times: 1,
    });
    await refund(page);
    // Opens the order while the refund is still waiting for its response.
    await page.getByText('67.80').first().click();
    await expect(page.getByText('线下订单详情')).toBeVisible();
    sendResponse();
    await page.getByRole('button', { name: '好的' }).click();
    // The list may still exist behind the order's page and contain the same label, so only the
    // visible one counts.
    await expect(page.getByLabel(REFUNDED_LABEL).filter({ visible: true })).toBeVisible();
  });
});

test('shows the shop as closed although the response to closing it is lost', async ({ page }) => {
  await openTab(page, 'ShopManage');
  // Found without a name, because the switch's name depends on whether the shop is open.
  const open = page.getByRole('switch');
  // Has to come before the click, as the shop is already reported as closed before the merchant
  // taps '确定'.
  await loseNextResponse(page, 'PUT', '**/merchant-account/is-open');
  await open.click();
  await expect(page.getByText('店铺已暂停营业')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('switch', { name: '休息中' })).not.toBeChecked();
});

test('asks the merchant to set the points for customers before the shop opens', async ({ page, sandbox }) => {
  const settings = { path: '/user/buz/shop-settings' };
  // The points can't be read at first. That is not the same as having none, so the page must
  // neither call them missing nor let the shop open.
  sandbox.server.fakeReplies.add({ ...settings, times: 2, status: 500 });
  await openTab(page, 'ShopManage');
  await page.getByRole('switch').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('未填写')).toHaveCount(0);
  await page.getByRole('switch', { name: '休息中' }).click();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByRole('switch', { name: '休息中' })).toBeVisible();

  // The server has no settings for a new shop.
  sandbox.server.fakeReplies.add({ ...settings, body: { success: true, data: null } });
  // Now the server answers that there are no settings, so the app can send the merchant to the
  // right page instead of showing an error.
  await page.getByRole('switch').click();
  await page.getByRole('button', { name: '去设置' }).click();
  await expect(page.getByRole('heading', { name: '线下订单积分比' })).toBeVisible();
});

test("a slow page doesn't replace the payment code that the merchant has opened meanwhile", async ({
  page,
  sandbox: { server },
}) => {
  const settings = { path: '/user/buz/shop-settings' };
  // One empty answer makes the page show the points as missing. The next request for the settings
  // is held back until the test releases it.
  server.fakeReplies.add({ ...settings, body: { success: true, data: null }, times: 1 });
  await openTab(page, 'ShopManage');
  await expect(page.getByText('未填写')).toBeVisible();
  let sendResponse = () => {};
  server.fakeReplies.add({ ...settings, after: new Promise<void>((resolve) => (sendResponse = resolve)), times: 1 });
  await page.getByRole('link', { name: '去修改' }).click();
  // Once the payment code covers the page, the link may no longer be accessible, so hidden
  // elements are included.
  const change = page.getByRole('link', { name: '去修改', includeHidden: true });
  // Makes sure that the slow request is under way before the merchant opens something else.
  await expect(change).toHaveAttribute('aria-busy', 'true');
  await page.getByRole('link', { name: '查看收款码' }).click();
  await expect(page.getByRole('img', { name: '收款码' })).toBeVisible();
  sendResponse();
  // The link is no longer busy once the late response has been handled. Without this wait, the
  // last check could pass before the response had a chance to replace the payment code.
  await expect(change).not.toHaveAttribute('aria-busy', 'true');
  await expect(page.getByRole('img', { name: '收款码' })).toBeVisible();
});

test.describe('shop settings', () => {
  // A fixed position lets the map select a place near known coordinates, which the expected text
  // relies on.
  test.use({ permissions: ['geolocation'], geolocation: { latitude: 26.6477, longitude: 106.6302 } });

  const closeAlert = (page: Page) => page.getByRole('button', { name: '确定' }).click();

  test('submits changed shop settings only once when the response is lost', async ({ page, sandbox }) => {
    const { server } = sandbox;
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    const hours = page.getByLabel('营业时间');
    const save = page.getByRole('button', { name: '保存' });
    await expect(hours).toHaveValue('周一至周日 09:00-22:00');
    // There is nothing to save until a field has changed.
    await expect(save).toHaveCount(0);
    await hours.fill('每天 9:00-21:00');
    // Long text wraps onto several lines, but the Enter key must not start a new one.
    await hours.press('Enter');
    await expect(hours).not.toBeFocused();

    await page.getByRole('button', { name: '申请变更' }).click();
    await page.getByRole('textbox', { name: '店铺名称' }).fill('老黔贵酸汤鱼馆（新店）');
    await page.getByRole('button', { name: /^店铺地址/ }).click();
    await expect(page.getByRole('button', { pressed: true })).toBeVisible();
    await page.getByRole('button', { name: '确定' }).click();
    // Checks only the whole degrees, as the selected place may lie a little away from the phone's
    // position. Both numbers need six decimals.
    await expect(page.getByText(/^当前坐标：26\.\d{6}, 106\.\d{6}$/)).toBeVisible();
    await page.getByRole('button', { name: '提交申请' }).click();
    await closeAlert(page);
    // Submitting the other form must not discard the opening hours, which are not saved yet.
    await expect(hours).toHaveValue('每天 9:00-21:00');

    // Approves the new name before the opening hours are submitted. The event concerns the latest
    // request, so the one further down approves the hours.
    server.triggerEvent('最新的店铺变更申请通过');
    await loseNextResponse(page, 'POST', '**/shop-settings/apply');
    await save.click();
    await closeAlert(page);
    await expect(page.getByText(/^您有待审核的店铺设置申请/)).toBeVisible();
    await expect(save).toHaveCount(0);
    // After the lost response, the app has to find the pending request instead of sending the form
    // again.
    expect(server.requests.filter(({ path }) => path === '/user/buz/shop-settings/apply')).toHaveLength(1);

    server.triggerEvent('最新的店铺变更申请通过');
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    await expect(page.getByText('老黔贵酸汤鱼馆（新店）').last()).toBeVisible();
    await expect(hours).toHaveValue('每天 9:00-21:00');
    await expect(page.getByText(/^您有待审核的店铺设置申请/)).toHaveCount(0);
  });

  test('saves the first settings of a new shop', async ({ page, sandbox }) => {
    const { server } = sandbox;
    server.fakeReplies.add({ path: '/user/buz/shop-settings', body: { success: true, data: null } });
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    await page.getByLabel('营业时间').fill('每天 9:00-21:00');
    await page.getByRole('button', { name: '保存' }).click();
    await closeAlert(page);
    // Reading the settings stays faked, so the page couldn't show the saved value. The test looks
    // at the request that was sent instead.
    expect(
      server.requests.find(({ path, method }) => path.endsWith('/shop-settings/apply') && method === 'POST'),
    ).toMatchObject({ body: { business_hours: '每天 9:00-21:00' } });
  });

  test('asks before it saves new shop settings when the current ones can’t be read', async ({
    page,
    sandbox: { server },
  }) => {
    // The server reports a failure here rather than empty data, so the app can't tell whether
    // saving would overwrite existing settings.
    server.fakeReplies.add({
      method: 'GET',
      path: '/user/buz/shop-settings',
      body: { success: false, message: '未找到记录' },
    });
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    await page.getByLabel('营业时间').fill('每天 9:00-21:00');
    const save = page.getByRole('button', { name: '保存', exact: true });
    // Counts again at each call, so it can be used before and after the merchant agrees.
    const countApplyRequests = () => server.requests.filter(({ path }) => path.endsWith('/shop-settings/apply')).length;
    await save.click();
    await expect(page.getByText(/^读不到店铺现有的设置/)).toBeVisible();
    await page.getByRole('button', { name: '取消' }).click();
    expect(countApplyRequests()).toBe(0);
    // Cancelling must not count as consent, so the same question has to appear again.
    await save.click();
    await page.getByRole('button', { name: '继续保存' }).click();
    await expect(page.getByText('已提交，请等待审核')).toBeVisible();
    expect(countApplyRequests()).toBe(1);
  });

  test("shows an error instead of saving if the existing shop settings can't be loaded again", async ({
    page,
    sandbox: { server },
  }) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    await page.getByLabel('营业时间').fill('每天 9:00-21:00');
    // The form was loaded with real settings, so an empty answer now contradicts what the app
    // knows. Saving must stop, whereas the same answer for a new shop is fine.
    server.fakeReplies.add({ path: '/user/buz/shop-settings', body: { success: true, data: null } });
    await page.getByRole('button', { name: '保存' }).click();
    // Wait for the error first. Checking the requests any earlier would pass before the app had
    // decided what to do.
    await expect(page.getByText('加载失败，请稍后重试')).toBeVisible();
    expect(server.requests.filter(({ method }) => method === 'POST').map(({ path }) => path)).not.toContain(
      '/user/buz/shop-settings/apply',
    );
  });

  test('shows a newly approved change when the merchant opens the shop settings', async ({ page, sandbox }) => {
    const { server } = sandbox;
    await openTab(page, 'ShopManage');
    await expect(page.getByText('线下的订单积分比')).toBeVisible();
    // The change is made and approved after the page has loaded, so the form shows the new hours
    // only if opening it fetches them.
    server
      .getState(ShopChangeRequests)
      .submit('shop_setting', server.users.findByPhone('13800000002')!, { business_hours: '每天 9:00-21:00' });
    server.triggerEvent('最新的店铺变更申请通过');
    await page.getByRole('tab', { name: '我的' }).last().click();
    await page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' }).click();
    await expect(page.getByLabel('营业时间')).toHaveValue('每天 9:00-21:00');
  });

  test('keeps a newly approved shop name when the merchant changes the phone number', async ({ page, sandbox }) => {
    const { server } = sandbox;
    const changes = server.getState(ShopChangeRequests);
    const chen = server.users.findByPhone('13800000002')!;
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    await page.getByRole('button', { name: '申请变更' }).click();
    await page.getByLabel('联系电话').fill('0851-85820000');
    const store_name = '老黔贵酸汤鱼馆（新店）';
    // The new name is approved after the form was opened, so the form still holds the old one.
    changes.submit('merchant_info_change', chen, { store_name });
    server.triggerEvent('最新的店铺变更申请通过');
    await page.getByRole('button', { name: '提交申请' }).click();
    await closeAlert(page);
    // The latest request must combine the typed number with the approved name. Sending the name
    // from the open form would undo the approval.
    expect(changes.findByUser(chen, 'merchant_info_change').at(-1)?.form).toMatchObject({
      store_name,
      contact_phone: '0851-85820000',
    });
  });

  test('keeps shop settings that are approved while the merchant edits others', async ({ page, sandbox }) => {
    const { server } = sandbox;
    const merchant = server.users.findByPhone('13800000002')!;
    // Opens the map and goes back, so the settings screen is left and entered again while its
    // unsaved text remains.
    const leaveAndReturn = async () => {
      await page.getByRole('button', { name: '申请变更' }).click();
      await page.getByRole('button', { name: /^店铺地址/ }).click();
      await expect(page.getByText('附近地址')).toBeVisible();
      await page.goBack();
      await page.getByRole('button', { name: '取消' }).click();
    };
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    const notice = page.getByLabel('店铺公告');
    await notice.fill('冬至当天送汤圆');
    server.getState(ShopChangeRequests).submit('shop_setting', merchant, { business_hours: '每天 9:00-21:00' });
    server.triggerEvent('最新的店铺变更申请通过');
    // The opening hours have to be refreshed without replacing the notice that the merchant is
    // typing.
    await leaveAndReturn();
    await expect(page.getByLabel('营业时间')).toHaveValue('每天 9:00-21:00');
    // The merchant changes the description in another tab, while this one stays visible.
    server.getState(ShopChangeRequests).submit('shop_setting', merchant, { description: '酸汤现熬' });
    server.triggerEvent('最新的店铺变更申请通过');
    // The merchant hasn't left the screen since the description was approved, so saving itself has
    // to pick it up.
    await page.getByRole('button', { name: '保存' }).click();
    await closeAlert(page);
    // The request has to contain both approved values and the merchant's own notice.
    expect(server.getState(ShopChangeRequests).all.at(-1)).toMatchObject({
      form: { business_hours: '每天 9:00-21:00', description: '酸汤现熬', announcement: '冬至当天送汤圆' },
    });
    await expect(page.getByLabel('店铺简介')).toHaveValue('酸汤现熬');
    await expect(notice).toHaveValue('冬至当天送汤圆');

    // After a refusal, the notice has to stay in the form, ready to be corrected and saved again.
    server.triggerEvent('最新的店铺变更申请被拒绝');
    await leaveAndReturn();
    await expect(page.getByText(/未通过审核/)).toBeVisible();
    await expect(notice).toHaveValue('冬至当天送汤圆');
    await expect(page.getByRole('button', { name: '保存' })).toBeEnabled();
  });

  test('keeps changed shop settings if saving them fails after the merchant has left the form', async ({
    page,
    sandbox,
  }) => {
    const { fakeReplies: faked } = sandbox.server;
    const open = () => page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' }).click();
    // Screens below the current one may have a back button too, so only the visible one is used.
    const leave = () => page.getByRole('button', { name: '返回' }).filter({ visible: true }).click();
    await openTab(page, 'ShopManage');
    await page.getByRole('tab', { name: '我的' }).last().click();
    await open();
    const notice = page.getByLabel('店铺公告');
    await notice.fill('冬至当天送汤圆');
    const body = { success: false, message: '公告含有敏感词，请修改' };
    // The delay gives the merchant time to leave while the request is still running. The refusal
    // applies once, so the second attempt succeeds.
    faked.add({ method: 'POST', path: '/user/buz/shop-settings/apply', delayMs: 1500, body, times: 1 });
    await page.getByRole('button', { name: '保存' }).click();
    await leave();
    // The flag lets the dot match line breaks, as the reason and the note about the kept text may
    // be on separate lines.
    await expect(page.getByText(/敏感词.*已为您保留/s)).toBeVisible();
    await page.getByRole('button', { name: '好的' }).click();
    await open();
    await expect(notice).toHaveValue('冬至当天送汤圆');

    await page.getByRole('button', { name: '保存' }).click();
    await closeAlert(page);
    await expect(page.getByText(/^您有待审核的店铺设置申请/)).toBeVisible();
    await notice.fill('元旦照常营业');
    // This time nothing is being saved, so leaving would lose the new text and the app has to ask.
    await leave();
    await page.getByRole('button', { name: '继续填写' }).click();
    await expect(notice).toHaveValue('元旦照常营业');
  });

  test('shows an error instead of an empty form when the shop settings can’t be loaded', async ({ page, sandbox }) => {
    sandbox.server.fakeReplies.add({ path: '/user/buz/shop-settings', times: 2, status: 500 });
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopSettings' });
    await expect(page.getByText('加载失败')).toBeVisible();
    // An empty form could be mistaken for the shop's settings and saved over them.
    await expect(page.getByLabel('营业时间')).toHaveCount(0);
    await page.getByRole('button', { name: '重试' }).click();
    await expect(page.getByLabel('营业时间')).toHaveValue('周一至周日 09:00-22:00');
  });
});

test.describe('outside China', () => {
  test.use({ timezoneId: 'America/Los_Angeles' });

  test('filters today’s orders by the date in China', async ({ page, sandbox }) => {
    // This is 09:00 on 1 March in Los Angeles, but already 01:00 on 2 March in China.
    await page.clock.setFixedTime('2026-03-01T17:00:00Z');
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await page.getByRole('button', { name: '今日', exact: true }).click();
    // The request is sent some time after the tap, so the test keeps looking at the latest one
    // until its dates match.
    await expect
      .poll(() => sandbox.server.requests.findLast(({ path }) => path === '/user/buz/offline-orders')?.query)
      .toMatchObject({ startDate: '2026-03-01', endDate: '2026-03-02' });
  });
});

test('lets a merchant change their reply to a review', async ({ page }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ReviewManage' });
  const submit = async (reply: string) => {
    await page.getByPlaceholder('请输入回复内容...').fill(reply);
    await page.getByRole('button', { name: '提交回复' }).click();
  };
  // The search has to leave a single review, because the click below accepts only one matching
  // button.
  await page.getByPlaceholder('搜索订单号、客户、商品').fill('田田');
  await page.getByRole('button', { name: /^回复，/ }).click();
  // A reply of spaces counts as empty and must be refused.
  await submit('  ');
  await page.getByRole('button', { name: '好的' }).click();
  await page.getByPlaceholder('请输入回复内容...').fill('谢谢您');
  // Going back with an unsent reply has to ask first, and staying has to keep the text.
  await page.goBack();
  await page.getByRole('button', { name: '继续填写' }).click();
  await expect(page.getByPlaceholder('请输入回复内容...')).toHaveValue('谢谢您');
  await submit('欢迎再来');
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('已回复: 3')).toBeVisible();
  await page.getByRole('button', { name: '修改回复' }).click();
  // Editing starts from the reply that was sent, not from an empty field.
  await expect(page.getByPlaceholder('请输入回复内容...')).toHaveValue('欢迎再来');
});
