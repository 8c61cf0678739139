import { useEffect, useRef } from 'react';

/**
 * Runs `action` when a request has ended, unless its layer was closed in the meantime. The layer may even be open
 * again, but for something else.
 *
 * Call the returned function when the request starts. It returns a callback: call this callback when the request ends.
 */
export function useRunUnlessClosed(visible: boolean, action: () => void): () => () => void {
  const closeCount = useRef(0);
  useEffect(() => {
    if (!visible) return undefined;
    return () => void (closeCount.current += 1);
  }, [visible]);
  return () => {
    const closeCountAtStart = closeCount.current;
    return () => {
      if (closeCount.current === closeCountAtStart) action();
    };
  };
}
