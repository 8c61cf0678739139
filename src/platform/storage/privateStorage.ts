import { xchacha20poly1305 } from '@noble/ciphers/chacha';
import { bytesToHex, concatBytes, hexToBytes, utf8ToBytes } from '@noble/ciphers/utils';
import { getRandomValues } from 'expo-crypto';

import { secureStorage } from './secureStorage';
import { storage } from './storage';

const KEY_NAME = '@life:private_key';
const KEY_LENGTH = 32;
const NONCE_LENGTH = 24;

let key: Promise<Uint8Array> | undefined;

function getEncryptionKey(): Promise<Uint8Array> {
  key ??= loadOrCreateKey();
  key.catch(() => (key = undefined));
  return key;
}

async function loadOrCreateKey(): Promise<Uint8Array> {
  const storedKey = await secureStorage.getItem(KEY_NAME);
  if (storedKey) return hexToBytes(storedKey);
  const newKey = getRandomValues(new Uint8Array(KEY_LENGTH));
  await secureStorage.setItem(KEY_NAME, bytesToHex(newKey));
  return newKey;
}

/** The text that was last encrypted or decrypted under each name. Cheap phones need long to decrypt it again. */
const knownTexts = new Map<string, { encrypted: string; text: string }>();

async function encrypt(name: string, text: string): Promise<string> {
  const nonce = getRandomValues(new Uint8Array(NONCE_LENGTH));
  const bytes = xchacha20poly1305(await getEncryptionKey(), nonce).encrypt(utf8ToBytes(text));
  const encrypted = bytesToHex(concatBytes(nonce, bytes));
  knownTexts.set(name, { encrypted, text });
  return encrypted;
}

/** Used instead of `TextDecoder`, which the phones' JavaScript engine may not have. */
const decodeUtf8 = (bytes: Uint8Array): string => decodeURIComponent(bytesToHex(bytes).replace(/../g, '%$&'));

/**
 * Stores texts with personal data, such as ID card numbers. They are too long for the phone's secure store, so they are
 * encrypted in the normal storage, and only the key is in the secure store.
 */
export const privateStorage = {
  async getItem(name: string): Promise<string | null> {
    const encrypted = await storage.getItem(name);
    if (encrypted === null) return null;
    const known = knownTexts.get(name);
    if (encrypted === known?.encrypted) return known.text;
    const encryptionKey = await getEncryptionKey();
    try {
      const bytes = hexToBytes(encrypted);
      const cipher = xchacha20poly1305(encryptionKey, bytes.subarray(0, NONCE_LENGTH));
      const text = decodeUtf8(cipher.decrypt(bytes.subarray(NONCE_LENGTH)));
      knownTexts.set(name, { encrypted, text });
      return text;
    } catch {
      // The key belonged to an earlier installation of the app, so nobody can read this text any more.
      return null;
    }
  },

  setItem: async (name: string, text: string): Promise<void> => storage.setItem(name, await encrypt(name, text)),

  setItemWithFallback: async (name: string, text: string, options?: { keepOldOnFailure?: boolean }): Promise<boolean> =>
    storage.setItemWithFallback(name, await encrypt(name, text), options),

  removeItem: (name: string): Promise<void> => {
    knownTexts.delete(name);
    return storage.removeItem(name);
  },
};
