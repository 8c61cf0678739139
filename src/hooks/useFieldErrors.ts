import { useEffect, useRef, useState } from 'react';

import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlertAndWait } from '../platform/alerts/dialogs';
import { scrollToAndFocus, type FocusTarget } from '../platform/view/scrollToAndFocus';
import { useUserScopedState } from './useUserScopedState';

/** The result of one check: the error message, if the check has failed, and the fields that it belongs to. */
export type Check<Values> = readonly [problem: string | false | undefined, ...fields: (keyof Values)[]];

/** Returns the first error message, or undefined if all checks have passed. */
export const findFirstProblem = (checks: readonly Check<never>[]): string | undefined =>
  checks.find(([problem]) => problem)?.[0] || undefined;

/** Props for a form field: the error message below it, and a ref that lets the form scroll to the field. */
export interface FieldErrorProps {
  formError?: string;
  ref: (place: FocusTarget | null) => void;
}

interface ErrorState<Values> {
  /**
   * The step of the form in which the user has seen an error message. All invalid fields of this step are marked from
   * then on.
   */
  failedStep?: unknown;
  /** A value that the server has rejected. The message disappears when the user changes the value. */
  rejected?: { field: keyof Values; value: unknown; message: string };
}

/**
 * Shows what is wrong with a form: first in an alert, then as error messages below all invalid fields. A message
 * disappears when its field is corrected.
 */
export function useFieldErrors<Values extends object>(values: Values, checks: readonly Check<Values>[] = []) {
  const { step = 'the only one' } = values as { step?: unknown };
  const [errorState, setErrorState] = useUserScopedState<ErrorState<Values>>({});
  const fieldRefs = useRef(new Map<keyof Values, FocusTarget>());
  const [scrollTarget, setScrollTarget] = useState<{ field?: keyof Values }>({});

  // Scroll only after the alert has closed: closing it moves the focus back to where it was before.
  useEffect(() => {
    const target = scrollTarget.field && fieldRefs.current.get(scrollTarget.field);
    if (target) scrollToAndFocus(target);
  }, [scrollTarget]);

  const showProblem = (title: string, message: string, field?: keyof Values) =>
    void showAlertAndWait(createDialogOrigin(), title, message, [{ text: '好的' }]).then(() =>
      setScrollTarget({ field }),
    );

  const errorTextOf = (name: keyof Values): string | undefined => {
    const { failedStep, rejected } = errorState;
    if (rejected?.field === name && rejected.value === values[name]) return rejected.message;
    return failedStep === step
      ? checks.find(([problem, ...fields]) => problem && fields.includes(name))?.[0] || undefined
      : undefined;
  };

  return {
    errorProps: (name: keyof Values): FieldErrorProps => ({
      formError: errorTextOf(name),
      ref: (target) => void (target ? fieldRefs.current.set(name, target) : fieldRefs.current.delete(name)),
    }),
    /** Scrolls to the field that the user should fill in next, and focuses it. */
    scrollToField: (field: keyof Values) => setScrollTarget({ field }),
    /** Shows an alert with the first error message. Returns false if all checks have passed. */
    showFirstProblem: (found: readonly Check<Values>[]): boolean => {
      const [problem, field] = found.find(([problem]) => problem) ?? [];
      setErrorState(() => (problem ? { failedStep: step } : {}));
      if (problem) showProblem('提示', problem, field);
      return Boolean(problem);
    },
    clearErrors: () => setErrorState(() => ({})),
    /** Shows why the server has rejected a value, in an alert and below the field. */
    showServerRejection: (title: string, message: string, field: keyof Values) => {
      setErrorState((before) => ({ ...before, rejected: { field, value: values[field], message } }));
      showProblem(title, message, field);
    },
  };
}
