import { useEffect, useRef, type RefObject } from 'react';
import { View, type ViewInstance } from 'react-native';

import { focusFront, focusNear } from './lostFocus.web';

/** What had the focus when a layer opened, and before that what had opened the layer in which it lay. */
type Openers = HTMLElement[];

const openersOf = new WeakMap<Element, Openers>();
const layerAround = (element?: Element | null) => element?.closest('[aria-modal]');

export function focused(): Openers {
  const element = document.activeElement as HTMLElement | null;
  const layer = layerAround(element);
  return [...(element && element !== document.body ? [element] : []), ...((layer && openersOf.get(layer)) ?? [])];
}

/**
 * Stands in a layer: when that has gone, the focus is back where it was, or goes on from there. A field that has asked
 * for it meanwhile gets it.
 */
export function FocusReturn({ to }: { to: RefObject<unknown> }) {
  const mark = useRef<ViewInstance>(null);
  useEffect(() => {
    const openers = to.current as Openers;
    const layer = layerAround(mark.current as unknown as Element);
    if (layer) openersOf.set(layer, openers);
    // The layer holds the focus until it has gone.
    let asking: HTMLElement | undefined;
    const note = ({ target }: FocusEvent) => {
      if (target instanceof HTMLElement && target.matches('input, textarea') && !layer?.contains(target))
        asking = target;
    };
    addEventListener('focus', note, true);
    return () => {
      removeEventListener('focus', note, true);
      if (document.activeElement !== document.body) return;
      if (![...(asking ? [asking] : []), ...openers].some(focusNear)) focusFront();
    };
  }, [to]);
  return <View ref={mark} />;
}
