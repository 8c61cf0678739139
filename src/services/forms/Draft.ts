import { createStore } from 'zustand/vanilla';

import { onBackground } from '../../platform/device/foreground';
import { throttle } from './throttle';
import { unfinishedForms } from './unfinishedForms';

/** Identifies a form, so that its values can be restored. */
export interface FormId {
  kind: string;
  /**
   * The record that the form belongs to, such as an address, a user or a conversation. Use `new` for a form that
   * creates a record, and `own` for the user's own data.
   */
  recordId: string | number | undefined;
}

interface DraftState<Values> {
  changes: Partial<Values>;
  /** Goes up with each change. Shows whether the user has typed something since the form was sent. */
  version: number;
  /**
   * The version that was last saved on the server or discarded by the user. If it is the current version, there are no
   * unsaved changes to store or to ask about.
   */
  savedVersion: number;
}

/**
 * The user's changes in one form. All pages that show the form share the same draft. It stays when they close, and is
 * restored after a restart of the app, until it is saved or discarded.
 */
export class Draft<Values extends object> {
  readonly state = createStore<DraftState<Values>>(() => ({ changes: {}, version: 0, savedVersion: 0 }));
  private pageCount = 0;

  /**
   * Without a `formKey`, the draft isn't stored. Fields for which `isTransient` returns true are lost when the last
   * page closes.
   */
  constructor(
    private readonly formKey?: string,
    private readonly isTransient: (name: keyof Values) => boolean = () => true,
  ) {
    if (formKey) void this.restore(formKey);
  }

  private async restore(formKey: string): Promise<void> {
    const stored = await unfinishedForms.read(formKey);
    if (!stored) return;
    this.edit((typed) => ({ ...(JSON.parse(stored) as Partial<Values>), ...typed }));
  }

  readonly edit = (change: (changes: Partial<Values>) => Partial<Values>): void => {
    this.state.setState(({ changes, version }) => ({ changes: change(changes), version: version + 1 }));
    this.saveSoon();
  };

  /**
   * Marks the changes as saved or discarded, and removes the stored draft. Does nothing if the user has changed the
   * form since the given version. `isEmptied` also clears the changes on the screen.
   */
  readonly markSaved = (version = this.state.getState().version, isEmptied = this.pageCount === 0): void => {
    if (version !== this.state.getState().version) return;
    this.state.setState({ savedVersion: version, ...(isEmptied && { changes: {} }) });
    this.save();
  };

  /** Call this when a page shows the form. The returned function must be called when the page closes. */
  readonly attachPage = () => {
    this.pageCount += 1;
    return () => {
      this.pageCount -= 1;
      if (this.pageCount === 0) this.state.setState({ changes: this.getStorableChanges() });
      this.save();
    };
  };

  /** Stores the draft for the next start of the app. */
  readonly save = (): void => {
    if (!this.formKey) return;
    const storable = this.getStorableChanges();
    void unfinishedForms.save(this.formKey, Object.keys(storable).length > 0 ? JSON.stringify(storable) : '');
  };

  private readonly saveSoon = throttle(this.save);

  /** Returns the unsaved changes, without transient fields. */
  private getStorableChanges(): Partial<Values> {
    const { changes, version, savedVersion } = this.state.getState();
    const isStorable = ([name]: [string, unknown]) =>
      version !== savedVersion && !this.isTransient(name as keyof Values);
    return Object.fromEntries(Object.entries(changes).filter(isStorable)) as Partial<Values>;
  }
}

const drafts = new Map<string, Pick<Draft<object>, 'save' | 'markSaved'>>();
onBackground(() => drafts.forEach((draft) => draft.save()));

/** Returns the draft of this user and form. It is created once and stays in memory, even if another user signs in. */
export function getFormDraft<Values extends object>(
  userKey: string,
  { kind, recordId }: FormId,
  isTransient: (name: keyof Values) => boolean,
): Draft<Values> {
  const formKey = JSON.stringify([userKey, kind, recordId]);
  const draft = (drafts.get(formKey) as Draft<Values> | undefined) ?? new Draft<Values>(formKey, isTransient);
  drafts.set(formKey, draft);
  return draft;
}

/** Discards the drafts of all forms and users. Unsent messages to other users and to customer service stay. */
export async function clearFormDrafts(): Promise<void> {
  drafts.forEach((draft) => draft.markSaved());
  await unfinishedForms.clearExceptMessages();
}
