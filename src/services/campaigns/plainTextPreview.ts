import { stripHtmlToPlain } from '../formats/stripHtmlToPlain';

const LONGEST = 72;

/** Marks within a sentence: they leave no room where they stood. */
const WITHIN_WORDS = /<\/?(?:a|abbr|b|code|del|em|font|i|ins|mark|s|small|span|strong|sub|sup|u)(?:\s[^>]*)?>/gi;

/** The beginning of an HTML text, in one paragraph without its tags. */
export function plainTextPreview(html: string): string {
  const text = stripHtmlToPlain(html.replace(WITHIN_WORDS, ''));
  return text.length > LONGEST ? `${text.slice(0, LONGEST)}…` : text;
}
