import { createStore } from 'zustand/vanilla';

import { onBackground } from '../../platform/device/foreground';
import { soon } from './soon';
import { unfinishedForms } from './unfinishedForms';

/** Which form it is. */
export interface FormName {
  kind: string;
  /**
   * What it is about, such as the id of a record, a person or a talk: what was filled in for one stands in no other's
   * form. `new` where it makes something, `own` where it is about nothing but its person.
   */
  of: string | number | undefined;
}

interface Filled<Values> {
  /** The fields that read otherwise than what is stored. */
  changes: Partial<Values>;
  /** Another one with each change: so what has left is told from what was typed since. */
  edition: number;
  /** The edition that nobody can lose: the platform has it, or its person has given it up. */
  safe: number;
}

/**
 * What somebody has filled in of one form. It is held here alone: all pages that show the form share it, and it outlives
 * them, and the app, until it is safe.
 */
export class Draft<Values extends object> {
  readonly filled = createStore<Filled<Values>>(() => ({ changes: {}, edition: 0, safe: 0 }));
  private pages = 0;

  /** Without a `place` it goes with its page. `passing` is never kept longer than that. */
  constructor(
    private readonly place?: string,
    private readonly passing: (name: keyof Values) => boolean = () => true,
  ) {
    if (place) void this.recall(place);
  }

  private async recall(place: string): Promise<void> {
    const kept = await unfinishedForms.take(place);
    if (!kept) return;
    this.edit((typed) => ({ ...(JSON.parse(kept) as Partial<Values>), ...typed }));
    if (this.pages === 0) this.keep();
  }

  readonly edit = (change: (changes: Partial<Values>) => Partial<Values>): void => {
    this.filled.setState(({ changes, edition }) => ({ changes: change(changes), edition: edition + 1 }));
    this.keepSoon();
  };

  /** Nothing of it comes back, unless more was typed since the `edition` that has left. */
  readonly secure = (edition = this.filled.getState().edition, isEmptied = this.pages === 0): void => {
    if (edition !== this.filled.getState().edition) return;
    this.filled.setState({ safe: edition, ...(isEmptied && { changes: {} }) });
    this.keep();
  };

  /** For a page that shows it, until the returned function is called. */
  readonly show = () => {
    this.pages += 1;
    return () => {
      this.pages -= 1;
      if (this.pages === 0) this.filled.setState({ changes: this.lasting() });
      this.keep();
    };
  };

  /** For the next run of the app. */
  readonly keep = (): void => {
    if (!this.place) return;
    const lasting = this.lasting();
    void unfinishedForms.keep(this.place, Object.keys(lasting).length > 0 ? JSON.stringify(lasting) : '');
  };

  private readonly keepSoon = soon(this.keep);

  /** What outlives its pages. */
  private lasting(): Partial<Values> {
    const { changes, edition, safe } = this.filled.getState();
    const isLasting = ([name]: [string, unknown]) => edition !== safe && !this.passing(name as keyof Values);
    return Object.fromEntries(Object.entries(changes).filter(isLasting)) as Partial<Values>;
  }
}

const drafts = new Map<string, Pick<Draft<object>, 'keep' | 'secure'>>();
onBackground(() => drafts.forEach((draft) => draft.keep()));

/** The same for the whole run, whoever else signs in meanwhile. */
export function draftOf<Values extends object>(
  person: string,
  { kind, of }: FormName,
  passing: (name: keyof Values) => boolean,
): Draft<Values> {
  const place = JSON.stringify([person, kind, of]);
  const draft = (drafts.get(place) as Draft<Values> | undefined) ?? new Draft<Values>(place, passing);
  drafts.set(place, draft);
  return draft;
}

/** No form that anybody has filled in comes back. */
export async function forgetDrafts(): Promise<void> {
  drafts.forEach((draft) => draft.secure());
  await unfinishedForms.forgetAll();
}
