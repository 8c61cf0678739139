import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useState } from 'react';
import { useStore } from 'zustand';

import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import { Draft, getFormDraft, type FormId } from '../services/forms/Draft';
import { useAuth } from '../services/session/AuthContext';
import { FormHandle, type UnsavedKind } from './formContainer';
import { useFieldErrors, type Check, type FieldErrorProps } from './useFieldErrors';
import { useIsUnmounted } from './useIsUnmounted';
import { useOneAtATime } from './useOneAtATime';
import { usePhotoUploads } from './usePhotoUploads';

/** The names of the fields that hold text. */
export type TextFieldName<Values> = {
  [Name in keyof Values]: string extends Values[Name] ? Name : never;
}[keyof Values];

export type CheckValues<Values> = (values: Values) => readonly Check<Values>[];

/** Props for a form field: the form that it belongs to, its error message and its ref. */
export interface FormFieldProps extends FieldErrorProps {
  form: FormHandle;
}

export interface FormOptions<Values> {
  /**
   * Checks all values, in the order in which errors are shown. In a form with several steps, `step` is one of the
   * values: check only the current step.
   */
  check?: CheckValues<Values>;
  /** Fields that are never stored, and lost without a confirmation: SMS codes, passwords and the current step. */
  transientFields?: readonly (keyof Values)[];
  /**
   * Fields that are never stored, such as photos. The user would have to add them again, so a confirmation appears
   * before they are lost.
   */
  unstoredFields?: readonly (keyof Values)[];
  /**
   * Set this if the page itself saves each change at once. The form then has no stored draft, and a confirmation only
   * appears while photos are uploading.
   */
  isSavedElsewhere?: boolean;
  /** Set this if each submission creates a new record: the form is empty afterwards. */
  clearsAfterSubmit?: boolean;
}

/**
 * Holds the values of a form and submits them. The user's changes are kept apart from `initial`: if the record is
 * loaded again, the other fields show its new values. Each user has a separate draft.
 *
 * The page or bottom sheet asks before unsaved values are lost. If the app is closed without that question, the values
 * are restored the next time this form opens.
 */
export function useForm<Values extends object>(
  formId: FormId,
  initial: Values,
  {
    check = () => [],
    transientFields = [],
    unstoredFields = [],
    isSavedElsewhere = false,
    clearsAfterSubmit = false,
  }: FormOptions<Values> = {},
) {
  const draft = useFormDraft<Values>(
    formId,
    initial,
    (field) => isSavedElsewhere || transientFields.includes(field) || unstoredFields.includes(field),
  );
  const { changes, version, savedVersion } = useStore(draft.state);
  const values: Values = useMemo(() => ({ ...initial, ...changes }), [initial, changes]);
  const { errorProps, showFirstProblem, showServerRejection, scrollToField, clearErrors } = useFieldErrors(
    values,
    check(values),
  );
  const { busy, run } = useOneAtATime();
  const [resetCount, setResetCount] = useState(0);
  const uploads = usePhotoUploads(resetCount);
  /** Ignore late results after the form was closed: the user may have opened it again. */
  const isUnmounted = useIsUnmounted();

  /** If a new value depends on other fields, pass a function: the user may have changed them in the meantime. */
  const change = (next: Partial<Values> | ((present: Values) => Partial<Values>)) => {
    if (isUnmounted.current) return;
    draft.edit((typed) => {
      const present = { ...initial, ...typed };
      return pickChangedFields(initial, { ...present, ...(typeof next === 'function' ? next(present) : next) });
    });
  };
  const reset = (next = initial) => {
    if (isUnmounted.current) return;
    draft.markSaved();
    draft.edit(() => pickChangedFields(initial, next));
    setResetCount((count) => count + 1);
    clearErrors();
  };

  const hasUnsavedChanges =
    !isSavedElsewhere &&
    version !== savedVersion &&
    Object.keys(pickChangedFields(initial, values, transientFields)).length > 0;
  const unsaved: UnsavedKind | undefined = hasUnsavedChanges ? 'values' : uploads.busy ? 'uploads' : undefined;
  const [form] = useState(() => new FormHandle());
  useEffect(() => form.update({ unsaved, isSending: busy, discard: draft.markSaved, reset }));
  useEffect(() => form.detach, [form]);

  return {
    values,
    change,
    draft,
    /**
     * Marks the present values as saved or discarded, so that the user isn't asked about them. Later changes still
     * count as unsaved.
     */
    markSaved: () => draft.markSaved(version),
    /** Props for a text field: `<TextField {...form.field('name')} />`. */
    field: <Name extends TextFieldName<Values>>(name: Name) => ({
      value: values[name] as string,
      onChangeText: (text: string) => change({ [name]: text } as Partial<Values>),
      form,
      ...errorProps(name),
    }),
    /** Props for other fields: `<PickerField {...form.errorProps('city')} />`. */
    errorProps: (name: keyof Values): FormFieldProps => ({ form, ...errorProps(name) }),
    showServerRejection,
    scrollToField,
    uploads,
    /** Changes each time the form is reset. Use it as the `key` of components that have their own state. */
    resetCount,
    /** Resets the form to `initial`, or fills it with the given values. */
    reset,
    busy,
    /**
     * Runs an action that stays in the form, such as the next step, or shows the first error. Further presses are
     * ignored until it has ended.
     */
    runIfValid: (action: (values: Values, origin: DialogOrigin) => Promise<void> | void, checks = check(values)) =>
      run(async (origin) => {
        if (!showFirstProblem(checks)) await action(values, origin);
      }),
    /**
     * Runs the action that completes the form, or shows the first error. Return true from `action` if the values are
     * saved: the stored draft is then removed, unless the user has changed the form in the meantime.
     *
     * Pass an empty list as `checks` to save an incomplete draft.
     */
    submit: (action: (values: Values, origin: DialogOrigin) => Promise<boolean> | boolean, checks = check(values)) =>
      run(async (origin) => {
        if (showFirstProblem(checks)) return;
        if (await action(values, origin)) draft.markSaved(version, clearsAfterSubmit || undefined);
        // Store the values now: the user may already have left the page and close the app next.
        else draft.save();
      }),
  };
}

/**
 * Returns the draft of the signed-in user. After the session has ended, returns the draft of the user who was signed in
 * last. If nobody has signed in, the draft is lost when the page closes. If a guest signs in to send the form, what the
 * guest has typed replaces the user's older draft.
 */
function useFormDraft<Values extends object>(
  formId: FormId,
  initial: Values,
  isTransient: (field: keyof Values) => boolean,
): Draft<Values> {
  const { userKey } = useAuth();
  const [owner, setOwner] = useState(userKey);
  if (userKey && userKey !== owner) setOwner(userKey);
  const [guestDraft] = useState(() => new Draft<Values>());
  const draft = owner ? getFormDraft(owner, formId, isTransient) : guestDraft;
  /** Adds the fields that the guest hasn't changed. Otherwise, they would keep the values of the older draft. */
  const completeGuestValues = useEffectEvent((changes: Partial<Values>) => ({ ...initial, ...changes }));
  // This must be a layout effect: the cleanup of `attachPage` below empties the guest's draft.
  useLayoutEffect(() => {
    const { changes } = guestDraft.state.getState();
    if (draft !== guestDraft && Object.keys(changes).length > 0) draft.edit(() => completeGuestValues(changes));
  }, [draft, guestDraft]);
  useEffect(() => draft.attachPage(), [draft]);
  return draft;
}

/** Returns only those values that differ from the stored ones, with their field names. */
export const pickChangedFields = <Values extends object>(
  stored: Values,
  values: Partial<Values>,
  except: readonly (keyof Values)[] = [],
): Partial<Values> =>
  Object.fromEntries(
    Object.entries(values).filter(([each, value]) => {
      const name = each as keyof Values;
      return !except.includes(name) && JSON.stringify(value) !== JSON.stringify(stored[name]);
    }),
  ) as Partial<Values>;
