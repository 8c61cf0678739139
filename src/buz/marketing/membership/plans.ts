import { isDay, monthsBefore, toDay, type Day } from '../../../services/formats/calendar';

/** In yuan. */
export const PLANS = [
  { months: 1, price: 99, originalPrice: 99, discount: 0 },
  { months: 3, price: 267, originalPrice: 297, discount: 30 },
  { months: 6, price: 474, originalPrice: 594, discount: 120 },
  { months: 12, price: 888, originalPrice: 1188, discount: 300 },
];

/** A membership that runs goes on from its end; any other begins today. */
export const calculateExpireDate = (months: number, runsUntil?: Day): Day =>
  monthsBefore(runsUntil && isDay(runsUntil) ? runsUntil : toDay(), -months);
