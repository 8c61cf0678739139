import { SITE_URL } from '../../config/settings';

const INVITE_CODE_PATTERN = /^[A-Za-z0-9_-]{4,64}$/;

/** Fields of a link or a bare query that carry an invite code, the first that is filled counts. */
const CODE_FIELDS = ['ref', 'r', 'inviteCode', 'code'];

/** What a talent's poster and cards lead to; the empty text for what is no invite code. */
export function buildPromoteInviteQrUrl(code?: string | null): string {
  const valid = asCode(String(code ?? ''));
  return valid && `${SITE_URL}/share.html?ref=${valid}&code=${valid}&source=promote_qr`;
}

/** The invite code in the text of a scanned code: the code itself, or inside a link or a query. */
export function parsePromoteInviteCodeFromQrPayload(payload?: string | null): string | undefined {
  const text = String(payload ?? '').trim();
  return asCode(text) || codeInLink(text) || parseInviteCodeFromQueryString(text) || undefined;
}

function codeInLink(text: string): string {
  if (!/^https?:\/\//i.test(text)) return '';
  try {
    const { searchParams, hash } = new URL(text);
    return pickInviteCodeFromSearchParams(searchParams) || parseInviteCodeFromQueryString(hash);
  } catch {
    return '';
  }
}

const parseInviteCodeFromQueryString = (text: string) =>
  pickInviteCodeFromSearchParams(new URLSearchParams(text.replace(/^[?#&]/, '')));

const pickInviteCodeFromSearchParams = (query: URLSearchParams) =>
  asCode(CODE_FIELDS.map((name) => query.get(name)).find(Boolean) ?? '');

function asCode(text: string): string {
  const decoded = safeDecode(text);
  return INVITE_CODE_PATTERN.test(decoded) ? decoded : '';
}

function safeDecode(text: string): string {
  try {
    return decodeURIComponent(text.trim().replaceAll('+', '%20')).trim();
  } catch {
    return text.trim();
  }
}

/** Finds the code in a whole invitation that was pasted, as friends send it. */
export const inviteCodeIn = (pasted: string): string =>
  codeInLink(/https?:\/\/[!-~]+/i.exec(pasted)?.[0] ?? '') ||
  /(?:邀请码|推荐码|识别码)[是为：:\s\p{Ps}\p{Pi}"']*([\w-]{4,64})/u.exec(pasted)?.[1] ||
  pasted;
