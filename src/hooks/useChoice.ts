import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { randomText } from '../platform/crypto/randomText';
import type { Asked, RouteName, Routes } from '../services/navigation/routes';
import { useAppNavigation } from '../services/navigation/useAppNavigation';
import { useParams } from '../services/navigation/useParams';
import { useOneAtATime } from './useOneAtATime';

type ChoiceOf<Name extends RouteName> = NonNullable<Routes[Name]> extends Asked<infer Choice> ? Choice : never;

/** The screens whose routes are `Asked` for something. Those that take anything don't say for what. */
type Chooser = {
  [Name in RouteName]: string extends keyof NonNullable<Routes[Name]>
    ? never
    : 'callbackId' extends keyof NonNullable<Routes[Name]>
      ? Name
      : never;
}[RouteName];

/** False leaves the chooser open, for another choice. */
type Taken = void | boolean | Promise<void | boolean>;

/** Who waits for a choice: parameters of a route can't hold functions. */
const waiting = new Map<string, (choice: never) => Taken>();

/**
 * Gives the way to a screen where people choose something, such as a place on the map, and hears what they chose;
 * nothing when they go back without. The two may stand on different sides of the app.
 */
export function useChoice<Name extends Chooser>(
  screen: Name,
  onChosen: (choice: ChoiceOf<Name>) => Taken,
  params?: Omit<NonNullable<Routes[Name]>, 'callbackId'>,
): () => void {
  const { navigate } = useAppNavigation();
  const [callbackId] = useState(randomText);
  const take = useEffectEvent(onChosen);
  useEffect(() => {
    waiting.set(callbackId, (choice: ChoiceOf<Name>) => take(choice));
    return () => void waiting.delete(callbackId);
  }, [callbackId]);
  return () => navigate(screen as Chooser, { ...params, callbackId });
}

/** The other end of `useChoice`, for the screen that was opened: `answer` hands the choice over, and leads back. */
export function useAnswer<Name extends Chooser>(screen: Name) {
  const { goBack } = useAppNavigation();
  const callbackId = useParams<Chooser>(screen).callbackId;
  const isTaken = useRef(false);
  const { busy, run } = useOneAtATime();
  const answer = (choice: ChoiceOf<Name>) =>
    run(async () => {
      // A second press comes while the screen is already on its way out.
      if (isTaken.current) return;
      isTaken.current = (await waiting.get(callbackId ?? '')?.(choice as never)) !== false;
      if (isTaken.current) goBack();
    });
  return { isAsked: callbackId !== undefined, busy, answer };
}
