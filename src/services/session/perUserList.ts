import { createStoredValue } from '../createStoredValue';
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
  const list = createStoredValue<T[]>(key, []);

  const split = (all: T[], owner: string | undefined) => {
    const isOwn = (each: T) => each.owner === undefined || each.owner === owner;
    return { own: all.filter(isOwn), others: all.filter((each) => !isOwn(each)) };
  };
  const change = (edit: (own: T[]) => T[], owner = currentUserKey()): Promise<void> =>
    list.change(
      (all) => {
        const { own, others } = split(all, owner);
        return [...edit(own).map((each) => ({ ...each, owner })), ...others];
      },
      { mustBeStored: true },
    );

  return {
    async read(): Promise<T[]> {
      const owner = currentUserKey();
      const { own } = split(await list.read(), owner);
      // If the phone is full, return the entries all the same.
      if (own.some((each) => each.owner !== owner)) await change((same) => same, owner).catch(() => {});
      return own;
    },
    /** Changes the entries of one user. Rejects if the change can't be stored. */
    change,
  };
}

/** Whether the data belongs to an earlier user, and another user has signed in since. False if `owner` is null. */
export const belongsToPreviousUser = (owner: string | null): owner is string =>
  owner !== null && owner !== sessionState().lastUserKey;
