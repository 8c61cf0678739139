import { readRows } from '../api/core/fields';
import { storage } from '../platform/storage/storage';

/** A list that the phone keeps for the next run, until it is empty. */
export async function readKeptList<Item extends object>(key: string): Promise<Item[]> {
  try {
    return readRows(JSON.parse((await storage.getItem(key)) || '[]') as Item[]);
  } catch {
    return [];
  }
}

/** A phone that is full keeps nothing, which must not stop anybody. */
export const keepList = (key: string, list: object[]): Promise<void> =>
  (list.length > 0 ? storage.setItem(key, JSON.stringify(list)) : storage.removeItem(key)).catch(() => {});
