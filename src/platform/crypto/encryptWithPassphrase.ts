import { cbc } from '@noble/ciphers/aes';
import { md5 } from '@noble/hashes/legacy';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils';
import { getRandomValues } from 'expo-crypto';

/** Encrypts a text with AES-256-CBC, in the format of `openssl enc -aes-256-cbc -md md5 -base64`. */
export function encryptWithPassphrase(
  text: string,
  passphrase: string,
  salt = getRandomValues(new Uint8Array(8)),
): string {
  const secret = concatBytes(utf8ToBytes(passphrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const iv = md5(concatBytes(second, secret));
  const encrypted = cbc(concatBytes(first, second), iv).encrypt(utf8ToBytes(text));
  return btoa(String.fromCharCode(...utf8ToBytes('Salted__'), ...salt, ...encrypted));
}
