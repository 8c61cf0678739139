import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { getLastTouch, type TouchPosition } from '../../platform/view/lastTouch';

/**
 * After the content has changed, taps near the last touch are blocked for this time: they may be the second tap of a
 * double tap. `SHIELD_RADIUS` is the distance that counts as near.
 */
const SHIELD_MS = 600;
const SHIELD_RADIUS = 24;

const shieldedSpot = createStore<TouchPosition | undefined>(() => undefined);
let timer: ReturnType<typeof setTimeout>;

/**
 * Whenever `shown` changes, blocks the last touched spot for a moment: the second tap of a double tap would hit the new
 * content.
 */
export function useDoubleTapGuard(shown: unknown): void {
  const before = useRef<unknown>(undefined);
  useEffect(() => {
    const touched = getLastTouch();
    if (shown === before.current || !touched) return;
    before.current = shown;
    shieldedSpot.setState(touched, true);
    clearTimeout(timer);
    timer = setTimeout(() => shieldedSpot.setState(undefined, true), SHIELD_MS);
  }, [shown]);
}

/**
 * Invisible view that catches the second tap of a double tap. Render it above each screen and layer. Touches elsewhere
 * aren't blocked.
 */
export function DoubleTapShield() {
  const touched = useStore(shieldedSpot);
  if (!touched) return null;
  return (
    <View
      aria-hidden
      style={[styles.shield, { left: touched.x - SHIELD_RADIUS, top: touched.y - SHIELD_RADIUS }]}
      onStartShouldSetResponder={() => true}
    />
  );
}

const styles = StyleSheet.create({
  shield: {
    position: 'absolute',
    zIndex: 1,
    width: 2 * SHIELD_RADIUS,
    height: 2 * SHIELD_RADIUS,
    borderRadius: SHIELD_RADIUS,
  },
});
