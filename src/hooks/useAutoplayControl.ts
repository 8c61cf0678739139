import { useState } from 'react';

import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useReducedMotion } from './useReducedMotion';

/**
 * Controls an animation that starts by itself. It pauses while another screen is visible, if the device is set to
 * reduced motion, and when the user stops it.
 */
export function useAutoplayControl() {
  const isScreenVisible = useIsScreenVisible();
  const isMotionReduced = useReducedMotion();
  const [stopped, setStopped] = useState<boolean>();
  /** A press on "play" overrides the device's reduced motion setting. */
  const isPaused = stopped ?? isMotionReduced;
  return { isMoving: isScreenVisible && !isPaused, isPaused, toggle: () => setStopped(!isPaused) };
}
