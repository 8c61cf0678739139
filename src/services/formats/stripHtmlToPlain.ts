/*
 * Turns HTML into one line of text through a chain of replacements whose order matters. Comments,
 * scripts and styles go first, together with their content, because removing only their tags would
 * leave that content in the text. Entities are decoded after the tags are gone, so a "<" written
 * as an entity stays.
 */
import { readText } from '../../api/core/fields';

/**
 * Keys are in lower case because names are converted before the lookup. An entity with an unlisted
 * name stays as written.
 */
const NAMED_ENTITIES: Record<string, string> = {
  quot: '"',
  apos: "'",
  ldquo: '“',
  rdquo: '”',
  lsquo: '‘',
  rsquo: '’',
  hellip: '…',
  mdash: '—',
  ndash: '–',
  middot: '·',
  times: '×',
  yen: '¥',
  bull: '•',
  deg: '°',
  copy: '©',
  le: '≤',
  ge: '≥',
  larr: '←',
  rarr: '→',
  ensp: ' ',
  emsp: ' ',
  thinsp: ' ',
};

/** Returns an empty text if the character code is invalid. */
const decodeCharacter = (code: number) => (code > 0 && code <= 0x10ffff ? String.fromCodePoint(code) : '');

/** Returns the text of an HTML document in one line, without tags. */
export const stripHtmlToPlain = (html: unknown): string =>
  readText(html)
    .replace(/<!--[\s\S]*?-->/g, '')
    .replace(/<(script|style)\b[\s\S]*?<\/\1\s*>/gi, '')
    .replace(/<[^>]*>/g, ' ')
    .replace(/&nbsp;/gi, ' ')
    .replace(/&amp;/g, '&')
    .replace(/&lt;/g, '<')
    .replace(/&gt;/g, '>')
    .replace(/&#(\d+);/g, (_, digits: string) => decodeCharacter(Number(digits)))
    .replace(/&#x([\da-f]+);/gi, (_, digits: string) => decodeCharacter(Number.parseInt(digits, 16)))
    .replace(/&([a-z]+);/gi, (whole, name: string) => NAMED_ENTITIES[name.toLowerCase()] ?? whole)
    .replace(/\s+/g, ' ')
    .trim();
