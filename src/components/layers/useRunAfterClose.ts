import { useRef } from 'react';

/** Runs an action after its sheet has closed. An iPhone can't open its album, camera or share sheet earlier. */
export function useRunAfterClose(onClose: () => void) {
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
