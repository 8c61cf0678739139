import { storage } from '../../platform/storage/storage';

const CODE_KEY = '@life:pending_referral_code';
const TIME_KEY = '@life:pending_referral_ts';

export const PENDING_REFERRAL_TTL_MS = 7 * 24 * 60 * 60 * 1000;

/** Stores an invite code that was scanned before the sign-up, so that the inviter isn't lost. */
export async function persistPendingReferralCode(code: string): Promise<void> {
  const trimmed = code.trim();
  if (!trimmed) return;
  await storage.multiSet([
    [CODE_KEY, trimmed],
    [TIME_KEY, String(Date.now())],
  ]);
}

/** Returns the invite code that was scanned before the sign-up. Deletes the code if it is older than seven days. */
export async function getPendingReferralCode(): Promise<string | undefined> {
  const stored = new Map(await storage.multiGet([CODE_KEY, TIME_KEY]));
  const code = stored.get(CODE_KEY)?.trim();
  if (!code) return undefined;

  const savedAt = Number(stored.get(TIME_KEY));
  if (savedAt > 0 && Date.now() - savedAt > PENDING_REFERRAL_TTL_MS) {
    await clearPendingReferralCode();
    return undefined;
  }
  return code;
}

export const clearPendingReferralCode = () => storage.multiRemove([CODE_KEY, TIME_KEY]);
