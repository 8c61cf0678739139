/*
 * Checks that `useNow` follows the clock and stops its timer.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useNow } from './useNow';

test('shows the correct time again after the app was in the background', () => {
  jest.useFakeTimers({ now: 1_000_000 });
  const { result, rerender } = renderHook(({ running }: { running: boolean }) => useNow(running), {
    initialProps: { running: true },
  });
  expect(result.current).toBe(1_000_000);

  // An hour passes without ticks. One tick must then show 4,601,000, not 1,001,000.
  jest.setSystemTime(4_600_000);
  act(() => void jest.advanceTimersByTime(1000));
  expect(result.current).toBe(4_601_000);

  rerender({ running: false });
  // The last listener has gone, so the shared timer must end.
  expect(jest.getTimerCount()).toBe(0);
  jest.useRealTimers();
});
