import { useRef, useState } from 'react';

import { press, type Matter } from '../platform/alerts/matter';
import { useLeft } from './useLeft';

/** What people do with one press. It asks and tells them by way of the matter that begins there. */
type Action = (pressed: Matter) => Promise<void>;

type Thing = string | number;

/** Where there is only one thing to do it with. */
const PAGE = 'page';

/**
 * Lets one action run at a time for each thing: a row is named where it is pressed, so that nobody waits for another one.
 * It holds from the very press: a second one is refused even before the screen could show that the first has begun.
 */
export function useOneAtATime() {
  const running = useRef(new Set<Thing>());
  const [busyWith, setBusyWith] = useState<readonly Thing[]>([]);
  const left = useLeft();

  function run(action: Action): Promise<void>;
  function run(thing: Thing, action: Action): Promise<void>;
  async function run(...asked: [Action] | [Thing, Action]): Promise<void> {
    const [thing, action] = asked.length === 2 ? asked : ([PAGE, asked[0]] as const);
    if (running.current.has(thing)) return;
    running.current.add(thing);
    setBusyWith([...running.current]);
    await action(press(() => !left.current)).finally(() => {
      running.current.delete(thing);
      setBusyWith([...running.current]);
    });
  }

  return {
    busyWith,
    /** With anything. */
    busy: busyWith.length > 0,
    isBusy: (thing: Thing) => busyWith.includes(thing),
    run,
  };
}
