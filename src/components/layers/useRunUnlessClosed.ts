import { useEffect, useRef } from 'react';

/**
 * For a request that may end after its layer was closed. Call the returned function when the request starts, and the
 * callback that it returns when the request ends.
 *
 * The callback runs `action`, unless the layer was closed in the meantime: it may be open again for something else.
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
