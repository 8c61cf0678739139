import { initialOf, surnameInitialOf } from './pinyin';

test.each([
  ['阿哲探店', 'A'],
  ['陈建国', 'C'],
  ['何一鸣', 'H'],
  ['吕布', 'L'],
  ['欧阳修', 'O'],
  ['沈知夏', 'S'],
  ['张三', 'Z'],
  [' lily', 'L'],
  ['13800000001', '#'],
  ['😀笑脸', '#'],
  ['Émile', '#'],
  ['', '#'],
])('%s stands under %s', (name, letter) => expect(initialOf(name)).toBe(letter));

test('a sign may be read otherwise in a surname than in a place', () => {
  expect([surnameInitialOf('乐嘉'), initialOf('乐山')]).toEqual(['Y', 'L']);
  expect([surnameInitialOf('单田芳'), surnameInitialOf('王一诺')]).toEqual(['S', 'W']);
  expect([surnameInitialOf('区家明'), surnameInitialOf('覃勇')]).toEqual(['O', 'Q']);
});
