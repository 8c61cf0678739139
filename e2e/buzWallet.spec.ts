/*
 * Browser tests drive the merchant's wallet, withdrawal and settlement card screens against a
 * sandbox server whose state the tests can read and change directly. They run signed in as one
 * merchant. A test prepares the server through fake replies, events or state objects, opens a
 * screen with `reloadAndOpenScreen`, acts as the user and checks the page, in some cases also the
 * server's state or its recorded requests. A fake reply has to be in place before the request that
 * it answers, so its position among the steps matters.
 */
import type { Page } from '@playwright/test';

import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import { ShopWithdrawAccounts } from '../sandbox/wallet/BankCards';
import { SettlementCards } from '../sandbox/wallet/SettlementCards';
import {
  AGREEMENT_ACCEPTED,
  expect,
  loseNextResponse,
  reloadAndOpenScreen,
  signInWithPassword,
  test,
} from './fixtures';

const CHEN_PHONE = '13800000002';

// Tests also use this phone number to look up the signed-in user on the server, so both must refer
// to the same account.
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: CHEN_PHONE });

/**
 * `exact` is needed because names match as substrings by default: 店铺提现 would also accept the
 * heading 店铺提现记录, which belongs to another page.
 */
const title = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('offers to show earlier withdrawals when a merchant has nothing to withdraw', async ({ page, sandbox }) => {
  const data = { merchant_id: 1, coupon_balance: '0.00' };
  sandbox.server.fakeReplies.add({ path: '/user/buz/merchant-account', body: { success: true, data } });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzWallet' });
  await page.getByRole('button', { name: '提现', exact: true }).click();
  const noBalanceAlert = page.getByRole('alert').filter({ hasText: '当前无可提现消费券' });
  await noBalanceAlert.getByRole('button', { name: '查看提现记录' }).click();
  await expect(title(page, '店铺提现记录')).toBeVisible();
});

test('opens the merchant’s withdrawal page even if the server sends no balance', async ({ page, sandbox }) => {
  // The balance is absent here, not zero. Treating it as zero would show the alert of the previous
  // test instead of the withdrawal page.
  const data = { merchant_id: 1 };
  sandbox.server.fakeReplies.add({ path: '/user/buz/merchant-account', body: { success: true, data } });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzWallet' });
  await page.getByRole('button', { name: '提现', exact: true }).click();
  await expect(title(page, '店铺提现')).toBeVisible();
});

test('links to the withdrawal accounts when a merchant has no bank card yet', async ({ page, sandbox }) => {
  const refusal = { success: false, message: '未绑定银行卡' };
  sandbox.server.fakeReplies.add({ path: '/user/withdraw/unified/bank-cards', body: refusal });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzUnifiedWithdraw', params: { role: 'merchant' } });
  await page.getByRole('link', { name: '去管理提现银行卡' }).click();
  await expect(title(page, '提现账户')).toBeVisible();
});

test('explains how a shop gets its first dividend rights', async ({ page, sandbox }) => {
  const refusal = { success: false, message: '未找到记录' };
  sandbox.server.fakeReplies.add({ path: '/user/buz/dividend-right/summary', body: refusal });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzWallet' });
  await expect(page.getByText('暂无分红权，线下订单完成后获得')).toBeVisible();
});

test('shows a balance of millions in full on the smallest phone', async ({ page, sandbox }) => {
  // Set before the screen opens, so that the wallet is laid out at this width from the start.
  await page.setViewportSize({ width: 320, height: 568 });
  const data = { merchant_id: 1, coupon_balance: '1632520.00' };
  sandbox.server.fakeReplies.add({ path: '/user/buz/merchant-account', body: { success: true, data } });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzWallet' });
  // `..` selects the parent of the text, the box that is measured below. The reply holds
  // 1632520.00, and the page must add the currency sign and the commas.
  const balance = page.getByText('¥1,632,520.00', { exact: true }).locator('..');
  await expect(balance).toBeVisible();
  // The difference is the number of pixels by which the content is too wide. Content of 340 pixels
  // in a box of 300 gives 40 and fails, while content that fits gives 0. A visibility check alone
  // would also pass for an amount that is cut off.
  expect(await balance.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBeLessThanOrEqual(0);
});

test('finds a withdrawal behind hundreds of newer dividends when the merchant filters by category', async ({
  page,
  sandbox,
}) => {
  sandbox.server.triggerEvent('分红到账');
  await reloadAndOpenScreen(page, 'Buz', { screen: 'WalletDetails' });
  await page.getByText('消费收款').first().click();
  await expect(page.getByText('线下买单·订单本金')).toBeVisible();
  await page.getByRole('button', { name: '老黔贵酸汤鱼馆' }).click();
  await expect(page.getByText('老黔贵酸汤鱼馆').last()).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: '返回', exact: true }).last().click();

  // The filter has to reach beyond the entries loaded so far. If it just searched those, a
  // withdrawal behind many newer entries would not be found, and the list would look empty.
  await page.getByRole('button', { name: '分类，提现' }).click();
  await expect(page.getByText('-¥2,900.00')).toBeVisible();
  await expect(page.getByText('暂无交易记录')).toHaveCount(0);
});

test('adds a withdrawal account only once when the response is lost', async ({ page, sandbox }) => {
  // Must be set up before the form is submitted. Without the response, the app has to find out in
  // another way that the account was saved, and must not add it again.
  await loseNextResponse(page, 'POST', '**/user/buz/withdraw-account/add');
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzWithdrawAccount' });
  await page.getByRole('button', { name: '添加提现账户' }).click();
  await page.getByLabel('银行卡号').fill('6222600012345671234');
  // Enter the branch code without waiting until the app has found the bank.
  await page.getByLabel('联行号（仅数字）').fill('310520115001');
  // The test never types a bank name, so this value must come from the lookup of the card number.
  await expect(page.getByLabel('开户银行', { exact: true })).toHaveValue('黔中银行');
  await page.getByLabel('支行名称').fill('黔中银行贵阳支行');
  await page.getByRole('button', { name: '提交' }).click();
  await page.getByRole('alert', { name: '添加成功' }).getByRole('button').click();

  await expect(page.getByRole('button', { name: '删除，黔中银行' })).toBeVisible();
  const chen = sandbox.server.users.findByPhone(CHEN_PHONE)!;
  // The merchant starts with two accounts, 农业银行 and 建设银行, so one new account makes three. A
  // repeated request that was saved as well would make four.
  expect(sandbox.server.getState(ShopWithdrawAccounts).findByUser(chen)).toHaveLength(3);
  await page.getByRole('button', { name: '删除，农业银行' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('button', { name: '删除，农业银行' })).toHaveCount(0);
  // The default account has no 设为默认 button. After the deletion, 建设银行 must have become the default,
  // while the account added last can still be made the default.
  await expect(page.getByRole('button', { name: '设为默认，建设银行' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: '设为默认，黔中银行' })).toBeVisible();
});

test('refuses a withdrawal to a bank account that was deleted on another device', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzUnifiedWithdraw', params: { role: 'merchant', stack: 'buz' } });
  await page.getByLabel('提现金额').fill('100');
  await page.getByRole('button', { name: '提交申请' }).click();
  await expect(page.getByText('提现到农业银行 尾号 3307')).toBeVisible();
  const chen = sandbox.server.users.findByPhone(CHEN_PHONE)!;
  const accounts = sandbox.server.getState(ShopWithdrawAccounts);
  // The first account is the one that the open page has selected, 农业银行. It is removed after the
  // password dialog has named it, so the page learns of the deletion from the server's refusal.
  accounts.remove(chen, accounts.findByUser(chen)[0]!);
  await page.getByRole('textbox', { name: '支付密码' }).fill('123456');
  await expect(page.getByText('银行卡不存在，请重新选择')).toBeVisible();
  await page.getByRole('button', { name: '关闭' }).last().click();
  // The page must drop the deleted account and select the remaining one by itself. Otherwise the
  // next attempt would be refused for the same reason.
  await expect(page.getByRole('radio')).toHaveCount(1);
  await expect(page.getByRole('radio', { name: /建设银行/ })).toBeChecked();
});

test.describe('the settlement card', () => {
  test('looks up the bank again when the merchant changes the number of a settlement card', async ({
    page,
    sandbox,
  }) => {
    const { server } = sandbox;
    // The event affects card changes made after it, so it has to come before the save that leads
    // to the refusal below.
    server.triggerEvent('之后变更的结算卡，连连：不受理');
    await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzSettlementAccount' });
    await page.getByRole('button', { name: '变更结算银行卡' }).click();
    await page.getByRole('button', { name: '获取验证码' }).click();
    await page.getByRole('alert').getByRole('button').click();
    await page
      .getByLabel('短信验证码')
      .fill(server.getState(VerificationCodes).getLastCode(CHEN_PHONE, 'settlement_card')!);

    const number = page.getByLabel('新银行卡号');
    await number.fill('6228480012345671234');
    // This label tells whether a lookup has finished: it disappears when the number or the
    // settlement method changes and returns with the result.
    const bankCode = page.getByText('总行编码 bank_code：');
    await expect(bankCode).toBeVisible();
    // Change the last digit, then the settlement method. Each time, the user must see the newly found bank before they
    // can save.
    const save = page.getByRole('button', { name: '保存' });
    // The number ends in 4, so it is the same again after these two steps. The app must still
    // discard the old result and look up the bank anew.
    await number.press('Backspace');
    await number.pressSequentially('4');
    await expect(bankCode).toHaveCount(0);
    await expect(save).toBeDisabled();
    await expect(bankCode).toBeVisible();
    await page.getByRole('radio', { name: '对公账户' }).click();
    await expect(save).toBeDisabled();
    await expect(bankCode).toBeVisible();
    await page.getByRole('radio', { name: '法人私卡' }).click();
    await expect(bankCode).toBeVisible();
    // The app can't find the bank of this card number.
    await number.fill('6299990012345678888');
    // Playwright's click waits until the button is enabled, so it also waits for the lookup to
    // end. A number without a known bank must still be possible to submit.
    await page.getByRole('button', { name: '保存' }).click();
    const refusalAlert = page.getByRole('alert').filter({ hasText: '连连侧未受理' });
    await expect(refusalAlert).not.toContainText('已保存');
    // `findLast` picks the newest PUT. It must carry the number without the spaces shown in the
    // field, and no bank code, because a code left over from the previous number would belong to a
    // different card.
    const sent = server.requests.findLast(({ method }) => method === 'PUT')!.body;
    expect(sent).toMatchObject({ account_number: '6299990012345678888' });
    expect(sent).not.toHaveProperty('settlement_bank_code');
    await refusalAlert.getByRole('button').click();
    await expect(number).toHaveValue('6299 9900 1234 5678 888');
  });

  test('asks before a second change of the settlement card if the first one got no response', async ({
    page,
    sandbox,
  }) => {
    // Triples the time limit of this test, which may spend up to 20 seconds on a single wait.
    test.slow();
    const { server } = sandbox;
    const path = '/user/buz/settlement-account';
    const number = page.getByLabel('新银行卡号');
    const save = page.getByRole('button', { name: '保存' });
    const getCardNumber = () => server.getState(SettlementCards).get(server.users.findByPhone(CHEN_PHONE)!).number;
    // Creates the code on the server directly instead of pressing 获取验证码, then types the latest
    // one. Both submissions get a code of their own this way.
    const fillCode = () => {
      server.getState(VerificationCodes).send(CHEN_PHONE, 'settlement_card');
      return page
        .getByLabel('短信验证码')
        .fill(server.getState(VerificationCodes).getLastCode(CHEN_PHONE, 'settlement_card')!);
    };
    await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzSettlementAccount' });
    await page.getByRole('button', { name: '变更结算银行卡' }).click();
    await number.fill('6228480012345671234');
    await fillCode();
    // The server saves the new card, but then the connection fails. Reading the saved card fails, too.
    await page.route(`**${path}`, async (route) => {
      if (route.request().method() !== 'PUT') return route.fallback();
      // The order matters. `route.fetch` lets the server save the card first. The fake 504 has no
      // method, so if it were added earlier, it could answer the PUT itself. The abort then hides
      // the result from the page.
      await route.fetch();
      server.fakeReplies.add({ path, status: 504 });
      await route.abort();
    });
    await save.click();
    await expect(page.getByText('暂未收到结果，可能已经提交成功')).toBeVisible({ timeout: 20_000 });
    await page.getByRole('alert').getByRole('button').click();

    // Both obstacles have to go before the second attempt. The route would abort the next PUT as
    // well, and the 504 would keep the app from reading the card that the server has saved.
    await page.unroute(`**${path}`);
    server.fakeReplies.clear();
    // This number differs from the first one by two swapped digits in the middle. Both would be
    // masked as 6228 **** **** 1234, which is why the test compares the full numbers in the
    // server's state.
    await number.fill('6228480012354671234');
    await fillCode();
    await save.click();
    const earlierAlert = page.getByRole('alert', { name: '上一次提交的内容已经成功' });
    await expect(earlierAlert).toBeVisible();
    // While the alert is open, the server must still hold the first new card. The second one may
    // replace it after 继续提交 has been pressed.
    expect(getCardNumber()).toBe('6228480012345671234');
    await earlierAlert.getByRole('button', { name: '继续提交' }).click();
    await expect(page.getByText('已保存')).toBeVisible();
    expect(getCardNumber()).toBe('6228480012354671234');
  });

  test('shows the new settlement card even if the merchant closed the form before it was saved', async ({
    page,
    sandbox,
  }) => {
    const { server } = sandbox;
    await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzSettlementAccount' });
    await page.getByRole('button', { name: '变更结算银行卡' }).click();
    await page.getByLabel('新银行卡号').fill('6228480012345671234');
    server.getState(VerificationCodes).send(CHEN_PHONE, 'settlement_card');
    await page
      .getByLabel('短信验证码')
      .fill(server.getState(VerificationCodes).getLastCode(CHEN_PHONE, 'settlement_card')!);
    let sendResponse = () => {};
    const after = new Promise<void>((resolve) => (sendResponse = resolve));
    // `after` holds back the reply until `sendResponse` is called. Because of `method`, the reload
    // of the account on the same path is not held back.
    server.fakeReplies.add({ method: 'PUT', path: '/user/buz/settlement-account', after, times: 1 });
    await page.getByRole('button', { name: '保存' }).click();
    // Starts waiting before the click, because a quick response could otherwise be missed. The PUT
    // is still unanswered, so the response seen here belongs to the reload.
    const reloaded = page.waitForResponse('**/user/buz/settlement-account');
    await page.getByRole('button', { name: '关闭' }).last().click();
    await reloaded;
    sendResponse();
    await page.getByRole('alert').getByRole('button').click();
    await expect(page.getByText('6228 **** **** 1234')).toBeVisible();
  });

  test('keeps the typed number of a settlement card when the user has to sign in again', async ({ page, sandbox }) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzSettlementAccount' });
    await page.getByRole('button', { name: '变更结算银行卡' }).click();
    await page.getByLabel('新银行卡号').fill('6228480012345671234');
    // A single 401 makes the app ask for a new sign-in. Because of `times: 1`, later requests for
    // a code are not affected.
    sandbox.server.fakeReplies.add({ path: '/user/buz/settlement-account/send-sms', status: 401, times: 1 });
    await page.getByRole('button', { name: '获取验证码' }).click();
    await signInWithPassword(page, sandbox, CHEN_PHONE);
    await expect(page.getByLabel('新银行卡号')).toHaveValue('6228 4800 1234 5671 234');
    await expect(page.getByText('总行编码 bank_code：')).toBeVisible();
  });

  test('keeps the full card number hidden if the merchant cancels while the password is checked', async ({
    page,
    sandbox,
  }) => {
    const reveal = '/user/buz/settlement-account/reveal';
    const fullNumber = page.getByText('6228 4800 7654 1236 021');
    const password = page.getByRole('textbox', { name: '支付密码' });
    await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzSettlementAccount' });
    // The delay leaves time to close the dialog before the answer arrives. It applies once, so the
    // later rounds of this test run without it.
    sandbox.server.fakeReplies.add({ path: reveal, delayMs: 800, times: 1 });
    await page.getByRole('button', { name: '查看完整卡号' }).click();
    // No button is pressed after the password: filling it in sends the request. The wait therefore
    // has to start before that.
    const answered = page.waitForResponse(`**${reveal}`);
    await password.fill('123456');
    await page.getByRole('button', { name: '关闭' }).last().click();
    // Without this wait, the two checks below could pass before the late answer arrives, and would
    // not show that the app ignores it.
    await answered;
    await expect(password).toHaveCount(0);
    await expect(fullNumber).toHaveCount(0);

    await page.getByRole('button', { name: '查看完整卡号' }).click();
    await password.fill('123456');
    await expect(fullNumber).toBeVisible();
    await page.getByRole('button', { name: '隐藏' }).click();
    await expect(fullNumber).toHaveCount(0);

    // The app reloads the account while the full card number is visible. The card is still the same, so the full number
    // must stay visible.
    await page.getByRole('button', { name: '查看完整卡号' }).click();
    await password.fill('123456');
    await expect(fullNumber).toBeVisible();
    const reloaded = page.waitForResponse('**/user/buz/settlement-account');
    // `setFixedTime` stops the clock, and with it the animation that opens a bottom sheet. Turn animations off.
    await page.emulateMedia({ reducedMotion: 'reduce' });
    // Puts the page's clock one hour ahead (3,600,000 ms). Together with the visibility event,
    // this looks like a return to the app after a long break, which makes it reload the account.
    await page.clock.setFixedTime(Date.now() + 3_600_000);
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    // The response is available before its body has arrived completely, so `finished` waits for
    // the rest.
    await (await reloaded).finished();
    // Wait until the app has processed the response.
    await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve)));
    await expect(fullNumber).toBeVisible();
    // Unlike the reload, opening the form for a new card has to hide the full number, even if the
    // form is closed without a change.
    await page.getByRole('button', { name: '变更结算银行卡' }).click();
    await page.getByRole('button', { name: '关闭' }).last().click();
    await expect(fullNumber).toHaveCount(0);
  });
});

// Each entry becomes a test with its screen, the path that its list is loaded from and its text
// for an empty result. Two screens share a path but show different texts.
for (const [screen, path, emptyText] of [
  ['ShopOfflineOrders', '/user/buz/offline-orders', '未找到包含该关键字的订单'],
  ['WalletDetails', '/user/buz/wallet-transactions', '未找到包含该订单号的记录'],
  ['AggregatePayOrders', '/user/buz/offline-orders', '暂无订单记录'],
] as const) {
  test(`loads new results when the merchant repeats a search in ${screen}`, async ({ page, sandbox }) => {
    const newest = page.getByText(/LM20\d/).first();
    // Count requests for the first page only: the list may load more pages whenever its end is near.
    const countFirstPageRequests = () =>
      sandbox.server.requests.filter((each) => each.path === path && each.query.page === '1').length;
    await reloadAndOpenScreen(page, 'Buz', { screen });
    await expect(newest).toBeVisible();
    // Counted once the first entries are visible, so that the request that loaded them is already
    // included.
    const countBefore = countFirstPageRequests();
    await page.getByRole('searchbox').fill('LM');
    // Clearing text that was never searched for must not reload the list.
    await page.getByRole('button', { name: '清空', exact: true }).click();
    await page.getByRole('searchbox').fill('LM20');
    sandbox.server.fakeReplies.add({ path, body: { success: true, data: { list: [], total: 0 } } });
    const search = page.getByRole('button', { name: '搜索', exact: true });
    await search.click();
    await expect(page.getByText(emptyText)).toBeVisible();
    // One more request, from the search itself. Typing LM, clearing it and typing LM20 must not
    // have loaded the first page again.
    expect(countFirstPageRequests()).toBe(countBefore + 1);
    sandbox.server.fakeReplies.clear();
    // The search text has not changed since the last search. A list that reloads just when its
    // text changes would stay empty here.
    await search.click();
    await expect(newest).toBeVisible();
  });
}
