import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';

let reduced = false;

function subscribe(listener: () => void): () => void {
  const take = (now: boolean) => {
    reduced = now;
    listener();
  };
  void AccessibilityInfo.isReduceMotionEnabled().then(take);
  const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', take);
  return () => subscription.remove();
}

/** Whether people have asked their device for less movement: then things fade, and stay in their place. */
export const useReducedMotion = () => useSyncExternalStore(subscribe, () => reduced);
