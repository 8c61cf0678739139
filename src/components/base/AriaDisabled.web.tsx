import { useLayoutEffect, useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

/**
 * Marks the button around it as disabled for screen readers, but keeps the focus on the button. With `disabled`, the
 * browser would drop the focus, and keyboard users would start again at the top of the page.
 */
export function AriaDisabled() {
  const marker = useRef<ViewInstance>(null);
  useLayoutEffect(() => {
    const button = (marker.current as unknown as HTMLElement).parentElement!;
    button.setAttribute('aria-disabled', 'true');
    return () => button.removeAttribute('aria-disabled');
  }, []);
  return <View ref={marker} style={{ position: 'absolute' }} />;
}
