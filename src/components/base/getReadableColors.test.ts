/*
 * Checks that dark hex colours come back unchanged, a short hex code is written in full, a colour
 * name is dropped, and `rgba(…)` alone gives `INK`.
 */
import { colors } from '../tokens';
import { getReadableColors } from './getReadableColors';

const INK = { background: [colors.ink], text: 'onAccent' };

test.each([
  [['#374151', '#1f2937'], { background: ['#374151', '#1f2937'], text: 'onAccent' }],
  [['#fda', 'orange'], { background: ['#ffddaa'], text: 'onGold' }],
  [['rgba(255, 167, 38, 1)'], INK],
])('chooses a readable text colour for the background colours from the server: %j', (colours, look) =>
  expect(getReadableColors(colours)).toEqual(look),
);
