import { useRef } from 'react';

/** Keeps what was chosen until the sheet has gone: an iPhone opens its album, camera or share sheet only then. */
export function useAfterwards(onClose: () => void) {
  const chosen = useRef<() => void>(undefined);
  return {
    choose: (action: () => void) => {
      chosen.current = action;
      onClose();
    },
    carryOut: () => {
      const action = chosen.current;
      chosen.current = undefined;
      action?.();
    },
  };
}
