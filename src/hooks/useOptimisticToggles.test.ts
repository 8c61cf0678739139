/*
 * Checks how few requests quick taps on a switch cause. The test passes its own `turn` to
 * `toggle`, which records the wanted value and leaves the request open, so that the test decides
 * when and how the server answers.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useAuth } from '../services/session/AuthContext';
import { useOptimisticToggles } from './useOptimisticToggles';

jest.mock('../services/session/AuthContext');
jest.mock('../services/session/session', () => ({ sessionState: () => ({ userKey: 'lin' }) }));

beforeEach(() => jest.mocked(useAuth).mockReturnValue({ userKey: 'lin' } as ReturnType<typeof useAuth>));

// The columns are name, taps, server answers and requests sent. When the first of two taps fails,
// the server still has false, which is also the last choice, so no second request follows.
test.each([
  ['three quick taps', [true, false, true], [true], [true]],
  ['two quick taps', [true, false], [true, true], [true, false]],
  ['two taps if the first request fails', [true, false], [false], [true]],
  ['one tap if its request fails', [true], [false], [true]],
])('sends as few requests as possible when the user taps a like button: %s', async (_, presses, outcomes, expected) => {
  const { result } = renderHook(useOptimisticToggles);
  const sent: boolean[] = [];
  const waiting: ((isDone: boolean) => void)[] = [];
  const turn = (wanted: boolean) => {
    sent.push(wanted);
    return new Promise<boolean>((resolve) => waiting.push(resolve));
  };
  for (const wanted of presses) {
    act(() => void result.current.toggle('film', wanted, turn));
    expect(result.current.pendingValueOf('film')).toBe(wanted);
  }
  // Each answer needs its own `act`, because a follow-up request joins `waiting` only after the
  // one before it has been answered.
  for (const isDone of outcomes) await act(async () => waiting.shift()!(isDone));
  expect(sent).toEqual(expected);
  expect(result.current.pendingValueOf('film')).toBeUndefined();
});

test("liking a second video doesn't wait for the request of the first", () => {
  const { result } = renderHook(useOptimisticToggles);
  const turn = jest.fn(() => new Promise<boolean>(() => {}));
  act(() => void result.current.toggle('film', true, turn));
  act(() => void result.current.toggle('another film', true, turn));
  expect(turn).toHaveBeenCalledTimes(2);
});
