/*
 * Runs `readable` on two dark hex colours, on a short hex code beside a colour name, and on
 * `rgba(…)` alone.
 */
import { colors } from '../tokens';
import { readable } from './readable';

const INK = { ground: [colors.ink], words: 'onAccent' };

test.each([
  [['#374151', '#1f2937'], { ground: ['#374151', '#1f2937'], words: 'onAccent' }],
  [['#fda', 'orange'], { ground: ['#ffddaa'], words: 'onGold' }],
  [['rgba(255, 167, 38, 1)'], INK],
])('words can be read on %j', (colours, look) => expect(readable(colours)).toEqual(look));
