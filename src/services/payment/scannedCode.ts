import { parsePromoteInviteCodeFromQrPayload } from '../referral/inviteCode';

/** What the text of a scanned code stands for. */
export type ScannedCode =
  /** Goes to the platform as it is. */
  | { kind: 'friend'; token: string }
  | { kind: 'referral'; code: string }
  | { kind: 'wechat'; link: string }
  /** A merchant's collection code; the amount is 0 when the merchant asks for none. */
  | { kind: 'payment'; share: string; amount: number }
  | { kind: 'web'; link: string }
  | { kind: 'text'; text: string };

const FRIEND_CODE = 'lumora://friend/';

const WECHAT_LINKS = [
  /^https:\/\/(u\.wechat\.com|wxaurl\.cn)\//i,
  /^https?:\/\/[\w.-]*weixin\.qq\.com\//i,
  /^weixin:\/\//i,
];

/** May stand between other words. */
const PAY_LINK = /https?:\/\/[^\s/]+\/pay\.html\?([^#\s]+)/i;

/** The first reading that fits counts. */
export function readScannedCode(text: string): ScannedCode {
  if (text.startsWith(FRIEND_CODE)) return { kind: 'friend', token: text };

  const trimmed = text.trim();
  const code = parsePromoteInviteCodeFromQrPayload(trimmed);
  if (code) return { kind: 'referral', code };
  if (WECHAT_LINKS.some((pattern) => pattern.test(trimmed))) return { kind: 'wechat', link: trimmed };
  return (
    payLinkIn(trimmed) ?? (/^https?:\/\/\S/i.test(trimmed) ? { kind: 'web', link: trimmed } : { kind: 'text', text })
  );
}

function payLinkIn(text: string): ScannedCode | undefined {
  const query = new URLSearchParams(PAY_LINK.exec(text)?.[1] ?? '');
  const share = query.get('share');
  if (!share) return undefined;
  const amount = Number.parseFloat(query.get('amount') ?? '');
  return { kind: 'payment', share, amount: Number.isFinite(amount) ? amount : 0 };
}
