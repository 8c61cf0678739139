import { lettersEqual, normalizeOptLetters, toggleLetterSelection } from './questions';

test.each([
  [['b', 'A', 'b'], 'AB'],
  ['A,C', 'AC'],
  ['ac', 'AC'],
  [' d , b ', 'BD'],
  [['A,C'], ''],
  ['E', ''],
  [3, ''],
  [undefined, ''],
])('the right letters in %j are "%s"', (value, letters) => {
  expect(normalizeOptLetters(value).join('')).toBe(letters);
});

test('one option takes the place of another, several are kept in their order', () => {
  expect(toggleLetterSelection(['A'], 'B', false)).toEqual(['B']);
  expect(toggleLetterSelection(['B'], 'B', false)).toEqual(['B']);
  expect(toggleLetterSelection(['C'], 'A', true)).toEqual(['A', 'C']);
  expect(toggleLetterSelection(['A', 'C'], 'A', true)).toEqual(['C']);
  expect(lettersEqual(['C', 'A'], ['A', 'C'])).toBe(true);
  expect(lettersEqual(['A'], ['A', 'C'])).toBe(false);
});
