import { createStore } from 'zustand/vanilla';

import { unfinishedForms } from '../../forms/unfinishedForms';
import { keepList, takeOverList } from '../../keptList';
import type { Draft } from './ConversationStore';
import type { Entry } from './entries';
import { forgetFileOf, keepFileOf, withFile } from './unsentFiles';
import { unsentKey } from './unsentKey';

export interface Kept {
  conversationID: string;
  entry: Entry;
}

/** What somebody has written and the chat service has not taken. The phone keeps it until it has left. */
export class Unsent {
  private readonly all = createStore<Kept[]>(() => []);
  readonly subscribe = this.all.subscribe;
  readonly getAll = this.all.getState;
  private readonly key: string;
  /** What earlier runs have left is there. */
  readonly ready: Promise<void>;

  constructor(private readonly person: string) {
    this.key = unsentKey(person);
    this.ready = this.recall();
  }

  private async recall(): Promise<void> {
    const kept = await takeOverList<Kept>(this.key);
    const entries = await Promise.all(kept.map(({ entry }) => withFile(entry)));
    const found = kept.flatMap(({ conversationID }, index) => {
      const entry = entries[index];
      return entry ? { conversationID, entry: asLeftBehind(entry) } : [];
    });
    this.all.setState(found, true);
  }

  of = (wanted: string): Entry[] =>
    this.getAll().flatMap(({ conversationID, entry }) => (conversationID === wanted ? entry : []));

  /** Takes note of all that stands in a conversation now. */
  keep(conversationID: string, entries: Entry[]): void {
    const waiting = entries.filter(({ sending }) => sending !== undefined);
    const known = this.of(conversationID);
    if (waiting.length === known.length && waiting.every((entry, index) => entry === known[index])) return;
    const has = (entries: Entry[], { key }: Entry) => entries.some((each) => each.key === key);
    waiting.filter((entry) => !has(known, entry)).forEach(keepFileOf);
    const others = this.getAll().filter((each) => each.conversationID !== conversationID);
    const all = [...others, ...waiting.map((entry) => ({ conversationID, entry }))];
    void keepList(this.key, all);
    this.all.setState(all, true);
    // What one box has given to another keeps its file.
    const held = [this, ...ofPeople.values()].flatMap(({ getAll }) => getAll().map(({ entry }) => entry));
    known.filter((entry) => !has(held, entry)).forEach(forgetFileOf);
  }

  /** What is half written, before the app may end or somebody else takes its writer's place. */
  keepDraft(conversationID: string, draft: Draft): void {
    const isBegun = draft.text || draft.replyTo;
    void unfinishedForms.keep(this.placeOf(conversationID), isBegun ? JSON.stringify(draft) : '');
  }

  async takeDraft(conversationID: string): Promise<Draft | undefined> {
    const draft = await unfinishedForms.take(this.placeOf(conversationID));
    return draft ? JSON.parse(draft) : undefined;
  }

  private placeOf = (conversationID: string) => JSON.stringify([this.person, 'chat', conversationID]);
}

/** It goes out only when its writer still wants it to, and has not arrived. */
export const asLeftBehind = (entry: Entry): Entry => ({
  ...entry,
  sending: 'failed',
  waits: entry.failCode === undefined ? 'word' : undefined,
  made: undefined,
  progress: undefined,
});

const ofPeople = new Map<string, Unsent>();

/** The same for the whole run, whoever else signs in meanwhile. */
export function unsentOf(person: string): Unsent {
  const unsent = ofPeople.get(person) ?? new Unsent(person);
  ofPeople.set(person, unsent);
  return unsent;
}
