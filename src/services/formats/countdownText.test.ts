/*
 * Compares the three ways to show days for the same remaining time.
 */
import { countdownText } from './countdownText';

const HOUR = 3_600_000;

// Part seconds are dropped, so 8,999 ms shows as 08. Negative and NaN input both end at zero.
test.each([
  [21 * HOUR + 46 * 60_000 + 8_999, '21:46:08', '21:46:08', '0天 21:46:08'],
  [100 * HOUR, '100:00:00', '4天 04:00:00', '4天 04:00:00'],
  [999, '00:00:00', '00:00:00', '0天 00:00:00'],
  [-5 * HOUR, '00:00:00', '00:00:00', '0天 00:00:00'],
  [Number.NaN, '00:00:00', '00:00:00', '0天 00:00:00'],
])('shows the remaining time of a countdown: %d ms', (left, never, some, always) => {
  expect([countdownText(left), countdownText(left, 'some'), countdownText(left, 'always')]).toEqual([
    never,
    some,
    always,
  ]);
});
