import { readText } from '../../api/core/fields';
import { privateStorage } from '../../platform/storage/privateStorage';
import { turns } from '../settle/turns';

/** What a form held when it was stored. */
export interface StoredDraft {
  /** Whose it is; drafts of earlier versions don't say it. */
  owner?: string | null;
  [field: string]: unknown;
}

export interface Applicant {
  personKey: string | null;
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
export function applicationDrafts(key: string, idField: string) {
  const inTurn = turns();

  const aside = (name: unknown) => `${key}.${readText(name)}`;
  const placesOf = ({ personKey, idCard }: Applicant) => [personKey, idCard].filter(Boolean).map(aside);

  const isOf = (draft: StoredDraft, { personKey, idCard }: Applicant) => {
    if (draft.owner !== undefined) return draft.owner === personKey;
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

  return {
    has: (applicant: Applicant) => inTurn(async () => (await find(applicant)) !== undefined),

    /** Fails when it can't be read; nothing is there when there is none of this person. */
    read: (applicant: Applicant) =>
      inTurn(async () => {
        const found = await find(applicant);
        if (found && !found.draft) throw new DamagedDraft();
        return found?.draft;
      }),

    save: (applicant: Applicant, content: object) =>
      inTurn(async () => {
        const present = await privateStorage.getItem(key);
        const former = present ? parse(present) : undefined;
        if (former && !isOf(former, applicant))
          await privateStorage.setItem(aside(former.owner ?? former[idField]), present!);
        const draft = { ...content, createdAt: new Date().toISOString(), owner: applicant.personKey };
        await privateStorage.setItem(key, JSON.stringify(draft));
        for (const place of placesOf(applicant)) await privateStorage.removeItem(place);
      }),

    remove: (applicant: Applicant) =>
      inTurn(async () => {
        const found = await find(applicant);
        if (found) await privateStorage.removeItem(found.place);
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
