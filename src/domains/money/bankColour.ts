/** By a word of the bank's name; the first that fits. */
const COLOURS: [word: string, colour: string][] = [
  ['工商', '#c41e3a'],
  ['建设', '#003d82'],
  ['农业', '#00a651'],
  ['中国银行', '#c8102e'],
  ['交通', '#003a8c'],
  ['招商', '#c8102e'],
];

/** The colour by which people know their bank's card. */
export const getBankColor = (bankName = ''): string =>
  COLOURS.find(([word]) => bankName.includes(word))?.[1] ?? '#3b82f6';
