import { getScrollDistanceToShow } from './getScrollDistanceToShow';

/** The visible area between the header and the keyboard. */
const page = { top: 100, bottom: 500 };

it.each([
  ['stands above the keyboard', { top: 300, bottom: 350 }, 0],
  ['touches the keyboard', { top: 460, bottom: 500 }, 24],
  ['lies behind the keyboard', { top: 600, bottom: 650 }, 174],
  ['is higher than what is left: its beginning stays', { top: 200, bottom: 900 }, 76],
  ['was scrolled out above', { top: -50, bottom: 0 }, 0],
])('scrolls as far as it takes when the field %s', (_where, field, expected) => {
  expect(getScrollDistanceToShow(page, field)).toBe(expected);
});
