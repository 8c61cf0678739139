/*
 * Re-reads, on focus and pointer events, whether a keyboard user's focus lies within an element
 * with the `tablist` role.
 */
import { useSyncExternalStore } from 'react';

import { isUsingKeyboard } from './lostFocus.web';
import type { useIsTabBarFocused as onPhones } from './useIsTabBarFocused';

/**
 * A press can end keyboard use without moving the focus, so `focusin` alone isn't enough.
 */
const EVENTS = ['focusin', 'pointerdown'];

function subscribe(listener: () => void): () => void {
  for (const event of EVENTS) addEventListener(event, listener);
  return () => {
    for (const event of EVENTS) removeEventListener(event, listener);
  };
}

const isOnTabs = () => isUsingKeyboard() && Boolean(document.activeElement?.closest('[role=tablist]'));

export const useIsTabBarFocused: typeof onPhones = () => useSyncExternalStore(subscribe, isOnTabs);
