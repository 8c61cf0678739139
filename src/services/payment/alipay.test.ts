/*
 * Checks which link reaches Alipay, which payloads are refused, and where the payment link is
 * found in a response.
 */
import { openAlipay } from '../../platform/otherApps/alipay';
import { extractAlipayPayload, launchAlipayNativePay } from './alipay';

// The stub resolves at once, so `launchAlipayNativePay` can finish without the real app.
jest.mock('../../platform/otherApps/alipay', () => ({ openAlipay: jest.fn(async () => {}) }));

const SCAN = 'alipays://platformapi/startapp?saId=10000007&qrcode=';

// Web links are trimmed and encoded into the scan link. A link that already has Alipay's scheme,
// in any case, passes unchanged.
test.each([
  [' https://qr.host/a?b=c&d=e ', `${SCAN}https%3A%2F%2Fqr.host%2Fa%3Fb%3Dc%26d%3De`],
  ['http://qr.host', `${SCAN}http%3A%2F%2Fqr.host`],
  ['AliPay://pay?x=1', 'AliPay://pay?x=1'],
])('opens Alipay with the payment link from the server: %s', async (payload, link) => {
  await launchAlipayNativePay(payload);
  expect(openAlipay).toHaveBeenLastCalledWith(link);
});

test.each([
  ['weixin://pay', 'APP 支付宝仅支持连连 ALIPAY_NATIVE（HTTPS 链接或 alipays://）'],
  ['{"foo":"bar"}', 'APP 支付宝仅支持连连 ALIPAY_NATIVE（HTTPS 链接或 alipays://）'],
  [' ', '支付宝 NATIVE payload 为空'],
  [undefined, '支付宝 NATIVE payload 为空'],
])("refuses a payment link that isn't for Alipay: %s", async (payload, message) => {
  await expect(launchAlipayNativePay(payload)).rejects.toThrow(message);
});

// An empty `orderStr` is skipped in favour of `qrCode`, JSON without a known field comes back
// whole, and a blank payload falls back to the token.
test.each([
  [{ payload: ' https://a ' }, 'https://a'],
  [{ data: { payLoad: 'https://b' }, token: 't' }, 'https://b'],
  [{ payload: '{"orderStr":"","qrCode":" https://c "}' }, 'https://c'],
  [{ payload: '{"foo":"bar"}' }, '{"foo":"bar"}'],
  [{ payload: '{broken' }, '{broken'],
  [{ payload: ' ', data: { token: ' t ' } }, 't'],
  [{ payload: 5 }, undefined],
  [null, undefined],
  ['text', undefined],
])('finds the payment link for Alipay: %j', (answer, payload) => {
  expect(extractAlipayPayload(answer)).toBe(payload);
});
