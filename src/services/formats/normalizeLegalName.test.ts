/*
 * Checks that spaces and dots change only between Chinese characters, so Latin names keep theirs.
 */
import { normalizeLegalName } from './normalizeLegalName';

test.each([
  ['张　伟 ', '张伟'],
  ['买买提•艾力', '买买提·艾力'],
  ['阿不都热依木 . 买买提', '阿不都热依木·买买提'],
  ['JOHN R. SMITH', 'JOHN R. SMITH'],
])('writes a Chinese name in the form that banks require: "%s" → "%s"', (written, name) =>
  expect(normalizeLegalName(written)).toBe(name),
);
