import { useRef, useState } from 'react';

import { createDialogOrigin, type DialogOrigin } from '../platform/alerts/dialogOrigin';
import { useIsUnmounted } from './useIsUnmounted';

/** What people do with one press. It asks and tells them by way of the matter that begins there. */
type Action = (origin: DialogOrigin) => Promise<void>;

type Thing = string | number;

/** A type, since the React Compiler loses a function that is declared with overloads: its first drawing would have none. */
interface Run {
  (action: Action): Promise<void>;
  (thing: Thing, action: Action): Promise<void>;
}

/** Where there is only one thing to do it with. */
const PAGE = 'page';

/**
 * Lets one action run at a time for each thing: a row is named where it is pressed, so that nobody waits for another one.
 * It holds from the very press: a second one is refused even before the screen could show that the first has begun.
 */
export function useOneAtATime() {
  const running = useRef(new Set<Thing>());
  const [busyWith, setBusyWith] = useState<readonly Thing[]>([]);
  const isUnmounted = useIsUnmounted();

  const run: Run = async (...asked: [Action] | [Thing, Action]) => {
    const [thing, action] = asked.length === 2 ? asked : ([PAGE, asked[0]] as const);
    if (running.current.has(thing)) return;
    running.current.add(thing);
    setBusyWith([...running.current]);
    await action(createDialogOrigin(() => !isUnmounted.current)).finally(() => {
      running.current.delete(thing);
      setBusyWith([...running.current]);
    });
  };

  return {
    busyWith,
    /** With anything. */
    busy: busyWith.length > 0,
    isBusy: (thing: Thing) => busyWith.includes(thing),
    run,
  };
}
