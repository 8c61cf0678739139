/*
 * Feeds texts of scanned codes to `parseScannedCode` and compares the whole returned object.
 * Several rows fit more than one check of the parser, so they also fix the order of these checks.
 */
import { parseScannedCode } from './scannedCode';

// The friend check runs before trimming, so a leading space turns a friend code into plain text,
// which comes back untrimmed. In `a%2Bb+c`, `%2B` becomes a plus and the bare plus a space.
// `Infinity` parses as a number but isn't finite, so the amount is 0.
test.each([
  ['lumora://friend/eyJ1', { kind: 'friend', token: 'lumora://friend/eyJ1' }],
  [' lumora://friend/eyJ1', { kind: 'text', text: ' lumora://friend/eyJ1' }],
  ['6901234567892', { kind: 'referral', code: '6901234567892' }],
  ['https://u.wechat.com/abc?ref=TALENT88', { kind: 'referral', code: 'TALENT88' }],
  ['https://u.wechat.com/abc', { kind: 'wechat', link: 'https://u.wechat.com/abc' }],
  ['HTTP://mp.weixin.qq.com/s/x', { kind: 'wechat', link: 'HTTP://mp.weixin.qq.com/s/x' }],
  ['weixin://wxpay/bizpayurl?pr=x', { kind: 'wechat', link: 'weixin://wxpay/bizpayurl?pr=x' }],
  ['https://host/pay.html?share=a%2Bb+c&amount=12.50', { kind: 'payment', share: 'a+b c', amount: 12.5 }],
  ['付款请扫 https://host/pay.html?share=T#top', { kind: 'payment', share: 'T', amount: 0 }],
  ['https://host/pay.html?share=T&amount=1e2', { kind: 'payment', share: 'T', amount: 100 }],
  ['https://host/pay.html?share=T&amount=abc', { kind: 'payment', share: 'T', amount: 0 }],
  ['https://host/pay.html?share=T&amount=Infinity', { kind: 'payment', share: 'T', amount: 0 }],
  ['https://host/pay.html?amount=5', { kind: 'web', link: 'https://host/pay.html?amount=5' }],
  ['https://host/shop/pay.html?share=T', { kind: 'web', link: 'https://host/shop/pay.html?share=T' }],
  ['HTTPS://host/menu', { kind: 'web', link: 'HTTPS://host/menu' }],
  ['https://', { kind: 'text', text: 'https://' }],
  [' 欢迎光临 ', { kind: 'text', text: ' 欢迎光临 ' }],
])('recognises the type of a scanned code: %s', (text, meaning) => {
  expect(parseScannedCode(text)).toEqual(meaning);
});
