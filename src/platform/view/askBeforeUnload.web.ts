import { useEffect } from 'react';

/** The browser asks, in words of its own, before it loads the page anew or closes it, until the returned function is called. */
export function askBeforeUnload(): () => void {
  // Each has its own: the same one would be listened to once, and go with the first that ends.
  const ask = (event: BeforeUnloadEvent) => {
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
