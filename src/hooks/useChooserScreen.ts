import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { createRandomId } from '../platform/crypto/randomId';
import type { ChoiceParams, RouteName, Routes } from '../services/navigation/routes';
import { useAppNavigation } from '../services/navigation/useAppNavigation';
import { useParams } from '../services/navigation/useParams';
import { useOneAtATime } from './useOneAtATime';

type ChoiceOf<Name extends RouteName> = NonNullable<Routes[Name]> extends ChoiceParams<infer Choice> ? Choice : never;

/**
 * The screens that can return a choice: those whose route parameters have a `callbackId`. The first condition excludes
 * routes without parameters, whose `keyof` type contains any string.
 */
type ChooserName = {
  [Name in RouteName]: string extends keyof NonNullable<Routes[Name]>
    ? never
    : 'callbackId' extends keyof NonNullable<Routes[Name]>
      ? Name
      : never;
}[RouteName];

/** Return false if the choice isn't accepted: the chooser then stays open for another choice. */
type ChoiceAccepted = void | boolean | Promise<void | boolean>;

/** Callbacks that wait for a choice, by their id. Route parameters can't contain functions. */
const choiceCallbacks = new Map<string, (choice: never) => ChoiceAccepted>();

/**
 * Returns a function that opens a screen where the user chooses something, such as a place on a map. `onChosen` isn't
 * called if the user goes back without a choice.
 */
export function useChooserScreen<Name extends ChooserName>(
  screen: Name,
  onChosen: (choice: ChoiceOf<Name>) => ChoiceAccepted,
  params?: Omit<NonNullable<Routes[Name]>, 'callbackId'>,
): () => void {
  const { navigate } = useAppNavigation();
  const [callbackId] = useState(createRandomId);
  const handleChoice = useEffectEvent(onChosen);
  useEffect(() => {
    choiceCallbacks.set(callbackId, (choice: ChoiceOf<Name>) => handleChoice(choice));
    return () => void choiceCallbacks.delete(callbackId);
  }, [callbackId]);
  return () => navigate(screen as ChooserName, { ...params, callbackId });
}

/**
 * For a screen that was opened by `useChooserScreen`: `returnChoice` passes the choice to the caller and closes the
 * screen. `isChooser` is false if the screen was opened in another way.
 */
export function useReturnChoice<Name extends ChooserName>(screen: Name) {
  const { goBack } = useAppNavigation();
  const callbackId = useParams<ChooserName>(screen).callbackId;
  const isAccepted = useRef(false);
  const { busy, run } = useOneAtATime();
  const returnChoice = (choice: ChoiceOf<Name>) =>
    run(async () => {
      // Ignore a second press during the closing animation.
      if (isAccepted.current) return;
      isAccepted.current = (await choiceCallbacks.get(callbackId ?? '')?.(choice as never)) !== false;
      if (isAccepted.current) goBack();
    });
  return { isChooser: callbackId !== undefined, busy, returnChoice };
}
