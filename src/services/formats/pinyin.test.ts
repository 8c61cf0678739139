/*
 * Checks index letters for words and surnames. The Chinese rows need a JavaScript engine that
 * sorts by pinyin, or they would give "#".
 */
import { getPinyinInitial, getSurnameInitial } from './pinyin';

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
])('sorts a name under the first letter of its pinyin: %s', (name, letter) =>
  expect(getPinyinInitial(name)).toBe(letter),
);

// 乐 has its own entry for surnames, while 王 has none and falls back to the general lookup.
test('sorts a surname by its own pronunciation if a character has several', () => {
  expect([getSurnameInitial('乐嘉'), getPinyinInitial('乐山')]).toEqual(['Y', 'L']);
  expect([getSurnameInitial('单田芳'), getSurnameInitial('王一诺')]).toEqual(['S', 'W']);
  expect([getSurnameInitial('区家明'), getSurnameInitial('覃勇')]).toEqual(['O', 'Q']);
});
