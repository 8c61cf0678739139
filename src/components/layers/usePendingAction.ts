import { useRef } from 'react';

/**
 * Keeps an action until its sheet has closed. The sheet must then call `runPendingAction`. An iPhone can't open its
 * album, camera or share sheet earlier.
 */
export function usePendingAction(onClose: () => void) {
  const pendingAction = useRef<() => void>(undefined);
  return {
    closeAndRun: (action: () => void) => {
      pendingAction.current = action;
      onClose();
    },
    runPendingAction: () => {
      const action = pendingAction.current;
      pendingAction.current = undefined;
      action?.();
    },
  };
}
