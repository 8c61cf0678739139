import { useState } from 'react';

import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useReducedMotion } from './useReducedMotion';

/**
 * For what moves by itself: it rests while another screen is looked at, for people who asked their device for less
 * movement, and once somebody has stopped it.
 */
export function useAutoplayMotion() {
  const isScreenVisible = useIsScreenVisible();
  const less = useReducedMotion();
  const [stopped, setStopped] = useState<boolean>();
  /** Who presses "play" wants to see it move, whatever the device says. */
  const rests = stopped ?? less;
  return { moves: isScreenVisible && !rests, rests, toggle: () => setStopped(!rests) };
}
