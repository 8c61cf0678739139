/*
 * Checks the scroll distance for fields inside, below and above a visible area that reaches from
 * 100 to 500.
 */
import { getScrollDistanceToShow } from './getScrollDistanceToShow';

/** The visible area between the header and the keyboard. */
const page = { top: 100, bottom: 500 };

// Behind the keyboard, 650 + 24 - 500 gives 174. For the highest field, the top sets the limit:
// 200 - 24 - 100 gives 76, not 424.
it.each([
  ['already visible', { top: 300, bottom: 350 }, 0],
  ['touching the keyboard', { top: 460, bottom: 500 }, 24],
  ['behind the keyboard', { top: 600, bottom: 650 }, 174],
  ['higher than the visible area', { top: 200, bottom: 900 }, 76],
  ['scrolled out at the top', { top: -50, bottom: 0 }, 0],
])('scrolls a text field just above the keyboard: field %s', (_where, field, expected) => {
  expect(getScrollDistanceToShow(page, field)).toBe(expected);
});
