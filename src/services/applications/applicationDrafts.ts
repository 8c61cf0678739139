import { privateStorage } from '../../platform/storage/privateStorage';
import { turns } from '../settle/turns';

/** What a form held when it was stored. */
export interface StoredDraft {
  /** Whose it is. Old drafts don't say it, and are there for whoever is signed in. */
  owner?: string | null;
  /** The names of its fields that nobody else may read, for `forgetPapers`. */
  privateFields?: string[];
  [field: string]: unknown;
}

interface Found {
  place: string;
  /** Nothing when the text is damaged. */
  draft?: StoredDraft;
}

/**
 * The unfinished application of each person who uses this phone. The newest lies under `key`, those of others beside it.
 * Storing and removing wait for each other.
 */
export function applicationDrafts(key: string, privateFields: string[] = []) {
  const inTurn = turns();
  let isFull = false;

  const aside = (person: string | null) => `${key}.${person}`;
  const isOf = ({ owner }: StoredDraft, person: string | null) => owner === undefined || owner === person;

  const find = async (person: string | null): Promise<Found | undefined> => {
    for (const place of [key, aside(person)]) {
      const text = await privateStorage.getItem(place);
      if (!text?.trim()) continue;
      const draft = parse(text);
      if (!draft || isOf(draft, person)) return { place, draft };
    }
    return undefined;
  };

  /** Where the draft of this person goes: another one's makes room for it, and stays in place on a full phone. */
  const makePlace = async (person: string | null): Promise<string> => {
    const present = await privateStorage.getItem(key);
    const former = present ? parse(present) : undefined;
    if (!former || isOf(former, person)) return key;
    try {
      await privateStorage.setItem(aside(former.owner!), present!);
      return key;
    } catch {
      return aside(person);
    }
  };

  return {
    /** Which application they are of. */
    key,

    has: (person: string | null) => inTurn(async () => (await find(person)) !== undefined),

    /** Fails when it can't be read; nothing is there when there is none of this person. */
    read: (person: string | null) =>
      inTurn(async () => {
        const found = await find(person);
        if (found && !found.draft) throw new DamagedDraft();
        return found?.draft;
      }),

    /**
     * Of a draft that is there, only the `changes` are written over: another window may have stored the rest. Tells whether
     * it outlives this run of the app; a full phone still holds an earlier one then.
     */
    save: (person: string | null, content: object, changes = content) =>
      inTurn(async () => {
        const stored = (await find(person))?.draft;
        const place = await makePlace(person);
        const createdAt = new Date().toISOString();
        const draft: StoredDraft = { ...content, ...stored, ...changes, createdAt, owner: person, privateFields };
        const isStored = await privateStorage.holdItem(place, JSON.stringify(draft), { keepsEarlier: true });
        if (isStored && place === key) await privateStorage.removeItem(aside(person));
        isFull = !isStored;
        return isStored;
      }),

    /** As far as the last save has shown. */
    isPhoneFull: () => isFull,

    remove: (person: string | null) =>
      inTurn(async () => {
        for (let found = await find(person); found; found = await find(person))
          await privateStorage.removeItem(found.place);
      }),
  };
}

export type ApplicationDrafts = ReturnType<typeof applicationDrafts>;

export class DamagedDraft extends Error {}

function parse(text: string): StoredDraft | undefined {
  try {
    const draft: unknown = JSON.parse(text);
    return typeof draft === 'object' && draft !== null ? (draft as StoredDraft) : undefined;
  } catch {
    return undefined;
  }
}
