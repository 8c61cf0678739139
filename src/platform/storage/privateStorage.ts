import { xchacha20poly1305 } from '@noble/ciphers/chacha';
import { bytesToHex, concatBytes, hexToBytes, utf8ToBytes } from '@noble/ciphers/utils';
import { getRandomValues } from 'expo-crypto';

import { secureStorage } from './secureStorage';
import { storage } from './storage';

const KEY_NAME = '@life:private_key';
const KEY_LENGTH = 32;
const NONCE_LENGTH = 24;
const MARK = 'enciphered:';

let key: Promise<Uint8Array> | undefined;

function ownKey(): Promise<Uint8Array> {
  key ??= findOrMakeKey();
  key.catch(() => (key = undefined));
  return key;
}

async function findOrMakeKey(): Promise<Uint8Array> {
  const kept = await secureStorage.getItem(KEY_NAME);
  if (kept) return hexToBytes(kept);
  const made = getRandomValues(new Uint8Array(KEY_LENGTH));
  await secureStorage.setItem(KEY_NAME, bytesToHex(made));
  return made;
}

async function encipher(text: string): Promise<string> {
  const nonce = getRandomValues(new Uint8Array(NONCE_LENGTH));
  const enciphered = xchacha20poly1305(await ownKey(), nonce).encrypt(utf8ToBytes(text));
  return MARK + bytesToHex(concatBytes(nonce, enciphered));
}

/** What `TextDecoder` does, of which nobody says whether the phones' engine has one. */
const textOf = (bytes: Uint8Array): string => decodeURIComponent(bytesToHex(bytes).replace(/../g, '%$&'));

/**
 * For texts with numbers and papers of people, which are too long for the phone's secure store: they lie in plain storage,
 * enciphered with a key that the secure store keeps.
 */
export const privateStorage = {
  async getItem(name: string): Promise<string | null> {
    const text = await storage.getItem(name);
    // Earlier versions have stored it as it is; the next save enciphers it.
    if (!text?.startsWith(MARK)) return text;
    const bytes = hexToBytes(text.slice(MARK.length));
    const cipher = xchacha20poly1305(await ownKey(), bytes.subarray(0, NONCE_LENGTH));
    try {
      return textOf(cipher.decrypt(bytes.subarray(NONCE_LENGTH)));
    } catch {
      // Its key has gone with another installation of the app: nobody can read it any more.
      return null;
    }
  },

  setItem: async (name: string, text: string): Promise<void> => storage.setItem(name, await encipher(text)),

  holdItem: async (name: string, text: string, options?: { keepsEarlier?: boolean }): Promise<boolean> =>
    storage.holdItem(name, await encipher(text), options),

  removeItem: (name: string): Promise<void> => storage.removeItem(name),
};
