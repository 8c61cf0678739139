/*
 * Browser tests cover group buys, bargains and the campaign tabs, with much weight on payments
 * whose result is late, lost or unknown. The payment tests create an unpaid group directly in the
 * sandbox server, open its page and pay in a simulated WeChat or Alipay frame. Delays, blocked
 * requests and direct changes to the group then make the app's knowledge differ from the server's.
 * Where the payment goes through, `expectPaid` checks the outcome. The groups and bargains that
 * the tests hold are the server's own objects, so later changes can be read from them.
 */
import type { Page } from '@playwright/test';

import { Bargains } from '../sandbox/campaigns/Bargains';
import { GroupBuys } from '../sandbox/campaigns/GroupBuys';
import type { Sandbox } from '../sandbox/startSandbox';
import { AGREEMENT_ACCEPTED, expect, holdRequests, reloadAndOpenScreen, test } from './fixtures';

const LIN_PHONE = '13800000001';
const HOTPOT_PRODUCT_ID = 501;

// `createUnpaidGroup` starts its groups for the same phone number, so the page treats them as the
// signed-in user's own.
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: LIN_PHONE });

/** Starts a group buy in which only the payment of its first member is missing. */
function createUnpaidGroup({ server }: Sandbox) {
  const group = server.getState(GroupBuys).start(server.users.findByPhone(LIN_PHONE)!, HOTPOT_PRODUCT_ID, 0)!;
  // The first member is the user who started the group. Without an address, 去支付 leads to a hint
  // instead of the payment methods, as the test of a lost creation shows.
  group.members[0]!.receiver = { receiver_name: '林晓雨', receiver_phone: LIN_PHONE, receiver_address: '云栖路 8 号' };
  return group;
}

/**
 * Playwright ignores `exact` for regular expressions, so a pattern needs its own anchors, such as
 * the `^` in `/^立即发起/`.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const alert = (page: Page, name: string) => page.getByRole('alert', { name });
const pressPay = (page: Page) => button(page, '去支付').click();
const chooseOption = (page: Page, method: string) =>
  alert(page, '支付方式').getByRole('button', { name: method }).click();
/**
 * The simulated payment app runs in an iframe, which locators of the page itself don't search.
 * This locator also waits until the frame and its button appear.
 */
const pressInWechat = (page: Page, name: string) =>
  page.frameLocator('iframe[title="微信"]').getByRole('button', { name }).click();
const pressInAlipay = (page: Page, name: string) =>
  page.frameLocator('iframe[title="支付宝"]').getByRole('button', { name }).click();

/** Expects a single success message. Afterwards, the page must invite friends instead of asking for money. */
async function expectPaid(page: Page): Promise<void> {
  await alert(page, '支付成功').getByRole('button', { name: '好的' }).click();
  await expect(button(page, '分享拼单')).toBeVisible();
  // The first message is closed by now, so an alert found here would be a second success message
  // or an error.
  await expect(page.getByRole('alert')).toHaveCount(0);
}

test('starts a group buy when the user has paid with Alipay', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: createUnpaidGroup(sandbox).id });
  await expect(page.getByText('先支付，再分享。')).toBeVisible();
  // The double click must lead to a single choice of methods and a single payment. `expectPaid`
  // would notice a second message.
  await button(page, '去支付').dblclick();
  await chooseOption(page, '支付宝');
  await pressInAlipay(page, '确认付款');
  await expectPaid(page);
  await expect(page.getByText('邀请好友参团（需登录）。')).toBeVisible();
});

test('opens no payment dialog if the user leaves a group buy right after pressing the pay button', async ({
  page,
  sandbox,
}) => {
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: createUnpaidGroup(sandbox).id });
  // The page already sends this request when it opens. Its answer has to be in before requests are
  // held, so that the held one is the request caused by the pay button.
  await page.waitForResponse('**/pay/confirm');
  const releaseRequest = await holdRequests(page, '**/pay/confirm');
  await pressPay(page);
  await button(page, '返回').click();
  // After a press on the payment button, the app first checks the earlier payment, then reloads the group. Wait until
  // it has done both.
  const ended = page.waitForRequest(/talent-group-buy-orders\/(?!.*confirm)/);
  releaseRequest();
  await ended;
  await expect(alert(page, '支付方式')).toHaveCount(0);
});

test('shows a single success message after the user has paid for a group buy in WeChat', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: createUnpaidGroup(sandbox).id });
  await pressPay(page);
  await chooseOption(page, '微信支付');
  await pressInWechat(page, '立即支付');
  await expectPaid(page);
});

// With 3000 ms, the confirmation arrives while the button still shows 处理中…. With 6000 ms, it
// arrives after the button is enabled again, so the app has to keep checking beyond that point.
for (const [when, delayMs] of [
  ['seconds after the user returns', 3000],
  ['after the pay button is enabled again', 6000],
] as const)
  test(`starts a group buy even if its WeChat payment is confirmed ${when}`, async ({ page, sandbox }) => {
    sandbox.server.getState(GroupBuys).paymentDelayMs = delayMs;
    await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: createUnpaidGroup(sandbox).id });
    await pressPay(page);
    await chooseOption(page, '微信支付');
    await pressInWechat(page, '支付后直接切回 Lumora');
    await expect(button(page, '处理中…')).toBeVisible();
    await expectPaid(page);
    await expect(page.getByText(/^已支付/)).toBeVisible();
  });

test('after a restart, reports that the payment for a group buy has succeeded', async ({ page, sandbox }) => {
  const { id } = createUnpaidGroup(sandbox);
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: id });
  await pressPay(page);
  await chooseOption(page, '微信支付');
  // The server must have answered the request for a WeChat payment before the group is marked as
  // paid. Otherwise the group would be paid before this payment had begun.
  const paid = page.waitForResponse(/wechat\/mini-program\/group-buys/);
  await page.frameLocator('iframe[title="微信"]').getByRole('button', { name: '立即支付' }).waitFor();
  await paid;
  // The payment succeeds on the server while the WeChat frame is still waiting, so the frame
  // reports nothing to the app. After the reload, the app has to learn of the success from the
  // server.
  sandbox.server.getState(GroupBuys).pay(sandbox.server.getState(GroupBuys).find(id)!);
  await page.reload();
  await button(page, '打开').click();
  await expectPaid(page);
});

test('asks before a second payment while the first one for a group buy is pending', async ({ page, sandbox }) => {
  const groupBuys = sandbox.server.getState(GroupBuys);
  const group = createUnpaidGroup(sandbox);
  // An hour is far longer than the test runs, so the payment stays pending until the test itself
  // marks it as paid.
  groupBuys.paymentDelayMs = 3_600_000;
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: group.id });
  await pressPay(page);
  await chooseOption(page, '微信支付');
  await pressInWechat(page, '支付后直接切回 Lumora');

  // The button shows 处理中… while the app checks the first payment, so this click waits until 去支付 is
  // back.
  await pressPay(page);
  await alert(page, '上一笔支付尚未到账').getByRole('button', { name: '稍后查看' }).click();
  await expect(page.getByRole('alert')).toHaveCount(0);
  // Stands in for the confirmation that is still an hour away: sets the time of payment, then lets
  // the server work out the new status of the group.
  group.members[0]!.paidAt = Date.now();
  groupBuys.updateStatus(group);
  // A press on 取消拼团 (cancel the group) makes the app check the payment first. Press only if the app hasn't found the
  // payment by itself. Playwright's own click would wait until the success message is gone, and then really cancel.
  await page.getByText('取消拼团').evaluate((link: HTMLElement) => {
    // The check and the click run in one synchronous step inside the page, so the success message
    // can't appear between them.
    if (!document.body.innerText.includes('支付成功')) link.click();
  });
  await expectPaid(page);
  // The press on 取消拼团 must not have cancelled the group: it has moved on from `pending_payment` to
  // `ongoing`.
  expect(group.status).toBe('ongoing');
});

test('refuses a second payment for a group buy while it is unknown whether the first one succeeded', async ({
  page,
  sandbox,
}) => {
  const group = createUnpaidGroup(sandbox);
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: group.id });
  await page.route('**/pay/confirm', (route) => route.abort());
  await pressPay(page);
  await chooseOption(page, '微信支付');
  // Blocked this late because a press on 去支付 reloads the group before the methods appear. From
  // here on, both ways to learn the result fail.
  await page.route('**/talent-group-buy-orders/detail**', (route) => route.abort());
  await pressInWechat(page, '支付后直接切回 Lumora');
  await pressPay(page);
  // An unknown result is handled more strictly than a pending one. The alert for a pending payment
  // offers 继续支付, but here the user must not get to the payment methods.
  await alert(page, '确认中').getByRole('button', { name: '好的' }).click();
  await expect(alert(page, '支付方式')).toHaveCount(0);
  // `ignoreErrors` keeps handlers that are still running from failing the test. Once the requests
  // get through again, the app has to discover the payment without another press.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await expectPaid(page);
});

test('reports success instead of charging again for a group buy that was paid on another device', async ({
  page,
  sandbox,
}) => {
  const group = createUnpaidGroup(sandbox);
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: group.id });
  await pressPay(page);
  await chooseOption(page, '支付宝');
  await pressInAlipay(page, '取消支付');
  await expect(button(page, '处理中…')).toBeVisible();
  await pressPay(page);
  await alert(page, '上一笔支付尚未到账').getByRole('button', { name: '稍后查看' }).click();

  // The app must still remember the unfinished payment after a restart: the same alert is expected
  // before and after this reload.
  await page.reload();
  const asked = page.waitForResponse('**/pay/confirm');
  await button(page, '打开').click();
  await asked;
  await pressPay(page);
  await alert(page, '上一笔支付尚未到账').getByRole('button', { name: '继续支付' }).click();
  await expect(alert(page, '支付方式')).toBeVisible();
  // The group is paid while the methods are already on the screen. Choosing one must therefore
  // check once more and report success. The test presses nothing in the WeChat frame.
  sandbox.server.getState(GroupBuys).pay(group);
  await chooseOption(page, '微信支付');
  await expectPaid(page);
});

test('shows an error when the server refuses to cancel a group buy', async ({ page, sandbox }) => {
  const group = createUnpaidGroup(sandbox);
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: group.id });
  await page.route('**/talent-group-buy-orders/cancel', (route) => {
    // Added at the moment of the cancellation, so that the page and the requests before it are not
    // refused as well.
    sandbox.server.fakeReplies.add({ path: '/api/public/talent-group-buy-orders', status: 429 });
    return route.continue();
  });
  await page.getByText('取消拼团').click();
  await alert(page, '取消拼团').getByRole('button', { name: '确定' }).click();
  await expect(alert(page, '操作失败')).toBeVisible();
  expect(group.status).toBe('pending_payment');
});

test('reminds the user to pay after they have created a group buy', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '达人广场' }).click();
  await page.getByRole('tab', { name: '拼团', exact: true }).click();
  await page.getByPlaceholder('搜索商品标题或描述').first().fill('花束');
  // Waits until the search has narrowed the list to one product. A click before that could hit a
  // list that is still changing.
  await expect(button(page, /^立即发起/)).toHaveCount(1);
  await button(page, /^立即发起，一束花艺/).click();
  await expect(alert(page, '提示').getByText('拼单已创建，请尽快支付', { exact: true })).toBeVisible();
});

test('creates a group buy only once when the response is lost', async ({ page, sandbox }) => {
  const groupBuys = sandbox.server.getState(GroupBuys);
  // Keeps the number and not the list, which could grow together with the server's state and then
  // show no difference.
  const before = groupBuys.all.length;
  await page.goto('/');
  await page.getByRole('tab', { name: '达人广场' }).click();
  await page.getByRole('tab', { name: '拼团', exact: true }).click();
  // Type while the page is still sliding in. The next tab has the same search field, so take the first one.
  const search = page.getByPlaceholder('搜索商品标题或描述').first();
  await search.fill('奶茶');
  await expect(search).toBeInViewport({ ratio: 1 });
  await expect(button(page, /^立即发起/)).toHaveCount(1);
  // The lost response and the double click below could each cause a second group. The server must
  // end up with exactly one more than before.
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/api/public/talent-group-buy-orders', lost: true, times: 1 });
  await button(page, /^立即发起/).dblclick();
  await expect(page.getByText('先支付，再分享。')).toBeVisible();
  expect(groupBuys.all).toHaveLength(before + 1);

  // Unlike the groups from `createUnpaidGroup`, this one has no address yet, so the press leads to
  // a hint and the user has to choose an address first.
  await pressPay(page);
  await alert(page, '提示').getByRole('button', { name: '好的' }).click();
  await button(page, '收货地址').click();
  await button(page, /^使用该地址，/)
    .first()
    .click();
  await alert(page, '提示').getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('当前收货信息')).toBeVisible();
  await button(page, '返回').click();
  await expect(button(page, /^查看进度/)).toBeVisible();
  await expect(page.getByRole('tab', { name: '拼团', exact: true, selected: true })).toBeVisible();
});

test('shows 0 for campaign statistics that the server sends without a value', async ({ page }) => {
  // Both values are null, which the page must show as 0 and ¥0万 instead of leaving them empty or
  // failing to format them.
  const data = { talent_count: null, total_commission: null };
  await page.route(/\/talent-stats/, (route) => route.fulfill({ json: { success: true, data } }));
  await page.goto('/');
  await page.getByRole('tab', { name: '达人' }).click();
  await expect(page.getByText('0', { exact: true })).toBeVisible();
  await expect(page.getByText('¥0万')).toBeVisible();
});

test('scrolls down to the rules of the campaigns when the user turns the mouse wheel', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '达人广场' }).click();
  const entry = page.getByRole('button', { name: '加入达人' });
  // The wheel acts on whatever is under the mouse pointer, so the pointer has to be over the page
  // first.
  await entry.hover();
  await page.mouse.wheel(0, 3000);
  await expect(page.getByRole('heading', { name: '规则讲解' })).toBeInViewport();
  // Shows that the page has really scrolled. On a tall screen, the rules could be in view from the
  // start.
  await expect(entry).not.toBeInViewport();
});

test('switches between the campaign tabs when the user drags with the mouse', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '达人广场' }).click();
  await expect(page.getByText('累计发放佣金')).toBeVisible();
  for (const name of ['拼团', '限时砍']) {
    await page.mouse.move(300, 600);
    await page.mouse.down();
    // Drags 150 pixels to the left. With `steps: 4`, the page gets moves at x = 262.5, 225, 187.5
    // and 150, like a real drag, instead of a single jump.
    await page.mouse.move(150, 600, { steps: 4 });
    await page.mouse.up();
    await expect(page.getByRole('tab', { name, exact: true, selected: true })).toBeVisible();
    // When the search field is fully in view, the page has finished sliding, and the next drag can
    // start.
    await expect(page.getByRole('searchbox', { name: '搜索商品标题或描述' })).toBeInViewport({ ratio: 1 });
  }
});

test('counts a friend’s help with a bargain only once after a double tap', async ({ page, sandbox }) => {
  const { users } = sandbox.server;
  const bargains = sandbox.server.getState(Bargains);
  // Picks a bargain that somebody else has started, so that the signed-in user can help as a
  // friend.
  const bargain = bargains.all.find(({ starter }) => starter !== users.findByPhone(LIN_PHONE))!;
  bargain.helps[0]!.user.profile.avatar = '';
  await reloadAndOpenScreen(page, 'DrCutOneDetail', { shareUuid: bargain.shareUuid });
  await expect(page.getByText('1 人已助力')).toBeVisible();
  await expect(page.getByText('吴', { exact: true })).toBeVisible();
  await button(page, '一键助力').dblclick();
  await alert(page, '提示').getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('2 人已助力')).toBeVisible();
  // One help existed before. A double tap that counted twice would make three.
  expect(bargain.helps).toHaveLength(2);

  // The bargain ends on the server while the page still offers the button. The press must fail
  // with an alert, and the page must then show the bargain as closed.
  sandbox.server.triggerEvent('进行中的时间都到了');
  await button(page, '一键助力').click();
  await alert(page, '助力失败').getByRole('button', { name: '好的' }).click();
  await expect(button(page, '订单已关闭')).toBeDisabled();
});

test('loads the joined group buys when the user retries after a network error', async ({ page }) => {
  await page.route('**/talent-group-buy-orders/my-joined**', (route) => route.abort());
  await reloadAndOpenScreen(page, 'DrMyActivities', { initialGroupBuySubTab: 'joined' });
  await expect(button(page, '重试')).toBeVisible();
  // A failed request must not look like an empty list, because the user would then believe that
  // they had joined no group.
  await expect(page.getByText('暂无参团记录')).toHaveCount(0);
  // The route has to go before the retry, or the second request would be aborted as well.
  await page.unroute('**/talent-group-buy-orders/my-joined**');
  await button(page, '重试').click();
  await expect(page.getByText('查看拼团详情')).toBeVisible();
});

test('lets the user leave a joined group buy although the response is lost', async ({ page, sandbox }) => {
  const { users } = sandbox.server;
  const groupBuys = sandbox.server.getState(GroupBuys);
  const lin = users.findByPhone(LIN_PHONE)!;
  await reloadAndOpenScreen(page, 'DrMyActivities', { initialGroupBuySubTab: 'joined' });
  await page.getByText('查看拼团详情').click();
  await expect(page.getByText('请完成支付。')).toBeVisible();
  // The user has joined this group already, so the page must not offer to join.
  await expect(page.getByText('登录后底部参团。')).toHaveCount(0);
  await expect(button(page, '分享拼单')).toBeVisible();
  await expect(button(page, '选择地址并参团')).toHaveCount(0);
  await expect(page.getByText('收货信息')).toHaveCount(0);
  await button(page, '返回').click();

  // The reply to the request to leave gets lost once. The app still has to find out that it
  // worked, report 已退出 and empty the list.
  sandbox.server.fakeReplies.add({
    path: '/api/public/talent-group-buy-orders/participant/cancel',
    lost: true,
    times: 1,
  });
  await button(page, '退出参团').click();
  await alert(page, '退出参团').getByRole('button', { name: '确定' }).click();
  await alert(page, '提示').filter({ hasText: '已退出' }).getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('暂无参团记录')).toBeVisible();
  // `slice(1)` skips the member who started the group, so groups that the user started themselves
  // don't count. Among the joined ones, none may be left.
  expect(groupBuys.all.some(({ members }) => members.slice(1).some(({ user }) => user === lin))).toBe(false);
});

test('lists a group buy with an expired payment as cancelled', async ({ page, sandbox }) => {
  // The two states disagree: the order still waits for payment, but the payment has expired. The
  // payment decides, so the order belongs under 已取消 and not under 待支付.
  const order = { orderId: 41, title: '双人火锅', groupCount: 2, status: 'pending_payment', paymentStatus: 'expired' };
  const path = '/api/public/talent-group-buy-orders/my';
  sandbox.server.fakeReplies.add({ path, body: { success: true, data: { list: [order], total: 1 } } });
  await reloadAndOpenScreen(page, 'DrMyActivities');
  // Replaces the outer `chooseOption` within this test. It opens the filter by the text that it
  // currently shows, so the second call has to pass the status chosen by the first.
  const chooseOption = async (shown: string, status: string) => {
    await page.getByText(shown, { exact: true }).first().click();
    await button(page, status).click();
  };
  await chooseOption('全部状态', '待支付');
  await expect(page.getByText('没有符合条件的订单')).toBeVisible();
  await chooseOption('待支付', '已取消');
  await expect(page.getByText('双人火锅')).toBeVisible();
  await expect(page.getByText('待支付')).toHaveCount(0);
});

test('opens the calendar for the end date in the month of the start date', async ({ page }) => {
  await reloadAndOpenScreen(page, 'DrMyActivities');
  await button(page, '开始，不限').click();
  await button(page, '上个月').click();
  const day = page.getByRole('button', { name: /月15日$/ });
  // The label holds the full date, which depends on the day of the test run, so it is read from
  // the page. Every month has a 15th.
  const name = (await day.getAttribute('aria-label'))!;
  await day.click();
  await button(page, '结束，不限').click();
  // If the calendar opened at the current month, this day of the previous month would not be
  // there.
  await expect(button(page, name)).toBeVisible();
});

test('shows a group buy as closed when its payment was cancelled', async ({ page, sandbox }) => {
  // The group still counts as `ongoing`, but its payment was cancelled. The page must go by the
  // payment and no longer ask for more members.
  const data = { orderId: 41, shareUuid: 'share-41', groupCount: 3, status: 'ongoing', paymentStatus: 'cancelled' };
  sandbox.server.fakeReplies.add({ path: '/api/public/talent-group-buy-orders/detail', body: { success: true, data } });
  await reloadAndOpenScreen(page, 'DrGroupBuyDetail', { orderId: 41 });
  await expect(button(page, '订单已关闭')).toBeVisible();
  await expect(page.getByText(/还差|好友通过分享卡片/)).toHaveCount(0);
});

test('opens a completed group buy from its notification', async ({ page, sandbox }) => {
  const { users } = sandbox.server;
  const groupBuys = sandbox.server.getState(GroupBuys);
  const lin = users.findByPhone(LIN_PHONE)!;
  const group = groupBuys.all.find(({ members }) => members.slice(1).some(({ user }) => user === lin))!;
  const others = users.all().filter((user) => !group.members.some((member) => member.user === user));
  // Fills the group up to its required size: with a size of 3 and 2 members, one more user joins.
  // `others` leaves out the present members, so nobody joins twice.
  for (const user of others.slice(0, group.product.group_count - group.members.length)) groupBuys.join(group, user);
  // Runs after the others have joined, so that it also pays for the new members. The group is
  // complete when all have paid.
  for (const member of group.members) groupBuys.pay(group, member);
  const message = '系统繁忙，请稍后再试';
  const ownPart = '/api/public/talent-group-buy-orders/participant/me';
  // Replaces just the reply about the user's own part in the group, so the group itself still
  // loads and can be shown as complete.
  sandbox.server.fakeReplies.add({ path: ownPart, body: { success: false, message } });
  await reloadAndOpenScreen(page, 'DarenNotification');
  await page.getByRole('button', { name: /拼单成功/ }).click();
  await expect(page.getByText('已成团 · 待发货')).toBeVisible();
  // The user has paid. An error of the busy server must not change what the page shows.
  await button(page, '查看订单信息').click();
  await alert(page, '提示').filter({ hasText: message }).getByRole('button').click();
  // With the fake error gone, the same button has to work at the second press, without a reload of
  // the page.
  sandbox.server.fakeReplies.clear();
  await button(page, '查看订单信息').click();
  await expect(page.getByText('参团用户')).toBeVisible();
});
