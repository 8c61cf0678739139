/**
 * For each letter in `LETTERS`, the first Chinese character whose pinyin begins with it. To find the letter of a word,
 * take the last of these characters that doesn't come after the word.
 */
const FIRST_CHARACTERS = '吖八嚓哒妸发旮哈丌咔垃妈拏噢妑七呥仨他穵夕丫帀';
const LETTERS = 'ABCDEFGHJKLMNOPQRSTWXYZ';

/** Characters that are pronounced differently in surnames. */
const SURNAME_INITIALS: Record<string, string> = {
  乐: 'Y',
  解: 'X',
  单: 'S',
  仇: 'Q',
  翟: 'Z',
  曾: 'Z',
  查: 'Z',
  乜: 'N',
  钭: 'T',
  区: 'O',
  覃: 'Q',
};

/** Stands for words that don't begin with a Chinese character or a letter from A to Z. */
export const NO_LETTER = '#';

const collator = new Intl.Collator('zh-CN-u-co-pinyin');

/**
 * Some phones don't sort Chinese text by pinyin. The index then shows no letters, because wrong ones would be worse.
 */
const canSortByPinyin = collator.compare('阿', '八') < 0 && collator.compare('丫', '帀') < 0;

/** Returns the letter under which a word appears in an index, such as G for 贵阳 (Guiyang). */
export function getPinyinInitial(word: string): string {
  const first = [...word.trim()][0] ?? '';
  if (/[a-z]/i.test(first)) return first.toUpperCase();
  if (!canSortByPinyin || !/\p{Script=Han}/u.test(first)) return NO_LETTER;
  const index = [...FIRST_CHARACTERS].findLastIndex((sign) => collator.compare(sign, first) <= 0);
  return LETTERS[Math.max(0, index)]!;
}

/** Returns the index letter of a person's name. Some characters are pronounced differently in surnames. */
export const getSurnameInitial = (name: string): string =>
  SURNAME_INITIALS[name.trim()[0] ?? ''] ?? getPinyinInitial(name);

/** Compares two names by pinyin, to sort a list as a phone book does. */
export const compareNames = collator.compare;
