import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { payLinkOf } from '../sandbox/payment/payLinks';
import { drawQrCode, toPng } from '../sandbox/pictures/qrCode';
import { SmsCodes } from '../sandbox/signIn/SmsCodes';
import { counters } from '../tests/counters';
import { cameraLookingAt } from './fakeCamera';
import { AGREED, expect, loseAnswer, test } from './lumora';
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

test('a code in an album picture opens the cashier with its amount', async ({ page }) => {
  await page.goto('/');
  await page.getByLabel('扫一扫').click();
  await expect(page.getByText('收银台')).toBeVisible();
  await goBack(page);

  await pickCode(page, payLinkOf('https://lumora.example', counters.takesNoCoupons.id, 12));
  await expect(page.getByText('向该商家付款（仅支持微信或支付宝）')).toBeVisible();
  await expect(page.getByRole('button', { name: '微信支付 ¥12.00' })).toBeEnabled();
});

test('the camera rests behind another tab, and whoever comes back stays, though it still sees the code', async ({
  page,
}) => {
  await page.addInitScript(() => {
    const { mediaDevices } = navigator;
    const ask = mediaDevices.getUserMedia.bind(mediaDevices);
    const tracks: MediaStreamTrack[] = [];
    const passTwoSeconds = () => {
      const { now } = Date;
      Date.now = () => now() + 2000;
    };
    mediaDevices.getUserMedia = async (wanted) => {
      const stream = await ask(wanted);
      // Slow phones take so long.
      passTwoSeconds();
      tracks.push(...stream.getTracks());
      return stream;
    };
    const { getImageData } = OffscreenCanvasRenderingContext2D.prototype;
    let read = 0;
    let isAway = false;
    OffscreenCanvasRenderingContext2D.prototype.getImageData = function (...place) {
      read += 1;
      const picture = getImageData.apply(this, place);
      if (isAway) picture.data.fill(255);
      return picture;
    };
    const filming = () => tracks.filter(({ readyState }) => readyState === 'live').length;
    const hold = (before: boolean) => void (isAway = !before);
    Object.assign(window, { filming, cameras: () => tracks.length, read: () => read, hold, passTwoSeconds });
  });
  const filming = () => page.evaluate<number>('filming()');
  const read = () => page.evaluate<number>('read()');
  /** People turn to other tabs and back. */
  const turn = (...states: DocumentVisibilityState[]) =>
    page.evaluate((each) => {
      for (const value of each) {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }
    }, states);

  await page.goto('/');
  await page.getByLabel('扫一扫').click();
  await expect(page.getByText('收银台')).toBeVisible();
  await goBack(page);
  await expect.poll(filming).toBe(1);
  await turn('hidden');
  await expect.poll(filming).toBe(0);

  // They look back, and are away again before the camera has begun.
  const cameras = () => page.evaluate<number>('cameras()');
  const [asked, before] = [await cameras(), await read()];
  await turn('visible');
  await turn('hidden');
  await expect.poll(cameras).toBe(asked + 1);
  await page.evaluate('passTwoSeconds()');
  await turn('visible', 'hidden', 'visible');
  await expect.poll(read).toBeGreaterThan(before + 3);
  await expect(page.getByRole('heading', { name: '扫一扫' })).toBeVisible();
  expect(await filming()).toBe(1);

  // Whoever holds it up again means it.
  await page.evaluate('hold(false)');
  const seen = await read();
  await expect.poll(read).toBeGreaterThan(seen + 1);
  await page.evaluate('passTwoSeconds()');
  await turn('hidden', 'visible');
  await expect.poll(read).toBeGreaterThan(seen + 5);
  await page.evaluate('hold(true)');
  await expect(page.getByText('收银台')).toBeVisible();
});

test('whoever pays elsewhere, restarts the app and comes back is told before they pay again', async ({
  page,
  sandbox,
}) => {
  await openCashier(page, '38.5');
  await payAndHearNothing(page);
  await page.getByRole('button', { name: '返回收银台' }).click();
  await goBack(page);
  await pickCode(page, payLinkOf('https://lumora.example', counters.takesNoCoupons.id, 12));
  await loseAnswer(page, 'POST', '**/api/pay/offline/aggregate');
  await page.getByRole('button', { name: '支付宝支付 ¥12.00' }).click();
  await closeAlert(page, '支付失败');

  await page.unroute(ORDERS);
  await page.reload();
  await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥38.50');
  await closeAlert(page, '上一笔付款已成功');
  await page.getByLabel('扫一扫').click();
  await expect(page.getByLabel('付款金额（元）')).toHaveValue('');
  expect(ordersOf(sandbox)).toHaveLength(2);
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
  await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText(
    '向「慢时光咖啡」支付的 ¥38.50 已付成功',
  );
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
  expect(balanceOf(sandbox)).toBe(COUPONS - 38.5);
});

test('a session that ends at the cashier leaves a way to sign in, and a way out', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  const { people, requests } = sandbox.platform;
  const counterOrders = sandbox.platform.of(CounterOrders);
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  people.endSessions(people.withPhone(LIN)!);
  await confirmWithPassword(page);
  await expect(page.getByPlaceholder('请输入手机号')).toBeVisible();
  const asked = requests.length;
  await goBack(page);
  await expect(page.getByText('请先登录...')).toBeVisible();
  expect(requests.slice(asked).filter(({ path }) => !path.startsWith('/api/public'))).toEqual([]);
  await goBack(page);
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
  expect(counterOrders.all).toEqual([]);
});

test('large coupon payments want an SMS code, and Alipay tells through the platform', async ({ page, sandbox }) => {
  sandbox.platform.people.withPhone(LIN)!.account.coupon_balance = 800;
  await openCashier(page, '1000');
  await page.getByRole('button', { name: '消费券 ¥800.00 + 支付宝支付 ¥200.00' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  await confirmWithPassword(page);
  await expect(page.getByText('验证码已发送至 138****0001')).toBeVisible();
  await page.getByPlaceholder('请输入验证码').fill(sandbox.platform.of(SmsCodes).read(LIN, 'offline_pay')!);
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
