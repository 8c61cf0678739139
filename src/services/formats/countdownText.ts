import { DAY_MS, twoDigits } from './clock';

/** Returns hours, minutes and seconds with two digits each. The hours can exceed 24. */
export function countdownParts(leftMs: number): string[] {
  const seconds = Math.max(0, Math.floor(leftMs / 1000) || 0);
  return [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(twoDigits);
}

/**
 * Returns the remaining time, such as "100:00:00". If `days` is "some" or "always", returns "4天 04:00:00" (4 days)
 * instead. Only "always" also shows "0天". Returns zeros if the time is over.
 */
export function countdownText(leftMs: number, days: 'never' | 'some' | 'always' = 'never'): string {
  const whole = Math.max(0, Math.floor(leftMs / DAY_MS) || 0);
  if (days === 'never' || (days === 'some' && whole === 0)) return countdownParts(leftMs).join(':');
  return `${whole}天 ${countdownParts(leftMs - whole * DAY_MS).join(':')}`;
}
