import { readRows } from '../../api/core/fields';
import { storage } from '../../platform/storage/storage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { sessionState } from './session';

/** An entry that the phone stores for one user. */
export interface Owned {
  /** The `userKey` of the user. Missing if nobody was signed in. */
  owner?: string;
}

export const currentUserKey = (): string | undefined => sessionState().userKey ?? undefined;

/**
 * Creates a list in the phone's storage in which each user sees only their own entries. Entries that were added while
 * nobody was signed in go to the next user who signs in.
 */
export function createPerUserList<T extends Owned>(key: string) {
  const runInOrder = createSerialQueue();

  async function loadByOwner(owner: string | undefined) {
    // Don't catch storage errors here: with an empty list, the next change would delete all entries.
    const all = readRows(parseList<T>(await storage.getItem(key)));
    const isOwn = (each: T) => each.owner === undefined || each.owner === owner;
    return { own: all.filter(isOwn), others: all.filter((each) => !isOwn(each)) };
  }
  const save = (own: T[], others: T[], owner: string | undefined) =>
    storage.setItem(key, JSON.stringify([...own.map((each) => ({ ...each, owner })), ...others]));

  return {
    read: (): Promise<T[]> =>
      runInOrder(async () => {
        const owner = currentUserKey();
        const { own, others } = await loadByOwner(owner);
        // If the phone is full, return the entries all the same.
        if (own.some((each) => each.owner !== owner)) await save(own, others, owner).catch(() => {});
        return own;
      }),
    /** Changes the entries of one user. Changes run one after another, so that none gets lost. */
    change: (edit: (own: T[]) => T[], owner = currentUserKey()): Promise<void> =>
      runInOrder(async () => {
        const { own, others } = await loadByOwner(owner);
        await save(edit(own), others, owner);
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

/** Whether the data belongs to an earlier user, and another user has signed in since. False if `owner` is null. */
export const belongsToPreviousUser = (owner: string | null): owner is string =>
  owner !== null && owner !== sessionState().lastUserKey;
