import { useEffect } from 'react';

const ask = (event: Event) => event.preventDefault();

/** The browser asks, in words of its own, before it loads the page anew or closes it. */
export function useAskBeforeUnload(losesSomething: boolean): void {
  useEffect(() => {
    if (!losesSomething) return undefined;
    window.addEventListener('beforeunload', ask);
    return () => window.removeEventListener('beforeunload', ask);
  }, [losesSomething]);
}
