import { useEffect, useRef } from 'react';

/** True once the screen is gone, for work that outlives it. */
export function useIsUnmounted(): React.RefObject<boolean> {
  const isUnmounted = useRef(false);
  useEffect(() => {
    isUnmounted.current = false;
    return () => {
      isUnmounted.current = true;
    };
  }, []);
  return isUnmounted;
}
