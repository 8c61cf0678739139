import type { Pool } from '../../domains/money/usePools';

type Level = Pick<Pool, 'amount' | 'threshold'>;

/** Whether the pool holds enough to pay. */
export const hasReached = ({ amount, threshold }: Level): boolean => amount >= threshold;

/** In whole percent. A pool that still has to fill up is never called full. */
export function filledPercent({ amount, threshold }: Level): number {
  const percent = Math.round((amount / (threshold || 1)) * 100);
  return Math.min(amount < threshold ? 99 : 100, percent);
}
