import { useEffect, useRef, useState } from 'react';

import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlertAndWait } from '../platform/alerts/dialogs';
import { bringIntoSight, type Place } from '../platform/view/bringIntoSight';
import { useUserScopedState } from './useUserScopedState';

/** One look at a form: what is wrong, in words for people, and the fields that they are about. */
export type Check<Values> = readonly [problem: string | false | undefined, ...fields: (keyof Values)[]];

/** What people are told first. */
export const firstProblemIn = (checks: readonly Check<never>[]): string | undefined =>
  checks.find(([problem]) => problem)?.[0] || undefined;

/** For a field of the kit: what the form has said against it, and the way for the form to lead there. */
export interface FieldError {
  mark?: string;
  ref: (place: Place | null) => void;
}

interface Told<Values> {
  /** People know that something is wrong on this step: from now on every field there says so itself. */
  on?: unknown;
  /** What the platform has against a value, which counts until that is another one. */
  refused?: { field: keyof Values; value: unknown; words: string };
}

/**
 * Tells people what is wrong with a form: first in an alert, and once that is read, at the field itself, as at all others
 * that are missing. A mark goes as soon as its field is mended.
 */
export function useFieldErrors<Values extends object>(values: Values, checks: readonly Check<Values>[] = []) {
  const { step = 'the only one' } = values as { step?: unknown };
  const [told, tell] = useUserScopedState<Told<Values>>({});
  const places = useRef(new Map<keyof Values, Place>());
  const [called, call] = useState<{ field?: keyof Values }>({});

  // Only now has the alert gone, which gives the focus back to what had it before.
  useEffect(() => {
    const place = called.field && places.current.get(called.field);
    if (place) bringIntoSight(place);
  }, [called]);

  const say = (title: string, words: string, field?: keyof Values) =>
    void showAlertAndWait(createDialogOrigin(), title, words, [{ text: '好的' }]).then(() => call({ field }));

  const wordsFor = (name: keyof Values): string | undefined => {
    const { on, refused } = told;
    if (refused?.field === name && refused.value === values[name]) return refused.words;
    return on === step
      ? checks.find(([problem, ...fields]) => problem && fields.includes(name))?.[0] || undefined
      : undefined;
  };

  return {
    mark: (name: keyof Values): FieldError => ({
      mark: wordsFor(name),
      ref: (place) => void (place ? places.current.set(name, place) : places.current.delete(name)),
    }),
    /** To a field that is filled in next. */
    scrollToField: (field: keyof Values) => call({ field }),
    /** Tells the first thing that is wrong; false when nothing is. */
    showFirstProblem: (found: readonly Check<Values>[]): boolean => {
      const [problem, field] = found.find(([problem]) => problem) ?? [];
      tell(() => (problem ? { on: step } : {}));
      if (problem) say('提示', problem, field);
      return Boolean(problem);
    },
    /** Something else is filled in. */
    forget: () => tell(() => ({})),
    /** The platform won't have a value. */
    showServerRejection: (title: string, words: string, field: keyof Values) => {
      tell((before) => ({ ...before, refused: { field, value: values[field], words } }));
      say(title, words, field);
    },
  };
}
