import { createStore } from 'zustand/vanilla';

import { createStoredValue } from '../../createStoredValue';
import { unfinishedForms } from '../../forms/unfinishedForms';
import { isCustomerServiceAccount } from '../staff';
import type { Draft } from './ConversationStore';
import type { Entry } from './entries';
import { deleteSavedEntryFile, restoreEntryFile, saveEntryFile } from './unsentFiles';

const DAY_S = 24 * 60 * 60;
/** After this time, unsent messages to customer service are deleted, because they are of no use any more. */
const MAX_SERVICE_AGE_S = 7 * DAY_S;

export interface UnsentEntry {
  conversationID: string;
  entry: Entry;
}

/** One user's unsent messages and drafts. They are stored on the phone until the chat server has accepted them. */
export class UnsentMessages {
  private readonly store = createStore<UnsentEntry[]>(() => []);
  readonly subscribe = this.store.subscribe;
  readonly getAll = this.store.getState;
  private readonly stored;
  /** Resolves when the unsent messages of earlier runs are restored. */
  readonly ready: Promise<void>;

  constructor(private readonly userKey: string) {
    this.stored = createStoredValue<UnsentEntry[]>(`@chat_unsent_messages:${userKey}`, []);
    this.ready = this.restore();
  }

  private async restore(): Promise<void> {
    const isExpired = ({ conversationID, entry }: UnsentEntry) =>
      isCustomerServiceAccount(conversationID.replace('c2c_', '')) && getAgeInSeconds(entry) > MAX_SERVICE_AGE_S;
    const all = await this.stored.read().catch(() => []);
    for (const { entry } of all.filter(isExpired)) deleteSavedEntryFile(entry);
    const current = all.filter((each) => !isExpired(each));
    if (current.length < all.length) this.changeStored((entries) => entries.filter((each) => !isExpired(each)));
    const entries = await Promise.all(current.map(({ entry }) => restoreEntryFile(entry)));
    const found = current.flatMap(({ conversationID }, index) => {
      const entry = entries[index];
      return entry ? { conversationID, entry: markAsInterrupted(entry) } : [];
    });
    this.store.setState(found, true);
  }

  getEntries = (wantedID: string): Entry[] =>
    this.getAll().flatMap(({ conversationID, entry }) => (conversationID === wantedID ? entry : []));

  /** Stores the unsent messages of a conversation. Files of messages that are no longer unsent are deleted. */
  save(conversationID: string, entries: Entry[]): void {
    const unsentEntries = entries.filter(({ sending }) => sending !== undefined);
    const entriesBefore = this.getEntries(conversationID);
    if (
      unsentEntries.length === entriesBefore.length &&
      unsentEntries.every((entry, index) => entry === entriesBefore[index])
    )
      return;
    const has = (entries: Entry[], { key }: Entry) => entries.some((each) => each.key === key);
    unsentEntries.filter((entry) => !has(entriesBefore, entry)).forEach(saveEntryFile);
    const isReplaced = (each: UnsentEntry) => each.conversationID === conversationID && has(entriesBefore, each.entry);
    const replace = (all: UnsentEntry[]) => [
      ...all.filter((each) => !isReplaced(each)),
      ...unsentEntries.map((entry) => ({ conversationID, entry })),
    ];
    this.changeStored(replace);
    this.store.setState(replace, true);
    // Keep the file if the message is now in another conversation, such as with another agent.
    const allEntries = this.getAll().map(({ entry }) => entry);
    entriesBefore.filter((entry) => !has(allEntries, entry)).forEach(deleteSavedEntryFile);
  }

  /** Edits the stored list instead of replacing it: it contains more if the phone couldn't read it before. */
  private changeStored(edit: (all: UnsentEntry[]) => UnsentEntry[]): void {
    void this.stored.change(edit).catch(() => {});
  }

  /**
   * Stores the unfinished text, so that its author finds it again after a restart or after another user has signed in.
   */
  saveDraft(conversationID: string, draft: Draft): void {
    const isBegun = draft.text || draft.replyTo;
    void unfinishedForms.save(this.getDraftKey(conversationID), isBegun ? JSON.stringify(draft) : '');
  }

  async loadDraft(conversationID: string): Promise<Draft | undefined> {
    const draft = await unfinishedForms.read(this.getDraftKey(conversationID));
    return draft ? JSON.parse(draft) : undefined;
  }

  private getDraftKey = (conversationID: string) => JSON.stringify([this.userKey, 'chat', conversationID]);
}

const getAgeInSeconds = ({ timestamp }: Entry) => Date.now() / 1000 - timestamp;

/**
 * Marks a message that wasn't sent before the app was closed or another user logged in. The app sends it only if the
 * user asks for it. A message that waits for an agent of customer service still waits, but only for a day.
 */
export function markAsInterrupted(entry: Entry): Entry {
  const stillWaits = entry.waitsFor === 'agent' && getAgeInSeconds(entry) < DAY_S;
  const waitsFor = stillWaits ? 'agent' : entry.failCode === undefined ? 'user' : undefined;
  return { ...entry, sending: 'failed', waitsFor, createdID: undefined, progress: undefined };
}

const byUser = new Map<string, UnsentMessages>();

/** Returns the same object for a user during the whole run, even if other users sign in. */
export function getUnsentMessageStore(userKey: string): UnsentMessages {
  const unsent = byUser.get(userKey) ?? new UnsentMessages(userKey);
  byUser.set(userKey, unsent);
  return unsent;
}
