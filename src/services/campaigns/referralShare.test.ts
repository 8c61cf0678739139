/*
 * Checks the query string and the copied text of a referral share, each with a usable invite code
 * and with a blank one. Both builders trim the code, and a blank code adds nothing to the share.
 */
import { buildReferralShareCopyText, buildReferralShareQueryString, REFERRAL_BIND_HINT } from './referralShare';

test.each([
  [{ id: '5', shareUuid: ' ab c ' }, ' LIN1 ', 'id=5&shareUuid=ab%20c&ref=LIN1'],
  [{ id: '5', shareUuid: undefined }, ' ', 'id=5'],
  [{ ref: 'old', id: '5' }, 'new', 'ref=new&id=5'],
  [{ ref: 'old' }, '', 'ref=old'],
])('adds the referral code of the user to a shared link: %j, "%s"', (params, code, query) => {
  expect(buildReferralShareQueryString(params, code)).toBe(query);
});

test("writes the user's referral code into a shared text", () => {
  const shared = {
    headline: '【拼单邀请】火锅',
    detailLines: ['拼团价 ¥68'],
    wechatUrl: '',
    alipayScheme: 'alipays://x',
  };
  const lines = buildReferralShareCopyText({ ...shared, inviteCode: 'LIN1' }).split('\n');
  // Five lines up to the hint, a blank, the closing text, a blank and the Alipay link.
  expect(lines).toHaveLength(9);
  expect(lines.slice(0, 5)).toEqual(['【拼单邀请】火锅', '拼团价 ¥68', '', '达人推荐码：LIN1', REFERRAL_BIND_HINT]);
  expect(lines.at(-1)).toBe('支付宝直达：alipays://x');
  expect(buildReferralShareCopyText({ ...shared, inviteCode: ' ' })).not.toContain('达人推荐码');
});
