/*
 * Drives payments at a shop's counter through the browser, from scanning a code to the result, and
 * compares what the page says with the balances and orders in the sandbox server. The fake camera
 * shows the link of a shop that takes coupons, and codes of another shop come in through the photo
 * album. Some tests hold back or lose a response, or end the session halfway, to see what the app
 * then tells the user. The camera test replaces browser functions before the app loads, so that it
 * can count cameras and frames.
 */
import type { Page } from '@playwright/test';

import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { createPayLink } from '../sandbox/payment/payLinks';
import { drawQrCode, encodePng } from '../sandbox/pictures/qrCode';
import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import { testShops } from '../tests/testShops';
import { createFakeCameraOptions } from './fakeCamera';
import { AGREEMENT_ACCEPTED, expect, loseNextResponse, test } from './fixtures';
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

test.use({
  initialStorage: AGREEMENT_ACCEPTED,
  signedInAs: LIN_PHONE,
  ...createFakeCameraOptions(createPayLink('https://lumora.example', testShops.takesCoupons.id)),
});

/** Scans the shop's code from the Home tab and enters the amount. */
async function openCashier(page: Page, amount: string): Promise<void> {
  await page.goto('/');
  await page.getByLabel('扫一扫').click();
  await page.getByLabel('付款金额（元）').fill(amount);
}

/** Scans a photo of this code, which the user selects in the album. */
async function pickCodeFromAlbum(page: Page, link: string): Promise<void> {
  // Start waiting before the tap, or the file chooser could open before anyone listens for it.
  const choosing = page.waitForEvent('filechooser');
  await page.getByLabel('相册').click();
  const buffer = encodePng(drawQrCode(link));
  await (await choosing).setFiles({ name: 'code.png', mimeType: 'image/png', buffer });
}

test('pays a shop with coupons after the user has scanned its code', async ({ page, sandbox }) => {
  // `openCashier` returns once the amount is filled in, and the `isVisible()` check after it
  // doesn't wait. With this reply 700 ms late, a page that appeared before its balance would fail
  // there.
  sandbox.server.fakeReplies.add({ path: '/user/consumer-account', delayMs: 700 });
  await openCashier(page, '38.5');
  // The page appears together with the balance. If the balance came later, it would move the buttons under the user's
  // finger.
  expect(await page.getByText('¥268.50').isVisible()).toBe(true);
  await expect(page.locator('video')).toHaveCount(0);
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page);
  await expect(getHeading(page, '支付成功')).toBeVisible();
  await expect(page.getByText('商家：慢时光咖啡')).toBeVisible();
  expect(getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE - 38.5);

  await page.getByRole('button', { name: '返回首页' }).click();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test('fills in the amount from a payment code in the photo album', async ({ page }) => {
  await page.goto('/');
  await page.getByLabel('扫一扫').click();
  await expect(page.getByText('收银台')).toBeVisible();
  // The fake camera still shows the first shop's code. The scanner must not open the cashier again
  // for it, or the album button would be gone.
  await goBack(page);

  await pickCodeFromAlbum(page, createPayLink('https://lumora.example', testShops.takesNoCoupons.id, 12));
  await expect(page.getByText('向该商家付款（仅支持微信或支付宝）')).toBeVisible();
  await expect(page.getByRole('button', { name: '微信支付 ¥12.00' })).toBeEnabled();
});

test('turns the camera off while the user looks at another browser tab', async ({ page }) => {
  await page.addInitScript(() => {
    const { mediaDevices } = navigator;
    const getUserMedia = mediaDevices.getUserMedia.bind(mediaDevices);
    const tracks: MediaStreamTrack[] = [];
    // Each call wraps the current `Date.now`, so the jumps add up: after three calls the clock is
    // 6 seconds ahead. Timers keep their real pace.
    const passTwoSeconds = () => {
      const { now } = Date;
      Date.now = () => now() + 2000;
    };
    mediaDevices.getUserMedia = async (wanted) => {
      const stream = await getUserMedia(wanted);
      // Slow phones take two seconds to start the camera.
      passTwoSeconds();
      // Stopped tracks stay in the list. Its length therefore counts what was ever started, while
      // `countLiveTracks` counts what still runs.
      tracks.push(...stream.getTracks());
      return stream;
    };
    const { getImageData } = OffscreenCanvasRenderingContext2D.prototype;
    let readFrames = 0;
    let isCodeInView = true;
    OffscreenCanvasRenderingContext2D.prototype.getImageData = function (...area) {
      readFrames += 1;
      const picture = getImageData.apply(this, area);
      // 255 in each channel makes the whole frame opaque white, so there is no code to find,
      // though the camera goes on running.
      if (!isCodeInView) picture.data.fill(255);
      return picture;
    };
    const countLiveTracks = () => tracks.filter(({ readyState }) => readyState === 'live').length;
    const setCodeInView = (value: boolean) => void (isCodeInView = value);
    Object.assign(window, {
      countLiveTracks,
      countStartedCameras: () => tracks.length,
      countReadFrames: () => readFrames,
      setCodeInView,
      passTwoSeconds,
    });
  });
  const countLiveTracks = () => page.evaluate<number>('countLiveTracks()');
  const countReadFrames = () => page.evaluate<number>('countReadFrames()');
  /** Imitates a user who switches between this browser tab and others. */
  const setVisibilityStates = (...states: DocumentVisibilityState[]) =>
    page.evaluate((each) => {
      // All states pass within one synchronous call, so a camera that is still starting can't
      // arrive between them.
      for (const value of each) {
        // The browser's own property is read-only, so define one on the document that hides it.
        // Without `configurable`, the second definition would throw.
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }
    }, states);

  await page.goto('/');
  await page.getByLabel('扫一扫').click();
  await expect(page.getByText('收银台')).toBeVisible();
  await goBack(page);
  await expect.poll(countLiveTracks).toBe(1);
  await setVisibilityStates('hidden');
  await expect.poll(countLiveTracks).toBe(0);

  // The user returns and leaves again before the camera has started.
  const countStartedCameras = () => page.evaluate<number>('countStartedCameras()');
  const [startedBefore, readBefore] = [await countStartedCameras(), await countReadFrames()];
  await setVisibilityStates('visible');
  await setVisibilityStates('hidden');
  // A camera request can't be withdrawn. The one made while the tab was visible still delivers its
  // track after the tab is hidden again, so wait for it before going on.
  await expect.poll(countStartedCameras).toBe(startedBefore + 1);
  await page.evaluate('passTwoSeconds()');
  await setVisibilityStates('visible', 'hidden', 'visible');
  await expect.poll(countReadFrames).toBeGreaterThan(readBefore + 3);
  // Frames with the code have been read again by now, but the user has already left that cashier
  // page once, so the scanner must stay open. The single live track shows that the quick changes
  // left no second camera running.
  await expect(page.getByRole('heading', { name: '扫一扫' })).toBeVisible();
  expect(await countLiveTracks()).toBe(1);

  // Point the camera away from the code. When the code is back in view, the scanner must accept it again.
  await page.evaluate('setCodeInView(false)');
  const readWithoutCode = await countReadFrames();
  // Two more frames make sure that at least one was read entirely after the code had left the
  // view.
  await expect.poll(countReadFrames).toBeGreaterThan(readWithoutCode + 1);
  await page.evaluate('passTwoSeconds()');
  await setVisibilityStates('hidden', 'visible');
  await expect.poll(countReadFrames).toBeGreaterThan(readWithoutCode + 5);
  await page.evaluate('setCodeInView(true)');
  await expect(page.getByText('收银台')).toBeVisible();
});

test('after a restart, reports that a payment without a response has succeeded', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  await payWithUnknownOutcome(page);
  await page.getByRole('button', { name: '返回收银台' }).click();
  await goBack(page);
  await pickCodeFromAlbum(page, createPayLink('https://lumora.example', testShops.takesNoCoupons.id, 12));
  // This second payment, to another shop, loses its response too. After the restart, the app must
  // still report the first one, of ¥38.50.
  await loseNextResponse(page, 'POST', '**/api/pay/offline/aggregate');
  await page.getByRole('button', { name: '支付宝支付 ¥12.00' }).click();
  await closeAlert(page, '支付失败');

  await page.unroute(ORDERS_URL);
  await page.reload();
  await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText('¥38.50');
  await closeAlert(page, '上一笔付款已成功');
  await page.getByLabel('扫一扫').click();
  await expect(page.getByLabel('付款金额（元）')).toHaveValue('');
  expect(getNewCounterOrders(sandbox)).toHaveLength(2);
});

test('reports the result of a payment after the user has left the payment page', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  let sendResponse = () => {};
  const responseAllowed = new Promise<void>((resolve) => {
    sendResponse = resolve;
  });
  // The request waits here before it reaches the server, so the payment takes place only after the
  // user has left the page.
  await page.route('**/api/pay/offline/coupon', (route) => responseAllowed.then(() => route.continue()));
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page);
  await goBack(page);
  await expect(page.getByText('收银台')).toHaveCount(0);
  sendResponse();
  await expect(page.getByRole('alert', { name: '上一笔付款已成功' })).toContainText(
    '向「慢时光咖啡」支付的 ¥38.50 已付成功',
  );
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
  expect(getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE - 38.5);
});

test('asks the user to sign in when the session expires during a payment', async ({ page, sandbox }) => {
  await openCashier(page, '38.5');
  const { users, requests } = sandbox.server;
  const counterOrders = sandbox.server.getState(CounterOrders);
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  // The cashier has loaded with a valid session, so it is the payment itself that meets the
  // revoked tokens.
  users.revokeAllTokens(users.findByPhone(LIN_PHONE)!);
  await enterPaymentPassword(page);
  await expect(page.getByPlaceholder('请输入手机号')).toBeVisible();
  // From here on, the pages that the user goes back through may only send requests to public
  // paths, as there is no session.
  const asked = requests.length;
  await goBack(page);
  await expect(page.getByText('请先登录...')).toBeVisible();
  expect(requests.slice(asked).filter(({ path }) => !path.startsWith('/api/public'))).toEqual([]);
  await goBack(page);
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
  expect(counterOrders.newOrders).toEqual([]);
});

test('asks for an SMS code before a large payment with coupons', async ({ page, sandbox }) => {
  // Coupons cover 800 of the 1000 yuan, which leaves 200 for Alipay and a balance of 0 at the end.
  sandbox.server.users.findByPhone(LIN_PHONE)!.account.coupon_balance = 800;
  await openCashier(page, '1000');
  await page.getByRole('button', { name: '消费券 ¥800.00 + 支付宝支付 ¥200.00' }).click();
  await page.getByRole('button', { name: '确认付款' }).click();
  await enterPaymentPassword(page);
  await expect(page.getByText('验证码已发送至 138****0001')).toBeVisible();
  await page
    .getByPlaceholder('请输入验证码')
    .fill(sandbox.server.getState(VerificationCodes).getLastCode(LIN_PHONE, 'offline_pay')!);
  await page.getByRole('button', { name: '确认支付' }).click();

  const alipay = page.frameLocator('iframe[title="支付宝"]');
  await expect(alipay.getByText('¥200.00')).toBeVisible();
  await alipay.getByRole('button', { name: '确认付款' }).click();
  await expect(getHeading(page, '支付成功')).toBeVisible();
  // The time of the payment appears last. Until then, "back" may still lead to the payment page.
  await expect(page.getByText(/^\d{4}-\d\d-\d\d /)).toBeVisible();
  expect(getLinsCouponBalance(sandbox)).toBe(0);

  // The payment page is gone, so the user can't pay the same bill again.
  await page.goBack();
  // This went back in the browser's history, unlike the helper `goBack`, which clicks the page's
  // own button.
  await expect(page.getByText('将二维码/条形码放入框内，即可自动扫描')).toBeVisible();
});
