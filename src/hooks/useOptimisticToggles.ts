import { useRef } from 'react';

import { useUserScopedState } from './useUserScopedState';

/** Sends one wish, and tells whether it came about. People may have wished otherwise since: then it isn't the last. */
type SendToggle = (wanted: boolean, isLast: () => boolean) => Promise<boolean>;

/**
 * For what people turn on and off faster than the platform answers, such as a like. Every press shows at once, and what the
 * last one asked for is what the platform is left with; each thing goes its own way.
 */
export function useOptimisticToggles() {
  /** Those that are on their way. */
  const wantedValues = useRef(new Map<string, boolean>());
  const [shown, show] = useUserScopedState<Record<string, boolean | undefined>>({});

  const toggle = async (thing: string, wanted: boolean, turn: SendToggle): Promise<void> => {
    const isRunning = wantedValues.current.has(thing);
    wantedValues.current.set(thing, wanted);
    show((old) => ({ ...old, [thing]: wanted }));
    if (isRunning) return;
    let stands = !wanted;
    for (let next = wanted; next !== stands; next = wantedValues.current.get(thing)!) {
      const isLast = () => wantedValues.current.get(thing) === next;
      if (await turn(next, isLast)) stands = next;
      else if (isLast()) break;
    }
    wantedValues.current.delete(thing);
    show((old) => ({ ...old, [thing]: undefined }));
  };

  return {
    wish: toggle,
    /** Undefined once the platform has it. */
    pendingValueOf: (thing: string): boolean | undefined => shown[thing],
  };
}
