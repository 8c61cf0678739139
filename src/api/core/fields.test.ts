import { byNewestId, readFlag, readId, readTexts, truncateText } from './fields';

test.each([
  [[true, 1, '1', 'true', 'True'], true],
  [[false, 0, '0', 'false', '', null, undefined, 2, {}], false],
])('%j say %s', (values, isYes) => {
  expect(values.filter((value) => readFlag(value) !== isYes)).toEqual([]);
});

test.each([
  ['7', 7],
  [' 7 ', 7],
  ['9007199254740993', '9007199254740993'],
  ['07', '07'],
  ['', undefined],
  [null, undefined],
])('an id that came as %j is %j', (sent, id) => expect(readId(sent)).toBe(id));

test.each([[['a.jpg', '', 'b.jpg']], ['["a.jpg","b.jpg"]']])('the pictures in %j are found', (sent) =>
  expect(readTexts(sent)).toEqual(['a.jpg', 'b.jpg']),
);

test('the newest id comes first, also among those that are too long for a number', () => {
  const ids = [9, '9007199254740993', '10', '9007199254740994'];
  expect(ids.map((id) => ({ id })).toSorted(byNewestId)).toEqual(
    ['9007199254740994', '9007199254740993', '10', 9].map((id) => ({ id })),
  );
});

test('the beginning of a text never ends in half an emoji', () => {
  expect([2, 3, 4].map((longest) => truncateText('咖啡😀', longest))).toEqual(['咖啡', '咖啡', '咖啡😀']);
});
