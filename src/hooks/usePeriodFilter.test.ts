/*
 * Drives a list's period filter past midnight and through clearing picked days, reading its newest
 * result after each step.
 */
import { act, renderHook } from '@testing-library/react-native';

import { usePeriodFilter } from './usePeriodFilter';

afterEach(() => jest.useRealTimers());

test('at midnight, the filter for today switches to the new day', () => {
  // Months count from 0, so this is one minute before the end of 31 March.
  jest.useFakeTimers({ now: new Date(2026, 2, 31, 23, 59) });
  const { result } = renderHook(() => usePeriodFilter(['today', 'month'], 'month'));
  act(() => result.current.choosePeriod('today'));
  const { key } = result.current;
  jest.setSystemTime(new Date(2026, 3, 1, 0, 1));
  // Setting the system time fires no timers, so they are advanced to let the hook notice the new
  // day.
  act(() => void jest.advanceTimersByTime(1000));
  expect(result.current.key).not.toBe(key);
  expect(result.current.days()).toEqual({ first: '2026-04-01', last: '2026-04-01' });
  expect(result.current.daysForServer()).toEqual({ first: '2026-04-01', last: '2026-04-01' });
});

test('returns to the default period when the user clears the chosen dates', () => {
  const { result } = renderHook(() => usePeriodFilter(['all', 'month'], 'month'));
  act(() => result.current.pickDays({ last: '2026-03-01' }));
  expect([result.current.period, result.current.days()]).toEqual([undefined, { last: '2026-03-01' }]);
  // Neither end is given, so `pickDays` calls `reset`, which selects the `start` argument 'month',
  // not 'all'.
  act(() => result.current.pickDays({}));
  expect([result.current.period, result.current.customDays]).toEqual(['month', undefined]);
});
