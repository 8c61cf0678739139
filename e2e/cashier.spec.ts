import type { Page, Route } from '@playwright/test';

import { localTime } from '../sandbox/core/localTime';
import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { SmsCodes } from '../sandbox/signIn/SmsCodes';
import { counters, shareOf } from '../tests/counters';
import { AGREED, drawSlider, expect, loseAnswer, openScreen, signInAgain, storeSession, test } from './lumora';
import {
  balanceOf,
  closeAlert,
  confirmWithPassword,
  COUPONS,
  goBack,
  LIN,
  ORDERS,
  ordersOf,
  payAndHearNothing,
  title,
} from './paying';

test.use({ stored: AGREED, signedInAs: LIN });

/** As after a look at the merchant's code. */
async function openCashier(page: Page, amount: string): Promise<void> {
  await openScreen(page, 'PayWithCoupon', { share: shareOf(counters.takesCoupons) });
  await page.getByLabel('付款金额（元）').fill(amount);
}

/** As it stands in a browser, where a page takes its place. */
const alipay = (page: Page) => page.frameLocator('iframe[title="支付宝"]');

/** Coupons and Alipay share the amount, and people turn back in Alipay. */
async function turnBackInAlipay(page: Page): Promise<void> {
  await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  await confirmWithPassword(page);
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
}

const reopenCashier = (page: Page) => page.getByRole('button', { name: '打开', exact: true }).click();

test('coupons that nobody could count are not called none, and are asked for again', async ({ page }) => {
  await page.route('**/user/consumer-account', (route) => route.abort());
  await openCashier(page, '38.5');
  await expect(page.getByText('¥0.00')).toHaveCount(0);
  await page.unroute('**/user/consumer-account');
  await page.getByText('重试').click();
  await expect(page.getByRole('button', { name: '使用消费券付款 ¥38.50' })).toBeEnabled();
});

test.describe('when the answer to a payment is lost', () => {
  test('it is found by itself once the line is back', async ({ page, sandbox }) => {
    await openCashier(page, '38.5');
    await payAndHearNothing(page);
    await page.unroute(ORDERS);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(balanceOf(sandbox)).toBe(COUPONS - 38.5);
  });

  test('no other payment begins unasked while nobody knows, and none at all once it is known', async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '38.5');
    await payAndHearNothing(page);
    const alipay = page.getByRole('button', { name: '支付宝支付 ¥38.50' });
    await alipay.click();
    await closeAlert(page, '刚才的付款可能已经成功', '查看订单');
    await expect(page.getByText('我的订单')).toBeVisible();
    await page.goBack();
    await page.unroute(ORDERS);
    // The first payment may be found by itself before the press.
    await alipay.click({ timeout: 3000 }).catch(() => {});
    await closeAlert(page, '上一笔付款已成功');
    expect(ordersOf(sandbox)).toHaveLength(1);
  });

  test('a slow platform may still be at it, so that another way is not taken unasked', async ({ page, sandbox }) => {
    await openCashier(page, '38.5');
    await page.route('**/api/pay/offline/coupon', (route) => route.abort(), { times: 1 });
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await confirmWithPassword(page);
    await closeAlert(page, '暂未收到支付结果');
    await page.getByRole('button', { name: '支付宝支付 ¥38.50' }).click();
    await closeAlert(page, '刚才的付款可能已经成功', '查看订单');
    await page.goBack();
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await closeAlert(page, '刚才的付款还没确认', '还是刚才那笔');
    await confirmWithPassword(page);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox)).toHaveLength(1);
  });

  test('the press that the app asks for ends in the result of this very payment, though nobody tells the orders', async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '38.5');
    await payAndHearNothing(page);
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await confirmWithPassword(page);
    await expect(title(page, '支付成功')).toBeVisible();
    await expect(page.getByText(`订单号：${ordersOf(sandbox)[0]!.orderNo}`)).toBeVisible();
    expect(ordersOf(sandbox)).toHaveLength(1);
  });

  test('coupons and Alipay stay on offer together, and a second tap pays the same order', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    const together = page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' });
    const pay = async () => {
      await together.click();
      await page.getByRole('button', { name: '确认付款' }).click();
      await confirmWithPassword(page);
    };
    await loseAnswer(page, 'POST', '**/api/pay/offline/combined');
    const refreshed = page.waitForResponse(/consumer-account/);
    await pay();
    await closeAlert(page, '暂未收到支付结果');
    await refreshed;
    expect(balanceOf(sandbox)).toBe(0);

    await pay();
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox)).toHaveLength(1);
  });

  test('coupons that its order keeps pay the next sum that is typed', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    await loseAnswer(page, 'POST', '**/api/pay/offline/combined');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await confirmWithPassword(page);
    await closeAlert(page, '暂未收到支付结果');
    await page.getByLabel('付款金额（元）').fill('310');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥41.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await confirmWithPassword(page);
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox).map(({ state, coupons }) => [state, coupons])).toEqual([
      ['closed', COUPONS],
      ['paid', COUPONS],
    ]);
  });

  test('an order that Alipay was never opened for gives its coupons back before another way is taken', async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '300');
    await loseAnswer(page, 'POST', '**/api/pay/offline/combined');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await confirmWithPassword(page);
    await closeAlert(page, '暂未收到支付结果');
    await page.getByRole('button', { name: '支付宝全额支付 ¥300.00' }).click();
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox).map(({ state }) => state)).toEqual(['closed', 'paid']);
    expect(balanceOf(sandbox)).toBe(COUPONS);
  });

  // What a gateway says in the platform's place.
  for (const [what, goOn, answer] of [
    ['whoever leaves', goBack, { status: 408, json: { message: 'Request Timeout' } }],
    ['whoever closes the app', (page: Page) => page.reload(), { status: 200, json: {} }],
  ] as const)
    test(`${what} has the coupons back that Alipay was never opened for`, async ({ page, sandbox }) => {
      await openCashier(page, '300');
      const answerForPlatform = async (route: Route) => {
        await route.fetch();
        await route.fulfill(answer);
      };
      await page.route('**/api/pay/offline/combined', answerForPlatform, { times: 1 });
      await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
      await page.getByRole('button', { name: '确认付款' }).click();
      await confirmWithPassword(page);
      await closeAlert(page, '暂未收到支付结果');
      expect(balanceOf(sandbox)).toBe(0);
      await goOn(page);
      await expect.poll(() => ordersOf(sandbox)[0]!.state).toBe('closed');
      expect(balanceOf(sandbox)).toBe(COUPONS);
    });

  test('an equal payment that was shown before is not taken for it, also after a restart', async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '20');
    const pay = async () => {
      await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).click();
      await confirmWithPassword(page);
    };
    await pay();
    await page.getByRole('button', { name: '返回首页' }).click();
    await reopenCashier(page);
    await page.getByLabel('付款金额（元）').fill('20');
    await page.route('**/api/pay/offline/coupon', (route) => route.abort(), { times: 1 });
    await pay();
    await closeAlert(page, '暂未收到支付结果');

    await page.reload();
    const lookedUp = page.waitForResponse(/offline-orders/);
    await reopenCashier(page);
    await lookedUp;
    await page.getByLabel('付款金额（元）').fill('20');
    await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).click();
    await closeAlert(page, '刚才的付款还没确认', '还是刚才那笔');
    await confirmWithPassword(page);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox)).toHaveLength(2);
  });

  test('a second try asks for no password any more once the first is found to be paid', async ({ page, sandbox }) => {
    await openCashier(page, '38.5');
    await payAndHearNothing(page);
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    const password = page.getByLabel('支付密码', { exact: true });
    await expect(password).toBeVisible();
    await page.unroute(ORDERS);
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(title(page, '支付成功')).toBeVisible();
    await expect(password).toHaveCount(0);
    expect(ordersOf(sandbox)).toHaveLength(1);
  });

  test('a second coffee of the same price is paid for, though nobody knows of the first', async ({ page, sandbox }) => {
    await openCashier(page, '38.5');
    await payAndHearNothing(page);
    await page.getByLabel('付款金额（元）').fill('');
    await page.getByLabel('付款金额（元）').fill('38.5');
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await closeAlert(page, '刚才的付款还没确认', '另一笔新消费');
    await confirmWithPassword(page);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox)).toHaveLength(2);
  });
});

test('two windows that pay the same at the same moment take it once, unless people want it twice', async ({
  page,
  context,
  sandbox,
}) => {
  const other = await context.newPage();
  const windows = [page, other];
  for (const each of windows) {
    await openCashier(each, '38.5');
    await each.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  }
  await Promise.all(windows.map((each) => confirmWithPassword(each)));
  const told = (each: Page) => title(each, '支付成功').or(each.getByRole('alert'));
  for (const each of windows) await expect(told(each).first()).toBeVisible();
  expect(ordersOf(sandbox)).toHaveLength(1);
});

test('a wrong password is gone when the right one is typed', async ({ page }) => {
  await openCashier(page, '20');
  await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).click();
  await confirmWithPassword(page, '111111');
  await expect(page.getByText('支付密码错误')).toBeVisible();
  await expect(page.getByLabel('支付密码', { exact: true })).toHaveValue('');
  await confirmWithPassword(page);
  await expect(title(page, '支付成功')).toBeVisible();
});

test('who has no payment password sets one on the way, and pays', async ({ page, sandbox }) => {
  const lin = sandbox.platform.people.withPhone(LIN)!;
  lin.paymentPassword = undefined;
  lin.profile.hasPaymentPassword = false;
  await openCashier(page, '38.5');
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await page.getByRole('button', { name: '去设置' }).click();

  await page.getByRole('button', { name: '发送验证码' }).click();
  await drawSlider(page);
  await expect(page.getByText(/秒后重发/)).toBeVisible();
  await page.getByPlaceholder('请输入验证码').fill(sandbox.platform.of(SmsCodes).read(LIN, 'reset_password')!);
  await page.getByPlaceholder('请输入6位数字支付密码').fill('246810');
  await page.getByPlaceholder('请再次输入支付密码').fill('246810');
  await page.getByRole('button', { name: '确认设置' }).click();
  await page.getByRole('alert', { name: '提示' }).getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('已设置')).toBeVisible();

  await goBack(page);
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await confirmWithPassword(page, '246810');
  await expect(title(page, '支付成功')).toBeVisible();
});

test('a double tap sends one check and one payment', async ({ page, sandbox }) => {
  await openCashier(page, '20');
  await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).dblclick();
  for (const digit of '12345') await page.getByRole('button', { name: digit, exact: true }).click();
  await page.getByRole('button', { name: '6', exact: true }).dblclick();
  await expect(title(page, '支付成功')).toBeVisible();
  const sent = sandbox.platform.requests.map(({ path }) => path).filter((path) => /verify|offline\/coupon/.test(path));
  expect(sent).toEqual(['/user/payment-password/verify', '/api/pay/offline/coupon']);
});

test('a password check releases only the payment that it was made for', async ({ page, sandbox }) => {
  await openCashier(page, '20');
  sandbox.platform.faked.add({ path: '/user/payment-password/verify', delayMs: 3000, times: 1 });
  const checked = page.waitForResponse(/payment-password\/verify/);
  await page.getByRole('button', { name: '使用消费券付款 ¥20.00' }).click();
  await confirmWithPassword(page);
  await page.getByRole('button', { name: '关闭' }).click();
  await page.getByLabel('付款金额（元）').fill('200');
  await page.getByRole('button', { name: '使用消费券付款 ¥200.00' }).click();

  await checked;
  await expect(page.getByText('向「慢时光咖啡」支付 ¥200.00')).toBeVisible();
  await page.getByRole('button', { name: '关闭' }).click();
  expect(sandbox.platform.of(CounterOrders).all).toEqual([]);
});

test('whoever goes back while the password is checked has paid nothing', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  sandbox.platform.faked.add({ path: '/user/payment-password/verify', delayMs: 1500, times: 1 });
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  const checked = page.waitForResponse(/payment-password\/verify/);
  await confirmWithPassword(page);
  await page.goBack();
  await checked;
  // Whatever leaves upon the check arrives before this.
  await page.evaluate(() => fetch('/user/profile'));
  expect(ordersOf(sandbox)).toEqual([]);
});

test('nobody pays for whom another window has signed out', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  await storeSession(page, sandbox, '13800000002');
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await confirmWithPassword(page);
  await expect(page.getByText('登录账号已变更，本次操作未提交，请核对后重试')).toBeVisible();
  // The cashier is the other one's now, and begins anew.
  await expect(page.getByLabel('付款金额（元）')).toHaveValue('');
  expect(ordersOf(sandbox)).toEqual([]);
});

test.describe('a payment whose page was left before anybody knew how it ended', () => {
  const STATUS = '**/api/pay/offline/status**';
  const PENDING = { success: true, data: { payment_status: 'pending', status: 0 } };
  const payInAlipay = async (page: Page) => {
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
  };

  test.beforeEach(async ({ page }) => {
    await openCashier(page, '25');
    await page.route(STATUS, (route) => route.fulfill({ json: PENDING }));
    await payInAlipay(page);
    await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
  });

  test('is told at the cashier beneath', async ({ page, sandbox }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await expect(page.getByRole('button', { name: '支付宝支付 ¥25.00' })).toBeVisible();
    await page.unroute(STATUS);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox)).toHaveLength(1);
  });

  test('leaves what is typed for the next one, and is told above it', async ({ page, sandbox }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await page.getByLabel('付款金额（元）').fill('30');
    await page.unroute(STATUS);
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥25.00');
    await closeAlert(page, '上一笔付款已成功');
    await page.getByRole('button', { name: '支付宝支付 ¥30.00' }).click();
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox).map(({ amount, state }) => [amount, state])).toEqual([
      [25, 'paid'],
      [30, 'paid'],
    ]);
  });

  test('is told before the next one at this shop', async ({ page }) => {
    await goBack(page);
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await page.unroute(STATUS);
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥25.00');
  });

  test('shows its result with its own time, above a cashier that stays as it was', async ({ page, sandbox }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await page.getByLabel('付款金额（元）').fill('30');
    await page.clock.setFixedTime(Date.now() + 8 * 60_000);
    await page.getByRole('button', { name: '支付宝支付 ¥30.00' }).click();
    await closeAlert(page, '刚才的付款还在确认', '查看结果');
    await page.unroute(STATUS);
    await expect(title(page, '支付成功')).toBeVisible();
    await expect(page.getByText(localTime(ordersOf(sandbox)[0]!.createdAt).slice(0, 16))).toBeVisible();
    await goBack(page);
    await expect(page.getByLabel('付款金额（元）')).toHaveValue('30');
  });

  test('is not taken for the second coffee, and people are asked once whether it was paid', async ({
    page,
    sandbox,
  }) => {
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await closeAlert(page, '刚才的付款还在确认', '查看结果');
    await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
    await page.goBack();
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await closeAlert(page, '刚才的付款还在确认', '再付一笔');
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect.poll(() => ordersOf(sandbox).map(({ state }) => state)).toEqual(['paid', 'paid']);
  });

  test('turns no cashier of another window into its result', async ({ page, context }) => {
    const other = await context.newPage();
    await openScreen(other, 'PayWithCoupon', { share: shareOf(counters.takesCoupons) });
    await other.getByLabel('付款金额（元）').fill('30');
    await page.unroute(STATUS);
    await expect(title(page, '支付成功')).toBeVisible();
    await other.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(other.getByLabel('付款金额（元）')).toHaveValue('30');
  });
});

test('hours later, an unpaid payment is cancelled with one press, and never spoken of again', async ({
  page,
  sandbox,
}) => {
  await openCashier(page, '25');
  await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
  await page.clock.setFixedTime(Date.now() + 3 * 3_600_000);
  await page.reload();
  await reopenCashier(page);
  await page.getByLabel('付款金额（元）').fill('12');
  await page.getByRole('button', { name: '支付宝支付 ¥12.00' }).click();
  await closeAlert(page, '上一笔一直没有付款', '取消上一笔，继续付款');
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await expect(title(page, '支付成功')).toBeVisible();
  expect(ordersOf(sandbox).map(({ state }) => state)).toEqual(['closed', 'paid']);
});

test('the question whether to cancel goes when the money is there', async ({ page, sandbox }) => {
  await openCashier(page, '25');
  await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await page.getByText('没有付款？取消支付').click();
  await expect(page.getByRole('alert', { name: '取消支付' })).toBeVisible();
  sandbox.platform.of(CounterOrders).pay(ordersOf(sandbox)[0]!);
  await expect(page.getByRole('alert', { name: '取消支付' })).toHaveCount(0);
  await expect(title(page, '支付成功')).toBeVisible();
});

test('a cancelling that fails is told', async ({ page, sandbox }) => {
  await openCashier(page, '25');
  await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await page.getByText('没有付款？取消支付').click();
  sandbox.platform.faked.add({ path: '/api/pay/offline/timeout-close', status: 502 });
  await closeAlert(page, '取消支付', '取消支付');
  await closeAlert(page, '提示');
  expect(ordersOf(sandbox)[0]!.state).toBe('pending');
});

test('whoever comes back from Alipay without paying can soon go on, and cancel', async ({ page, sandbox }) => {
  await openCashier(page, '300');
  await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  await confirmWithPassword(page);
  await alipay(page).getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('正在确认支付结果，请稍候…')).toBeVisible();
  await expect(page.getByRole('button', { name: '返回首页' })).toBeVisible({ timeout: 10_000 });
  await page.getByText('没有付款？取消支付').click();
  await closeAlert(page, '取消支付', '取消支付');
  await expect(title(page, '订单已关闭')).toBeVisible();
  expect(balanceOf(sandbox)).toBe(COUPONS);
  await page.getByRole('button', { name: '返回收银台' }).click();
  await expect(page.getByLabel('付款金额（元）')).toHaveValue('300');
});

test('whoever leaves an unpaid payment and says so has its coupons back at once', async ({ page, sandbox }) => {
  await openCashier(page, '300');
  await turnBackInAlipay(page);
  await goBack(page);
  // Closing the question answers nothing.
  await page.keyboard.press('Escape');
  await expect(title(page, '支付结果')).toBeVisible();
  await goBack(page);
  await closeAlert(page, '这笔付款还没有结果', '没有付款，取消订单');
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await expect.poll(() => balanceOf(sandbox)).toBe(COUPONS);
});

test('an order that can not be closed when people leave is closed once the line is back', async ({ page, sandbox }) => {
  await openCashier(page, '300');
  await turnBackInAlipay(page);
  const CLOSE = '**/api/pay/offline/timeout-close';
  const tried = page.waitForRequest(CLOSE);
  await page.route(CLOSE, (route) => route.abort());
  await goBack(page);
  await closeAlert(page, '这笔付款还没有结果', '没有付款，取消订单');
  await tried;
  await page.unroute(CLOSE);
  await page.reload();
  await expect.poll(() => balanceOf(sandbox)).toBe(COUPONS);
});

test.describe('coupons that an unpaid payment in Alipay keeps', () => {
  for (const [where, route, params] of [
    ['in the wallet', 'Wallet', {}],
    ['among the coupons', 'Coupon', {}],
    ['where they are withdrawn', 'UnifiedWithdraw', { role: 'consumer' }],
    ['at the next cashier', 'PayWithCoupon', { share: shareOf(counters.takesCoupons) }],
  ] as const)
    test(`are offered back ${where}, days later, too`, async ({ page }) => {
      await openCashier(page, '300');
      await turnBackInAlipay(page);
      await page.clock.setFixedTime(Date.now() + 2 * 86_400_000);
      await openScreen(page, route, params);
      await page.getByRole('button', { name: '取消支付' }).click();
      await expect(page.getByRole('alert', { name: '上一笔支付尚未完成' })).toContainText(/\d\d\/\d\d \d\d:\d\d 向「/);
      await closeAlert(page, '上一笔支付尚未完成', '取消支付');
      await expect(page.getByText(/268[.]50|^269$/).first()).toBeVisible();
      await expect(page.getByRole('button', { name: '取消支付' })).toHaveCount(0);
    });

  test('are offered back at the cashier beneath, and pay a corrected amount', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    await turnBackInAlipay(page);
    await page.goBack();
    await closeAlert(page, '这笔付款还没有结果', '已经付款');
    // They are not to be had before the payment is cancelled.
    await expect(page.getByRole('button', { name: '使用消费券付款', exact: true })).toBeDisabled();
    await page.getByRole('button', { name: '取消支付' }).click();
    await closeAlert(page, '上一笔支付尚未完成', '取消支付');
    await page.getByLabel('付款金额（元）').fill('30');
    await page.getByRole('button', { name: '使用消费券付款 ¥30.00' }).click();
    await confirmWithPassword(page);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(balanceOf(sandbox)).toBe(COUPONS - 30);
  });
});

test('what another window has read of among the orders is not paid a second time from this one', async ({
  page,
  context,
  sandbox,
}) => {
  await openCashier(page, '38.5');
  await payAndHearNothing(page);
  const other = await context.newPage();
  await openScreen(other, 'Orders');
  await expect(other.getByText('¥38.50')).toBeVisible();
  await expect.poll(() => other.evaluate(() => localStorage.getItem('@pay:unsettled'))).toBe('[]');

  await page.unroute(ORDERS);
  // It may be found by itself before the press.
  await page
    .getByRole('button', { name: '微信支付 ¥38.50' })
    .click({ timeout: 3000 })
    .catch(() => {});
  await expect(title(page, '支付成功').or(page.getByRole('alert', { name: '上一笔付款已成功' }))).toBeVisible();
  expect(ordersOf(sandbox)).toHaveLength(1);
});

test.describe('behind Alipay', () => {
  test.beforeEach(async ({ page }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '支付宝支付 ¥25.00' }).click();
    await expect(alipay(page).getByText('¥25.00')).toBeVisible();
  });

  test('a session that has ended hides no result from who signs in again', async ({ page, sandbox }) => {
    sandbox.platform.people.endSessions(sandbox.platform.people.withPhone(LIN)!);
    sandbox.platform.faked.add({ path: '/api/pay/offline/status', status: 401, body: { success: false }, times: 1 });
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await signInAgain(page, sandbox, LIN);
    await expect(title(page, '支付成功')).toBeVisible();
  });

  test('a payment that the shop has refunded meanwhile is called that', async ({ page, sandbox }) => {
    const counterOrders = sandbox.platform.of(CounterOrders);
    counterOrders.onPaid((order) => counterOrders.refund(order));
    await alipay(page).getByRole('button', { name: '确认付款' }).click();
    await expect(title(page, '订单已退款')).toBeVisible();
  });
});

test.describe('in WeChat', () => {
  // The platform writes its own local time.
  test.use({ timezoneId: 'Asia/Tokyo' });

  const wechat = (page: Page) => page.frameLocator('iframe[title="微信"]');

  test('coupons and WeChat share the amount, and the result is known at once', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 微信支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await expect(wechat(page).getByText('¥31.50')).toBeVisible();
    await wechat(page).getByRole('button', { name: '立即支付' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(balanceOf(sandbox)).toBe(0);
  });

  test('coming back paid but without a word finds the payment', async ({ page }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
  });

  test('whoever finds the app restarted after paying is told before they pay again', async ({ page }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    const paid = page.waitForResponse(/mini-program\/orders/);
    await page.route('**/user/offline-orders', (route) => route.abort(), { times: 1 });
    await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
    await paid;
    await page.reload();
    await reopenCashier(page);
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥25.00');
  });

  test('a payment of yesterday is told as that when people come back, and the next one is taken', async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    await expect(wechat(page).getByText('¥25.00')).toBeVisible();
    await page.clock.setFixedTime(Date.now() + 86_400_000);
    await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
    const reminder = page.getByRole('alert', { name: '上一笔付款已成功' });
    await expect(reminder).toContainText(/\d\d\/\d\d \d\d:\d\d 向「慢时光咖啡」支付的 ¥25.00 已付成功/);
    await closeAlert(page, '上一笔付款已成功');
    await page.getByRole('button', { name: '使用消费券付款 ¥25.00' }).click();
    await confirmWithPassword(page);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(ordersOf(sandbox)).toHaveLength(2);
  });

  test('whoever has seen a payment among their orders is not reminded of it', async ({ page }) => {
    await openCashier(page, '25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    await expect(wechat(page).getByText('¥25.00')).toBeVisible();
    await page.route(ORDERS, (route) => route.abort());
    const paid = page.waitForResponse(/mini-program\/orders/);
    await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
    await paid;
    await page.unroute(ORDERS);

    await openScreen(page, 'Orders');
    await expect(page.getByText('¥25.00')).toBeVisible();
    await expect.poll(() => page.evaluate(() => localStorage.getItem('@pay:unsettled'))).toBe('[]');
    await goBack(page);
    await openScreen(page, 'PayWithCoupon', { share: shareOf(counters.takesCoupons) });
    const lookedUp = page.waitForResponse(/offline-orders/);
    await lookedUp;
    await expect(page.getByRole('alert')).toHaveCount(0);
  });

  test('coming back unpaid shows no earlier payment as this one', async ({ page, sandbox }) => {
    await openCashier(page, '38.5');
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await confirmWithPassword(page);
    await page.getByRole('button', { name: '返回首页' }).click();

    await reopenCashier(page);
    await page.getByLabel('付款金额（元）').fill('25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    const lookedUp = page.waitForResponse(/offline-orders/);
    await wechat(page).getByRole('button', { name: '返回 Lumora' }).click();
    await lookedUp;
    await page.getByRole('button', { name: '同步付款结果' }).click();
    await expect(page.getByText('暂未查到这笔付款的结果')).toBeVisible({ timeout: 20_000 });
    await expect(page.getByRole('button', { name: '微信支付 ¥25.00' })).toBeEnabled();
    expect(sandbox.platform.of(CounterOrders).all).toHaveLength(1);
  });

  test('on a small phone, the way to the result is in sight after coming back, not another payment', async ({
    page,
  }) => {
    await page.setViewportSize({ width: 360, height: 720 });
    await openCashier(page, '300');
    await page.getByRole('button', { name: '微信全额支付 ¥300.00' }).click();
    await wechat(page).getByRole('button', { name: '返回 Lumora' }).click();
    await expect(page.getByRole('button', { name: '同步付款结果' })).toBeInViewport({ ratio: 1 });
  });

  test('cancelling there ends as a closed order, not as a success', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 微信支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await wechat(page).getByRole('button', { name: '取消支付' }).click();
    await expect(title(page, '订单已关闭')).toBeVisible();
    expect(balanceOf(sandbox)).toBe(COUPONS);
    await page.getByRole('button', { name: '返回收银台' }).click();
    await expect(page.getByLabel('付款金额（元）')).toHaveValue('300');
  });
});
