import { useEffect, useRef, type RefObject } from 'react';
import { View } from 'react-native';

/** What had the focus when a layer opened, and before that what had opened the layer in which it lay. */
type Openers = HTMLElement[];

const openersOf = new WeakMap<Element, Openers>();
const layerAround = (element?: Element | null) => element?.closest('[aria-modal]');

export function focused(): Openers {
  const element = document.activeElement as HTMLElement | null;
  const layer = layerAround(element);
  return [...(element ? [element] : []), ...((layer && openersOf.get(layer)) ?? [])];
}

/** Stands in a layer: when that has gone, the focus is back where it was, or at the nearest that is still there. */
export function FocusReturn({ to }: { to: RefObject<unknown> }) {
  const mark = useRef<View>(null);
  useEffect(() => {
    const openers = to.current as Openers;
    const layer = layerAround(mark.current as unknown as Element);
    if (layer) openersOf.set(layer, openers);
    return () => {
      if (document.activeElement === document.body)
        openers.find((each) => each.isConnected)?.focus({ preventScroll: true });
    };
  }, [to]);
  return <View ref={mark} />;
}
