import { useState } from 'react';

import { useInFront } from '../services/navigation/useInFront';
import { useReducedMotion } from './useReducedMotion';

/**
 * For what moves by itself: it rests while another screen is looked at, for people who asked their device for less
 * movement, and once somebody has stopped it.
 */
export function useOwnMotion() {
  const inFront = useInFront();
  const less = useReducedMotion();
  const [stopped, setStopped] = useState<boolean>();
  /** Who presses "play" wants to see it move, whatever the device says. */
  const rests = stopped ?? less;
  return { moves: inFront && !rests, rests, toggle: () => setStopped(!rests) };
}
