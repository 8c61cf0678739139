/*
 * Drives the wallet screens in a browser against a sandbox server, from withdrawing coupons to
 * paying with them, browsing their ledger and adding a bank card. The tests act through `page`
 * like a user, while most also reach into `sandbox` to prepare faults or to count what the server
 * really stored. That second view matters because a screen can report success although a request
 * was made twice or not at all. Order is critical throughout: a delay, a blocked route or a wait
 * must be set up before the action whose request it concerns.
 */
import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import type { Sandbox } from '../sandbox/startSandbox';
import { CouponLedger } from '../sandbox/wallet/CouponLedger';
import { Withdrawals } from '../sandbox/wallet/Withdrawals';
import { testShops } from '../tests/testShops';
import { AGREEMENT_ACCEPTED, expect, holdRequests, reloadAndOpenScreen, test } from './fixtures';
import { closeAlert } from './payment';

/**
 * Signs the user in and also finds their records on the server, so both must keep using the same
 * number.
 */
const LIN_PHONE = '13800000001';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: LIN_PHONE });

/**
 * The match is exact because the title 消费券提现 is also the beginning of 消费券提现记录, the title of
 * another screen.
 */
const title = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test.describe('withdrawing coupons', () => {
  // Serves both as the path of a fake reply and, with `**` in front, as a URL pattern for the
  // browser's requests.
  const APPLY = '/user/withdraw/unified/apply';
  const amountField = (page: Page) => page.getByLabel('提现金额');
  const submit = (page: Page) => page.getByRole('button', { name: '提交申请' });
  // Filling the field is enough: the tests press no button afterwards, since the app goes on as
  // soon as the password is complete.
  const typePassword = (page: Page, password = '123456') =>
    page.getByRole('textbox', { name: '支付密码' }).fill(password);

  /**
   * The server processes the withdrawal, but the app gets no response. `route.abort` is needed here: if the server
   * broke the connection, the browser would repeat the request.
   */
  const loseResponse = (page: Page, then: () => Promise<unknown> = async () => {}) =>
    page.route(
      `**${APPLY}`,
      async (route) => {
        // Sends the real request and waits for the answer, so the withdrawal exists on the server
        // before the app sees a failure.
        await route.fetch();
        // Runs before the app learns of the failure, so a test can block the list of withdrawals
        // before the app tries to look there for the outcome.
        await then();
        await route.abort();
      },
      { times: 1 },
    );

  // Only the amount tells one user's withdrawals apart, so a test that makes several needs a
  // different amount for each, such as 10, 30 and 55.
  const findWithdrawals = ({ server }: Sandbox, amount: number) =>
    server.getState(Withdrawals).all.filter((each) => each.user.profile.phone === LIN_PHONE && each.amount === amount);

  test('makes a withdrawal only once when the response is lost', async ({ page, sandbox }) => {
    await loseResponse(page);
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    // The misplaced comma must be ignored: `1,00.10` has to reach the server as 100.1, the amount
    // counted below.
    await amountField(page).fill('1,00.10');
    // The double press is a second way to cause a duplicate, besides a repeated request after the
    // lost response.
    await submit(page).dblclick();
    await typePassword(page);
    const success = page.getByRole('alert', { name: '已提交' });
    await expect(success.getByText('请等待后台审核打款')).toBeVisible();
    expect(findWithdrawals(sandbox, 100.1)).toHaveLength(1);

    await success.getByRole('button', { name: '确定' }).click();
    await expect(title(page, '消费券提现')).toBeHidden();
  });

  test('reports the result of a withdrawal after the user has opened another page', async ({ page, sandbox }) => {
    // The reply is only delayed, not replaced, so the server still makes the withdrawal. Four
    // seconds leave time to close the prompt and open the records.
    sandbox.server.fakeReplies.add({ path: APPLY, delayMs: 4000, times: 1 });
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    await amountField(page).fill('20');
    await submit(page).click();
    // Start waiting before the password is typed, because typing sends the request and a later
    // wait could miss it.
    const sent = page.waitForRequest(`**${APPLY}`);
    await typePassword(page);
    // The prompt may be closed only once the request is on its way. Closing it earlier cancels the
    // withdrawal, as another test here shows.
    await sent;
    await page.getByRole('button', { name: '关闭' }).last().click();
    await expect(page.getByRole('button', { name: '提交中...' })).toBeDisabled();
    await page.getByRole('button', { name: '查看提现记录' }).click();

    await page.getByRole('alert', { name: '提现申请已提交' }).getByRole('button', { name: '确定' }).click();
    await expect(title(page, '消费券提现记录')).toBeVisible();
    expect(findWithdrawals(sandbox, 20)).toHaveLength(1);
  });

  test('asks before a second withdrawal of the same amount if the first one got no response', async ({
    page,
    sandbox,
  }) => {
    // Triples the time limit, since waiting for the unknown outcome alone may take up to 20
    // seconds.
    test.slow();
    const records = '**/user/withdraw/unified/records**';
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    await amountField(page).fill('30');
    await submit(page).click();
    // The server accepts the withdrawal, but then the connection fails. The list of withdrawals can't be loaded either.
    await loseResponse(page, () => page.route(records, (record) => record.abort()));
    await typePassword(page);
    const unknownOutcomeAlert = page.getByRole('alert', { name: '提示' });
    await expect(unknownOutcomeAlert.getByText('暂未收到结果，可能已经提交成功')).toBeVisible({ timeout: 20_000 });
    await unknownOutcomeAlert.getByRole('button', { name: '知道了' }).click();

    // From here on the app can load the list again and discover that the first withdrawal of 30
    // succeeded.
    await page.unroute(records);
    // A different card doesn't make it a different withdrawal: the app must still ask, and name
    // the card of the first one (6021), not the one chosen now (8837).
    await page.getByRole('radio', { name: '建设银行 尾号 8837' }).click();
    await submit(page).click();
    await typePassword(page);
    const earlierAlert = page.getByRole('alert', { name: '上一次提交的内容已经成功' });
    await expect(earlierAlert).toContainText('¥30.00 到农业银行 尾号 6021');
    await earlierAlert.getByRole('button', { name: '暂不提交' }).click();
    await expect(page.getByRole('textbox', { name: '支付密码' })).toBeHidden();
    expect(findWithdrawals(sandbox, 30)).toHaveLength(1);
  });

  test('asks before a withdrawal of another amount while the result of the last one is unknown', async ({
    page,
    sandbox,
  }) => {
    test.slow();
    const records = '**/user/withdraw/unified/records**';
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    // A first withdrawal must be possible even if the earlier ones can't be loaded.
    await page.route(records, (record) => record.abort());
    await amountField(page).fill('10');
    await submit(page).click();
    await typePassword(page);
    await page.getByRole('alert', { name: '提现申请已提交' }).getByRole('button', { name: '确定' }).click();
    // The block must end before the next withdrawal. `loseResponse` sets it up again once the
    // server has accepted the 30.
    await page.unroute(records);

    await page.getByRole('button', { name: '打开', exact: true }).click();
    await amountField(page).fill('30');
    await submit(page).click();
    await loseResponse(page, () => page.route(records, (record) => record.abort()));
    await typePassword(page);
    await page.getByRole('button', { name: '知道了' }).click({ timeout: 20_000 });
    // The list is still blocked, so the app can't know what became of the 30 and must say so, even
    // though the amount differs.
    await amountField(page).fill('55');
    await submit(page).click();
    await typePassword(page);
    await page.getByRole('alert', { name: '上一次提交还没有结果' }).getByRole('button', { name: '暂不提交' }).click();
    // With the list back, the same attempt leads to another alert: the outcome of the 30 is now
    // known.
    await page.unroute(records);
    await submit(page).click();
    await typePassword(page);
    const earlierAlert = page.getByRole('alert', { name: '上一次提交的内容已经成功' });
    await expect(earlierAlert).toContainText('¥30.00');
    await earlierAlert.getByRole('button', { name: '继续提交' }).click();
    await expect(page.getByRole('alert', { name: '提现申请已提交' })).toBeVisible();
    // The 55 was submitted twice but declined the first time, so it counts once. The 30 must not
    // have been sent again.
    expect([10, 30, 55].map((amount) => findWithdrawals(sandbox, amount).length)).toEqual([1, 1, 1]);
  });

  test('cancels a withdrawal if the user closes the password prompt right after typing the password', async ({
    page,
    sandbox,
  }) => {
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    // Added after the screen has opened, so that loading the screen can't use up the single
    // delayed reply. The delay keeps the withdrawal pending long enough to close the prompt.
    sandbox.server.fakeReplies.add({ path: '/user/withdraw/unified/records', delayMs: 1500, times: 1 });
    await amountField(page).fill('15');
    await submit(page).click();
    await typePassword(page);
    await page.getByRole('button', { name: '关闭' }).last().click();
    await closeAlert(page, '提现未提交');
    expect(findWithdrawals(sandbox, 15)).toEqual([]);
  });

  test('shows only the sign-in page when the session expires during a withdrawal', async ({ page, sandbox }) => {
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    await amountField(page).fill('10');
    await submit(page).click();
    await expect(page.getByRole('textbox', { name: '支付密码' })).toBeVisible();
    // Revoke the tokens only once the prompt is open, so that the session fails during the
    // withdrawal and not while the screen loads.
    sandbox.server.users.revokeAllTokens(sandbox.server.users.findByPhone(LIN_PHONE)!);
    await typePassword(page);
    await expect(page.getByPlaceholder('请输入手机号')).toBeVisible();
    // Checked after the sign-in page has appeared. Earlier, the check would pass at once, before a
    // message had a chance to show.
    await expect(page.getByText('登录已过期，请重新登录')).toHaveCount(0);
    await expect(page.getByRole('textbox', { name: '支付密码' })).toBeHidden();
  });

  test('refuses a withdrawal with a wrong payment password', async ({ page, sandbox }) => {
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    // An alert stops this amount before any password is asked for. The form must still accept 40
    // afterwards.
    await amountField(page).fill('300');
    await submit(page).click();
    await page.getByRole('alert').getByRole('button').click();
    await amountField(page).fill('40');
    await submit(page).click();
    await typePassword(page, '000000');
    await expect(page.getByText('支付密码错误')).toBeVisible();
    // The user can retype the password without tapping the field again.
    await expect(page.getByRole('textbox', { name: '支付密码' })).toBeFocused();
    expect(findWithdrawals(sandbox, 40)).toHaveLength(0);
  });
});

test('shows the same amount for a payment in the wallet, the ledger and the order', async ({ page, sandbox }) => {
  const { users } = sandbox.server;
  const counterOrders = sandbox.server.getState(CounterOrders);
  const couponLedger = sandbox.server.getState(CouponLedger);
  const customer = users.findByPhone(LIN_PHONE)!;
  // Amounts with cents that binary fractions can't hold exactly, so careless arithmetic could show
  // up as a wrong cent.
  const paid = {
    customer,
    shop: testShops.takesCoupons,
    amount: 40.1,
    coupons: 20.07,
    method: 'combined' as const,
  };
  counterOrders.pay(counterOrders.create(paid, 'one payment'));
  // Adds up either income (1) or expenses (-1) in whole cents. Each entry is rounded before it is
  // added, so errors can't build up over hundreds of entries. An entry of -20.07 adds -2007 to
  // `total(-1)` and 0 to `total(1)`.
  const total = (sign: 1 | -1) =>
    couponLedger
      .entriesOf(customer)
      .reduce((sum, { amount }) => sum + (amount * sign > 0 ? Math.round(amount * 100) : 0), 0);

  await reloadAndOpenScreen(page, 'Wallet');
  // The wallet shows the balance without cents, the ledger in full as 248.43.
  await expect(page.getByText('248', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: '消费券', exact: true }).click();
  await expect(page.getByText('248.43', { exact: true }).first()).toBeVisible();
  // The totals include hundreds of entries on several pages.
  await expect(page.getByText(`+¥${(total(1) / 100).toFixed(2)}`, { exact: true })).toBeVisible();
  // `total(-1)` is negative, so it is negated here. The minus sign comes from the text in front.
  await expect(page.getByText(`-¥${(-total(-1) / 100).toFixed(2)}`, { exact: true })).toBeVisible();

  await page.getByText('-¥20.07', { exact: true }).click();
  await expect(title(page, '记录详情')).toBeVisible();
  await expect(page.getByText(paid.shop.row.name, { exact: true }).last()).toBeVisible();

  // The spaces around the order number are deliberate: the app must find the order in spite of
  // them.
  await reloadAndOpenScreen(page, 'Orders', { openOfflineOrderNo: ` ${counterOrders.newOrders[0]!.orderNo} ` });
  await expect(title(page, '线下订单详情')).toBeVisible();
  // The order shows the whole price of 40.10, while the ledger entry above covers only the 20.07
  // paid in coupons.
  await expect(page.getByText('¥40.10', { exact: true }).last()).toBeVisible();
  await page.getByRole('button', { name: '返回', exact: true }).click();
  await expect(title(page, '我的订单')).toBeVisible();
});

test('hides income when the user filters the coupon ledger by expenses', async ({ page, sandbox }) => {
  const record = { amount: 8, time: '2026-12-01 12:00:00' };
  const list = [
    { ...record, id: 1, type: 'income', description: '消费返券' },
    { ...record, id: 2, type: 'expense', description: '到店抵扣' },
  ];
  // The fake reply holds both records whatever filter the app asks for, so the income disappears
  // only if the app filters the list itself.
  sandbox.server.fakeReplies.add({ path: '/user/coupon-ledger', body: { success: true, data: { list, total: 2 } } });
  await reloadAndOpenScreen(page, 'Coupon');
  await expect(page.getByText('消费返券')).toBeVisible();
  await page.getByRole('tab', { name: '支出' }).click();
  await expect(page.getByText('消费返券')).toBeHidden();
  await expect(page.getByText('到店抵扣')).toBeVisible();
});

test('keeps the filters of the coupon ledger in place when the user presses one', async ({ page }) => {
  await reloadAndOpenScreen(page, 'Coupon');
  const filter = page.getByRole('tab', { name: '收入' });
  // The position is relative to the window, so scrolling down by 200 lowers it by 200. It is
  // rounded because the browser may report fractions of a pixel.
  const getTop = async () => Math.round((await filter.boundingBox())!.y);
  const income = page.getByText('收入合计');
  await expect(income).toBeVisible();
  const top = await getTop();
  // The wheel scrolls whatever lies under the mouse, so the pointer must be over the page's
  // content first.
  await filter.hover();
  await page.mouse.wheel(0, 200);
  await expect.poll(getTop).toBe(top - 200);

  // Holding the request freezes the moment between two lists, when missing content could make the
  // page jump.
  const releaseRequest = await holdRequests(page, '**/user/coupon-ledger*');
  await filter.click();
  // Proves that the filter has taken effect before the position is measured.
  await expect(page.getByText('支出合计')).toBeHidden();
  expect(await getTop()).toBe(top - 200);
  releaseRequest();
  await expect(page.getByText('分红到账').first()).toBeVisible();
  expect(await getTop()).toBe(top - 200);
});

test('lets a verified user add a bank card when they retry after a server error', async ({ page, sandbox }) => {
  sandbox.server.triggerEvent('林晓雨：已通过');
  sandbox.server.fakeReplies.add({ path: '/user/realname/status', body: { success: false, message: '系统繁忙' } });
  await reloadAndOpenScreen(page, 'BankCard');
  const add = page.getByRole('button', { name: '添加银行卡' }).first();
  await add.click();
  await expect(page.getByRole('alert')).toContainText('系统繁忙');
  await page.getByRole('alert').getByRole('button').click();
  // The fake error would otherwise answer the retry as well. The second press must ask the server
  // again instead of reusing the failure.
  sandbox.server.fakeReplies.clear();
  await add.click();
  await expect(title(page, '添加银行卡')).toBeVisible();
});

test('shows the right bank after the user has corrected the number of a new bank card', async ({ page, sandbox }) => {
  sandbox.server.triggerEvent('林晓雨：已通过');
  await reloadAndOpenScreen(page, 'BankCard');
  await page.getByRole('button', { name: '添加银行卡' }).click();
  const number = page.getByLabel('银行卡号');
  const bank = page.getByLabel('开户银行');
  // The app looks up the bank of the first number slowly. That bank must not appear for the second number.
  await number.fill('6212260012345671234');
  // The first lookup must be under way before the number changes, or there would be no late answer
  // to guard against.
  await page.waitForRequest('**/user/bankcard/bin**');
  // Paste a message from a chat. The app must find the card number in it.
  await number.press('ControlOrMeta+a');
  await page.keyboard.insertText('户名：林晓雨 卡号：6228480012345675934');
  // Correct digits in the middle of the number, before and after a space. The cursor must stay there.
  const keys = ['End', ...Array<string>(4).fill('ArrowLeft'), 'Backspace', '1', 'Delete', 'Delete', '2'];
  // Turns 5675 934 into 5671 234. From the end, four steps left reach the gap before 934. There
  // Backspace and 1 replace the 5. One of the two Deletes meets the space and removes no digit,
  // the other removes the 9, and 2 takes its place. A cursor that jumped to the end would give
  // another number.
  for (const key of keys) await number.press(key);
  await expect(number).toHaveValue('6228 4800 1234 5671 234');
  await expect(bank).toHaveValue('山城银行');

  await page.getByRole('button', { name: /^开户支行/ }).click();
  await page.getByRole('button', { name: /^省份/ }).click();
  await page.getByRole('button', { name: '贵州省' }).click();
  await page.getByRole('button', { name: /^城市/ }).click();
  await page.getByRole('button', { name: '贵阳市' }).click();
  await page.getByRole('button', { name: '查询支行' }).click();
  await page
    .getByRole('button', { name: /联行号/ })
    .nth(1)
    .click();
  // Checked again because the answer for the first number could have arrived during the search for
  // a branch.
  await expect(bank).toHaveValue('山城银行');
  await page.getByRole('button', { name: '提交', exact: true }).dblclick();
  await page.getByRole('alert', { name: '添加成功' }).getByRole('button', { name: '确定' }).click();

  await expect(title(page, '银行卡')).toBeVisible();
  await page.getByRole('button', { name: '显示，山城银行' }).click();
  await page.getByRole('textbox', { name: '支付密码' }).fill('123456');
  // Shows that the corrected number was saved, not the pasted one.
  await expect(page.getByText('6228 4800 1234 5671 234')).toBeVisible();
});
