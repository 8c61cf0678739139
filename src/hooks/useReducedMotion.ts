import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { createStore } from 'zustand/vanilla';

const reduced = createStore(() => false);
const take = (now: boolean) => reduced.setState(now, true);
let watching = false;

/** Everything that is pressed asks: the device is listened to once for all of them. */
function subscribe(listener: () => void): () => void {
  if (!watching) {
    watching = true;
    void AccessibilityInfo.isReduceMotionEnabled().then(take);
    AccessibilityInfo.addEventListener('reduceMotionChanged', take);
  }
  return reduced.subscribe(listener);
}

/** Whether people have asked their device for less movement: then things fade, and stay in their place. */
export const useReducedMotion = () => useSyncExternalStore(subscribe, reduced.getState);
