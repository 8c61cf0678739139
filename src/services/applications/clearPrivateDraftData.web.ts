import { storage } from '../../platform/storage/storage';
import type { StoredDraft } from './applicationDrafts';

/** Matches the storage keys of all application drafts. */
const DRAFT_KEYS = /^(merchant|agent)_apply_draft/;

/**
 * Removes personal data from the stored applications when the user signs out. The next user of this browser could read
 * it otherwise.
 */
export async function clearPrivateDraftData(): Promise<void> {
  for (const key of (await storage.getAllKeys()).filter((key) => DRAFT_KEYS.test(key))) {
    const draft = parse(await storage.getItem(key));
    if (draft) await storage.setItem(key, JSON.stringify(removePrivateFields(draft)));
    else await storage.removeItem(key);
  }
}

/**
 * Also returns to the first step. The form checks each step when the user leaves it, so the user has to fill in the
 * removed fields again.
 */
const removePrivateFields = (draft: StoredDraft) => ({
  ...Object.fromEntries(Object.entries(draft).filter(([name]) => !draft.privateFields.includes(name))),
  step: Math.min(Number(draft.step) || 0, 1),
});

function parse(text: string | null): StoredDraft | undefined {
  try {
    return JSON.parse(text ?? '') as StoredDraft;
  } catch {
    return undefined;
  }
}
