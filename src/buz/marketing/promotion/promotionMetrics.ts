import { formatTwoDecimals } from '../../../services/formats/money';

const EXPOSURES_PER_YUAN = 50;
const CLICK_RATE = 0.03;
const CONVERSION_RATE = 0.05;

/** Estimates how many views, clicks and purchases a budget in yuan brings. */
export function estimatePromotion(budget: number) {
  const exposures = Math.round(budget * EXPOSURES_PER_YUAN);
  const clicks = Math.round(exposures * CLICK_RATE);
  return {
    exposures,
    clicks,
    conversions: Math.round(clicks * CONVERSION_RATE),
    cost: calculateCPM(budget, exposures),
  };
}

/** Returns the cost per thousand views, in yuan. */
export const calculateCPM = (budget: number, exposures?: number): string =>
  exposures ? formatTwoDecimals((budget / exposures) * 1000) : '0';

/** Returns the actual number in percent of the estimate, as a whole number. */
export const getCompletionRate = (actual?: number, estimated?: number): number =>
  actual && estimated ? Math.round((actual / estimated) * 100) : 0;
