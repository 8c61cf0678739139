import { log } from '../log';

interface Texts {
  getItem: (key: string) => Promise<string | null>;
  setItem: (key: string, value: string) => Promise<void>;
  removeItem: (key: string) => Promise<void>;
}

/** Adds `holdItem` to a storage, for what the app can't go on without, such as a session. */
export function holding<Storage extends Texts>(storage: Storage) {
  /** What a full phone hasn't taken. */
  const held = new Map<string, string>();

  const setItem = async (key: string, value: string) => {
    await storage.setItem(key, value);
    held.delete(key);
  };
  const removeItem = async (key: string) => {
    held.delete(key);
    await storage.removeItem(key);
  };
  return {
    ...storage,
    getItem: async (key: string) => held.get(key) ?? storage.getItem(key),
    setItem,
    removeItem,
    /**
     * What can't be stored holds for this run. Nothing earlier is left in its place for the next one, unless people are
     * better off with that than with nothing. Tells whether it is stored.
     */
    async holdItem(key: string, value: string, { keepsEarlier = false } = {}): Promise<boolean> {
      try {
        await setItem(key, value);
        return true;
      } catch (error) {
        log.warn('存储空间不足，仅在本次运行中保留:', error);
        if (!keepsEarlier) await removeItem(key).catch(() => {});
        held.set(key, value);
        return false;
      }
    },
  };
}
