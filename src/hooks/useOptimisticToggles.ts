import { useRef } from 'react';

import { useUserScopedState } from './useUserScopedState';

/**
 * Sends the new value and returns whether the server has accepted it. `isLast` returns false if the user has chosen the
 * opposite in the meantime.
 */
type SendToggle = (wanted: boolean, isLast: () => boolean) => Promise<boolean>;

/**
 * For switches that the user may press faster than the server responds, such as a like. The new value is shown at once.
 * The requests for one item are sent one after another, until the server has accepted or refused the user's last
 * choice.
 */
export function useOptimisticToggles() {
  /** The user's latest choice for each item with a running request. */
  const wantedValues = useRef(new Map<string, boolean>());
  const [shown, show] = useUserScopedState<Record<string, boolean | undefined>>({});

  const toggle = async (id: string, wanted: boolean, send: SendToggle): Promise<void> => {
    const isRunning = wantedValues.current.has(id);
    wantedValues.current.set(id, wanted);
    show((old) => ({ ...old, [id]: wanted }));
    if (isRunning) return;
    let serverValue = !wanted;
    for (let next = wanted; next !== serverValue; next = wantedValues.current.get(id)!) {
      const isLast = () => wantedValues.current.get(id) === next;
      if (await send(next, isLast)) serverValue = next;
      else if (isLast()) break;
    }
    wantedValues.current.delete(id);
    show((old) => ({ ...old, [id]: undefined }));
  };

  return {
    toggle,
    /** Returns the value to show while a request is running, or undefined if there is none. */
    pendingValueOf: (id: string): boolean | undefined => shown[id],
  };
}
