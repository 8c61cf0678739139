import type { DividendPool } from '../../domains/money/useDividendPools';

type Level = Pick<DividendPool, 'amount' | 'threshold'>;

/** Whether the pool is full enough to pay dividends. */
export const hasReachedThreshold = ({ amount, threshold }: Level): boolean => amount >= threshold;

/** Returns whole percent. The result is at most 99 until the threshold is reached, even if it would round to 100. */
export function getFillPercent({ amount, threshold }: Level): number {
  const percent = Math.round((amount / (threshold || 1)) * 100);
  return Math.min(amount < threshold ? 99 : 100, percent);
}
