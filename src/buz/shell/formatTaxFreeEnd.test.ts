/*
 * Checks formatTaxFreeEnd against a fixed time, so that the results don't depend on the day of the
 * run.
 */
import { formatTaxFreeEnd } from './formatTaxFreeEnd';

/**
 * Months count from 0, so this is 1 March, 09:05.
 */
const NOW = new Date(2026, 2, 1, 9, 5);

test.each([
  [true, '2026-03-01 21:30', '2026-03-01 21:30'],
  [true, ' 2026-03-01 ', '2026-03-01 23:59'],
  [true, '2026-03-01 09:04', undefined],
  [true, '很久以后', undefined],
  [true, undefined, undefined],
  [false, '2026-12-31', undefined],
])('shows until when a shop pays no fees: %s, %s → %s', (tax_free_enabled, tax_free_end_at, shown) => {
  expect(formatTaxFreeEnd({ merchant_id: 1, tax_free_enabled, tax_free_end_at }, NOW)).toBe(shown);
});
