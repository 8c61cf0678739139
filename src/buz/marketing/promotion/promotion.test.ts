/*
 * Pins down the rounding and the limits of the promotion figures, which the pages show as they
 * come.
 */
import { formatNumber } from './orders';
import { calculateCPM, estimatePromotion, getCompletionRate } from './promotionMetrics';

// At ¥9.99, 499.5 views round up to 500 before the cost is worked out, hence 19.98 and not 20.00.
test.each([
  [100, 5000, 150, 8, '20.00'],
  [12.5, 625, 19, 1, '20.00'],
  [9.99, 500, 15, 1, '19.98'],
  [0, 0, 0, 0, '0'],
])(
  'estimates how often an advertisement is shown for its budget: ¥%d → %i',
  (budget, exposures, clicks, conversions, cost) => {
    expect(estimatePromotion(budget)).toEqual({ exposures, clicks, conversions, cost });
  },
);

test('shows what 1,000 views of an advertisement cost', () => {
  expect(calculateCPM(500, 32000)).toBe('15.63');
});

test('shows in percent how many of the expected views an advertisement has reached', () => {
  expect([getCompletionRate(32000, 50000), getCompletionRate(1420, 1500), getCompletionRate(5, 0)]).toEqual([
    64, 95, 0,
  ]);
});

// 99,951 is 9.9951万, which rounds up to 10.0.
test.each([
  [9999, '9,999'],
  [10000, '1.0万'],
  [99951, '10.0万'],
])('shortens numbers from 10,000 on: %i → %s', (value, text) => expect(formatNumber(value)).toBe(text));
