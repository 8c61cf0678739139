import { stripHtmlToPlain } from '../formats/stripHtmlToPlain';

const MAX_LENGTH = 72;

/** Matches tags within a sentence, such as `<b>`. These tags are deleted, while all others are replaced by spaces. */
const INLINE_TAGS = /<\/?(?:a|abbr|b|code|del|em|font|i|ins|mark|s|small|span|strong|sub|sup|u)(?:\s[^>]*)?>/gi;

/** Returns the beginning of an HTML text as plain text in one line. */
export function plainTextPreview(html: string): string {
  const text = stripHtmlToPlain(html.replace(INLINE_TAGS, ''));
  return text.length > MAX_LENGTH ? `${text.slice(0, MAX_LENGTH)}…` : text;
}
