import { isValidDay, subtractMonths, toDay, type Day } from '../../../services/formats/calendar';

/** Prices are in yuan. */
export const MEMBERSHIP_PLANS = [
  { months: 1, price: 99, originalPrice: 99, discount: 0 },
  { months: 3, price: 267, originalPrice: 297, discount: 30 },
  { months: 6, price: 474, originalPrice: 594, discount: 120 },
  { months: 12, price: 888, originalPrice: 1188, discount: 300 },
];

/** Returns the new expiry date. A current membership is extended from its end, and a new one starts today. */
export const calculateExpireDate = (months: number, currentExpireDate?: Day): Day =>
  subtractMonths(currentExpireDate && isValidDay(currentExpireDate) ? currentExpireDate : toDay(), -months);
