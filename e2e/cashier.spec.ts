/*
 * Drives the counter payment screens in a browser and compares what the user sees with the orders
 * and coupon balance held by the sandbox server. A test types an amount in the cashier, starts a
 * payment by coupons, Alipay, WeChat or a mix, and often disturbs it with a lost response, a
 * restart or a step back. Disturbances come from two places: page.route stops or replaces traffic
 * inside the browser, while fakeReplies changes what the server answers. Both must be set before
 * the click that sends the request, and a later page.unroute marks the moment when the app can
 * learn the truth. Listeners such as waitForResponse are likewise started first and awaited
 * afterwards, because an answer that arrives before the listener is missed.
 */
import type { Page, Route } from '@playwright/test';

import { formatDateTime } from '../sandbox/core/dates';
import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import type { Sandbox } from '../sandbox/startSandbox';
import { getPayLinkToken, testShops } from '../tests/testShops';
import {
  AGREEMENT_ACCEPTED,
  dragSlider,
  expect,
  holdRequests,
  reloadAndOpenScreen,
  signInWithPassword,
  test,
} from './fixtures';
import {
  closeAlert,
  COUPON_BALANCE,
  enterPaymentPassword,
  getHeading,
  getLinsCouponBalance,
  getNewCounterOrders,
  goBack,
  LIN_PHONE,
  ORDERS_URL,
  payWithUnknownOutcome,
} from './payment';

// These defaults hold for the whole file. The button labels depend on this user's coupon balance
// of 268.50: smaller amounts can be paid with coupons alone, while 300 leaves 31.50 for Alipay or
// WeChat.
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: LIN_PHONE });

/** Opens the payment page as if the user had scanned the shop's code. */
async function openCashier(page: Page, amount: string): Promise<void> {
  // Routes set on the page beforehand survive the reload, so a test can make a request of the
  // first load fail by calling page.route before this helper.
  await reloadAndOpenScreen(page, 'PayWithCoupon', { share: getPayLinkToken(testShops.takesCoupons) });
  // The payment buttons repeat this amount with two decimals, so '38.5' has to be looked up as
  // ¥38.50 afterwards.
  await page.getByLabel('付款金额（元）').fill(amount);
}

/** In a browser, an iframe replaces the Alipay app. */
const alipay = (page: Page) => page.frameLocator('iframe[title="支付宝"]');

/** Starts a payment with coupons and Alipay, but returns from Alipay without paying. */
async function returnFromAlipayUnpaid(page: Page): Promise<void> {
  // The label fits only an amount of 300, so callers must have opened the cashier with it: 300 -
  // 268.50 = 31.50.
  await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  await enterPaymentPassword(page);
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  // Waiting for the result page here lets callers go back, cancel or reload without racing against
  // the return from Alipay.
  await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
}

/** In a browser, an iframe replaces WeChat. */
const wechat = (page: Page) => page.frameLocator('iframe[title="微信"]');

/** Starts a payment with coupons and WeChat, but returns from WeChat without paying the order. */
async function returnFromWechatUnpaid(page: Page, { server }: Sandbox): Promise<void> {
  await page.getByRole('button', { name: '消费券 ¥268.50 + 微信支付 ¥31.50' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  // The amount in the iframe shows that the app has handed the payment over. Only then is the
  // matching order added on the server.
  await expect(wechat(page).getByText('¥31.50')).toBeVisible();
  const customer = server.users.findByPhone(LIN_PHONE)!;
  const shop = testShops.takesCoupons;
  // The coupons cover 268.50 of the 300, as on the button pressed above. Without "as const", the
  // method would widen to string and lose its literal type.
  const order = { customer, shop, amount: 300, coupons: COUPON_BALANCE, method: 'combined' } as const;
  // Opening WeChat and returning leaves no order behind, as a later test shows by counting the
  // orders. The unpaid order is therefore written straight into the server's state, and it must be
  // there before the app returns and looks for it.
  server.getState(CounterOrders).create(order, 'in WeChat');
  await wechat(page).getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
}

/**
 * Without exact, Playwright would also match longer button names that contain 打开.
 */
const reopenCashier = (page: Page) => page.getByRole('button', { name: '打开', exact: true }).click();

test("lets the user retry when the coupon balance doesn't load", async ({ page }) => {
  // The balance is requested while the cashier opens, so the route has to exist before that. An
  // aborted request looks like a broken connection to the app.
  await page.route('**/user/consumer-account', (route) => route.abort());
  await openCashier(page, '38.5');
  // A balance that failed to load must not be shown as an empty one.
  await expect(page.getByText('¥0.00')).toHaveCount(0);
  await page.unroute('**/user/consumer-account');
  await page.getByText('重试').click();
  // The retry has to bring back the balance itself: 38.50 can be paid with coupons alone only once
  // the app knows that there are enough.
  await expect(page.getByRole('button', { name: '使用消费券付款 ¥38.50' })).toBeEnabled();
});

test('keeps browsers from offering to save the payment password', async ({ page }) => {
  await openCashier(page, '3');
  await page.getByRole('button', { name: '使用消费券付款 ¥3.00' }).click();
  // Browsers offer to save what is typed into inputs of type password. The field therefore has
  // another type and hides its digits by CSS, which the next line confirms for the whole page.
  await expect(page.getByLabel('支付密码', { exact: true })).toHaveCSS('-webkit-text-security', 'disc');
  await expect(page.locator('[type=password]')).toHaveCount(0);
});

test('updates the amounts on the payment buttons after the browser has translated the page', async ({ page }) => {
  await openCashier(page, '3');
  // Matches only the start of the name, so the same locator still finds the button after its
  // amount has changed from 3.00 to 200.00.
  const weChat = page.getByRole('button', { name: /^微信支付/ });
  // The amount must be on the button before the texts are replaced, or the translation would miss
  // it.
  await expect(weChat).toContainText('¥3.00');
  // Translate the page like a browser does: replace each text by a new element, unless the page forbids it.
  await page.evaluate(() => {
    const walk = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const texts: Text[] = [];
    // Collects all texts before replacing any of them. Replacing the walker's current node during
    // the walk would take it out of the tree, and nextNode could not continue from there.
    while (walk.nextNode()) texts.push(walk.currentNode as Text);
    // The translate property takes inherited translate="no" attributes into account, so forbidding
    // translation on an outer element protects the texts inside it, too.
    for (const text of texts.filter(({ parentElement }) => parentElement!.translate)) {
      const translated = document.createElement('font');
      translated.textContent = text.data;
      text.replaceWith(translated);
    }
  });
  // If the app went on updating a text node that the translation has removed, the button would
  // still show ¥3.00.
  await page.getByLabel('付款金额（元）').fill('200');
  await expect(weChat).toContainText('¥200.00');
});

test('says after a server error that a coupon payment may have succeeded', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  const body = { success: false, message: '今日消费券付款已达上限' };
  // With times: 1 only the first payment request gets this reply. A status of 500 doesn't tell
  // whether the money was taken, so the page must show the server's message as well as the
  // warning.
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/coupon', status: 500, body, times: 1 });
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page);
  await expect(page.getByText('今日消费券付款已达上限')).toBeVisible();
  await expect(page.getByText(/还没有结果，可能已经付款成功/)).toBeVisible();
});

test.describe('after a coupon payment without a response', () => {
  test.beforeEach(async ({ page }) => {
    await openCashier(page, '38.5');
    // Afterwards the server has one order of 38.50, but the app doesn't know it. The order list
    // stays blocked by a route on ORDERS_URL until a test removes that route.
    await payWithUnknownOutcome(page);
  });

  test('shows the success as soon as the connection is back', async ({ page, sandbox }) => {
    // Opens the password prompt for a second attempt, so that the result of the first one arrives
    // while the prompt is open.
    await page.getByRole('button', { name: '重试这笔付款' }).click();
    const password = page.getByLabel('支付密码', { exact: true });
    await expect(password).toBeVisible();
    // From here on the order list can be loaded, and the app can find the first payment without
    // sending it again.
    await page.unroute(ORDERS_URL);
    await expect(getHeading(page, '支付成功')).toBeVisible();
    // A prompt left open would invite the user to pay a bill that is already settled.
    await expect(password).toHaveCount(0);
    // The amount is taken off once: 268.50 - 38.50 = 230.
    expect(getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE - 38.5);
    // Going back after a success must not lead to the result or to the filled-in cashier again,
    // but to the home page.
    await page.goBack();
    await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  });

  test.describe('if the server accepts repeated requests', () => {
    // The order list fails in these tests. Only by sending the payment again can the app find out whether it was
    // successful.
    test.use({ behaviour: { repeatedRequests: 'answered' } });

    test('repeats the payment without taking the money twice', async ({ page, sandbox }) => {
      // The order list is still blocked, so this query can't settle anything and only leads to the
      // message below.
      await page.getByRole('button', { name: '重新查询' }).click();
      await expect(page.getByText('还是没有收到回应，请稍后再试。')).toBeVisible();
      await page.getByRole('button', { name: '重试这笔付款' }).click();
      await enterPaymentPassword(page);
      await expect(getHeading(page, '支付成功')).toBeVisible();
      // The number on the page must be that of the order from the first attempt, which the server
      // already had before the repetition.
      await expect(page.getByText(`订单号：${getNewCounterOrders(sandbox)[0]!.orderNo}`)).toBeVisible();
      // Two requests were sent, but the server must still have a single order.
      expect(getNewCounterOrders(sandbox)).toHaveLength(1);
    });
  });

  test('before the user pays again, warns that the first payment has no result yet', async ({ page, sandbox }) => {
    await page.getByRole('button', { name: '返回收银台' }).click();
    // The warning must not depend on the way of paying: the open payment used coupons, while the
    // loop tries Alipay first and then coupons.
    for (const way of ['支付宝支付', '使用消费券付款']) {
      await page.getByRole('button', { name: `${way} ¥38.50` }).click();
      await closeAlert(page, '刚才的付款还没有结果', '查看刚才那笔');
      await expect(getHeading(page, '支付结果确认中')).toBeVisible();
      // Returns from the earlier payment to the cashier, where the next round of the loop needs to
      // start.
      await page.goBack();
    }
    expect(getNewCounterOrders(sandbox)).toHaveLength(1);
  });

  test('lets the user pay for a second coffee of the same price', async ({ page, sandbox }) => {
    await page.goBack();
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    // This answer declares the payment a separate purchase, so it must create a new order although
    // shop and amount are the same.
    await closeAlert(page, '刚才的付款还没有结果', '另一笔新消费');
    await enterPaymentPassword(page);
    await expect(getHeading(page, '支付成功')).toBeVisible();
    expect(getNewCounterOrders(sandbox)).toHaveLength(2);
    // The connection is restored only after the second success. The late news about the first
    // payment must then explain that both were charged, or the user might take one for the other.
    await page.unroute(ORDERS_URL);
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('两笔是分开的付款');
  });

  test('closes the password prompt of a second payment when the first one turns out to have succeeded', async ({
    page,
    sandbox,
  }) => {
    await page.goBack();
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await closeAlert(page, '刚才的付款还没有结果', '另一笔新消费');
    const password = page.getByLabel('支付密码', { exact: true });
    // The prompt must be open before the first payment's result gets through, since the test is
    // about closing it from outside.
    await expect(password).toBeVisible();
    await page.unroute(ORDERS_URL);
    await closeAlert(page, '上一笔付款已成功');
    await expect(password).toHaveCount(0);
    // Nothing else may ask for an answer once the message has been closed.
    await expect(page.getByRole('alert')).toHaveCount(0);
    // The second payment was never confirmed with a password, so only the first order exists.
    expect(getNewCounterOrders(sandbox)).toHaveLength(1);
  });
});

test('lets the user retry a payment without a response although they paid the same amount before', async ({
  page,
  sandbox,
}) => {
  await openCashier(page, '20');
  const pay = async () => {
    await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).click();
    await enterPaymentPassword(page);
  };
  // This payment succeeds and puts an order of 20 into the list. It is the one the app could later
  // confuse with the lost payment.
  await pay();
  await page.getByRole('button', { name: '返回首页' }).click();
  await reopenCashier(page);
  await page.getByLabel('付款金额（元）').fill('20');
  // The request is aborted before it reaches the server, so this payment never takes place. After
  // one use the route is gone and the retry gets through.
  await page.route('**/api/pay/offline/coupon', (route) => route.abort(), { times: 1 });
  await pay();
  // Waits for the order list that the app loads after the failure. It contains the earlier payment
  // of 20, and the app must still offer a retry instead of reporting that one as the result.
  const lookedUp = page.waitForResponse(/offline-orders/);
  await expect(getHeading(page, '支付结果确认中')).toBeVisible();
  await lookedUp;
  await page.getByRole('button', { name: '重试这笔付款' }).click();
  await enterPaymentPassword(page);
  await expect(getHeading(page, '支付成功')).toBeVisible();
  // One order comes from the first payment and one from the retry. The aborted request left none.
  expect(getNewCounterOrders(sandbox)).toHaveLength(2);
});

test.describe('after a payment by coupons and Alipay whose response was lost', () => {
  // Stops after the password, unlike the helper for an unpaid return, because with a lost response
  // the app doesn't get as far as Alipay.
  const pay = async (page: Page) => {
    await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await enterPaymentPassword(page);
  };
  const CLOSE = '**/api/pay/offline/timeout-close';

  test.beforeEach(async ({ page }) => {
    await openCashier(page, '300');
    // The server creates the order, but a gateway reports a timeout.
    const replaceResponse = async (route: Route) => {
      // Passes the request on to the server but drops the real answer, so the order exists while
      // the app is told otherwise.
      await route.fetch();
      await route.fulfill({ status: 408, json: { message: 'Request Timeout' } });
    };
    // Applies to the first attempt only, so paying again reaches the server and gets its real
    // answer.
    await page.route('**/api/pay/offline/combined', replaceResponse, { times: 1 });
  });

  test('lets the user pay the same bill again', async ({ page, sandbox }) => {
    await pay(page);
    await expect(page.getByRole('alert', { name: '支付失败' })).toContainText('没有收到回应，请重试');
    await closeAlert(page, '支付失败');
    await pay(page);
    // Reaching this button shows that the second attempt got its response and was handed over to
    // Alipay.
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(getHeading(page, '支付成功')).toBeVisible();
    // Both orders use the full 268.50. That is possible only if the first order was closed and its
    // coupons returned before the second one was created.
    expect(getNewCounterOrders(sandbox).map(({ state, coupons }) => [state, coupons])).toEqual([
      ['closed', COUPON_BALANCE],
      ['paid', COUPON_BALANCE],
    ]);
  });

  test("returns the coupons after a restart if the order couldn't be closed before", async ({ page, sandbox }) => {
    const tried = page.waitForRequest(CLOSE);
    // Makes closing the order fail, so the app has to remember the task beyond the reload.
    await page.route(CLOSE, (route) => route.abort());
    await pay(page);
    // Without this wait, the route could be removed before the app has tried, and the first
    // attempt would succeed.
    await tried;
    // The open order still holds all coupons, so the balance is 0 rather than 268.50.
    expect(getLinsCouponBalance(sandbox)).toBe(0);
    await page.unroute(CLOSE);
    await page.reload();
    // The app closes the order without any action by the user, and this test has no text on the
    // page to wait for, so it asks the server repeatedly.
    await expect.poll(() => getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE);
  });
});

test('empties the password field after a wrong payment password', async ({ page }) => {
  await openCashier(page, '20');
  await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).click();
  await enterPaymentPassword(page, '111111');
  await expect(page.getByText('支付密码错误')).toBeVisible();
  // Digits left in the field would mix with those of the next attempt, which starts two lines
  // below.
  await expect(page.getByLabel('支付密码', { exact: true })).toHaveValue('');
  await enterPaymentPassword(page);
  await expect(getHeading(page, '支付成功')).toBeVisible();
});

test('lets a user without a payment password set one and then pay', async ({ page, sandbox }) => {
  const lin = sandbox.server.users.findByPhone(LIN_PHONE)!;
  // Both the password and the flag in the profile are changed so that they agree. It must happen
  // before the cashier opens, because the reload makes the app start with the new state.
  lin.paymentPassword = undefined;
  lin.profile.hasPaymentPassword = false;
  await openCashier(page, '38.5');
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await page.getByRole('button', { name: '去设置' }).click();

  await page.getByRole('button', { name: '发送验证码' }).click();
  await dragSlider(page);
  // The countdown shows that the code has been sent. Reading the server's last code earlier could
  // return nothing.
  await expect(page.getByText(/秒后重发/)).toBeVisible();
  await page
    .getByPlaceholder('请输入验证码')
    .fill(sandbox.server.getState(VerificationCodes).getLastCode(LIN_PHONE, 'reset_password')!);
  await page.getByPlaceholder('请输入6位数字支付密码').fill('246810');
  await page.getByPlaceholder('请再次输入支付密码').fill('246810');
  await page.getByRole('button', { name: '确认设置' }).click();
  await page.getByRole('alert', { name: '提示' }).getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('已设置')).toBeVisible();

  // The amount must survive the detour through the settings: the next line looks for the button
  // with ¥38.50 without typing it again.
  await goBack(page);
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page, '246810');
  await expect(getHeading(page, '支付成功')).toBeVisible();
});

test('sends a payment only once after a double tap', async ({ page, sandbox }) => {
  await openCashier(page, '20');
  // The second tap must neither start another payment nor disturb the password prompt that the
  // first one opens.
  await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).dblclick();
  // Uses the keypad instead of enterPaymentPassword so that the last digit can be tapped twice.
  // The sixth digit submits the password without a further button, which makes it the risky one.
  for (const digit of '12345') await page.getByRole('button', { name: digit, exact: true }).click();
  await page.getByRole('button', { name: '6', exact: true }).dblclick();
  await expect(getHeading(page, '支付成功')).toBeVisible();
  const sent = sandbox.server.requests.map(({ path }) => path).filter((path) => /verify|offline\/coupon/.test(path));
  // Compares the full list, so a repeated check, a repeated payment or a payment sent before the
  // check would each make the test fail.
  expect(sent).toEqual(['/user/payment-password/verify', '/api/pay/offline/coupon']);
});

test('asks for the password again if the user changes the amount while the password is checked', async ({
  page,
  sandbox,
}) => {
  await openCashier(page, '20');
  // The three seconds give the test time to close the prompt, change the amount and open a new
  // prompt while the first check is still running.
  sandbox.server.fakeReplies.add({ path: '/user/payment-password/verify', delayMs: 3000, times: 1 });
  // Must start before the password is sent. It catches the answer to the check that belongs to 20.
  const checked = page.waitForResponse(/payment-password\/verify/);
  await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).click();
  await enterPaymentPassword(page);
  await page.getByRole('button', { name: '关闭' }).click();
  await page.getByLabel('付款金额（元）').fill('200');
  await page.getByRole('button', { name: '使用消费券付款 ¥200.00' }).click();

  // The approval for 20 arrives while the prompt for 200 is open. It must not be used for the new
  // amount, so the prompt has to stay.
  await checked;
  await expect(page.getByText('向「慢时光咖啡」支付 ¥200.00')).toBeVisible();
  await page.getByRole('button', { name: '关闭' }).click();
  // Neither 20 nor 200 was paid: the first attempt was closed and the second never got a password.
  expect(sandbox.server.getState(CounterOrders).newOrders).toEqual([]);
});

test('pays nothing if the user goes back while the password is checked', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  // The delay keeps the check open long enough for the step back to happen before its answer.
  sandbox.server.fakeReplies.add({ path: '/user/payment-password/verify', delayMs: 1500, times: 1 });
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  const checked = page.waitForResponse(/payment-password\/verify/);
  await enterPaymentPassword(page);
  await page.goBack();
  // Looking at the orders before this answer would prove nothing, because the app sends a payment
  // only after the password check.
  await checked;
  // Send another request and wait for the response. If the app had also sent a payment, the server would have received
  // it before.
  await page.evaluate(() => fetch('/user/profile'));
  expect(getNewCounterOrders(sandbox)).toEqual([]);
});

test('shows the result of a payment only to the user who paid, even if another one signs in first', async ({
  page,
  sandbox,
}) => {
  await openCashier(page, '38.5');
  const takeAndEndSession = async (route: Route) => {
    await route.fetch();
    // The tokens are revoked after the server has taken the payment. The other way round, the
    // payment itself would be refused and there would be no result to show.
    sandbox.server.users.revokeAllTokens(sandbox.server.users.findByPhone(LIN_PHONE)!);
    // The app gets no response, so it can't know about the success when the session ends.
    await route.abort();
  };
  await page.route('**/api/pay/offline/coupon', takeAndEndSession, { times: 1 });
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page);
  await expect(page.getByText('欢迎登录')).toBeVisible();
  await signInWithPassword(page, sandbox, '13800000002');
  // The form and the texts must hold nothing of the first user's payment, neither the typed amount
  // nor a message about 38.50.
  await expect(page.getByLabel('付款金额（元）')).toHaveValue('');
  await expect(page.getByText('¥38.50')).toHaveCount(0);

  // The second user has to sign out before the first one can return, and the button for this is on
  // the settings screen.
  await reloadAndOpenScreen(page, 'Settings');
  await page.getByRole('button', { name: '退出登录' }).click();
  await page.getByRole('button', { name: '确定退出' }).click();
  await signInWithPassword(page, sandbox, LIN_PHONE);
  // The unknown payment must have been kept for its owner through both sign-ins, and its result
  // appears without a search for it.
  await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥38.50');
  expect(getNewCounterOrders(sandbox)).toHaveLength(1);
});

test.describe('after an Alipay payment whose result is still unknown', () => {
  const STATUS = '**/api/pay/offline/status**';
  // The app gets this answer for as long as the STATUS route exists, although the order is already
  // paid on the server. Removing the route lets the app discover the success.
  const PENDING = { success: true, data: { payment_status: 'pending', status: 0 } };
  const payInAlipay = async (page: Page) => {
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
  };

  test.beforeEach(async ({ page }) => {
    await openCashier(page, '25');
    // Has to be set before paying, because the app asks for the status as soon as it returns from
    // Alipay.
    await page.route(STATUS, (route) => route.fulfill({ json: PENDING }));
    await payInAlipay(page);
    await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
  });

  test('keeps the amount typed for the next payment when the first one succeeds', async ({ page, sandbox }) => {
    await page.goBack();
    // Answering that the payment was made keeps the order open and leads back to the cashier,
    // where the app goes on asking for the result.
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    // The late success concerns 25.00. It must not clear or replace the 30 typed here, which the
    // button further down has to show.
    await page.getByLabel('付款金额（元）').fill('30');
    await page.unroute(STATUS);
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥25.00');
    await closeAlert(page, '上一笔付款已成功');
    await page.getByRole('button', { name: '支付宝支付 ¥30.00' }).click();
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(getHeading(page, '支付成功')).toBeVisible();
    expect(getNewCounterOrders(sandbox).map(({ amount, state }) => [amount, state])).toEqual([
      [25, 'paid'],
      [30, 'paid'],
    ]);
  });

  test('stops a second payment of the same amount when the earlier one succeeds', async ({ page, sandbox }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    // Holding the order list leaves a gap between the accepted password and the second payment, in
    // which the success of the first one can arrive.
    const releaseOrders = await holdRequests(page, ORDERS_URL);
    await page.getByRole('button', { name: '使用消费券付款 ¥25.00' }).click();
    await closeAlert(page, '刚才的付款还没有结果', '另一笔新消费');
    const checked = page.waitForResponse(/payment-password\/verify/);
    await enterPaymentPassword(page);
    // The password must be accepted before the first success becomes known, or the test would
    // cover the simpler case of an open prompt.
    await checked;
    await page.unroute(STATUS);
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('请再点一次付款');
    // Released only after the message has appeared. If the second payment merely waited for the
    // list, it would go out now and the count below would be 2.
    releaseOrders();
    await closeAlert(page, '上一笔付款已成功');
    await expect(page.getByRole('button', { name: '使用消费券付款 ¥25.00' })).toBeEnabled();
    expect(getNewCounterOrders(sandbox)).toHaveLength(1);
  });

  test("doesn't ask for the password of a second payment when the earlier one has succeeded", async ({ page }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    // At 300 the coupons aren't enough, so a dialog asks for confirmation before the password
    // prompt. The first success is meant to arrive while this dialog is open.
    await page.getByLabel('付款金额（元）').fill('300');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
    await closeAlert(page, '刚才的付款还没有结果', '另一笔新消费');
    await expect(page.getByRole('alert', { name: '确认组合付款' })).toBeVisible();
    // Earlier status answers say pending, so the address alone isn't enough and the body is
    // searched for success. The optional space in the pattern accepts JSON with or without a space
    // after the colon.
    const paid = page.waitForResponse(
      async (response) =>
        response.url().includes('offline/status') && /"payment_status": ?"success"/.test(await response.text()),
    );
    await page.unroute(STATUS);
    await paid;
    // The dialog is still open although the first payment is settled by now. Confirming it must
    // lead to the message about that payment and not to the password prompt.
    await closeAlert(page, '确认组合付款', '确认付款');
    await closeAlert(page, '上一笔付款已成功');
    await expect(page.getByLabel('支付密码', { exact: true })).toHaveCount(0);
  });

  test('shows the success message on other pages', async ({ page }) => {
    // Uses the arrow on the page, which leads to the home tab in a later test, while page.goBack()
    // in the tests above returns to the cashier.
    await goBack(page);
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await page.unroute(STATUS);
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥25.00');
  });

  test('lets the user look at the first payment before they start another one', async ({ page, sandbox }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await closeAlert(page, '刚才的付款还没有结果', '查看刚才那笔');
    await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
    // Looking at the earlier payment must not count as an answer: the same question has to come
    // again at the next attempt.
    await page.goBack();
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await closeAlert(page, '刚才的付款还没有结果', '另一笔新消费');
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    // The app still gets the pending reply for both payments and can't show a success, so the
    // result is read from the server.
    await expect.poll(() => getNewCounterOrders(sandbox).map(({ state }) => state)).toEqual(['paid', 'paid']);
  });

  test('shows the time of the payment instead of the current time', async ({ page, sandbox }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    // Only the page's clock jumps ahead by 8 minutes. Its timers keep running, so the app still
    // asks for the status.
    await page.clock.setFixedTime(Date.now() + 8 * 60_000);
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await closeAlert(page, '刚才的付款还没有结果', '查看刚才那笔');
    await page.unroute(STATUS);
    await expect(getHeading(page, '上一笔付款已成功')).toBeVisible();
    // The first 16 characters reach as far as the minutes. With 8 minutes between both times, the
    // page can't pass by showing the current one.
    await expect(page.getByText(formatDateTime(getNewCounterOrders(sandbox)[0]!.createdAt).slice(0, 16))).toBeVisible();
  });
});

test('lets the user cancel an unpaid payment hours later', async ({ page, sandbox }) => {
  await openCashier(page, '25');
  await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
  // Three hours are 10,800,000 ms. The reload that follows acts as a restart, so the unpaid
  // payment must be remembered beyond both.
  await page.clock.setFixedTime(Date.now() + 3 * 3_600_000);
  await page.reload();
  await reopenCashier(page);
  // The new amount differs from the open payment of 25, yet the app must still point to that
  // payment first.
  await page.getByLabel('付款金额（元）').fill('12');
  await page.getByRole('button', { name: '支付宝支付 ¥12.00' }).click();
  await closeAlert(page, '刚才的付款还没有结果', '查看刚才那笔');
  await page.getByText('没有付款？取消支付').click();
  await closeAlert(page, '取消支付', '取消支付');
  await expect(getHeading(page, '订单已关闭')).toBeVisible();
  await page.getByRole('button', { name: '返回收银台' }).click();
  // The amount typed before the detour must still be there, and after the cancellation no question
  // may stand in the way.
  await page.getByRole('button', { name: '支付宝支付 ¥12.00' }).click();
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await expect(getHeading(page, '支付成功')).toBeVisible();
  // The cancelled payment of 25 comes first and the new one of 12 second.
  expect(getNewCounterOrders(sandbox).map(({ state }) => state)).toEqual(['closed', 'paid']);
});

// Runs the same test for both ways back, because the app could handle its own arrow and the
// browser's history differently.
for (const [way, leave] of [
  ['the arrow on the page', goBack],
  ["the phone's back button", (page: Page) => page.goBack()],
] as const)
  test(`keeps the typed amount when the user returns from an earlier payment with ${way}`, async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await page.getByLabel('付款金额（元）').fill('12');
    await page.getByRole('button', { name: '支付宝支付 ¥12.00' }).click();
    await closeAlert(page, '刚才的付款还没有结果', '查看刚才那笔');
    // Pays the order directly on the server while its result page is open, as if the user had
    // finished it outside the app.
    sandbox.server.getState(CounterOrders).pay(getNewCounterOrders(sandbox)[0]!);
    await expect(getHeading(page, '上一笔付款已成功')).toBeVisible();
    await leave(page);
    // The payment just shown was for 25, but the form must keep the 12 typed for the next one.
    await expect(page.getByLabel('付款金额（元）')).toHaveValue('12');
  });

test('closes the question whether to cancel a payment when the payment succeeds', async ({ page, sandbox }) => {
  await openCashier(page, '25');
  await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await page.getByText('没有付款？取消支付').click();
  await expect(page.getByRole('alert', { name: '取消支付' })).toBeVisible();
  // The payment succeeds while the question is open. Afterwards it must disappear, or the user
  // could try to cancel an order that is already paid.
  sandbox.server.getState(CounterOrders).pay(getNewCounterOrders(sandbox)[0]!);
  await expect(page.getByRole('alert', { name: '取消支付' })).toHaveCount(0);
  await expect(getHeading(page, '支付成功')).toBeVisible();
});

test("lets the user pay in another way if the first payment can't be cancelled", async ({ page, sandbox }) => {
  await openCashier(page, '25');
  await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await page.getByText('没有付款？取消支付').click();
  // Has no times limit, unlike similar replies in this file, because no attempt to close the order
  // is meant to succeed here.
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/timeout-close', status: 502 });
  await closeAlert(page, '取消支付', '取消支付');
  await closeAlert(page, '提示');
  // The failed cancellation leaves the order open on the server, so what follows really happens
  // beside an unfinished payment.
  expect(getNewCounterOrders(sandbox)[0]!.state).toBe('pending');
  await page.getByRole('button', { name: '返回收银台' }).click();
  // No question about the first payment comes up here: after trying to cancel it, the user gets
  // straight to WeChat.
  await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
  await expect(page.frameLocator('iframe[title="微信"]').getByText('¥25.00')).toBeVisible();
});

test('lets the user cancel a payment after returning from Alipay without paying', async ({ page, sandbox }) => {
  await openCashier(page, '300');
  await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  await enterPaymentPassword(page);
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
  // Allows more than Playwright's default of 5 seconds, because the button may take longer to
  // appear while the app is still checking.
  await expect(page.getByRole('button', { name: '返回首页' })).toBeVisible({ timeout: 10_000 });
  await page.getByText('没有付款？取消支付').click();
  await closeAlert(page, '取消支付', '取消支付');
  await expect(getHeading(page, '订单已关闭')).toBeVisible();
  // Closing the order returns the reserved coupons, so the balance goes from 0 back to 268.50.
  expect(getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE);
  await page.getByRole('button', { name: '返回收银台' }).click();
  await expect(page.getByLabel('付款金额（元）')).toHaveValue('300');
});

test("doesn't ask whether the user has paid when they go back after cancelling the payment", async ({
  page,
  sandbox,
}) => {
  await openCashier(page, '300');
  await returnFromAlipayUnpaid(page);
  await page.getByText('没有付款？取消支付').click();
  // Slows down the status answers so that one may still be on its way when the user goes back. A
  // late answer must not make the cancelled payment look open again.
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/status', delayMs: 1000 });
  await closeAlert(page, '取消支付', '取消支付');
  await page.getByRole('button', { name: '返回收银台' }).click();
  // Waits for the cashier first. The check for no alert passes at once if nothing is there, so on
  // its own it could run before the page has changed.
  await expect(page.getByLabel('付款金额（元）')).toHaveValue('300');
  await expect(page.getByRole('alert')).toHaveCount(0);
});

test("returns the coupons when the user leaves the payment and says that they haven't paid", async ({
  page,
  sandbox,
}) => {
  await openCashier(page, '300');
  await returnFromAlipayUnpaid(page);
  await goBack(page);
  // The Escape key closes the dialog without an answer, so the page stays open.
  await page.keyboard.press('Escape');
  await expect(getHeading(page, '支付结果')).toBeVisible();
  await goBack(page);
  await closeAlert(page, '这笔付款还没有结果', '没有付款，取消订单');
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  // The home page can appear before the server has closed the order, so the balance is polled.
  await expect.poll(() => getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE);
});

// Two networks and two apps give four tests. The delay matters because a slow balance answer
// leaves more time for a wrong text to show up.
for (const [network, delayMs] of [
  ['a normal network', 100],
  ['a slow network', 900],
] as const)
  for (const app of ['Alipay', 'WeChat'] as const)
    test(`still offers the price with coupons when the user returns from ${app} without paying: ${network}`, async ({
      page,
      sandbox,
    }) => {
      await openCashier(page, '300');
      if (app === 'Alipay') await returnFromAlipayUnpaid(page);
      else await returnFromWechatUnpaid(page, sandbox);
      // Names no path, so the delay isn't tied to one request as in the other tests. It is added
      // only after the payment has started, which keeps the setup fast.
      sandbox.server.fakeReplies.add({ delayMs });
      await page.goBack();
      // This text is only shown to users without coupons. It may appear for a moment, so watch all changes of the page.
      await page.evaluate((text) => {
        // Leaves a mark on window that stays even if the text disappears again. Object.assign
        // avoids a type error for a property that Window doesn't declare.
        const look = () => document.body.textContent.includes(text) && Object.assign(window, { lacksCoupons: true });
        // Besides added elements, characterData reports texts that are changed in place.
        new MutationObserver(look).observe(document.body, { subtree: true, childList: true, characterData: true });
      }, '使用微信或支付宝支付');
      // Waits for an answer with the full 268.50. An earlier answer could still report the balance
      // without the reserved coupons, and checking the buttons then would be too soon.
      const balance = page.waitForResponse(
        async (response) =>
          response.url().endsWith('/user/consumer-account') &&
          (await response.json()).data.coupon_balance === COUPON_BALANCE,
      );
      await closeAlert(page, '这笔付款还没有结果', '没有付款，取消订单');
      await balance;
      await expect(page.getByRole('button', { name: '消费券 ¥268.50 + 微信支付 ¥31.50' })).toBeEnabled();
      // The mark exists only if the text has been seen, so undefined means that it didn't appear
      // at any time since the observer started.
      expect(await page.evaluate('window.lacksCoupons')).toBeUndefined();
    });

test('returns the coupons after a restart if the cancellation of a payment failed', async ({ page, sandbox }) => {
  await openCashier(page, '300');
  await returnFromAlipayUnpaid(page);
  const CLOSE = '**/api/pay/offline/timeout-close';
  const tried = page.waitForRequest(CLOSE);
  await page.route(CLOSE, (route) => route.abort());
  await goBack(page);
  await closeAlert(page, '这笔付款还没有结果', '没有付款，取消订单');
  // Makes sure that the cancellation has been tried and has failed before the route is removed.
  await tried;
  await page.unroute(CLOSE);
  // Acts as a restart. The app must still know that the user wanted to cancel and close the order
  // without asking again.
  await page.reload();
  await expect.poll(() => getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE);
});

test.describe('while an unpaid Alipay payment reserves coupons', () => {
  // Each entry is a screen that shows the reserved coupons, with the parameters needed to open it
  // directly.
  for (const [where, route, params] of [
    ['in the wallet', 'Wallet', {}],
    ['on the coupon page', 'Coupon', {}],
    ['on the withdrawal page', 'UnifiedWithdraw', { role: 'consumer' }],
    ['in the cashier', 'PayWithCoupon', { share: getPayLinkToken(testShops.takesCoupons) }],
  ] as const)
    test(`returns the coupons days later when the user cancels the payment ${where}`, async ({ page }) => {
      await openCashier(page, '300');
      await returnFromAlipayUnpaid(page);
      // Two days are 172,800,000 ms. The unpaid payment must still be offered for cancellation
      // after that time.
      await page.clock.setFixedTime(Date.now() + 2 * 86_400_000);
      await reloadAndOpenScreen(page, route, params);
      await page.getByRole('button', { name: '取消支付' }).click();
      // Expects day and time before the shop's name, such as "05/09 14:30 向「", so that the user
      // can recognise a payment from another day.
      await expect(page.getByRole('alert', { name: '上一笔支付尚未完成' })).toContainText(/\d\d\/\d\d \d\d:\d\d 向「/);
      await closeAlert(page, '上一笔支付尚未完成', '取消支付');
      // The screens write the balance differently: the pattern accepts 268.50 inside a longer
      // text, or 268 standing alone. Several elements may match, and without first() Playwright
      // would reject that.
      await expect(page.getByText(/268[.]50|^268$/).first()).toBeVisible();
      await expect(page.getByRole('button', { name: '取消支付' })).toHaveCount(0);
    });

  test('lets the user cancel the unpaid payment to use the coupons again', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    await returnFromAlipayUnpaid(page);
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    // The coupons can't be used until the earlier payment is cancelled.
    await expect(page.getByRole('button', { name: '使用消费券付款', exact: true })).toBeDisabled();
    const cancel = page.getByRole('button', { name: '取消支付' });
    // Only the first cancellation fails. The button must stay after the error, because the second
    // attempt uses it again.
    sandbox.server.fakeReplies.add({ path: '/api/pay/offline/timeout-close', status: 502, times: 1 });
    await cancel.click();
    await closeAlert(page, '上一笔支付尚未完成', '取消支付');
    await closeAlert(page, '提示');
    await cancel.click();
    // Set after the dialog has opened and before it is confirmed, so the closing request is
    // certain to be held.
    const releaseRequest = await holdRequests(page, '**/api/pay/offline/timeout-close');
    await closeAlert(page, '上一笔支付尚未完成', '取消支付');
    // The button must disappear before the server has closed the order. If it disappeared later, other buttons would
    // move just when the user presses them.
    await expect(cancel).toHaveCount(0);
    // The order is closed only now, which frees the coupons for the payment below.
    releaseRequest();
    await page.getByLabel('付款金额（元）').fill('30');
    await page.getByRole('button', { name: '使用消费券付款 ¥30.00' }).click();
    await enterPaymentPassword(page);
    await expect(getHeading(page, '支付成功')).toBeVisible();
    // All coupons came back before the new payment took its share: 268.50 - 30 = 238.50.
    expect(getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE - 30);
  });
});

test.describe('when the user returns from Alipay after paying', () => {
  test.beforeEach(async ({ page }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    // The tests below start by ending the session or changing the server. Waiting for Alipay
    // ensures that the payment was begun before that.
    await expect(alipay(page).getByText('¥25.00')).toBeVisible();
  });

  test('shows the success even if the user must sign in again first', async ({ page, sandbox }) => {
    sandbox.server.users.revokeAllTokens(sandbox.server.users.findByPhone(LIN_PHONE)!);
    // The status request gets a 401 once, which sends the user to the sign-in page. After signing
    // in, the app must ask again and find the payment.
    sandbox.server.fakeReplies.add({
      path: '/api/pay/offline/status',
      status: 401,
      body: { success: false },
      times: 1,
    });
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await signInWithPassword(page, sandbox, LIN_PHONE);
    await expect(getHeading(page, '支付成功')).toBeVisible();
  });

  test('shows that the shop has already refunded the payment', async ({ page, sandbox }) => {
    const counterOrders = sandbox.server.getState(CounterOrders);
    // Registered before paying, so the refund follows directly on the payment and the app has to
    // report it instead of a plain success.
    counterOrders.onPaid((order) => counterOrders.refund(order));
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(getHeading(page, '订单已退款')).toBeVisible();
  });
});

test.describe('when the user pays in WeChat', () => {
  // The server sends China's local time. The app must read it correctly in other time zones, too.
  test.use({ timezoneId: 'Asia/Tokyo' });

  test('pays one part with coupons and the rest in WeChat', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 微信支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await expect(wechat(page).getByText('¥31.50')).toBeVisible();
    await wechat(page).getByRole('button', { name: '立即支付' }).click();
    await expect(getHeading(page, '支付成功')).toBeVisible();
    // The coupon part uses up the whole balance, and the remaining 31.50 is paid in WeChat.
    expect(getLinsCouponBalance(sandbox)).toBe(0);
  });

  test('shows the success although WeChat reports no result', async ({ page }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    // This button pays and switches back without passing on a result, so the app has to ask the
    // server.
    await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
    await expect(getHeading(page, '支付成功')).toBeVisible();
  });

  test('reports a successful WeChat payment after the app has restarted', async ({ page }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    // Waits for the answer to the order made on WeChat's side. Reloading before it would remove
    // the iframe in the middle of the payment.
    const paid = page.waitForResponse(/mini-program\/orders/);
    // Blocks the first look at the order list, so the app can't learn of the success before it
    // restarts.
    await page.route('**/user/offline-orders', (route) => route.abort(), { times: 1 });
    await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
    await paid;
    await page.reload();
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥25.00');
    await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  });

  test('shows the date of the payment when the user returns from WeChat a day later', async ({ page, sandbox }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    await expect(wechat(page).getByText('¥25.00')).toBeVisible();
    // Taken before the clock jumps, so it is the day of the payment from the page's point of view
    // later on.
    const yesterday = formatDateTime(new Date()).slice(0, 10);
    // A day is 86,400,000 ms. The page must show the date of the order and not the one its clock
    // now gives.
    await page.clock.setFixedTime(Date.now() + 86_400_000);
    await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
    await expect(getHeading(page, '支付成功')).toBeVisible();
    await expect(page.getByText(yesterday)).toBeVisible();
    await page.getByRole('button', { name: '返回首页' }).click();
    await reopenCashier(page);
    // Same shop and same amount as before, but the earlier payment is settled. The new one must
    // therefore go through without a question and count as a second order.
    await page.getByLabel('付款金额（元）').fill('25');
    await page.getByRole('button', { name: '使用消费券付款 ¥25.00' }).click();
    await enterPaymentPassword(page);
    await expect(getHeading(page, '支付成功')).toBeVisible();
    expect(getNewCounterOrders(sandbox)).toHaveLength(2);
  });

  test("doesn't mistake an earlier payment for the new one when the user returns without paying", async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '38.5');
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await enterPaymentPassword(page);
    await page.getByRole('button', { name: '返回首页' }).click();

    await reopenCashier(page);
    await page.getByLabel('付款金额（元）').fill('25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    // The list loaded on return contains the coupon payment of 38.50. The app must not take it as
    // the result of the 25.00 begun in WeChat.
    const lookedUp = page.waitForResponse(/offline-orders/);
    await wechat(page).getByRole('button', { name: '返回 Lumora' }).click();
    await lookedUp;
    await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    // The cashier offers this button while a payment is open. It leads back to the result page,
    // where the payment can be cancelled.
    await page.getByRole('button', { name: '同步付款结果' }).click();
    await page.getByText('没有付款？取消支付').click();
    await closeAlert(page, '取消支付', '取消支付');
    await expect(getHeading(page, '订单已关闭')).toBeVisible();
    await page.getByRole('button', { name: '返回收银台' }).click();
    // After the cancellation nothing is left to look up, and WeChat can be used again at once.
    await expect(page.getByRole('button', { name: '同步付款结果' })).toHaveCount(0);
    await expect(page.getByRole('button', { name: '微信支付 ¥25.00' })).toBeEnabled();
    // The only order is the coupon payment. Opening WeChat and returning created none.
    expect(sandbox.server.getState(CounterOrders).newOrders).toHaveLength(1);
  });

  test('shows the success if the user cancels in Lumora but then pays in WeChat', async ({ page, sandbox }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    await wechat(page).getByRole('button', { name: '返回 Lumora' }).click();
    await page.getByText('没有付款？取消支付').click();
    await closeAlert(page, '取消支付', '取消支付');
    await expect(getHeading(page, '订单已关闭')).toBeVisible();
    const counterOrders = sandbox.server.getState(CounterOrders);
    const customer = sandbox.server.users.findByPhone(LIN_PHONE)!;
    const order = { customer, shop: testShops.takesCoupons, amount: 25, coupons: 0, method: 'wechat' } as const;
    // The user cancelled in the app before any order existed. Creating one now stands for going on
    // in WeChat, which was still open.
    const begun = counterOrders.create(order, 'in WeChat');
    const lookedUp = page.waitForResponse('**/api/pay/offline/status**');
    // Makes the page behave as if the user had just switched back to it, which prompts the app to
    // check even a payment shown as closed.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await lookedUp;
    // Paid only after the app has asked once. It must therefore keep watching an order that was
    // unpaid at the first look.
    counterOrders.pay(begun);
    await expect(getHeading(page, '支付成功')).toBeVisible();
    // Once the payment has succeeded, the page must no longer offer the way back to pay again.
    await expect(page.getByRole('button', { name: '返回收银台' })).toHaveCount(0);
  });

  test('shows the order as closed after the user cancels in WeChat', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 微信支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await wechat(page).getByRole('button', { name: '取消支付' }).click();
    await expect(getHeading(page, '订单已关闭')).toBeVisible();
    // Cancelling inside WeChat has to free the coupons just as cancelling in the app does.
    expect(getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE);
    await page.getByRole('button', { name: '返回收银台' }).click();
    // The amount stays in the form, so the user can choose another way to pay the same bill.
    await expect(page.getByLabel('付款金额（元）')).toHaveValue('300');
  });
});
