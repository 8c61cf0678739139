import { sessionState } from './session';

/** Something that is kept on this phone for one person. */
export interface Owned {
  /** Missing on what guests leave, and in entries of earlier versions. */
  owner?: string;
}

export const presentOwner = (): string | undefined => sessionState().personKey ?? undefined;

/** Whoever is signed in gets what has no owner yet; what belongs to others stays theirs, unseen. */
export function sortByOwner<T extends Owned>(all: T[], owner = presentOwner()): { own: T[]; others: T[] } {
  const isOwn = (each: T) => each.owner === undefined || each.owner === owner;
  return { own: all.filter(isOwn).map((each) => ({ ...each, owner })), others: all.filter((each) => !isOwn(each)) };
}

/** Somebody else has signed in since. */
export const isLeftBehind = (owner: string | null): owner is string =>
  owner !== null && owner !== sessionState().lastPersonKey;
