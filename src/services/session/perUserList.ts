import { readRows } from '../../api/core/fields';
import { storage } from '../../platform/storage/storage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { sessionState } from './session';

/** Something that is kept on this phone for one person. */
export interface Owned {
  /** Missing on what guests leave. */
  owner?: string;
}

export const currentOwner = (): string | undefined => sessionState().userKey ?? undefined;

/**
 * A list on this phone of which each person finds their own part. What has no owner yet becomes that of whoever is signed
 * in, for good; what belongs to others stays theirs, unseen. `read` makes entries of what is stored.
 */
export function createPerUserList<T extends Owned>(key: string, read: (stored: T[]) => T[] = readRows) {
  const runInOrder = createSerialQueue();

  async function sort(owner: string | undefined) {
    // Only what was stored may count as nothing: when it can't be read, the next change would delete all of it.
    const all = read(parseList(await storage.getItem(key)));
    const isOwn = (each: T) => each.owner === undefined || each.owner === owner;
    return { own: all.filter(isOwn), others: all.filter((each) => !isOwn(each)) };
  }
  const write = (own: T[], others: T[], owner: string | undefined) =>
    storage.setItem(key, JSON.stringify([...own.map((each) => ({ ...each, owner })), ...others]));

  return {
    read: (): Promise<T[]> =>
      runInOrder(async () => {
        const owner = currentOwner();
        const { own, others } = await sort(owner);
        // A phone that is full shows the list all the same.
        if (own.some((each) => each.owner !== owner)) await write(own, others, owner).catch(() => {});
        return own;
      }),
    /** One change after the other, so that none is lost when two come at once. */
    change: (edit: (own: T[]) => T[], owner = currentOwner()): Promise<void> =>
      runInOrder(async () => {
        const { own, others } = await sort(owner);
        await write(edit(own), others, owner);
      }),
  };
}

function parseList<T>(stored: string | null): T[] {
  try {
    const list: unknown = JSON.parse(stored ?? '');
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

/** Somebody else has signed in since. */
export const belongsToPreviousUser = (owner: string | null): owner is string =>
  owner !== null && owner !== sessionState().lastUserKey;
