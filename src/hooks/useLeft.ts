import { useEffect, useRef } from 'react';

/** True once the screen is gone, for work that outlives it. */
export function useLeft(): React.RefObject<boolean> {
  const left = useRef(false);
  useEffect(() => {
    left.current = false;
    return () => {
      left.current = true;
    };
  }, []);
  return left;
}
