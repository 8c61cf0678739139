import { useRef, useState } from 'react';

import { createDialogOrigin, type DialogOrigin } from '../platform/alerts/dialogOrigin';
import { useIsUnmounted } from './useIsUnmounted';

/** An action that begins with a press. Pass `origin` to all dialogs that it shows. */
type Action = (origin: DialogOrigin) => Promise<void>;

type ActionKey = string | number;

/**
 * An interface instead of overloads: the React Compiler drops functions that are declared with overloads, so that the
 * first render would fail.
 */
interface Run {
  (action: Action): Promise<void>;
  (key: ActionKey, action: Action): Promise<void>;
}

/** Key of the actions that were started without a key. */
const DEFAULT_KEY = 'page';

/**
 * Ignores a press while an earlier action of this hook is still running, even if it is another action.
 *
 * Pass a key, such as a row's id, to let actions on different rows run at the same time: `run(row.id, action)`. The
 * check doesn't wait for the next render, so that a fast double press can't start the action twice.
 */
export function useOneAtATime() {
  const runningKeys = useRef(new Set<ActionKey>());
  const [busyKeys, setBusyKeys] = useState<readonly ActionKey[]>([]);
  const isUnmounted = useIsUnmounted();

  const run: Run = async (...args: [Action] | [ActionKey, Action]) => {
    const [key, action] = args.length === 2 ? args : ([DEFAULT_KEY, args[0]] as const);
    if (runningKeys.current.has(key)) return;
    runningKeys.current.add(key);
    setBusyKeys([...runningKeys.current]);
    await action(createDialogOrigin(() => !isUnmounted.current)).finally(() => {
      runningKeys.current.delete(key);
      setBusyKeys([...runningKeys.current]);
    });
  };

  return {
    busyKeys,
    /** Whether any action is running. */
    busy: busyKeys.length > 0,
    isBusy: (key: ActionKey) => busyKeys.includes(key),
    run,
  };
}
