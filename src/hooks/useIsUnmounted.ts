import { useEffect, useRef } from 'react';

/** Returns a ref that is true after the component was unmounted. For async work that continues afterwards. */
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
