/*
 * Browser tests drive the app's diamond and membership screens as one signed-in user, against a
 * sandbox server whose state they can read and change directly. A test usually notes or sets the
 * user's balance, opens a screen, breaks a response and taps like a hurried user. It then compares
 * what the page says with what the server has recorded. Faults have to be in place before the tap
 * that sends the request. The page alone can't prove that something happened once, so several
 * tests also count orders or ledger entries on the server.
 */
import type { Page } from '@playwright/test';

import { DiamondLedger } from '../sandbox/membership/DiamondLedger';
import { levels } from '../sandbox/membership/levels';
import type { Sandbox } from '../sandbox/startSandbox';
import { AGREEMENT_ACCEPTED, expect, loseNextResponse, reloadAndOpenScreen, signInAsOtherUser, test } from './fixtures';

const LIN_PHONE = '13800000001';
const COFFEE_ID = 'good-1';
const FLOWERS_ID = 'good-3';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: LIN_PHONE });

/**
 * For a string, exact requires the whole accessible name, so '立即兑换' doesn't match a longer label.
 * It has no effect on a regular expression.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const alert = (page: Page, name: string) => page.getByRole('alert', { name });

/**
 * Reads the orders from the server's state, so a duplicate is found even if the page shows a
 * single success. Only orders from the last 60 seconds count, which keeps older exchanges of the
 * same product out of the result.
 */
const getNewExchanges = ({ server }: Sandbox, good: string) =>
  server
    .getState(DiamondLedger)
    .exchangesOf(server.users.findByPhone(LIN_PHONE)!)
    .filter(({ order }) => order.product_uuid === good && Date.now() - Date.parse(order.created_at) < 60_000);

test.describe('exchanging diamonds', () => {
  // The alert and its button have the same name, so the button is looked up inside the alert.
  const confirm = (page: Page) => alert(page, '确认兑换').getByRole('button', { name: '确认兑换' });

  test('exchanges diamonds only once after a double tap', async ({ page, sandbox }) => {
    // Copies the number before the exchange lowers it. With a balance of 1,280, the success
    // message has to say 900, because the coffee costs 380.
    const before = sandbox.server.users.findByPhone(LIN_PHONE)!.account.diamond_balance;
    await reloadAndOpenScreen(page, 'DiamondExchange', { productUuid: COFFEE_ID });
    // Both steps are tapped twice, since either the button on the screen or the one in the alert
    // could start a second exchange.
    await button(page, '立即兑换').dblclick();
    await confirm(page).dblclick();
    const success = alert(page, '兑换成功');
    await expect(success.getByText(`剩余钻石：${(before - 380).toLocaleString('en')}`)).toBeVisible();
    await success.getByRole('button', { name: '确定' }).click();
    await expect(page.getByRole('heading', { name: '钻石兑换' })).toBeHidden();
    // A second tap that was handled late would leave another alert behind.
    await expect(page.getByRole('alert')).toHaveCount(0);
    expect(getNewExchanges(sandbox, COFFEE_ID)).toHaveLength(1);
  });

  test('reports a successful exchange of diamonds although the response is lost', async ({ page, sandbox }) => {
    // The pattern ends in "order", so it doesn't catch requests for the list under "orders".
    await loseNextResponse(page, 'POST', '**/user/member/order');
    await reloadAndOpenScreen(page, 'DiamondExchange', { productUuid: COFFEE_ID });
    await button(page, '立即兑换').click();
    await confirm(page).click();
    await expect(alert(page, '兑换成功')).toBeVisible();
    expect(getNewExchanges(sandbox, COFFEE_ID)).toHaveLength(1);
  });

  test('asks before a second exchange of diamonds if the first one got no response', async ({ page, sandbox }) => {
    // Triples the time limit of the test, because waiting for the first alert alone may take 20
    // seconds.
    test.slow();
    // The trailing asterisks also cover a query string after the path.
    const orders = '**/user/member/orders**';
    await reloadAndOpenScreen(page, 'DiamondExchange', { productUuid: COFFEE_ID });
    await button(page, '立即兑换').click();
    // The server creates the order, but then the connection fails. The order list can't be loaded either.
    await page.route(
      '**/user/member/order',
      async (route) => {
        // Waiting for the server's answer guarantees that the order exists before the page sees a
        // failure. The list has to be blocked before the abort, or the app could look up the order
        // at once and report a success. The route applies once, so the later submission gets
        // through.
        await route.fetch();
        await page.route(orders, (request) => request.abort());
        await route.abort();
      },
      { times: 1 },
    );
    await confirm(page).click();
    const unknownOutcomeAlert = alert(page, '提示');
    await expect(unknownOutcomeAlert.getByText('请先到「我的兑换记录」查看')).toBeVisible({ timeout: 20_000 });
    await unknownOutcomeAlert.getByRole('button', { name: '知道了' }).click();

    // The app now finds the earlier order, and asks whether the user wants another one.
    await page.unroute(orders);
    await button(page, '立即兑换').click();
    await confirm(page).click();
    const earlierAlert = alert(page, '上一次提交已经成功');
    await expect(earlierAlert).toBeVisible();
    // Confirming again has only led to the question so far. The second order is made by the next
    // tap.
    expect(getNewExchanges(sandbox, COFFEE_ID)).toHaveLength(1);
    await earlierAlert.getByRole('button', { name: '再提交一次' }).click();
    await expect(alert(page, '兑换成功')).toBeVisible();
    expect(getNewExchanges(sandbox, COFFEE_ID)).toHaveLength(2);
  });

  /**
   * Exchanges diamonds and closes the app before the response arrives. The remaining diamonds are too few for a second
   * exchange.
   */
  const exchangeAndCloseApp = async (page: Page, sandbox: Sandbox) => {
    // An exchange costs 380, so 20 diamonds remain.
    sandbox.server.users.findByPhone(LIN_PHONE)!.account.diamond_balance = 400;
    await reloadAndOpenScreen(page, 'DiamondExchange', { productUuid: COFFEE_ID });
    await button(page, '立即兑换').click();
    // Resolves when the server has answered. The route passes nothing on to the page, which is
    // therefore still waiting when it is reloaded.
    const isSent = new Promise<void>((resolve) => {
      void page.route('**/user/member/order', (route) => route.fetch().then(() => resolve()), { times: 1 });
    });
    await confirm(page).click();
    await isSent;
    // The server may list the order only a moment after it was made, so try again until the app finds it.
    await expect(async () => {
      await reloadAndOpenScreen(page, 'DiamondExchange', { productUuid: COFFEE_ID });
      // The short timeout ends a failed attempt early, so that the next one can reload the page
      // and look again.
      await expect(alert(page, '上一次提交已经成功')).toBeVisible({ timeout: 2000 });
    }).toPass();
  };

  test('after a restart, reports that an interrupted exchange of diamonds has succeeded', async ({ page, sandbox }) => {
    await exchangeAndCloseApp(page, sandbox);
    const earlierAlert = alert(page, '上一次提交已经成功');
    await expect(earlierAlert).toContainText('兑换"慢时光手冲咖啡券"，可到「我的兑换记录」查看。');
    await earlierAlert.getByRole('button', { name: '去查看' }).click();
    await expect(page.getByRole('heading', { name: '我的兑换记录' })).toBeVisible();
    // The reloads must only look up the order, not send it again.
    expect(getNewExchanges(sandbox, COFFEE_ID)).toHaveLength(1);
  });

  test('reports an exchange of diamonds only to the user who made it', async ({ page, sandbox }) => {
    await exchangeAndCloseApp(page, sandbox);
    const earlierAlert = alert(page, '上一次提交已经成功');
    // Leaves the alert unanswered, so that the report is still due when the first user returns.
    await reloadAndOpenScreen(page, 'Address');
    await signInAsOtherUser(page, sandbox, '13800000002');
    await reloadAndOpenScreen(page, 'DiamondExchange', { productUuid: COFFEE_ID });
    // Waits until the screen has loaded, as a hidden alert on an empty page would prove nothing.
    // Which label appears depends on whether this user can exchange the product.
    await expect(button(page, '立即兑换').or(button(page, '暂不可兑换'))).toBeVisible();
    await expect(earlierAlert).toBeHidden();
    await signInAsOtherUser(page, sandbox, LIN_PHONE);
    await button(page, '打开').click();
    await expect(earlierAlert).toBeVisible();
  });

  test('sends a product bought with diamonds to the address that the user has chosen', async ({ page, sandbox }) => {
    const { addresses } = sandbox.server.users.findByPhone(LIN_PHONE)!;
    // Takes an address other than the default, so that the order shows whether the user's choice
    // was used.
    const other = addresses!.find(({ is_default }) => !is_default)!;
    await reloadAndOpenScreen(page, 'DiamondExchange', { productUuid: FLOWERS_ID });
    await page.getByRole('link', { name: '更换' }).click();
    // The position works only as long as the page lists the addresses in the order of the server's
    // array.
    await button(page, /^使用该地址，/)
      .nth(addresses!.indexOf(other))
      .click();
    await expect(page.getByText(other.detail_address)).toBeVisible();
    await button(page, '立即兑换').click();
    await confirm(page).click();
    await alert(page, '兑换成功').getByRole('button', { name: '确定' }).click();
    // Without an order, the value is undefined and the comparison fails with a readable message.
    expect(getNewExchanges(sandbox, FLOWERS_ID)[0]?.order.extra?.shipping_address).toMatchObject({ id: other.id });
  });
});

test('opens a product from the list of the user’s exchanges', async ({ page }) => {
  await reloadAndOpenScreen(page, 'MemberOrderRecords');
  // A search without results has to show the empty text, and clearing it has to bring the orders
  // back for the next step.
  await page.getByLabel('搜索兑换名称').fill('没有的东西');
  await button(page, '搜索').click();
  await expect(page.getByText('暂无兑换记录')).toBeVisible();
  await button(page, '清空').click();
  await page
    .getByRole('button', { name: /查看详情/ })
    .first()
    .click();
  await expect(page.getByText('订单编号')).toBeVisible();
  await button(page, '查看商品详情').click();
  await expect(page.getByText('兑换说明')).toBeVisible();
});

test.describe('the member centre', () => {
  // Leaves the balance between the two words open, so the button is found before and after it
  // changes.
  const diamonds = (page: Page) => page.getByRole('button', { name: /^钻石 .*钻石明细$/ });

  test('counts a daily check-in only once when the response is lost', async ({ page, sandbox }) => {
    const { account } = sandbox.server.users.findByPhone(LIN_PHONE)!;
    const before = account.diamond_balance;
    await loseNextResponse(page, 'POST', '**/user/member/checkin');
    await reloadAndOpenScreen(page, 'MemberCenter');
    await page.getByRole('tab', { name: '任务' }).click();
    // The tasks have to be on the page first, or the count of zero below would pass too early.
    await expect(page.getByText('每日签到')).toBeVisible();
    await expect(page.getByText('今日已完成')).toHaveCount(0);
    await button(page, '7天签到').dblclick();
    await expect(button(page, '今日已签')).toBeDisabled();
    await expect(page.getByText('今日已完成')).toHaveCount(1);
    // Two taps and a lost response may add 10 only once: 1,280 becomes 1,290, not 1,300.
    await expect(diamonds(page)).toHaveText((before + 10).toLocaleString('en'));
  });

  test.describe('on a German phone', () => {
    // German number formatting would turn 1,280 into 1.280, and midnight in Berlin comes hours
    // after midnight in China.
    test.use({ timezoneId: 'Europe/Berlin', locale: 'de-DE' });

    test('shows 1,280 diamonds with a comma on a German phone', async ({ page, sandbox }) => {
      sandbox.server.users.findByPhone(LIN_PHONE)!.account.diamond_balance = 1280;
      await page.goto('/');
      await page.getByRole('tab', { name: '我的' }).click();
      await button(page, '钻石明细，1,280').click();
      await expect(page.getByText('1,280', { exact: true }).last()).toBeVisible();
    });

    test('enables the next daily check-in at midnight in China', async ({ page, sandbox }) => {
      // This is 16:59 in Berlin. Running the clock for 65 seconds reaches 00:00:05 in China, while
      // Berlin is still on the same day.
      await page.clock.install({ time: new Date('2026-03-01T23:59:00+08:00') });
      await reloadAndOpenScreen(page, 'MemberCenter');
      await button(page, '7天签到').click();
      await expect(button(page, '今日已签')).toBeDisabled();
      // The installed clock changes the time in the page only, so the server's answer for the new
      // day is faked. It must be added after the check-in, which still needs the real answer.
      const data = { vip_exp: 3465, diamond_balance: 1290, checkin_status: { today_checked: false } };
      sandbox.server.fakeReplies.add({ path: '/user/member/center', body: { success: true, data } });
      await page.clock.runFor(65_000);
      await expect(button(page, '7天签到')).toBeEnabled();
    });
  });

  test('refers the user to the diamond ledger when a prize draw gets no response', async ({ page, sandbox }) => {
    const lin = sandbox.server.users.findByPhone(LIN_PHONE)!;
    const countDraws = () =>
      sandbox.server
        .getState(DiamondLedger)
        .entriesOf(lin)
        .filter(({ title }) => title === '幸运抽奖').length;
    const before = countDraws();
    await loseNextResponse(page, 'POST', '**/user/member/activity/*/lottery');
    await reloadAndOpenScreen(page, 'MemberCenter');
    await page.getByRole('tab', { name: '抽奖' }).click();
    await button(page, '立即抽奖').dblclick();
    await alert(page, '提示').getByRole('button', { name: '查看钻石明细' }).click();
    await expect(page.getByText('当前钻石')).toBeVisible();
    // The balance is read only now, so it includes the effect of the draw.
    await expect(
      page.getByText(lin.account.diamond_balance.toLocaleString('en'), { exact: true }).last(),
    ).toBeVisible();
    expect(countDraws()).toBe(before + 1);
  });
});

test('keeps the names of the member levels when a later response contains none', async ({
  page,
  sandbox: { server },
}) => {
  // Removes the previous reply first, so that a single faked configuration is active at a time.
  const setLevelConfig = (data: object) => {
    server.fakeReplies.clear();
    server.fakeReplies.add({ path: '/user/member/level-config', body: { success: true, data } });
  };
  // The prefix tells names from this response apart from the app's own level names.
  setLevelConfig({ levels: levels.map((level) => ({ ...level, name: `闪亮${level.name}` })) });
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  const memberButton = page.getByRole('button', { name: /^会员中心，闪亮/ });
  await expect(memberButton).toBeVisible();
  // The response still succeeds but has no levels, so the prefix can only come from names that the
  // app has kept.
  setLevelConfig({});
  await memberButton.click();
  await expect(button(page, '7天签到')).toBeEnabled();
  await expect(page.getByText(/^还需成长值 \d+ 升级至 闪亮/).last()).toBeVisible();
});

test('hides the totals of the diamond ledger when the chosen dates can’t be loaded', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'DiamondLedger');
  await expect(page.getByText(/^共 \d+ 条$/)).toBeVisible();
  // Added after the first load, so there are totals on the page that have to disappear.
  sandbox.server.fakeReplies.add({ path: '/user/member/diamond-ledger', status: 500 });
  await button(page, '近7天').click();
  await expect(page.getByText(/· — 条$/)).toBeVisible();
  await expect(button(page, '重试')).toBeVisible();
  // A failed request must not look like a period without entries.
  await expect(page.getByText('暂无明细记录')).toBeHidden();
});
