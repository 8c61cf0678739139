/** The first sign of each letter in the order of pinyin: the last one that doesn't sort behind a word has its letter. */
const FIRST_SIGNS = '吖八嚓哒妸发旮哈丌咔垃妈拏噢妑七呥仨他穵夕丫帀';
const LETTERS = 'ABCDEFGHJKLMNOPQRSTWXYZ';

/** Signs that are read otherwise in a surname. */
const SURNAMES: Record<string, string> = {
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

/** For whatever has no letter: digits, signs, other scripts. */
export const NO_LETTER = '#';

const collator = new Intl.Collator('zh-CN-u-co-pinyin');

/** Some phones sort Chinese otherwise; a list without letters is better than one with wrong ones. */
const sortsByPinyin = collator.compare('阿', '八') < 0 && collator.compare('丫', '帀') < 0;

/** The letter under which a word stands in an index, as in 贵阳 under G. */
export function initialOf(word: string): string {
  const first = [...word.trim()][0] ?? '';
  if (/[a-z]/i.test(first)) return first.toUpperCase();
  if (!sortsByPinyin || !/\p{Script=Han}/u.test(first)) return NO_LETTER;
  const place = [...FIRST_SIGNS].findLastIndex((sign) => collator.compare(sign, first) <= 0);
  return LETTERS[Math.max(0, place)]!;
}

/** The same for a person's name. */
export const surnameInitialOf = (name: string): string => SURNAMES[name.trim()[0] ?? ''] ?? initialOf(name);

/** For sorting names as a phone book does. */
export const compareNames = collator.compare;
