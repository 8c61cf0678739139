import { trimmed } from '../../api/core/fields';

/** The words of what talents share. They are the platform's own, down to its name. */
export const REFERRAL_BIND_HINT =
  '新用户通过本分享进入Orvelle并完成注册、且账号尚无推荐人时，将绑定分享达人为您的推荐人。';
const CLOSING = '请使用Orvelle小程序，进入达人广场「拼团」或「限时砍」参与活动。';

/** What a page of the mini-program is opened with; by `ref` newcomers get the talent as their referrer. */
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
  /** Links that open the page at once; empty where there is none. */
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
    CLOSING,
    ...(wechatUrl ? ['', `微信直达：${wechatUrl}`] : []),
    ...(alipayScheme ? ['', `支付宝直达：${alipayScheme}`] : []),
  ].join('\n');
}
