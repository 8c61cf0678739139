import { useRef, useState } from 'react';

/**
 * Lets one action run at a time. It holds from the very press: a second one is refused even before the screen could
 * show that the first has begun.
 */
export function useOneAtATime(): { busy: boolean; run: (action: () => Promise<void>) => Promise<void> } {
  const running = useRef(false);
  const [busy, setBusy] = useState(false);

  const run = async (action: () => Promise<void>) => {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    await action().finally(() => {
      running.current = false;
      setBusy(false);
    });
  };

  return { busy, run };
}
