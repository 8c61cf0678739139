import { storage } from '../../platform/storage/storage';
import type { StoredDraft } from './applicationDrafts';

/** Each person's draft lies under one of these, or beside it. */
const DRAFTS = /^(merchant|agent)_apply_draft/;

/** Whoever uses this browser next can read its storage: of unfinished applications only the rest stays there. */
export async function forgetPapers(): Promise<void> {
  for (const place of (await storage.getAllKeys()).filter((key) => DRAFTS.test(key))) {
    const draft = parse(await storage.getItem(place));
    // Nobody knows what is private in one that doesn't say it.
    if (!draft?.privateFields) await storage.removeItem(place);
    else await storage.setItem(place, JSON.stringify(withoutPapers(draft, draft.privateFields)));
  }
}

/** Each step is checked when people leave it, so they pass all of them once more. */
const withoutPapers = (draft: StoredDraft, privateFields: string[]) => ({
  ...Object.fromEntries(Object.entries(draft).filter(([name]) => !privateFields.includes(name))),
  step: Math.min(Number(draft.step) || 0, 1),
});

function parse(text: string | null): StoredDraft | undefined {
  try {
    return JSON.parse(text ?? '') as StoredDraft;
  } catch {
    return undefined;
  }
}
