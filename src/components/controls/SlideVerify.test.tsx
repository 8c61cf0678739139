/*
 * Checks when `SlideVerify` reports success or failure, through drags, accessibility actions and
 * layout changes. `open` renders the slider and returns helpers that drive it. Callbacks fire only
 * when a glide has ended, so the tests advance fake timers before they count calls.
 */
import { act, fireEvent, render } from '@testing-library/react-native';

import { SlideVerify } from './SlideVerify';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Renders a slider of width 300, whose thumb can move by 260. */
function open() {
  const succeeded = jest.fn();
  const failed = jest.fn();
  const view = render(<SlideVerify onVerifySuccess={succeeded} onVerifyFail={failed} />);
  const thumb = view.getByRole('adjustable');
  // Replaces the width guessed from the screen with a known one: 300 minus the thumb's 40 leaves
  // 260.
  const layOut = (width: number) => fireEvent(thumb.parent!.parent!, 'layout', { nativeEvent: { layout: { width } } });
  layOut(300);
  const at = (pageX: number) => ({ nativeEvent: { pageX } });
  const drag = (distance: number) => {
    // Only the difference between the `pageX` values counts, so the starting point of 20 cancels
    // out.
    fireEvent(thumb, 'responderGrant', at(20));
    fireEvent(thumb, 'responderMove', at(20 + distance));
    fireEvent(thumb, 'responderRelease', at(20 + distance));
  };
  // 500 ms outlasts the 300 ms glide to the end and the 400 ms glide back, but not the 800 ms one
  // after a new layout.
  const finishAnimation = () => act(() => jest.advanceTimersByTime(500));
  return { ...view, layOut, succeeded, failed, drag, finishAnimation };
}

// The limit is 260 - 8 = 252, which itself still passes. 400 goes beyond the track, and -30 pulls
// away from the end.
test.each([
  [252, 1, 0],
  [251, 0, 1],
  [400, 1, 0],
  [-30, 0, 1],
])('accepts the slider only if the user drags it to the end: %i of 260 pixels', (distance, successes, failures) => {
  const { drag, finishAnimation, succeeded, failed } = open();
  drag(distance);
  finishAnimation();
  expect([succeeded.mock.calls.length, failed.mock.calls.length]).toEqual([successes, failures]);
});

test('reports success only once if the user drags the slider again at the end', () => {
  const { drag, finishAnimation, succeeded, getByText } = open();
  drag(260);
  drag(260);
  finishAnimation();
  drag(260);
  finishAnimation();
  expect(succeeded).toHaveBeenCalledTimes(1);
  expect(getByText('验证成功')).toBeTruthy();
});

test('lets the user catch the slider on its way back and continue from there', () => {
  const { drag, finishAnimation, succeeded } = open();
  drag(200);
  // A quarter of the 400 ms glide back has passed: the cubic easing has brought the thumb from 200
  // to about 84. Another 200 from there passes 252, whereas 200 from the start would not.
  act(() => jest.advanceTimersByTime(100));
  drag(200);
  finishAnimation();
  expect(succeeded).toHaveBeenCalledTimes(1);
});

test('reports no success if the slider is closed before its animation has ended', () => {
  const { drag, finishAnimation, succeeded, unmount } = open();
  drag(260);
  // Unmounting interrupts the glide, so its end callback is skipped.
  unmount();
  finishAnimation();
  expect(succeeded).not.toHaveBeenCalled();
});

test('lets screen reader users move the slider in ten steps', () => {
  const { getByRole, finishAnimation, succeeded } = open();
  const move = (actionName: string) =>
    fireEvent(getByRole('adjustable'), 'accessibilityAction', { nativeEvent: { actionName } });
  // At 0, a decrement is clamped, so nine increments then lead to exactly 9.
  move('decrement');
  for (let step = 0; step < 9; step += 1) move('increment');
  finishAnimation();
  expect(getByRole('adjustable').props['aria-valuenow']).toBe(9);
  expect(succeeded).not.toHaveBeenCalled();
  move('increment');
  // This extra step is ignored, because the tenth has already counted as success.
  move('increment');
  finishAnimation();
  expect(succeeded).toHaveBeenCalledTimes(1);
});

test('completes the slider even if a screen reader moves it before the layout is ready', () => {
  const { getByRole, layOut, finishAnimation, succeeded } = open();
  for (let step = 0; step < 10; step += 1)
    fireEvent(getByRole('adjustable'), 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
  // The new width restarts the glide towards 240 - 40 = 200. It now takes 800 ms, hence two calls
  // of `finishAnimation`; the interrupted first glide reports nothing.
  layOut(240);
  finishAnimation();
  finishAnimation();
  expect(succeeded).toHaveBeenCalledTimes(1);
});
