/** An id; the platform writes some as numbers and some as text. */
export type Id = string | number;

/** A number that some replies carry as text. */
export type Numeric = string | number;

/** Yes or no. Some replies write it as 1 and 0, or as text, so it is read by `readFlag` alone. */
export type Flag = boolean | Numeric;

/** The text of a value without blanks at its ends; nothing counts as the empty text. */
export const trimmed = (value: unknown): string => String(value ?? '').trim();

/** A number, also one that was sent as text; null for anything else. */
export function readNumber(value: unknown): number | null {
  const isWritten = typeof value === 'number' || (typeof value === 'string' && trimmed(value) !== '');
  const number = isWritten ? Number(value) : Number.NaN;
  return Number.isFinite(number) ? number : null;
}

/** Whatever isn't a yes is a no. */
export const readFlag = (value: unknown): boolean =>
  value === true || ['1', 'true'].includes(readText(value).toLowerCase());

/** An id that can be compared: 7 and "7" are one. Those too long for a number stay text, or they would name another thing. */
export function readId(value: unknown): Id | undefined {
  const text = readText(value);
  const number = Number(text);
  return Number.isSafeInteger(number) && String(number) === text ? number : text || undefined;
}

/** Sorts the newest first: ids are counted up, and some are too long for a number. */
export function byNewestId({ id: one }: { id: Id }, { id: other }: { id: Id }): number {
  const [text, otherText] = [String(one), String(other)];
  return otherText.length - text.length || (otherText > text ? 1 : otherText < text ? -1 : 0);
}

/** The words that were sent, or an id as words; the empty text for records, lists and nothing. */
export const readText = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? trimmed(value) : '';

/** The records of a list; nothing where none came, and without its damaged rows. */
export const readRows = <T extends object>(value: T[] | null | undefined): T[] =>
  Array.isArray(value) ? value.filter((row) => typeof row === 'object' && row !== null) : [];

/** Tells rows apart that share a number, as a payment and its refund do. */
export const keyOfAll = (...facts: unknown[]): string => facts.map(readText).join(' ');

/** The platform may send a row twice, on one page or on two: it counts once, as it came first. */
export function withoutRepeats<T>(rows: T[], keyOf: (row: T) => string): T[] {
  const found = new Map<string, T>();
  for (const row of rows) if (!found.has(keyOf(row))) found.set(keyOf(row), row);
  return [...found.values()];
}

/** A record or list that may have been sent as its own text. */
export function parsed(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

/** The words of a list of words, such as the addresses of pictures. */
export function readTexts(value: unknown): string[] {
  const list = parsed(value);
  return Array.isArray(list) ? list.map(readText).filter((text) => text !== '') : [];
}

/** A text that is only sent when there is something in it. */
export const optionalText = (value: unknown): string | undefined => trimmed(value) || undefined;

/** The beginning of a text. Half an emoji at the end could not be sent. */
export const beginningOf = (text: string, longest: number): string =>
  text.slice(0, longest).replace(/[\uD800-\uDBFF]$/, '');

/** What the user searches for, as long as the platform takes it. */
export const searchText = (value: unknown): string | undefined => beginningOf(trimmed(value), 64) || undefined;

/** The present moment, for endpoints that want to know when they were called. */
export const timestamp = (): string => String(Date.now());

export interface PageOptions {
  page?: number;
  page_size?: number;
}

/** The page that most lists are asked for. */
export const pageOptions = ({ page = 1, page_size = 20 }: PageOptions = {}) => ({ page, page_size });
