/** The server sends some ids as numbers and some as text. */
export type Id = string | number;

/** A number that the server may send as text. */
export type Numeric = string | number;

/** A yes/no value from the server, which may also be 1, 0 or text. Always read it with `readFlag`. */
export type Flag = boolean | Numeric;

/** Returns a value as text, without spaces at its ends. A missing value becomes an empty text. */
export const trimmed = (value: unknown): string => String(value ?? '').trim();

/** Returns a number, even if it was sent as text. Returns null if the value isn't a number. */
export function readNumber(value: unknown): number | null {
  const isNumeric = typeof value === 'number' || (typeof value === 'string' && trimmed(value) !== '');
  const number = isNumeric ? Number(value) : Number.NaN;
  return Number.isFinite(number) ? number : null;
}

/** Returns true for true, 1, "1" and "true" in any letter case, and false for everything else. */
export const readFlag = (value: unknown): boolean =>
  value === true || ['1', 'true'].includes(readText(value).toLowerCase());

/**
 * Returns an id that can be compared: 7 and "7" become the same. Ids that are too large for a JavaScript number stay
 * text, because they would lose digits. Returns undefined if there is no id.
 */
export function readId(value: unknown): Id | undefined {
  const text = readText(value);
  const number = Number(text);
  return Number.isSafeInteger(number) && String(number) === text ? number : text || undefined;
}

/**
 * Sorts the newest id first, because newer ids are larger. Compares the ids as text, because some are too large for a
 * JavaScript number.
 */
export function byNewestId({ id: one }: { id: Id }, { id: other }: { id: Id }): number {
  const [text, otherText] = [String(one), String(other)];
  return otherText.length - text.length || (otherText > text ? 1 : otherText < text ? -1 : 0);
}

/** Returns a text or a number as trimmed text, and an empty text for everything else. */
export const readText = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? trimmed(value) : '';

/** Returns the valid rows of a list, or an empty list if none was sent. */
export const readRows = <T extends object>(value: T[] | null | undefined): T[] =>
  Array.isArray(value) ? value.filter((row) => typeof row === 'object' && row !== null) : [];

/** Joins several values to one key, for rows that share an id, such as a payment and its refund. */
export const compositeKeyOf = (...facts: unknown[]): string => facts.map(readText).join(' ');

/** Returns the first row for each key. The server may send a row twice, on the same page or on two pages. */
export function uniqueBy<T>(rows: T[], keyOf: (row: T) => string): T[] {
  const firstByKey = new Map<string, T>();
  for (const row of rows) if (!firstByKey.has(keyOf(row))) firstByKey.set(keyOf(row), row);
  return [...firstByKey.values()];
}

/**
 * Parses a value that was sent as JSON text, and returns other values as they are. Returns undefined if the text isn't
 * valid JSON.
 */
export function parseIfText(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

/** Returns the texts in a list, such as image URLs. The list may have been sent as JSON text. */
export function readTexts(value: unknown): string[] {
  const list = parseIfText(value);
  return Array.isArray(list) ? list.map(readText).filter((text) => text !== '') : [];
}

/** Returns undefined for an empty text, so that the field isn't sent. */
export const optionalText = (value: unknown): string | undefined => trimmed(value) || undefined;

/** Shortens a text without leaving half an emoji at its end, which couldn't be sent. */
export const truncateText = (text: string, maxLength: number): string =>
  text.slice(0, maxLength).replace(/[\uD800-\uDBFF]$/, '');

/**
 * Prepares a text for a search on the server, which accepts at most 64 characters. Returns undefined if the user has
 * typed nothing.
 */
export const toSearchText = (value: unknown): string | undefined => truncateText(trimmed(value), 64) || undefined;

/** Returns the current time in milliseconds, as text. Some endpoints require it. */
export const timestamp = (): string => String(Date.now());

export interface PageOptions {
  page?: number;
  page_size?: number;
}

export const toPageParams = ({ page = 1, page_size = 20 }: PageOptions = {}) => ({ page, page_size });
