/** Colours of bank cards. The first entry whose text occurs in the bank's name is used. */
const BANK_COLORS: [word: string, colour: string][] = [
  ['工商', '#c41e3a'],
  ['建设', '#003d82'],
  ['农业', '#00a651'],
  ['中国银行', '#c8102e'],
  ['交通', '#003a8c'],
  ['招商', '#c8102e'],
];

/** Returns the colour of the bank's cards, or blue for an unknown bank. */
export const getBankColor = (bankName = ''): string =>
  BANK_COLORS.find(([word]) => bankName.includes(word))?.[1] ?? '#3b82f6';
