import { useEffect, useRef, type RefObject } from 'react';
import { View, type ViewInstance } from 'react-native';

import { focusElementOrNext, focusTopPage } from './lostFocus.web';

/**
 * The element that had the focus when a layer (a dialog or bottom sheet) opened, followed by the elements from which
 * the layers around it were opened.
 */
type FocusHistory = HTMLElement[];

const historyOfLayer = new WeakMap<Element, FocusHistory>();
const findLayerAround = (element?: Element | null) => element?.closest('[aria-modal]');

export function getFocusHistory(): FocusHistory {
  const element = document.activeElement as HTMLElement | null;
  const layer = findLayerAround(element);
  return [...(element && element !== document.body ? [element] : []), ...((layer && historyOfLayer.get(layer)) ?? [])];
}

/**
 * Put this into a layer, such as a dialog. When the layer closes, the focus returns to the element that had it before,
 * or to the next control if that element is gone. If a text field outside has asked for the focus in the meantime, that
 * field gets it instead.
 */
export function RestoreFocus({ to }: { to: RefObject<unknown> }) {
  const marker = useRef<ViewInstance>(null);
  useEffect(() => {
    const history = to.current as FocusHistory;
    const layer = findLayerAround(marker.current as unknown as Element);
    if (layer) historyOfLayer.set(layer, history);
    // Take the focus from the pressed button now. Otherwise, `Modal` would give it back when the layer closes, and the
    // browser would scroll to the button.
    history[0]?.blur();
    // While the layer is open, no field outside can get the focus. So remember a field that has asked for it.
    let requestedField: HTMLElement | undefined;
    const rememberField = ({ target }: FocusEvent) => {
      if (target instanceof HTMLElement && target.matches('input, textarea') && !layer?.contains(target))
        requestedField = target;
    };
    addEventListener('focus', rememberField, true);
    return () => {
      removeEventListener('focus', rememberField, true);
      if (document.activeElement !== document.body) return;
      if (![...(requestedField ? [requestedField] : []), ...history].some(focusElementOrNext)) focusTopPage();
    };
  }, [to]);
  return <View ref={marker} />;
}
