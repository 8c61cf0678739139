import { twoDecimals } from '../../../services/formats/money';

const EXPOSURES_PER_YUAN = 50;
const CLICKS = 0.03;
const CONVERSIONS = 0.05;

/** What a budget is likely to bring: how often it is seen, clicked, and bought from. */
export function estimate(budget: number) {
  const exposures = Math.round(budget * EXPOSURES_PER_YUAN);
  const clicks = Math.round(exposures * CLICKS);
  return { exposures, clicks, conversions: Math.round(clicks * CONVERSIONS), cost: calculateCPM(budget, exposures) };
}

/** What a thousand exposures cost, in yuan. */
export const calculateCPM = (budget: number, exposures?: number): string =>
  exposures ? twoDecimals((budget / exposures) * 1000) : '0';

/** Whole percent of what was expected. */
export const getCompletionRate = (actual?: number, estimated?: number): number =>
  actual && estimated ? Math.round((actual / estimated) * 100) : 0;
