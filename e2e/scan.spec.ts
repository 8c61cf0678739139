/*
 * Runs the QR code scanner with a fake camera that shows a share link. Two tests follow the
 * referral code from that link into the sign-in form, once from the form itself and once from a
 * scan made earlier. The other two start from a failure, a reader file that doesn't load or a
 * camera that isn't allowed, and expect a later attempt in the same page to succeed.
 */
import { createFakeCameraOptions } from './fakeCamera';
import { AGREEMENT_ACCEPTED, expect, rejectMediaLater, test } from './fixtures';

// The camera shows a whole link, not a bare code. The tests expect only TALENT88 in the field, so
// the app has to take it out of the link's parameters.
test.use({
  initialStorage: AGREEMENT_ACCEPTED,
  ...createFakeCameraOptions('https://lumora.example/share.html?ref=TALENT88&code=TALENT88&source=promote_qr'),
});

test('fills in the referral code that a new user scans on the sign-in page', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '未登录' }).click();
  await page.getByPlaceholder('请输入手机号').fill('13900000000');
  await page.getByRole('link', { name: '扫码推荐码' }).click();
  await expect(page.getByPlaceholder(/推荐码/)).toHaveValue('TALENT88');
});

test('fills in a referral code that was scanned before the sign-in page opened', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: '扫一扫' }).click();
  const alert = page.getByRole('alert', { name: '识别成功' });
  await expect(alert).toContainText('已识别推荐码：TALENT88');
  await alert.getByRole('button').click();
  await page.getByPlaceholder('请输入手机号').fill('13900000000');
  await expect(page.getByPlaceholder(/推荐码/)).toHaveValue('TALENT88');
});

test('scans a code when the user reopens the scanner after a loading error', async ({ page }) => {
  // If the first request for this file fails, the QR code reader sends a second one. Let both fail.
  await page.route(/zxing_reader/, (route) => route.abort(), { times: 2 });
  await page.goto('/');
  const open = () => page.getByRole('button', { name: '扫一扫' }).click();
  await open();
  await expect(page.getByText('无法访问相机')).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();
  // Both aborted requests are used up by now, so the reader can load this time. The page was not
  // reloaded in between, so the app must not hold on to the first failure.
  await open();
  await expect(page.getByRole('alert', { name: '识别成功' })).toBeVisible();
});

test('scans a code without a reload once the user has allowed the camera', async ({ page, context }) => {
  // Only the location is granted again, so the scanner starts without access to the camera.
  await context.clearPermissions();
  await context.grantPermissions(['geolocation']);
  await page.goto('/');
  const scan = page.getByRole('button', { name: '扫一扫' });
  await scan.click();
  const permissionButton = page.getByRole('button', { name: '授予权限' });
  const advice = page.getByRole('alert', { name: '请在浏览器中允许' });
  await permissionButton.dblclick();
  await advice.getByRole('button', { name: '好的' }).click();
  // The double click may ask for the camera twice. If that opened two pieces of advice, one would
  // be left after the first is dismissed.
  await expect(advice).toHaveCount(0);

  // The user has left the scanner. Its advice on how to allow the camera must not appear on another page.
  const refuse = await rejectMediaLater(page, 'NotAllowedError');
  await permissionButton.click();
  await page.getByRole('button', { name: '返回' }).click();
  // The refusal arrives only now, after the user has gone back. If advice appeared late, it would
  // get in the way of the next press on the scan button.
  await refuse();
  await scan.click();
  await context.grantPermissions(['camera']);
  await permissionButton.click();
  await expect(page.getByRole('alert', { name: '识别成功' })).toBeVisible();
});
