/*
 * Takes the hook through clearing and retyping on a fake clock.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useDebouncedSearchText } from './useDebouncedSearchText';

test("doesn't repeat the previous search when the user clears the field and types again", () => {
  jest.useFakeTimers();
  const { result, rerender } = renderHook(({ text }: { text: string }) => useDebouncedSearchText(text), {
    initialProps: { text: '火锅' },
  });
  rerender({ text: '' });
  expect(result.current).toBe('');
  // Fires the emptied field's 0 ms timer; otherwise the next rerender would still return '火锅'.
  act(() => jest.advanceTimersByTime(100));
  rerender({ text: '咖' });
  expect(result.current).toBe('');
  // Exactly the default `delayMs`, so the timer for '咖' just fires.
  act(() => jest.advanceTimersByTime(500));
  expect(result.current).toBe('咖');
  jest.useRealTimers();
});
