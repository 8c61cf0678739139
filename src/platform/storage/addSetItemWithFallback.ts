import { log } from '../log';

interface KeyValueStorage {
  getItem: (key: string) => Promise<string | null>;
  setItem: (key: string, value: string) => Promise<void>;
  removeItem: (key: string) => Promise<void>;
}

/** Phones sometimes can't read or write for a moment, for example because their database is locked. */
const RETRY_DELAY_MS = 100;

async function tryTwice<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch {
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
    return work();
  }
}

/**
 * Tries each operation again if it fails, and adds `setItemWithFallback`, for values that the app can't work without,
 * such as the session.
 */
export function addSetItemWithFallback<Storage extends KeyValueStorage>(storage: Storage) {
  /** Values that couldn't be stored, for example because the phone is full. */
  const unsavedItems = new Map<string, string>();

  const setItem = async (key: string, value: string) => {
    await tryTwice(() => storage.setItem(key, value));
    unsavedItems.delete(key);
  };
  const removeItem = async (key: string) => {
    // An empty value hides a stored one that couldn't be deleted. Keep the empty value until the deletion succeeds.
    if (unsavedItems.get(key)) unsavedItems.delete(key);
    await tryTwice(() => storage.removeItem(key));
    if (unsavedItems.get(key) === '') unsavedItems.delete(key);
  };
  const getItem = async (key: string) => unsavedItems.get(key) ?? tryTwice(() => storage.getItem(key));
  return {
    ...storage,
    getItem,
    setItem,
    removeItem,
    /** Deletes a stored value, but keeps the value available until the app is closed. */
    async removeItemOnClose(key: string): Promise<void> {
      const value = await getItem(key);
      if (value !== null) unsavedItems.set(key, value);
      await tryTwice(() => storage.removeItem(key));
    },
    /**
     * Stores a value, and returns whether that worked. If it didn't, the value is only available until the app is
     * closed.
     *
     * The old value is then deleted, too, so that the app doesn't find it at its next start. Set `keepOldOnFailure` if
     * an old value is better than none.
     */
    async setItemWithFallback(key: string, value: string, { keepOldOnFailure = false } = {}): Promise<boolean> {
      try {
        await setItem(key, value);
        return true;
      } catch (error) {
        log.warn('存储空间不足，仅在本次运行中保留:', error);
        if (!keepOldOnFailure) await removeItem(key).catch(() => {});
        unsavedItems.set(key, value);
        return false;
      }
    },
  };
}
