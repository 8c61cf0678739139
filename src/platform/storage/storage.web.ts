/*
 * Keeps the tabs' data apart in the `localStorage` that they share, by putting the tab's prefix
 * before each key. Every access awaits the prefix first, so nothing is read or written until the
 * tab has its number.
 */
import { addSetItemWithFallback } from './addSetItemWithFallback';
import type { storage as onPhones } from './storage';
import { storagePrefix } from './tabPhone.web';

const getItem = async (key: string): Promise<string | null> => localStorage.getItem((await storagePrefix) + key);
const setItem = async (key: string, value: string): Promise<void> =>
  localStorage.setItem((await storagePrefix) + key, value);
const removeItem = async (key: string): Promise<void> => localStorage.removeItem((await storagePrefix) + key);

async function getAllKeys(): Promise<string[]> {
  const prefix = await storagePrefix;
  // The pattern also matches nothing at all, so `exec` never returns null here. In phone 2,
  // `2:draft` is kept and returned as `draft`. Phone 1 has no prefix, so it skips `2:draft`.
  const ownKeys = Object.keys(localStorage).filter((key) => /^(\d+:)?/.exec(key)![0] === prefix);
  return ownKeys.map((key) => key.slice(prefix.length));
}

/** Has only those functions of `AsyncStorage` that the app uses. */
export const storage: Partial<typeof onPhones> = addSetItemWithFallback({
  getItem,
  setItem,
  removeItem,
  getAllKeys,
  multiGet: (keys: readonly string[]) =>
    Promise.all(keys.map(async (key): Promise<[string, string | null]> => [key, await getItem(key)])),
  multiSet: async (items: readonly (readonly [string, string])[]) =>
    void (await Promise.all(items.map(([key, value]) => setItem(key, value)))),
  multiRemove: async (keys: readonly string[]) => void (await Promise.all(keys.map(removeItem))),
});
