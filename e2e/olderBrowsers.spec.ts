/*
 * Runs two long journeys through the app in a current browser that has been made to behave like
 * the oldest supported ones. Before each test, a script is registered that removes newer functions
 * and switches off automatic sizing of text fields. The tests then fail wherever the app relies on
 * such a feature without a replacement.
 */
import { getPayLinkToken, testShops } from '../tests/testShops';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';
import { closeAlert, enterPaymentPassword, getHeading, LIN_PHONE } from './payment';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: LIN_PHONE });

/**
 * Functions that at least one of the oldest supported browsers lacks (Chromium 120, Safari 17.4, Firefox 125), by the
 * object that has them in newer ones. The tests delete them.
 */
const NEWER_FEATURES: Record<string, string> = {
  Promise: 'try',
  Array: 'fromAsync',
  'Uint8Array.prototype': 'setFromBase64 setFromHex toBase64 toHex',
  Uint8Array: 'fromBase64 fromHex',
  'Set.prototype': 'difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union',
  'Iterator.prototype': 'drop every filter find flatMap forEach map reduce some take toArray',
  'ArrayBuffer.prototype': 'resize',
  RegExp: 'escape',
  Error: 'isError',
  Math: 'f16round sumPrecise',
  Intl: 'DurationFormat',
  URL: 'parse',
  'Element.prototype': 'getHTML moveBefore setHTML setHTMLUnsafe',
  'Document.prototype': 'startViewTransition',
  window:
    'ClipboardItem Float16Array Iterator Temporal URLPattern cancelIdleCallback navigation requestIdleCallback scheduler',
};

test.beforeEach(async ({ page }) => {
  // The script runs before the page's own scripts on every navigation. It is executed inside the
  // browser and can't see variables of the test, so the list is passed as an argument.
  await page.addInitScript((features) => {
    for (const [path, names] of Object.entries(features)) {
      // Follows the path from the global object: 'Set.prototype' leads to Set and then to its
      // prototype, while 'window' leads back to the global object. The order of the list matters,
      // because its last entry deletes Iterator, which 'Iterator.prototype' still needs.
      const owner = path.split('.').reduce<unknown>((at, name) => (at as Record<string, unknown>)[name], window);
      // Deleting a function that the browser doesn't have does nothing.
      for (const name of names.split(' ')) delete (owner as Record<string, unknown>)[name];
    }
    // Keeps the original function, which the replacement calls for other properties.
    const { supports } = CSS;
    CSS.supports = (property: string, value?: string) => property !== 'field-sizing' && supports(property, value!);
    const sheet = new CSSStyleSheet();
    // Overrules the app's styles, so text areas don't grow by themselves and the app has to resize
    // them.
    sheet.replaceSync('textarea { field-sizing: fixed !important }');
    document.adoptedStyleSheets = [sheet];
  }, NEWER_FEATURES);
});

test('shows shops, chats and the map in the oldest supported browsers', async ({ page }) => {
  const errors: Error[] = [];
  // Registered before the first page opens, so errors during loading are caught too.
  page.on('pageerror', (error) => errors.push(error));
  await page.goto('/');
  await expect(page.getByRole('button', { name: '慢时光咖啡' })).toBeVisible();

  await page.getByRole('tab', { name: '消息' }).click();
  await page.getByRole('button', { name: /^许佳宁/ }).click();
  const messageList = page.getByRole('log');
  await expect(messageList.getByRole('button', { name: /：图片$/ })).toBeVisible();
  // The field must grow with its text, and the messages must stay scrolled to the end.
  const field = page.getByRole('textbox', { name: '输入消息' });
  await field.pressSequentially('明天下午三点在花溪公园门口见。'.repeat(3));
  // The result is the distance to the end of the content: a height of 900 with 600 visible and 300
  // scrolled gives 0. For the field, 0 means that no text is cut off below.
  for (const each of [field, messageList])
    await expect
      .poll(() => each.evaluate(({ scrollHeight, clientHeight, scrollTop }) => scrollHeight - clientHeight - scrollTop))
      .toBe(0);
  await page.goBack();

  await page.getByRole('tab', { name: '首页' }).click();
  await page.getByRole('button', { name: '当前位置' }).click();
  await page.getByRole('button', { name: '重新定位' }).click();
  await expect(page.getByTestId('map-marker').last()).toBeVisible();
  await page.getByPlaceholder('搜索小区、写字楼、街道').fill('贵阳市花溪区');
  await page.getByRole('button', { name: '花溪区' }).click();
  await expect(page.getByText('附近地址')).toBeVisible();
  expect(errors).toEqual([]);
});

test('completes a payment in the oldest supported browsers', async ({ page, sandbox }) => {
  // The first payment fails, so the test also covers closing the error and entering the password
  // again.
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline/coupon',
    body: { success: false, message: '系统维护中' },
    times: 1,
  });
  await reloadAndOpenScreen(page, 'PayWithCoupon', { share: getPayLinkToken(testShops.takesCoupons) });
  await page.getByLabel('付款金额（元）').fill('38.5');
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page);
  await closeAlert(page, '支付失败');
  await page.getByRole('button', { name: '使用消费券付款 ¥38.50' }).click();
  await enterPaymentPassword(page);
  await expect(getHeading(page, '支付成功')).toBeVisible();
});
