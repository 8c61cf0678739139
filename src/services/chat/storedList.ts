import { readRows } from '../../api/core/fields';
import { storage } from '../../platform/storage/storage';

/** Reads a list that `saveList` has stored. Returns an empty list if there is none, or if it can't be read. */
export async function loadList<Item extends object>(key: string): Promise<Item[]> {
  try {
    return readRows(JSON.parse((await storage.getItem(key)) || '[]') as Item[]);
  } catch {
    return [];
  }
}

/** Stores a list for the next start of the app. Ignores errors: if the storage is full, the app must still work. */
export const saveList = (key: string, list: object[]): Promise<void> =>
  (list.length > 0 ? storage.setItem(key, JSON.stringify(list)) : storage.removeItem(key)).catch(() => {});
