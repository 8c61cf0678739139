import { useRef } from 'react';

import { useUsersOwn } from './useUsersOwn';

/** Sends one wish, and tells whether it came about. People may have wished otherwise since: then it isn't the last. */
type Turn = (wanted: boolean, isLast: () => boolean) => Promise<boolean>;

/**
 * For what people turn on and off faster than the platform answers, such as a like. Every press shows at once, and what the
 * last one asked for is what the platform is left with; each thing goes its own way.
 */
export function useWishes() {
  /** Those that are on their way. */
  const wishes = useRef(new Map<string, boolean>());
  const [shown, show] = useUsersOwn<Record<string, boolean | undefined>>({});

  const wish = async (thing: string, wanted: boolean, turn: Turn): Promise<void> => {
    const isRunning = wishes.current.has(thing);
    wishes.current.set(thing, wanted);
    show((old) => ({ ...old, [thing]: wanted }));
    if (isRunning) return;
    let stands = !wanted;
    for (let next = wanted; next !== stands; next = wishes.current.get(thing)!) {
      const isLast = () => wishes.current.get(thing) === next;
      if (await turn(next, isLast)) stands = next;
      else if (isLast()) break;
    }
    wishes.current.delete(thing);
    show((old) => ({ ...old, [thing]: undefined }));
  };

  return {
    wish,
    /** Undefined once the platform has it. */
    wishedFor: (thing: string): boolean | undefined => shown[thing],
  };
}
