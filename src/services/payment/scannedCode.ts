import { parsePromoteInviteCodeFromQrPayload } from '../referral/inviteCode';

export type ScannedCode =
  /** The whole text of the code, which only the server can read. */
  | { kind: 'friend'; token: string }
  | { kind: 'referral'; code: string }
  | { kind: 'wechat'; link: string }
  /** A shop's payment code. The amount is 0 if the customer has to enter it. */
  | { kind: 'payment'; share: string; amount: number }
  | { kind: 'web'; link: string }
  | { kind: 'text'; text: string };

const FRIEND_CODE = 'lumora://friend/';

const WECHAT_LINKS = [
  /^https:\/\/(u\.wechat\.com|wxaurl\.cn)\//i,
  /^https?:\/\/[\w.-]*weixin\.qq\.com\//i,
  /^weixin:\/\//i,
];

/** Finds a payment link anywhere in a text, since other words may stand around it. */
const PAY_LINK = /https?:\/\/[^\s/]+\/pay\.html\?([^#\s]+)/i;

/** The order of these checks matters, because a text may match several of them. */
export function parseScannedCode(text: string): ScannedCode {
  if (text.startsWith(FRIEND_CODE)) return { kind: 'friend', token: text };

  const trimmed = text.trim();
  const code = parsePromoteInviteCodeFromQrPayload(trimmed);
  if (code) return { kind: 'referral', code };
  if (WECHAT_LINKS.some((pattern) => pattern.test(trimmed))) return { kind: 'wechat', link: trimmed };
  return (
    parsePayLink(trimmed) ?? (/^https?:\/\/\S/i.test(trimmed) ? { kind: 'web', link: trimmed } : { kind: 'text', text })
  );
}

function parsePayLink(text: string): ScannedCode | undefined {
  const query = new URLSearchParams(PAY_LINK.exec(text)?.[1] ?? '');
  const share = query.get('share');
  if (!share) return undefined;
  const amount = Number.parseFloat(query.get('amount') ?? '');
  return { kind: 'payment', share, amount: Number.isFinite(amount) ? amount : 0 };
}
