import { createContext, useContext, useEffect, useState, useSyncExternalStore } from 'react';

import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showConfirm } from '../platform/alerts/dialogs';

/** What leaving a form would take away: what was filled in, or no more than photographs that are on their way. */
export type UnsavedKind = 'words' | 'photographs';

interface FormState {
  loss?: UnsavedKind;
  /** Until it has an answer people may always leave: what the platform won't have waits for them in the form. */
  isSending: boolean;
  /** People have agreed to lose it. */
  forget: () => void;
  /** The same for a form that goes on: it begins anew. */
  restart: () => void;
}

/**
 * A form, as the page or the sheet around it sees it. Its fields tell them, and not its hook, which often stands in the
 * page whose sheet shows them. The first that shows one holds it: a sheet that helps to fill in a page's form takes nothing
 * along when it closes.
 */
export class FormHandle {
  hold: FormState = { isSending: false, forget: () => {}, restart: () => {} };
  private frame?: FormContainer;

  readonly enter = (frame: FormContainer) => {
    this.frame ??= frame;
    this.frame.forms.add(this);
    this.frame.tell();
  };
  readonly update = (hold: FormState) => {
    this.hold = hold;
    this.frame?.tell();
  };
  readonly leave = () => {
    this.frame?.forms.delete(this);
    this.frame?.tell();
    this.frame = undefined;
  };
}

/** A page or a sheet, with the forms that go when it goes. */
class FormContainer {
  readonly forms = new Set<FormHandle>();
  private readonly listeners = new Set<() => void>();

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly tell = () => {
    for (const listener of this.listeners) listener();
  };
  /** One of them is on its way: until that has ended, nobody types into what may close by then. */
  readonly isSending = (): boolean => [...this.forms].some(({ hold }) => hold.isSending);
  readonly loss = (): UnsavedKind | undefined => {
    const losses = this.atRest().map(({ loss }) => loss);
    return losses.includes('words') ? 'words' : losses.find(Boolean);
  };
  readonly forget = () => {
    for (const { forget } of this.atRest()) forget();
  };
  readonly restart = () => {
    for (const { restart } of this.atRest()) restart();
  };
  private readonly atRest = () => [...this.forms].map(({ hold }) => hold).filter(({ isSending }) => !isSending);
}

export const FormContainerContext = createContext<FormContainer | undefined>(undefined);

/** For whatever can be left with a form in it: a page, a sheet. */
export function useFormContainer() {
  const [frame] = useState(() => new FormContainer());
  return { frame, loss: useSyncExternalStore(frame.subscribe, frame.loss) };
}

/** Whether a form in the page or the sheet around is being sent. */
export function useIsFormSending(): boolean {
  const frame = useContext(FormContainerContext);
  return useSyncExternalStore(frame?.subscribe ?? subscribeToNothing, () => frame?.isSending() ?? false);
}

const subscribeToNothing = () => () => {};

/** Tells the page or the sheet around a field whose form it belongs to. */
export function useFormHandle(form: FormHandle | undefined): void {
  const frame = useContext(FormContainerContext);
  useEffect(() => {
    if (form && frame) form.enter(frame);
  }, [form, frame]);
}

export const confirmDiscard = (loss: UnsavedKind): Promise<boolean> =>
  loss === 'words'
    ? showConfirm(createDialogOrigin(), '放弃已填写的内容？', '这些内容还没有保存，离开后不会保留。', {
        yes: '放弃',
        no: '继续填写',
        isDestructive: true,
      })
    : showConfirm(createDialogOrigin(), '图片还在上传', '现在离开，正在上传的图片不会保留。', {
        yes: '离开',
        no: '继续等待',
        isDestructive: true,
      });
