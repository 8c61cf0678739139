import { FRIEND_CODE_PASSPHRASE } from '../../config/settings';
import { encipher } from '../../platform/crypto/saltedCipher';

/** So long a code can be used. */
export const FRIEND_CODE_MS = 30 * 60 * 1000;

/** Says who somebody is, for as long as their code is good. The platform reads it; it is written in Base64 twice. */
export function buildQRToken(uid: string): string {
  if (!FRIEND_CODE_PASSPHRASE) throw new Error('friend codes need a passphrase');
  const ts = Date.now();
  return btoa(encipher(JSON.stringify({ uid, ts, exp: ts + FRIEND_CODE_MS }), FRIEND_CODE_PASSPHRASE));
}

export const friendCode = (uid: string) => `lumora://friend/${buildQRToken(uid)}`;
