import { SITE_URL } from '../../config/settings';

const INVITE_CODE_PATTERN = /^[A-Za-z0-9_-]{4,64}$/;

/** Query parameters that may contain an invite code. The first one that isn't empty counts. */
const CODE_PARAMS = ['ref', 'r', 'inviteCode', 'code'];

/**
 * Returns the link for posters and share cards of a 达人 (a user who recommends shops). Returns an empty text if the
 * invite code is invalid.
 */
export function buildPromoteInviteQrUrl(code?: string | null): string {
  const valid = toValidCode(String(code ?? ''));
  return valid && `${SITE_URL}/share.html?ref=${valid}&code=${valid}&source=promote_qr`;
}

/**
 * Returns the invite code in a scanned QR code, or undefined. The QR code may contain the invite code alone, a link or
 * a query string.
 */
export function parsePromoteInviteCodeFromQrPayload(payload?: string | null): string | undefined {
  const text = String(payload ?? '').trim();
  return toValidCode(text) || findCodeInLink(text) || parseInviteCodeFromQueryString(text) || undefined;
}

function findCodeInLink(text: string): string {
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
  toValidCode(CODE_PARAMS.map((name) => query.get(name)).find(Boolean) ?? '');

function toValidCode(text: string): string {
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

/** Finds the invite code in an invitation that the user has pasted. Returns the pasted text if it contains none. */
export const extractInviteCodeOrKeepText = (pasted: string): string =>
  findCodeInLink(/https?:\/\/[!-~]+/i.exec(pasted)?.[0] ?? '') ||
  /(?:邀请码|推荐码|识别码)[是为：:\s\p{Ps}\p{Pi}"']*([\w-]{4,64})/u.exec(pasted)?.[1] ||
  pasted;
