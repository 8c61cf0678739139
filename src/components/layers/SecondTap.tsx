import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { lastTouch, type Spot } from '../../platform/view/lastTouch';

/** As long as a second tap may still mean what was there before, and as far as it may fall from the first. */
const TIME_MS = 600;
const REACH = 24;

const restingSpot = createStore<Spot | undefined>(() => undefined);
let timer: ReturnType<typeof setTimeout>;

/** For what comes before people's eyes, or goes: with each change of `shown`, the spot that was touched rests. */
export function useSecondTapGuard(shown: unknown): void {
  const before = useRef<unknown>(undefined);
  useEffect(() => {
    const touched = lastTouch();
    if (shown === before.current || !touched) return;
    before.current = shown;
    restingSpot.setState(touched, true);
    clearTimeout(timer);
    timer = setTimeout(() => restingSpot.setState(undefined, true), TIME_MS);
  }, [shown]);
}

/** Lies over a screen or a layer, and takes the second tap of a double tap. Everywhere else they answer at once. */
export function SecondTapShield() {
  const touched = useStore(restingSpot);
  if (!touched) return null;
  return (
    <View
      aria-hidden
      style={[styles.shield, { left: touched.x - REACH, top: touched.y - REACH }]}
      onStartShouldSetResponder={() => true}
    />
  );
}

const styles = StyleSheet.create({
  shield: { position: 'absolute', zIndex: 1, width: 2 * REACH, height: 2 * REACH, borderRadius: REACH },
});
