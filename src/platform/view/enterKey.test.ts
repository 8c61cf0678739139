/*
 * Passes four variants of an Enter press to the browser's key handler and counts the sends: only
 * Enter alone may send.
 */
import type * as EnterKey from './enterKey.web';

// The module calls `matchMedia` while it loads, so this must run before `requireActual`. The
// import above is only a type and loads nothing.
Object.assign(globalThis, { matchMedia: () => ({ matches: false }) });
const { getSubmitOnEnterProps } = jest.requireActual<typeof EnterKey>('./enterKey.web');

test.each([
  ['Enter alone', { keyCode: 13 }, 1],
  ['Shift and Enter, for a new line', { keyCode: 13, shiftKey: true }, 0],
  ['Enter that confirms Chinese characters', { keyCode: 229, isComposing: true }, 0],
  ['Enter that confirms Chinese characters in Safari', { keyCode: 229, isComposing: false }, 0],
])('Enter sends a message, unless it adds a line or confirms Chinese characters: %s', (_what, pressed, times) => {
  const send = jest.fn();
  const event = { nativeEvent: { key: 'Enter', ...pressed }, preventDefault: () => {} };
  getSubmitOnEnterProps(send).onKeyPress!(event as never);
  expect(send).toHaveBeenCalledTimes(times);
});
