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
  const layOut = (width: number) => fireEvent(thumb.parent!.parent!, 'layout', { nativeEvent: { layout: { width } } });
  layOut(300);
  const at = (pageX: number) => ({ nativeEvent: { pageX } });
  const draw = (distance: number) => {
    fireEvent(thumb, 'responderGrant', at(20));
    fireEvent(thumb, 'responderMove', at(20 + distance));
    fireEvent(thumb, 'responderRelease', at(20 + distance));
  };
  const settle = () => act(() => jest.advanceTimersByTime(500));
  return { ...view, layOut, succeeded, failed, draw, settle };
}

test.each([
  [252, 1, 0],
  [251, 0, 1],
  [400, 1, 0],
  [-30, 0, 1],
])('letting go after %i of 260', (distance, successes, failures) => {
  const { draw, settle, succeeded, failed } = open();
  draw(distance);
  settle();
  expect([succeeded.mock.calls.length, failed.mock.calls.length]).toEqual([successes, failures]);
});

test('a second grab during the last glide is refused', () => {
  const { draw, settle, succeeded, getByText } = open();
  draw(260);
  draw(260);
  settle();
  draw(260);
  settle();
  expect(succeeded).toHaveBeenCalledTimes(1);
  expect(getByText('验证成功')).toBeTruthy();
});

test('a thumb that is caught on its way back goes on from there', () => {
  const { draw, settle, succeeded } = open();
  draw(200);
  act(() => jest.advanceTimersByTime(100));
  draw(200);
  settle();
  expect(succeeded).toHaveBeenCalledTimes(1);
});

test('closing during the last glide calls it off', () => {
  const { draw, settle, succeeded, unmount } = open();
  draw(260);
  unmount();
  settle();
  expect(succeeded).not.toHaveBeenCalled();
});

test('a screen reader moves the thumb in ten steps, and back', () => {
  const { getByRole, settle, succeeded } = open();
  const move = (actionName: string) =>
    fireEvent(getByRole('adjustable'), 'accessibilityAction', { nativeEvent: { actionName } });
  move('decrement');
  for (let step = 0; step < 9; step += 1) move('increment');
  settle();
  expect(getByRole('adjustable').props['aria-valuenow']).toBe(9);
  expect(succeeded).not.toHaveBeenCalled();
  move('increment');
  move('increment');
  settle();
  expect(succeeded).toHaveBeenCalledTimes(1);
});

test('a thumb that sets off before the slider has its width arrives all the same', () => {
  const { getByRole, layOut, settle, succeeded } = open();
  for (let step = 0; step < 10; step += 1)
    fireEvent(getByRole('adjustable'), 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
  layOut(240);
  settle();
  settle();
  expect(succeeded).toHaveBeenCalledTimes(1);
});
