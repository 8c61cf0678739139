import { readRows } from '../api/core/fields';
import { INSTANCE_ID, isInstanceRunning, withCrossWindowLock } from '../platform/device/appInstance';
import { storage } from '../platform/storage/storage';

/**
 * Lists that the phone keeps for the next run, until they are empty. Each window of a browser keeps its own: what one of
 * them still looks after, no other takes up, or it would go out twice.
 */

const keyIn = (run: string, name: string) => (run ? `${name}@${run}` : name);

/** Where this run and those that have ended have left something. */
export async function keptUnder(name: string): Promise<string[]> {
  const keys = (await storage.getAllKeys()).filter((key) => key === name || key.startsWith(`${name}@`));
  const isOthers = await Promise.all(
    keys.map((key) => key !== keyIn(INSTANCE_ID, name) && isInstanceRunning(key.slice(name.length + 1))),
  );
  return keys.filter((_, index) => !isOthers[index]);
}

/** What earlier runs have left is this one's from now on. */
export const takeOverList = <Item extends object>(name: string): Promise<Item[]> =>
  withCrossWindowLock(name, async () => {
    const keys = await keptUnder(name);
    const list = (await Promise.all(keys.map((key) => read<Item>(key)))).flat();
    const former = keys.filter((key) => key !== keyIn(INSTANCE_ID, name));
    if (former.length > 0) {
      await keepList(name, list);
      await storage.multiRemove(former);
    }
    return list;
  });

async function read<Item extends object>(key: string): Promise<Item[]> {
  try {
    return readRows(JSON.parse((await storage.getItem(key)) || '[]') as Item[]);
  } catch {
    return [];
  }
}

/** A phone that is full keeps nothing, which must not stop anybody. */
export function keepList(name: string, list: object[]): Promise<void> {
  const key = keyIn(INSTANCE_ID, name);
  return (list.length > 0 ? storage.setItem(key, JSON.stringify(list)) : storage.removeItem(key)).catch(() => {});
}
