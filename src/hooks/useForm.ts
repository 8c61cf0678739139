import { useEffect, useMemo, useState } from 'react';
import { useStore } from 'zustand';

import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import { Draft, draftOf, type FormName } from '../services/forms/Draft';
import { useAuth } from '../services/session/AuthContext';
import { FormHandle, type UnsavedKind } from './formContainer';
import { useFieldErrors, type Check, type FieldError } from './useFieldErrors';
import { useIsUnmounted } from './useIsUnmounted';
import { useOneAtATime } from './useOneAtATime';
import { useUploads } from './useUploads';

/** The fields that hold words. */
export type TextsOf<Values> = { [Name in keyof Values]: string extends Values[Name] ? Name : never }[keyof Values];

export type ChecksOf<Values> = (values: Values) => readonly Check<Values>[];

/** For a field of the kit: the form that it is part of, and what that has said against it. */
export interface FieldMark extends FieldError {
  form: FormHandle;
}

export interface FormOptions<Values> {
  /**
   * Looks at everything that can be wrong, in the order in which people are told. A form of several steps has its step
   * among its values, and looks at that.
   */
  check?: ChecksOf<Values>;
  /** Codes, passwords and the place in a form of several steps: nobody misses them, and they are never kept. */
  passing?: readonly (keyof Values)[];
  /** Photographs that are gone with the page: people are asked about them, and take them anew. */
  unkept?: readonly (keyof Values)[];
  /** Whatever is changed is stored elsewhere: leaving takes nothing away but photographs on their way. */
  isStored?: boolean;
  /** Each time it makes something new: once that has arrived, the form is empty for the next. */
  makesNew?: boolean;
}

/**
 * What people fill in, and the way to send it. It stands over `initial`: empty fields, or a stored record, which what
 * nobody has touched follows. Whoever signs in next begins anew.
 *
 * Nothing that was typed gets lost by accident. The page or the sheet around the form's fields asks before it goes; what
 * goes without a question comes back under the same `name`.
 */
export function useForm<Values extends object>(
  name: FormName,
  initial: Values,
  { check = () => [], passing = [], unkept = [], isStored = false, makesNew = false }: FormOptions<Values> = {},
) {
  const draft = useDraft<Values>(name, (field) => isStored || passing.includes(field) || unkept.includes(field));
  const { changes, edition, safe } = useStore(draft.filled);
  const values: Values = useMemo(() => ({ ...initial, ...changes }), [initial, changes]);
  const {
    mark,
    showFirstProblem,
    showServerRejection,
    scrollToField,
    forget: forgetMarks,
  } = useFieldErrors(values, check(values));
  const { busy, run } = useOneAtATime();
  const [refills, setRefills] = useState(0);
  const uploads = useUploads(refills);
  /** What comes late for a form that was left changes nothing: it may have been opened again. */
  const isUnmounted = useIsUnmounted();

  /** What depends on other fields takes them from the function's argument, since more may have been typed meanwhile. */
  const change = (next: Partial<Values> | ((present: Values) => Partial<Values>)) => {
    if (isUnmounted.current) return;
    draft.edit((typed) => {
      const present = { ...initial, ...typed };
      return changesTo(initial, { ...present, ...(typeof next === 'function' ? next(present) : next) });
    });
  };
  const restart = (next = initial) => {
    if (isUnmounted.current) return;
    draft.secure();
    draft.edit(() => changesTo(initial, next));
    setRefills((count) => count + 1);
    forgetMarks();
  };

  const isOpen = !isStored && edition !== safe && Object.keys(changesTo(initial, values, passing)).length > 0;
  const loss: UnsavedKind | undefined = isOpen ? 'words' : uploads.busy ? 'photographs' : undefined;
  const [form] = useState(() => new FormHandle());
  useEffect(() => form.update({ loss, isSending: busy, forget: draft.secure, restart }));
  useEffect(() => form.leave, [form]);

  return {
    values,
    change,
    draft,
    /** What stands here now is safe elsewhere, or given up. What is typed later is not. */
    secure: () => draft.secure(edition),
    /** For the kit's text fields: `<TextField {...form.field('name')} />`. */
    field: <Name extends TextsOf<Values>>(name: Name) => ({
      value: values[name] as string,
      onChangeText: (text: string) => change({ [name]: text } as Partial<Values>),
      form,
      ...mark(name),
    }),
    /** For its other fields: `<PickField {...form.mark('city')} />`. */
    mark: (name: keyof Values): FieldMark => ({ form, ...mark(name) }),
    /** For a value that the platform has refused. */
    refuse: showServerRejection,
    /** Leads to a field that is filled in next. */
    goTo: scrollToField,
    /** The form's photographs. */
    uploads,
    /** Another one each time the form begins anew: the key of whatever has a state of its own in it. */
    filling: refills,
    /** Empties the form, or fills in a draft. */
    restart,
    busy,
    /** Goes on in the form with what is filled in, or tells what is wrong. One runs at a time, from the very press. */
    proceed: (action: (values: Values, origin: DialogOrigin) => Promise<void> | void, checks = check(values)) =>
      run(async (origin) => {
        if (!showFirstProblem(checks)) await action(values, origin);
      }),
    /**
     * The same for what ends the form. `action` yields true when it is done: nothing of it has to be kept any more. A
     * draft may be stored whatever is wrong: give it no `checks`.
     */
    submit: (action: (values: Values, origin: DialogOrigin) => Promise<boolean> | boolean, checks = check(values)) =>
      run(async (origin) => {
        if (showFirstProblem(checks)) return;
        if (await action(values, origin)) draft.secure(edition, makesNew || undefined);
        // Its fields may be out of sight by now, and the app may go next.
        else draft.keep();
      }),
  };
}

/** Of whoever is signed in, or was last. What guests fill in goes with the page. */
function useDraft<Values extends object>(name: FormName, passing: (field: keyof Values) => boolean): Draft<Values> {
  const { userKey } = useAuth();
  const [owner, setOwner] = useState(userKey);
  if (userKey && userKey !== owner) setOwner(userKey);
  const [guests] = useState(() => new Draft<Values>());
  const draft = owner ? draftOf(owner, name, passing) : guests;
  useEffect(() => draft.show(), [draft]);
  return draft;
}

/** The fields that read differently. */
export const changesTo = <Values extends object>(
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
