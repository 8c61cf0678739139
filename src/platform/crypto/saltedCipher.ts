import { cbc } from '@noble/ciphers/aes';
import { md5 } from '@noble/hashes/legacy';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils';
import { getRandomValues } from 'expo-crypto';

/**
 * Enciphers a text under a passphrase with AES-256-CBC, in the form that `openssl enc -aes-256-cbc -md md5 -base64`
 * writes and reads.
 */
export function encipher(text: string, passphrase: string, salt = getRandomValues(new Uint8Array(8))): string {
  const secret = concatBytes(utf8ToBytes(passphrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const initial = md5(concatBytes(second, secret));
  const ciphered = cbc(concatBytes(first, second), initial).encrypt(utf8ToBytes(text));
  return btoa(String.fromCharCode(...utf8ToBytes('Salted__'), ...salt, ...ciphered));
}
