import * as SecureStore from 'expo-secure-store';

import { storage } from './storage';

/** The secure store allows letters, digits, ".", "-" and "_" in its names. */
const slot = (key: string) => key.replace(/[^\w.-]+/g, '.');

/**
 * Text that must not lie in plain storage (the session token, the chat signature), kept under the same names
 * as before. A value that an older version left in plain storage moves here when it is first read.
 */
export const secureStorage = {
  async getItem(key: string): Promise<string | null> {
    const kept = await SecureStore.getItemAsync(slot(key));
    if (kept !== null) return kept;
    const plain = await storage.getItem(key);
    if (plain !== null) await this.setItem(key, plain);
    return plain;
  },

  async setItem(key: string, value: string): Promise<void> {
    await SecureStore.setItemAsync(slot(key), value);
    await storage.removeItem(key);
  },

  async removeItem(key: string): Promise<void> {
    await SecureStore.deleteItemAsync(slot(key));
    await storage.removeItem(key);
  },
};
