import { FRIEND_CODE_PASSPHRASE } from '../../config/settings';
import { encryptWithPassphrase } from '../../platform/crypto/encryptWithPassphrase';

export const FRIEND_CODE_TTL_MS = 30 * 60 * 1000;

/** Encrypts the user's id for a QR code that expires. The server expects the encrypted text in Base64 twice. */
export function buildQRToken(uid: string): string {
  if (!FRIEND_CODE_PASSPHRASE) throw new Error('friend codes need a passphrase');
  const ts = Date.now();
  return btoa(encryptWithPassphrase(JSON.stringify({ uid, ts, exp: ts + FRIEND_CODE_TTL_MS }), FRIEND_CODE_PASSPHRASE));
}

export const buildFriendCode = (uid: string) => `lumora://friend/${buildQRToken(uid)}`;
