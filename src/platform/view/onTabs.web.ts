/*
 * Tells a component whether a keyboard user's focus is inside a tab list, and renders it again
 * only when the answer changes.
 */
import { useSyncExternalStore } from 'react';

import { byKeyboard } from './lostFocus.web';
import type { useOnTabs as onPhones } from './onTabs';

/**
 * A press can end keyboard use without moving the focus, which `focusin` alone would miss.
 */
const EVENTS = ['focusin', 'pointerdown'];

function subscribe(note: () => void): () => void {
  for (const event of EVENTS) addEventListener(event, note);
  return () => {
    for (const event of EVENTS) removeEventListener(event, note);
  };
}

const isOnTabs = () => byKeyboard() && Boolean(document.activeElement?.closest('[role=tablist]'));

export const useOnTabs: typeof onPhones = () => useSyncExternalStore(subscribe, isOnTabs);
