import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';

let reduced = false;
let watching = false;
const listeners = new Set<() => void>();

function take(now: boolean): void {
  reduced = now;
  listeners.forEach((listener) => listener());
}

/** Everything that is pressed asks: the device is listened to once for all of them. */
function subscribe(listener: () => void): () => void {
  if (!watching) {
    watching = true;
    void AccessibilityInfo.isReduceMotionEnabled().then(take);
    AccessibilityInfo.addEventListener('reduceMotionChanged', take);
  }
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Whether people have asked their device for less movement: then things fade, and stay in their place. */
export const useReducedMotion = () => useSyncExternalStore(subscribe, () => reduced);
