import { useEffect } from 'react';

let isStaying = false;

/** To a browser, what `open` does looks like leaving the page, which stays all the same, as beside a dialler. */
export function whileStaying<T>(open: () => T): T {
  isStaying = true;
  try {
    return open();
  } finally {
    isStaying = false;
  }
}

/** The browser asks, in words of its own, before it loads the page anew or closes it, until the returned function is called. */
export function askBeforeUnload(): () => void {
  // Each has its own: the same one would be listened to once, and go with the first that ends.
  const ask = (event: BeforeUnloadEvent) => {
    if (isStaying) return;
    event.preventDefault();
    // Chromium before 119 asks only for this.
    event.returnValue = true;
  };
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}

export function useAskBeforeUnload(losesSomething: boolean): void {
  useEffect(() => (losesSomething ? askBeforeUnload() : undefined), [losesSomething]);
}
