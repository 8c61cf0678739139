import { DAY_MS, twoDigits } from './clock';

/** Hours, minutes and seconds, two digits each; the hours go on beyond 24. */
export function countdownParts(leftMs: number): string[] {
  const seconds = Math.max(0, Math.floor(leftMs / 1000) || 0);
  return [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(twoDigits);
}

/**
 * "100:00:00", and with days "4天 04:00:00"; `always` writes "0天" too. Nothing is left of a time that has passed.
 */
export function countdownText(leftMs: number, days: 'never' | 'some' | 'always' = 'never'): string {
  const whole = Math.max(0, Math.floor(leftMs / DAY_MS) || 0);
  if (days === 'never' || (days === 'some' && whole === 0)) return countdownParts(leftMs).join(':');
  return `${whole}天 ${countdownParts(leftMs - whole * DAY_MS).join(':')}`;
}
