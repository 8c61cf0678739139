/*
 * Checks how loosely typed values from the server are read, sorted and shortened, especially where
 * JavaScript numbers or characters would lose something.
 */
import { byNewestId, readFlag, readId, readTexts, truncateText } from './fields';

test.each([
  [[true, 1, '1', 'true', 'True'], true],
  [[false, 0, '0', 'false', '', null, undefined, 2, {}], false],
])('reads a yes/no field of the server: %j → %s', (values, isYes) => {
  // Collects the values that were read wrongly, so a failure shows them.
  expect(values.filter((value) => readFlag(value) !== isYes)).toEqual([]);
});

// 9007199254740993 is 2^53 + 1, which a number can't hold. "07" stays text because 7 turns back
// into "7".
test.each([
  ['7', 7],
  [' 7 ', 7],
  ['9007199254740993', '9007199254740993'],
  ['07', '07'],
  ['', undefined],
  [null, undefined],
])('reads an id from the server without losing digits: %j → %j', (sent, id) => expect(readId(sent)).toBe(id));

test.each([[['a.jpg', '', 'b.jpg']], ['["a.jpg","b.jpg"]']])(
  'reads the list of pictures that the server sends as %j',
  (sent) => expect(readTexts(sent)).toEqual(['a.jpg', 'b.jpg']),
);

test('sorts the newest entry first, even if its id is too long for a JavaScript number', () => {
  const ids = [9, '9007199254740993', '10', '9007199254740994'];
  expect(ids.map((id) => ({ id })).toSorted(byNewestId)).toEqual(
    ['9007199254740994', '9007199254740993', '10', 9].map((id) => ({ id })),
  );
});

test('shortens a text without cutting an emoji in half', () => {
  // The emoji takes two of the four code units, so a limit of 3 would cut it in half.
  expect([2, 3, 4].map((longest) => truncateText('咖啡😀', longest))).toEqual(['咖啡', '咖啡', '咖啡😀']);
});
