import { useLayoutEffect, useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

/**
 * In a button, as long as it takes no press: says so, but leaves it the focus. The toolkit would disable it, and whoever
 * goes by keyboard would begin at the top of the page again.
 */
export function Resting() {
  const mark = useRef<ViewInstance>(null);
  useLayoutEffect(() => {
    const button = (mark.current as unknown as HTMLElement).parentElement!;
    button.setAttribute('aria-disabled', 'true');
    return () => button.removeAttribute('aria-disabled');
  }, []);
  return <View ref={mark} style={{ position: 'absolute' }} />;
}
