import * as SecureStore from 'expo-secure-store';

import { addSetItemWithFallback } from './addSetItemWithFallback';
import { storage } from './storage';

/** The secure store allows only letters, digits, ".", "-" and "_" in its keys. */
const toStoreKey = (key: string) => key.replace(/[^\w.-]+/g, '.');

/**
 * Every sign-in writes this key to the normal storage, which is deleted together with the app. If the key is missing,
 * the app was reinstalled.
 */
const INSTALLATION_KEY = '@life:deviceId';

let isFreshInstallation: Promise<boolean> | undefined;
/** Keys that this run of the app has written or cleared. Their values don't come from an earlier installation. */
const keysOfThisInstallation = new Set<string>();

/**
 * Deletes a value that an earlier installation has left behind. iPhones keep the secure store when the app is deleted,
 * so the old session would come back without the rest of its data.
 */
async function clearValueOfDeletedApp(key: string): Promise<void> {
  isFreshInstallation ??= storage.getItem(INSTALLATION_KEY).then(
    (id) => id === null,
    () => false,
  );
  if (!(await isFreshInstallation) || keysOfThisInstallation.has(key)) return;
  await SecureStore.deleteItemAsync(toStoreKey(key));
  keysOfThisInstallation.add(key);
}

/**
 * The secrets that this run has read, stored or deleted. Each secret is read from the phone only once, because Android's
 * key store sometimes fails, and then returns null or even deletes the secret.
 */
const knownSecrets = new Map<string, string | null>();

/** Stores secrets, such as the session token, in the phone's secure store. */
export const secureStorage = addSetItemWithFallback({
  async getItem(key: string): Promise<string | null> {
    if (!knownSecrets.has(key)) {
      await clearValueOfDeletedApp(key);
      const secret = await SecureStore.getItemAsync(toStoreKey(key));
      // The secret may have been changed in the meantime. Don't remember null: the next attempt may find the secret.
      if (secret !== null && !knownSecrets.has(key)) knownSecrets.set(key, secret);
    }
    return knownSecrets.get(key) ?? null;
  },

  async setItem(key: string, value: string): Promise<void> {
    keysOfThisInstallation.add(key);
    await SecureStore.setItemAsync(toStoreKey(key), value, { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK });
    knownSecrets.set(key, value);
  },

  async removeItem(key: string): Promise<void> {
    await SecureStore.deleteItemAsync(toStoreKey(key));
    knownSecrets.set(key, null);
  },
});
