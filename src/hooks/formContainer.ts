import { createContext, useContext, useEffect, useState, useSyncExternalStore } from 'react';

import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showConfirm } from '../platform/alerts/dialogs';

/** What the user would lose by leaving a form: typed values, or only photos that are still uploading. */
export type UnsavedKind = 'values' | 'uploads';

interface FormState {
  unsaved?: UnsavedKind;
  /**
   * While a form is being sent, the user may leave without a confirmation: rejected values are restored when the form
   * is opened again.
   */
  isSending: boolean;
  /** Called when the user leaves the page and agrees to lose the values. */
  discard: () => void;
  /**
   * Called when the user closes the sheet and agrees to lose the values. Resets the form to its initial values, because
   * its hook may live on in the page behind the sheet.
   */
  reset: () => void;
}

/**
 * Connects a form with the page or bottom sheet that shows its fields. The fields make this connection, because the
 * hook `useForm` often runs in the page while the fields are in a sheet.
 *
 * A form belongs to the first page or sheet that shows one of its fields. So closing a sheet that only helps to fill in
 * one field doesn't discard the page's form.
 */
export class FormHandle {
  state: FormState = { isSending: false, discard: () => {}, reset: () => {} };
  private container?: FormContainer;

  readonly attach = (container: FormContainer) => {
    this.container ??= container;
    this.container.forms.add(this);
    this.container.notify();
  };
  readonly update = (state: FormState) => {
    this.state = state;
    this.container?.notify();
  };
  readonly detach = () => {
    this.container?.forms.delete(this);
    this.container?.notify();
    this.container = undefined;
  };
}

/** A page or bottom sheet and the forms in it, which are lost when it closes. */
class FormContainer {
  readonly forms = new Set<FormHandle>();
  private readonly listeners = new Set<() => void>();

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly notify = () => {
    for (const listener of this.listeners) listener();
  };
  /**
   * Whether a form in this page or sheet is being sent. Sheets lock their fields meanwhile: later input would be lost
   * when the sheet closes.
   */
  readonly isSending = (): boolean => [...this.forms].some(({ state }) => state.isSending);
  readonly getUnsaved = (): UnsavedKind | undefined => {
    const losses = this.getIdleForms().map(({ unsaved }) => unsaved);
    return losses.includes('values') ? 'values' : losses.find(Boolean);
  };
  readonly discard = () => {
    for (const { discard } of this.getIdleForms()) discard();
  };
  readonly reset = () => {
    for (const { reset } of this.getIdleForms()) reset();
  };
  private readonly getIdleForms = () => [...this.forms].map(({ state }) => state).filter(({ isSending }) => !isSending);
}

export const FormContainerContext = createContext<FormContainer | undefined>(undefined);

/**
 * Creates the container for the forms of a page or bottom sheet. `unsaved` tells what the user would lose by closing
 * it.
 */
export function useUnsavedFormsTracker() {
  const [container] = useState(() => new FormContainer());
  return { container, unsaved: useSyncExternalStore(container.subscribe, container.getUnsaved) };
}

/** Returns whether a form in the surrounding page or bottom sheet is being sent. */
export function useIsFormSending(): boolean {
  const container = useContext(FormContainerContext);
  return useSyncExternalStore(container?.subscribe ?? subscribeToNothing, () => container?.isSending() ?? false);
}

const subscribeToNothing = () => () => {};

/**
 * Registers the form of a field with the surrounding page or bottom sheet, which asks the user before it discards the
 * form.
 */
export function useRegisterForm(form: FormHandle | undefined): void {
  const container = useContext(FormContainerContext);
  useEffect(() => {
    if (form && container) form.attach(container);
  }, [form, container]);
}

export const confirmDiscard = (unsaved: UnsavedKind): Promise<boolean> =>
  unsaved === 'values'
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
