import type { Page } from '@playwright/test';

import { payLinkOf } from '../sandbox/areas/payments';
import { drawQrCode, toPng } from '../sandbox/pictures/qrCode';
import type { Sandbox } from '../sandbox/startSandbox';
import { counters } from '../tests/counters';
import { cameraLookingAt } from './fakeCamera';
import { AGREED, drawSlider, expect, test } from './lumora';

const LIN = '13800000001';
const COUPONS = 268.5;

test.use({
  stored: AGREED,
  signedInAs: LIN,
  ...cameraLookingAt(payLinkOf('https://lumora.example', counters.takesCoupons.id)),
});

/** From the Home tab, with the phone held over the merchant's code. */
async function openCashier(page: Page, amount: string): Promise<void> {
  await page.goto('/');
  await page.getByLabel('扫一扫').click();
  await page.getByLabel('付款金额（元）').fill(amount);
}

/** From the scanner, out of the album. */
async function pickCode(page: Page, link: string): Promise<void> {
  const choosing = page.waitForEvent('filechooser');
  await page.getByLabel('相册').click();
  const buffer = toPng(drawQrCode(link));
  await (await choosing).setFiles({ name: 'code.png', mimeType: 'image/png', buffer });
}

async function confirmWithPassword(page: Page, password = '123456'): Promise<void> {
  await page.getByLabel('支付密码', { exact: true }).fill(password);
}

const goBack = (page: Page) => page.getByRole('button', { name: '返回', exact: true }).click();
const balanceOf = ({ platform }: Sandbox) => platform.people.withPhone(LIN)!.account.coupon_balance;
const title = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('four taps, the amount and the password pay a coffee with coupons', async ({ page, sandbox }) => {
  sandbox.platform.faked.add({ path: '/user/consumer-account', delayMs: 700 });
  await openCashier(page, '38.5');
  // The page comes up whole: a balance that arrived later would move the buttons under the finger.
  expect(await page.getByText('¥268.50').isVisible()).toBe(true);
  await expect(page.locator('video')).toHaveCount(0);
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await confirmWithPassword(page);
  await expect(title(page, '支付成功')).toBeVisible();
  await expect(page.getByText('商家：慢时光咖啡')).toBeVisible();
  expect(balanceOf(sandbox)).toBe(COUPONS - 38.5);

  await page.getByRole('button', { name: '返回首页' }).click();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test('coupons that nobody could count are not called none, and are asked for again', async ({ page }) => {
  await page.route('**/user/consumer-account', (route) => route.abort());
  await openCashier(page, '38.5');
  await expect(page.getByText('¥0.00')).toHaveCount(0);
  await page.unroute('**/user/consumer-account');
  await page.getByText('重试').click();
  await expect(page.getByRole('button', { name: '使用消费券付款 ¥38.50' })).toBeEnabled();
});

test('a code in an album picture opens the cashier with its amount', async ({ page }) => {
  await page.goto('/');
  await page.getByLabel('扫一扫').click();
  await expect(page.getByText('收银台')).toBeVisible();
  await goBack(page);

  await pickCode(page, payLinkOf('https://lumora.example', counters.takesNoCoupons.id, 12));
  await expect(page.getByText('向该商家付款（仅支持微信或支付宝）')).toBeVisible();
  await expect(page.getByRole('button', { name: '微信支付 ¥12.00' })).toBeEnabled();
});

test.describe('when the answer to a payment is lost', () => {
  const ORDERS = '**/user/offline-orders';
  const orders = ({ platform }: Sandbox) => platform.counterOrders.all;

  /** The platform does its work, and the phone hears nothing. */
  const loseAnswer = (page: Page, path: string) =>
    page.route(
      path,
      async (route) => {
        await route.fetch();
        await route.abort();
      },
      { times: 1 },
    );
  const closeAlert = (page: Page, name: string, button = '好的') =>
    page.getByRole('alert', { name }).getByRole('button', { name: button }).click();

  /** From here on, nobody can say what became of the payment, until `ORDERS` answers again. */
  async function payAndHearNothing(page: Page): Promise<void> {
    await loseAnswer(page, '**/api/pay/offline/coupon');
    await page.route(ORDERS, (route) => route.abort());
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await confirmWithPassword(page);
    await closeAlert(page, '暂未收到支付结果');
  }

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
    await closeAlert(page, '上一笔付款结果未知', '暂不付款');
    await page.unroute(ORDERS);
    // The first payment may be found by itself before the press.
    await alipay.click({ timeout: 3000 }).catch(() => {});
    await expect(title(page, '支付成功')).toBeVisible();
    expect(orders(sandbox)).toHaveLength(1);
  });

  test('a slow platform may still be at it, so that another way is not taken unasked', async ({ page, sandbox }) => {
    await openCashier(page, '38.5');
    await page.route('**/api/pay/offline/coupon', (route) => route.abort(), { times: 1 });
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await confirmWithPassword(page);
    await closeAlert(page, '暂未收到支付结果');
    await page.getByRole('button', { name: '支付宝支付 ¥38.50' }).click();
    await closeAlert(page, '上一笔付款结果未知', '暂不付款');
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await confirmWithPassword(page);
    await expect(title(page, '支付成功')).toBeVisible();
    expect(orders(sandbox)).toHaveLength(1);
  });

  test('whoever pays elsewhere, restarts the app and comes back is told before they pay again', async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '38.5');
    await payAndHearNothing(page);
    await goBack(page);
    await pickCode(page, payLinkOf('https://lumora.example', counters.takesNoCoupons.id, 12));
    await loseAnswer(page, '**/api/pay/offline/aggregate');
    await page.getByRole('button', { name: '支付宝支付 ¥12.00' }).click();
    await closeAlert(page, '暂未收到支付结果');

    await page.unroute(ORDERS);
    await page.reload();
    await page.getByLabel('扫一扫').click();
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥38.50');
    await closeAlert(page, '上一笔付款已成功');
    await expect(page.getByLabel('付款金额（元）')).toHaveValue('');
    expect(orders(sandbox)).toHaveLength(2);
  });

  test('coupons and Alipay stay on offer together, and a second tap pays the same order', async ({ page, sandbox }) => {
    await openCashier(page, '300');
    const together = page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' });
    const pay = async () => {
      await together.click();
      await page.getByRole('button', { name: '确认付款' }).click();
      await confirmWithPassword(page);
    };
    await loseAnswer(page, '**/api/pay/offline/combined');
    const refreshed = page.waitForResponse(/consumer-account/);
    await pay();
    await closeAlert(page, '暂未收到支付结果');
    await refreshed;
    expect(balanceOf(sandbox)).toBe(0);

    await pay();
    await page.frameLocator('iframe[title="支付宝"]').getByRole('button', { name: '确认付款' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(orders(sandbox)).toHaveLength(1);
  });

  test('an order that Alipay was never opened for gives its coupons back before another way is taken', async ({
    page,
    sandbox,
  }) => {
    await openCashier(page, '300');
    await loseAnswer(page, '**/api/pay/offline/combined');
    await page.getByRole('button', { name: '消费券 ¥268.50 + 支付宝支付 ¥31.50' }).click();
    await page.getByRole('button', { name: '确认付款' }).click();
    await confirmWithPassword(page);
    await closeAlert(page, '暂未收到支付结果');
    await page.getByRole('button', { name: '支付宝全额支付 ¥300.00' }).click();
    await page.frameLocator('iframe[title="支付宝"]').getByRole('button', { name: '确认付款' }).click();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(orders(sandbox).map(({ state }) => state)).toEqual(['closed', 'paid']);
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
    await page.getByLabel('扫一扫').click();
    await page.getByLabel('付款金额（元）').fill('20');
    await page.route('**/api/pay/offline/coupon', (route) => route.abort(), { times: 1 });
    await pay();
    await closeAlert(page, '暂未收到支付结果');

    await page.reload();
    const lookedUp = page.waitForResponse(/offline-orders/);
    await page.getByLabel('扫一扫').click();
    await lookedUp;
    await page.getByLabel('付款金额（元）').fill('20');
    await pay();
    await expect(title(page, '支付成功')).toBeVisible();
    expect(orders(sandbox)).toHaveLength(2);
  });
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
  await confirmWithPassword(page);
  await page.getByRole('button', { name: '去设置' }).click();

  await page.getByRole('button', { name: '发送验证码' }).click();
  await drawSlider(page);
  await expect(page.getByText(/秒后重发/)).toBeVisible();
  await page.getByPlaceholder('请输入验证码').fill(sandbox.platform.smsCodes.read(LIN, 'reset_password')!);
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
  expect(sandbox.platform.counterOrders.all).toEqual([]);
});

test('whoever leaves while the payment runs hears how it went, and no screen opens', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  let answer = () => {};
  const left = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/api/pay/offline/coupon', (route) => left.then(() => route.continue()));
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await confirmWithPassword(page);
  await goBack(page);
  await expect(page.getByText('收银台')).toHaveCount(0);
  answer();
  await expect(page.getByRole('alert', { name: '支付成功' })).toContainText('已向「慢时光咖啡」支付 ¥38.50');
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
  expect(balanceOf(sandbox)).toBe(COUPONS - 38.5);
});

test('a session that ends at the cashier leaves a way to sign in, and a way out', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  const { people, counterOrders, requests } = sandbox.platform;
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  people.endSessions(people.withPhone(LIN)!);
  await confirmWithPassword(page);
  await expect(page.getByPlaceholder('请输入手机号')).toBeVisible();
  const asked = requests.length;
  await goBack(page);
  await expect(page.getByText('请先登录...')).toBeVisible();
  expect(requests.slice(asked)).toEqual([]);
  await goBack(page);
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
  expect(counterOrders.all).toEqual([]);
});

test.describe('in WeChat', () => {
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
    await page.getByLabel('扫一扫').click();
    await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥25.00');
  });

  test('coming back unpaid shows no earlier payment as this one', async ({ page, sandbox }) => {
    await openCashier(page, '38.5');
    await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
    await confirmWithPassword(page);
    await page.getByRole('button', { name: '返回首页' }).click();

    await page.getByLabel('扫一扫').click();
    await page.getByLabel('付款金额（元）').fill('25');
    await page.getByRole('button', { name: '微信支付 ¥25.00' }).click();
    const lookedUp = page.waitForResponse(/offline-orders/);
    await wechat(page).getByRole('button', { name: '返回 Lumora' }).click();
    await lookedUp;
    await page.getByRole('button', { name: '同步付款结果' }).click();
    await expect(page.getByRole('button', { name: '微信支付 ¥25.00' })).toBeEnabled();
    expect(sandbox.platform.counterOrders.all).toHaveLength(1);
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
  });
});

test('large coupon payments want an SMS code, and Alipay tells through the platform', async ({ page, sandbox }) => {
  sandbox.platform.people.withPhone(LIN)!.account.coupon_balance = 800;
  await openCashier(page, '1000');
  await page.getByRole('button', { name: '消费券 ¥800.00 + 支付宝支付 ¥200.00' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  await confirmWithPassword(page);
  await expect(page.getByText('验证码已发送至 138****0001')).toBeVisible();
  await page.getByPlaceholder('请输入验证码').fill(sandbox.platform.smsCodes.read(LIN, 'offline_pay')!);
  await page.getByRole('button', { name: '确认支付' }).click();

  const alipay = page.frameLocator('iframe[title="支付宝"]');
  await expect(alipay.getByText('¥200.00')).toBeVisible();
  await alipay.getByRole('button', { name: '确认付款' }).click();
  await expect(title(page, '支付成功')).toBeVisible();
  expect(balanceOf(sandbox)).toBe(0);

  // No cashier waits there to take the same once more.
  await page.goBack();
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
});
