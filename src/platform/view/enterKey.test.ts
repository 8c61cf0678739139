import type * as EnterKey from './enterKey.web';

Object.assign(globalThis, { matchMedia: () => ({ matches: false }) });
const { getSubmitOnEnterProps } = jest.requireActual<typeof EnterKey>('./enterKey.web');

test.each([
  ['sends', { keyCode: 13 }, 1],
  ['begins a new line with Shift', { keyCode: 13, shiftKey: true }, 0],
  ['ends the choice of characters', { keyCode: 229, isComposing: true }, 0],
  ['ends the choice of characters in Safari', { keyCode: 229, isComposing: false }, 0],
])('the Enter key %s', (_what, pressed, times) => {
  const send = jest.fn();
  const event = { nativeEvent: { key: 'Enter', ...pressed }, preventDefault: () => {} };
  getSubmitOnEnterProps(send).onKeyPress!(event as never);
  expect(send).toHaveBeenCalledTimes(times);
});
