import { readText } from '../../api/core/fields';
import { privateStorage } from '../../platform/storage/privateStorage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';

/** What a form held when it was stored. */
export interface StoredDraft {
  /** Whose it is. Old drafts say it only by the ID number of their account. */
  owner?: string | null;
  /** The names of its fields that nobody else may read, for `forgetPapers`. */
  privateFields?: string[];
  [field: string]: unknown;
}

export interface Applicant {
  userKey: string | null;
  /** The ID number of the account, as far as it is known. */
  idCard?: string;
}

interface Found {
  place: string;
  /** Nothing when the text is damaged. */
  draft?: StoredDraft;
}

/**
 * The unfinished application of each person who uses this phone. The newest lies under `key`, those of others beside it;
 * `idField` names the account's ID number in it. Storing and removing wait for each other.
 */
export function applicationDrafts(key: string, idField: string, privateNames: string[] = []) {
  const privateFields = [idField, ...privateNames];
  const runInOrder = createSerialQueue();
  let isFull = false;

  const aside = (name: unknown) => `${key}.${readText(name)}`;
  const placesOf = ({ userKey, idCard }: Applicant) => [userKey, idCard].filter(Boolean).map(aside);

  const isOf = (draft: StoredDraft, { userKey, idCard }: Applicant) => {
    if (draft.owner !== undefined) return draft.owner === userKey;
    const named = readText(draft[idField]);
    return named === '' || named === idCard;
  };

  const find = async (applicant: Applicant): Promise<Found | undefined> => {
    for (const place of [key, ...placesOf(applicant)]) {
      const text = await privateStorage.getItem(place);
      if (!text?.trim()) continue;
      const draft = parse(text);
      if (!draft || isOf(draft, applicant)) return { place, draft };
    }
    return undefined;
  };

  /** Where the draft of this person goes: another one's makes room for it, and stays in place on a full phone. */
  const makePlace = async (applicant: Applicant): Promise<string> => {
    const present = await privateStorage.getItem(key);
    const former = present ? parse(present) : undefined;
    if (!former || isOf(former, applicant)) return key;
    try {
      await privateStorage.setItem(aside(former.owner ?? former[idField]), present!);
      return key;
    } catch {
      return aside(applicant.userKey);
    }
  };

  return {
    /** Which application they are of. */
    key,

    has: (applicant: Applicant) => runInOrder(async () => (await find(applicant)) !== undefined),

    /** Fails when it can't be read; nothing is there when there is none of this person. */
    read: (applicant: Applicant) =>
      runInOrder(async () => {
        const found = await find(applicant);
        if (found && !found.draft) throw new DamagedDraft();
        return found?.draft;
      }),

    /**
     * Of a draft that is there, only the `changes` are written over: another window may have stored the rest. Tells whether
     * it outlives this run of the app; a full phone still holds an earlier one then.
     */
    save: (applicant: Applicant, content: object, changes = content) =>
      runInOrder(async () => {
        const stored = (await find(applicant))?.draft;
        const place = await makePlace(applicant);
        const createdAt = new Date().toISOString();
        const owner = applicant.userKey;
        const draft: StoredDraft = { ...content, ...stored, ...changes, createdAt, owner, privateFields };
        const isStored = await privateStorage.setItemWithFallback(place, JSON.stringify(draft), {
          keepOldOnFailure: true,
        });
        if (isStored)
          for (const former of placesOf(applicant)) if (former !== place) await privateStorage.removeItem(former);
        isFull = !isStored;
        return isStored;
      }),

    /** As far as the last save has shown. */
    isPhoneFull: () => isFull,

    remove: (applicant: Applicant) =>
      runInOrder(async () => {
        for (let found = await find(applicant); found; found = await find(applicant))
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
