import { privateStorage } from '../../platform/storage/privateStorage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';

/** The values of a form when its draft was saved. */
export interface StoredDraft {
  /** The `userKey` of the owner. */
  owner: string | null;
  /** Names of the fields that other users of a browser must not see. `clearPrivateDraftData` removes them. */
  privateFields: string[];
  [field: string]: unknown;
}

interface FoundDraft {
  storageKey: string;
  /** Missing if the stored text is damaged. */
  draft?: StoredDraft;
}

/**
 * Stores an unfinished application for each user of this phone. The newest draft is stored under `key`, and drafts of
 * other users under `key` and a suffix. Reading and writing run one after another.
 */
export function createApplicationDraftStore(key: string, privateFields: string[] = []) {
  const runInOrder = createSerialQueue();
  let isFull = false;

  const getOwnerKey = (owner: string | null) => `${key}.${owner}`;

  const find = async (owner: string | null): Promise<FoundDraft | undefined> => {
    for (const storageKey of [key, getOwnerKey(owner)]) {
      const text = await privateStorage.getItem(storageKey);
      if (!text) continue;
      const draft = parse(text);
      if (!draft || draft.owner === owner) return { storageKey, draft };
    }
    return undefined;
  };

  /**
   * Returns the storage key for this user's draft. If another user's draft occupies the main key, moves that draft
   * away. If the phone is too full to move it, returns another key instead.
   */
  const chooseStorageKey = async (owner: string | null): Promise<string> => {
    const present = await privateStorage.getItem(key);
    const former = present ? parse(present) : undefined;
    if (!former || former.owner === owner) return key;
    try {
      await privateStorage.setItem(getOwnerKey(former.owner), present!);
      return key;
    } catch {
      return getOwnerKey(owner);
    }
  };

  return {
    /** Identifies the type of application, such as "merchant_apply_draft". */
    key,

    has: (owner: string | null) => runInOrder(async () => (await find(owner)) !== undefined),

    /** Throws an error if the draft is damaged. Returns undefined if the user has no draft. */
    read: (owner: string | null) =>
      runInOrder(async () => {
        const found = await find(owner);
        if (found && !found.draft) throw new DamagedDraftError();
        return found?.draft;
      }),

    /**
     * Saves a draft. Returns false if the phone is full. The draft is then lost when the app closes, but an earlier
     * version stays in storage.
     */
    save: (owner: string | null, content: object) =>
      runInOrder(async () => {
        const place = await chooseStorageKey(owner);
        const createdAt = new Date().toISOString();
        const draft: StoredDraft = { ...content, createdAt, owner, privateFields };
        const isStored = await privateStorage.setItemWithFallback(place, JSON.stringify(draft), {
          keepOldOnFailure: true,
        });
        if (isStored && place === key) await privateStorage.removeItem(getOwnerKey(owner));
        isFull = !isStored;
        return isStored;
      }),

    /** Whether the last draft couldn't be stored because the phone is full. */
    isStorageFull: () => isFull,

    remove: (owner: string | null) =>
      runInOrder(async () => {
        for (let found = await find(owner); found; found = await find(owner))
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
