const INVITE_CODE_PATTERN = /^[A-Za-z0-9_-]{4,64}$/;

/** Fields of a link or a bare query that carry an invite code, the first that is filled counts. */
const CODE_FIELDS = ['ref', 'r', 'inviteCode', 'code'];

/** The invite code in the text of a scanned code: the code itself, or inside a link or a query. */
export function parsePromoteInviteCodeFromQrPayload(payload?: string | null): string | undefined {
  const text = String(payload ?? '').trim();
  if (!text) return undefined;
  return asCode(text) ?? codeInLink(text) ?? codeInQuery(text);
}

function codeInLink(text: string): string | undefined {
  if (!/^https?:\/\//i.test(text)) return undefined;
  try {
    const { searchParams, hash } = new URL(text);
    return pickCode(searchParams) ?? codeInQuery(hash);
  } catch {
    return undefined;
  }
}

const codeInQuery = (text: string) => pickCode(new URLSearchParams(text.replace(/^[?#&]/, '')));

function pickCode(query: URLSearchParams): string | undefined {
  return asCode(CODE_FIELDS.map((name) => query.get(name)).find(Boolean) ?? '');
}

function asCode(text: string): string | undefined {
  const decoded = safeDecode(text);
  return INVITE_CODE_PATTERN.test(decoded) ? decoded : undefined;
}

function safeDecode(text: string): string {
  try {
    return decodeURIComponent(text.trim().replaceAll('+', '%20')).trim();
  } catch {
    return text.trim();
  }
}
