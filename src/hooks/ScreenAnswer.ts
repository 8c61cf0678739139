import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../api/core/ApiResult';
import { isOlder } from './useOnReturn';

interface Shown<T> {
  /** What came last. It stays while newer is on its way, and when that doesn't come. */
  data?: T;
  /** The same as it came, without what has been changed since. */
  told?: T;
  /** Why the newest answer is missing. */
  failure?: string;
  /** It is missing because the platform has said so, not for want of an answer. */
  refused?: boolean;
}

/** Nobody goes elsewhere, changes something and comes back so soon. */
const FRESH_MS = 1000;

/** What the platform has told of one thing, for all who show it. Only the newest answer counts. */
export class ScreenAnswer<T> {
  private shown: Shown<T> = {};
  /** When it was last asked for, unless that failed. */
  askedAt = 0;

  private readonly listeners = new Set<() => void>();
  private runs = 0;
  /** Made since the newest question left: its answer may be from before them. */
  private changes: ((data: T) => T)[] = [];

  readonly getShown = () => this.shown;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  async load(ask: () => Promise<ApiResult<T>>): Promise<ApiResult<T>> {
    const run = (this.runs += 1);
    this.askedAt = Date.now();
    this.changes = [];
    const answer = await ask();
    if (run === this.runs && !answer.requiresLogin) this.take(answer);
    return answer;
  }

  private take({ success, data, message, unanswered }: ApiResult<T>): void {
    // An empty answer has told nothing.
    if (success && data !== undefined)
      return this.show({ data: this.changes.reduce<T>((now, change) => change(now), data), told: data });
    // It may come at the next moment, such as with the line.
    this.askedAt = 0;
    const failure = (!success && message) || REQUEST_FAILED_MESSAGE;
    this.show({ ...this.shown, failure, refused: !success && !unanswered });
  }

  /** For a screen that comes to the front: another one, or a piece of the same one, may just have asked. */
  async loadUnlessFresh(ask: () => Promise<ApiResult<T>>, freshMs = FRESH_MS): Promise<void> {
    if (isOlder(this.askedAt, freshMs)) await this.load(ask);
  }

  change(change: (data: T) => T): void {
    this.changes.push(change);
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
export function sharedAnswer<T>(person: string | null, subject: string): ScreenAnswer<T> {
  if (person !== owner) shared.clear();
  owner = person;
  if (!shared.has(subject)) shared.set(subject, new ScreenAnswer<T>());
  return shared.get(subject) as ScreenAnswer<T>;
}
