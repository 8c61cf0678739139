/*
 * Checks how answer letters are read, toggled and compared.
 */
import { lettersEqual, normalizeOptLetters, toggleLetterSelection } from './questions';

// Text is split into characters, so the comma in `'A,C'` drops out. List entries are read whole,
// so `['A,C']` matches no option.
test.each([
  [['b', 'A', 'b'], 'AB'],
  ['A,C', 'AC'],
  ['ac', 'AC'],
  [' d , b ', 'BD'],
  [['A,C'], ''],
  ['E', ''],
  [3, ''],
  [undefined, ''],
])('reads the correct answers of an exam question: %j → "%s"', (value, letters) => {
  expect(normalizeOptLetters(value).join('')).toBe(letters);
});

test('replaces the selected answer if the question allows only one', () => {
  expect(toggleLetterSelection(['A'], 'B', false)).toEqual(['B']);
  // Pressing the chosen option again keeps it: a single-choice answer can't be emptied.
  expect(toggleLetterSelection(['B'], 'B', false)).toEqual(['B']);
  expect(toggleLetterSelection(['C'], 'A', true)).toEqual(['A', 'C']);
  expect(toggleLetterSelection(['A', 'C'], 'A', true)).toEqual(['C']);
  expect(lettersEqual(['C', 'A'], ['A', 'C'])).toBe(true);
  expect(lettersEqual(['A'], ['A', 'C'])).toBe(false);
});
