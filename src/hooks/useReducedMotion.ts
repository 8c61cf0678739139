import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { createStore } from 'zustand/vanilla';

const reduced = createStore(() => false);
const take = (now: boolean) => reduced.setState(now, true);
let watching = false;

/** Registers a single listener with the device for all components, because every button uses this hook. */
function subscribe(listener: () => void): () => void {
  if (!watching) {
    watching = true;
    void AccessibilityInfo.isReduceMotionEnabled().then(take);
    AccessibilityInfo.addEventListener('reduceMotionChanged', take);
  }
  return reduced.subscribe(listener);
}

/** Returns whether the device is set to reduced motion. Animations should then fade instead of moving. */
export const useReducedMotion = () => useSyncExternalStore(subscribe, reduced.getState);
