import * as SecureStore from 'expo-secure-store';

import { holding } from './holding';
import { storage } from './storage';

/** The secure store allows letters, digits, ".", "-" and "_" in its names. */
const slot = (key: string) => key.replace(/[^\w.-]+/g, '.');

/** Every sign-in writes it to plain storage, and it goes when the app is deleted. */
const INSTALLATION_KEY = '@life:deviceId';

let installedAnew: Promise<boolean> | undefined;
/** What this run has stored or cleared. */
const ours = new Set<string>();

/** An iPhone's secure store outlives a deleted app. A session of which all else is gone would be found after the next installation. */
async function clearLeftover(key: string): Promise<void> {
  installedAnew ??= storage.getItem(INSTALLATION_KEY).then(
    (id) => id === null,
    () => false,
  );
  if (!(await installedAnew) || ours.has(key)) return;
  ours.add(key);
  await SecureStore.deleteItemAsync(slot(key));
}

async function setItem(key: string, value: string): Promise<void> {
  ours.add(key);
  await SecureStore.setItemAsync(slot(key), value);
  await storage.removeItem(key);
}

/**
 * Text that must not lie in plain storage (the session token, the chat signature), kept under the same names
 * as before. A value that an older version left in plain storage moves here when it is first read.
 */
export const secureStorage = holding({
  async getItem(key: string): Promise<string | null> {
    await clearLeftover(key);
    const kept = await SecureStore.getItemAsync(slot(key));
    if (kept !== null) return kept;
    const plain = await storage.getItem(key);
    if (plain !== null) await setItem(key, plain);
    return plain;
  },

  setItem,

  async removeItem(key: string): Promise<void> {
    await SecureStore.deleteItemAsync(slot(key));
    await storage.removeItem(key);
  },
});
