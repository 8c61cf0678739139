import { trimmed } from '../../api/core/fields';

/** Keep the name Orvelle in these share texts, which come from the server's operator. It isn't a mistake for Lumora. */
export const REFERRAL_BIND_HINT =
  '新用户通过本分享进入Orvelle并完成注册、且账号尚无推荐人时，将绑定分享达人为您的推荐人。';
const CLOSING_TEXT = '请使用Orvelle小程序，进入达人广场「拼团」或「限时砍」参与活动。';

/**
 * Returns the query string for a page of the mini-program. If a new user opens the page, the user with the invite code
 * `ref` becomes their referrer.
 */
export function buildReferralShareQueryString(params: Record<string, unknown>, inviteCode: string): string {
  const ref = trimmed(inviteCode);
  const fields = Object.entries(ref ? { ...params, ref } : params);
  return fields
    .map(([name, value]) => [name, trimmed(value)] as const)
    .filter(([, value]) => value !== '')
    .map((field) => field.map(encodeURIComponent).join('='))
    .join('&');
}

interface SharedText {
  headline: string;
  detailLines: string[];
  inviteCode: string;
  /** Links that open the page directly in WeChat or Alipay. A link is empty if it isn't available. */
  wechatUrl: string;
  alipayScheme: string;
}

export function buildReferralShareCopyText(shared: SharedText): string {
  const { headline, detailLines, wechatUrl, alipayScheme } = shared;
  const code = trimmed(shared.inviteCode);
  return [
    headline,
    ...detailLines,
    '',
    ...(code ? [`达人推荐码：${code}`] : []),
    REFERRAL_BIND_HINT,
    '',
    CLOSING_TEXT,
    ...(wechatUrl ? ['', `微信直达：${wechatUrl}`] : []),
    ...(alipayScheme ? ['', `支付宝直达：${alipayScheme}`] : []),
  ].join('\n');
}
