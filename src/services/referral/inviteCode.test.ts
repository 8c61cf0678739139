/*
 * The tables cover the three ways an invite code travels: scanned, built into a link, and pasted
 * within a message. Built links are read back with the scanner's parser, so both sides must agree
 * on the format.
 */
import {
  buildPromoteInviteQrUrl,
  extractInviteCodeOrKeepText,
  parsePromoteInviteCodeFromQrPayload,
} from './inviteCode';

test.each([
  [' AbC_9-z ', 'AbC_9-z'],
  ['abc', undefined],
  ['x'.repeat(64), 'x'.repeat(64)],
  ['x'.repeat(65), undefined],
  ['AB%43D', 'ABCD'],
  ['AB+CD', undefined],
  ['ABCD%', undefined],
  ['https://host/share.html?ref=ABCD&code=ABCD&source=promote_qr', 'ABCD'],
  ['HTTPS://host/any/page?r=ABCD', 'ABCD'],
  ['https://host/share.html?ref=&code=WXYZ', 'WXYZ'],
  ['https://host/share.html?code=ab&ref=WXYZ', 'WXYZ'],
  ['https://host/share.html?ref=ab', undefined],
  ['https://host/share.html?ref=ab&code=WXYZ', 'WXYZ'],
  ['https://host/share.html#ref=ABCD', 'ABCD'],
  ['https://host/p?x=1#&code=ABCD', 'ABCD'],
  ['https://host/#/share?ref=ABCD', undefined],
  ['https://host/p?ref=AB%252DCD', 'AB-CD'],
  ['??ref=ABCD', 'ABCD'],
  ['#inviteCode=ABCD', 'ABCD'],
  ['ref=ab&code=WXYZ', undefined],
  ['foo?ref=ABCD', undefined],
  ['https://host/pay.html?share=T&amount=10', undefined],
  ['lumora://friend/abcdef', undefined],
  ['', undefined],
])('finds the invite code in a scanned text: %s', (text, code) => {
  expect(parsePromoteInviteCodeFromQrPayload(text)).toBe(code);
});

test.each([
  ['ABCD', 'ABCD'],
  [' AB%2DCD ', 'AB-CD'],
  ['ab cd', undefined],
  ['abc', undefined],
  ['AB%ZZ', undefined],
  [undefined, undefined],
])('adds only a valid invite code to a link: %s', (code, carried) => {
  // An invalid code gives an empty link, which parses to undefined.
  const link = buildPromoteInviteQrUrl(code);
  expect(parsePromoteInviteCodeFromQrPayload(link)).toBe(carried);
  if (carried) expect(link).toMatch(new RegExp(`/share\\.html\\?ref=${carried}&code=${carried}&source=promote_qr$`));
});

// A code in a link comes first, then one after a label such as 邀请码. Text with neither comes back
// unchanged, including its trailing space.
test.each([
  ['邀请您加入Lumora！使用我的邀请码 TALENT88 注册，买单既可获得消费券奖励！https://wxaurl.cn/AbCdEfGh', 'TALENT88'],
  ['来注册https://host/share.html?ref=AB12&code=AB12&source=promote_qr', 'AB12'],
  ['我的推荐码是：AB-12_x', 'AB-12_x'],
  ['注册时填我的推荐码是【TALENT88】', 'TALENT88'],
  ['邀请码：“AB12”，快来', 'AB12'],
  ['您好，我的代理商识别码：LMRAG-ZHOU，开店时请填上', 'LMRAG-ZHOU'],
  ['tal ', 'tal '],
])('fills in only the invite code of a pasted text: %s', (pasted, code) => {
  expect(extractInviteCodeOrKeepText(pasted)).toBe(code);
});
