import { useEffect, useRef } from 'react';

/**
 * For what is sent from a layer and ends later: `begin` yields the way to close the layer, which does nothing once that has
 * been closed since: it may be open again for something else.
 */
export function useOwnClose(visible: boolean, onClose: () => void): () => () => void {
  const opening = useRef(0);
  useEffect(() => {
    if (!visible) return undefined;
    return () => void (opening.current += 1);
  }, [visible]);
  return () => {
    const own = opening.current;
    return () => {
      if (opening.current === own) onClose();
    };
  };
}
