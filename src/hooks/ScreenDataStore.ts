import { meansNone, REQUEST_FAILED_MESSAGE, type ApiResult } from '../api/core/ApiResult';
import { isAfterLastChange, lastChangeAt, mayPredateChange } from '../api/core/lastChange';
import { isOlder } from './useOnAppReturn';

interface Shown<T> {
  /** What came last. It stays while newer is on its way, and when that doesn't come. */
  data?: T;
  /** The same as it came, without what has been changed since. */
  told?: T;
  /** Why the newest answer is missing. */
  failure?: string;
  /** The platform has said that it no longer holds, and not only that it is busy. */
  refused?: boolean;
}

interface Change<T> {
  change: (data: T) => T;
  /** The newest question by then. */
  run: number;
  /** When the platform had last been told of a change. */
  toldAt: number;
}

/** Nobody goes elsewhere, changes something and comes back so soon. */
const FRESH_MS = 1000;

/** What the platform has told of one thing, for all who show it. Once there is an answer, only the newest one counts. */
export class ScreenDataStore<T> {
  private shown: Shown<T> = {};
  /** When it was last asked for, unless that failed. */
  askedAt = 0;

  private readonly listeners = new Set<() => void>();
  private runs = 0;
  private changes: Change<T>[] = [];

  readonly getShown = () => this.shown;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  async load(ask: () => Promise<ApiResult<T>>): Promise<ApiResult<T>> {
    const run = (this.runs += 1);
    const askedAt = (this.askedAt = Date.now());
    const answer = await ask();
    // On a slow line an older answer tells more than nothing.
    const isFirst = this.shown.data === undefined && answer.success && answer.data !== undefined;
    if ((run === this.runs || isFirst) && !answer.requiresLogin) this.take(answer, run, askedAt);
    return answer;
  }

  private take(answer: ApiResult<T>, run: number, askedAt: number): void {
    const { success, data } = answer;
    // An empty answer has told nothing.
    if (success && data !== undefined) {
      // It may be from before what was changed since its question left, or just before that. Of older changes it tells.
      this.changes = this.changes.filter((each) => each.run >= run || mayPredateChange(each.toldAt, askedAt));
      return this.show({ data: this.changes.reduce<T>((now, { change }) => change(now), data), told: data });
    }
    // It may come at the next moment, such as with the line.
    this.askedAt = 0;
    const failure = (!success && answer.message) || REQUEST_FAILED_MESSAGE;
    // What it has once taken back doesn't hold again because it is busy now.
    this.show({ ...this.shown, failure, refused: this.shown.refused || meansNone(answer) });
  }

  /** For a screen that comes to the front: another one, or a piece of the same one, may have asked since the last change. */
  async loadUnlessFresh(ask: () => Promise<ApiResult<T>>, freshMs = FRESH_MS): Promise<void> {
    if (isOlder(this.askedAt, freshMs) || !isAfterLastChange(this.askedAt)) await this.load(ask);
  }

  change(change: (data: T) => T): void {
    this.changes.push({ change, run: this.runs, toldAt: lastChangeAt() });
    const { data, told } = this.shown;
    if (data !== undefined) this.show({ data: change(data), told });
  }

  /** Back to how it stood before the first answer. */
  forgetFailure(): void {
    if (this.shown.data === undefined) this.show({});
  }

  private show(shown: Shown<T>): void {
    this.shown = shown;
    for (const listener of this.listeners) listener();
  }
}

let owner: string | null = null;
const shared = new Map<string, unknown>();

/** The one place where all screens find what bears this name; nothing stays of a former person. */
export function sharedScreenDataStore<T>(person: string | null, subject: string): ScreenDataStore<T> {
  if (person !== owner) shared.clear();
  owner = person;
  if (!shared.has(subject)) shared.set(subject, new ScreenDataStore<T>());
  return shared.get(subject) as ScreenDataStore<T>;
}
