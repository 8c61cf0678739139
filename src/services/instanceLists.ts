import { readRows } from '../api/core/fields';
import { INSTANCE_ID, isInstanceRunning, withCrossTabLock } from '../platform/device/appInstance';
import { storage } from '../platform/storage/storage';

/**
 * Stores lists for the next start of the app. Each browser tab has its own list: a message that one tab is still
 * sending must not be sent by another tab, too.
 */

const storageKeyOf = (instanceId: string, name: string) => (instanceId ? `${name}@${instanceId}` : name);

/** Returns the storage keys of this tab's list and of lists whose tabs were closed. */
export async function findOwnAndAbandonedListKeys(name: string): Promise<string[]> {
  const keys = (await storage.getAllKeys()).filter((key) => key === name || key.startsWith(`${name}@`));
  const isOtherInstance = await Promise.all(
    keys.map((key) => key !== storageKeyOf(INSTANCE_ID, name) && isInstanceRunning(key.slice(name.length + 1))),
  );
  return keys.filter((_, index) => !isOtherInstance[index]);
}

/** Moves the lists of closed tabs, or of the previous start of the app, into this tab's list, and returns it. */
export const mergeAbandonedLists = <Item extends object>(name: string): Promise<Item[]> =>
  withCrossTabLock(name, async () => {
    const keys = await findOwnAndAbandonedListKeys(name);
    const list = (await Promise.all(keys.map((key) => readList<Item>(key)))).flat();
    const oldKeys = keys.filter((key) => key !== storageKeyOf(INSTANCE_ID, name));
    if (oldKeys.length > 0) {
      await saveList(name, list);
      await storage.multiRemove(oldKeys);
    }
    return list;
  });

async function readList<Item extends object>(key: string): Promise<Item[]> {
  try {
    return readRows(JSON.parse((await storage.getItem(key)) || '[]') as Item[]);
  } catch {
    return [];
  }
}

/** Ignores errors: if the storage is full, the app must still work. */
export function saveList(name: string, list: object[]): Promise<void> {
  const key = storageKeyOf(INSTANCE_ID, name);
  return (list.length > 0 ? storage.setItem(key, JSON.stringify(list)) : storage.removeItem(key)).catch(() => {});
}
