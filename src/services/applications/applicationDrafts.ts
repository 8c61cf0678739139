import { readText } from '../../api/core/fields';
import { privateStorage } from '../../platform/storage/privateStorage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';

/** The values of a form when its draft was saved. */
export interface StoredDraft {
  /** The `userKey` of the owner. Drafts of old app versions only contain the ID number of the account instead. */
  owner?: string | null;
  /** Names of the fields that other users of a browser must not see. `clearPrivateDraftData` removes them. */
  privateFields?: string[];
  [field: string]: unknown;
}

export interface Applicant {
  userKey: string | null;
  /** The ID number of the account, if known. It tells who owns a draft of an old app version. */
  idCard?: string;
}

interface FoundDraft {
  storageKey: string;
  /** Missing if the stored text is damaged. */
  draft?: StoredDraft;
}

/**
 * Stores an unfinished application for each user of this phone. The newest draft is stored under `key`, and drafts of
 * other users under `key` and a suffix. Reading and writing run one after another.
 *
 * `idField` is the name of the field that contains the ID number of the account.
 */
export function createApplicationDraftStore(key: string, idField: string, privateNames: string[] = []) {
  const privateFields = [idField, ...privateNames];
  const runInOrder = createSerialQueue();
  let isFull = false;

  const getOwnerKey = (name: unknown) => `${key}.${readText(name)}`;
  const getOwnerKeys = ({ userKey, idCard }: Applicant) => [userKey, idCard].filter(Boolean).map(getOwnerKey);

  const belongsTo = (draft: StoredDraft, { userKey, idCard }: Applicant) => {
    if (draft.owner !== undefined) return draft.owner === userKey;
    const named = readText(draft[idField]);
    return named === '' || named === idCard;
  };

  const find = async (applicant: Applicant): Promise<FoundDraft | undefined> => {
    for (const storageKey of [key, ...getOwnerKeys(applicant)]) {
      const text = await privateStorage.getItem(storageKey);
      if (!text?.trim()) continue;
      const draft = parse(text);
      if (!draft || belongsTo(draft, applicant)) return { storageKey, draft };
    }
    return undefined;
  };

  /**
   * Returns the storage key for this user's draft. If another user's draft occupies the main key, moves that draft
   * away. If the phone is too full to move it, returns another key instead.
   */
  const chooseStorageKey = async (applicant: Applicant): Promise<string> => {
    const present = await privateStorage.getItem(key);
    const former = present ? parse(present) : undefined;
    if (!former || belongsTo(former, applicant)) return key;
    try {
      await privateStorage.setItem(getOwnerKey(former.owner ?? former[idField]), present!);
      return key;
    } catch {
      return getOwnerKey(applicant.userKey);
    }
  };

  return {
    /** Identifies the type of application, such as "merchant_apply_draft". */
    key,

    has: (applicant: Applicant) => runInOrder(async () => (await find(applicant)) !== undefined),

    /** Throws an error if the draft is damaged. Returns undefined if the user has no draft. */
    read: (applicant: Applicant) =>
      runInOrder(async () => {
        const found = await find(applicant);
        if (found && !found.draft) throw new DamagedDraftError();
        return found?.draft;
      }),

    /**
     * Saves a draft. If one exists, writes only the `changes`, because another browser tab may have saved the other
     * fields.
     *
     * Returns false if the phone is full. The draft is then lost when the app closes, but an earlier version stays in
     * storage.
     */
    save: (applicant: Applicant, content: object, changes = content) =>
      runInOrder(async () => {
        const stored = (await find(applicant))?.draft;
        const place = await chooseStorageKey(applicant);
        const createdAt = new Date().toISOString();
        const owner = applicant.userKey;
        const draft: StoredDraft = { ...content, ...stored, ...changes, createdAt, owner, privateFields };
        const isStored = await privateStorage.setItemWithFallback(place, JSON.stringify(draft), {
          keepOldOnFailure: true,
        });
        if (isStored)
          for (const former of getOwnerKeys(applicant)) if (former !== place) await privateStorage.removeItem(former);
        isFull = !isStored;
        return isStored;
      }),

    /** Whether the last draft couldn't be stored because the phone is full. */
    isStorageFull: () => isFull,

    remove: (applicant: Applicant) =>
      runInOrder(async () => {
        for (let found = await find(applicant); found; found = await find(applicant))
          await privateStorage.removeItem(found.storageKey);
      }),
  };
}

export type ApplicationDrafts = ReturnType<typeof createApplicationDraftStore>;

export class DamagedDraftError extends Error {}

function parse(text: string): StoredDraft | undefined {
  try {
    const draft: unknown = JSON.parse(text);
    return typeof draft === 'object' && draft !== null ? (draft as StoredDraft) : undefined;
  } catch {
    return undefined;
  }
}
