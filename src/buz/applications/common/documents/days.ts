import { trimmed } from '../../../../api/core/fields';
import { dayInChina, isValidDay, type Day } from '../../../../services/formats/calendar';
import { parseDateValue } from '../dateValues';

/** Used in place of an expiry date if a document never expires. */
export const NO_EXPIRY = '长期';

/**
 * Converts a date from a draft or from the server to YYYY-MM-DD, or returns an empty string. The server sends
 * timestamps: this returns the day in China, whatever the phone's time zone is.
 */
export function normalizeDateToYYYYMMDD(value: unknown): Day {
  const text = trimmed(value);
  if (isValidDay(text)) return text;
  const instant = parseDateValue(value);
  return instant ? dayInChina(instant) : '';
}

/** Some text recognition services return a date in the year 2999 or 9999 if a document never expires. */
const hasNoExpiry = (text: string): boolean =>
  /长期|永久|永续|无固定|不约定|无期限|^无$/.test(text) || findDays(text).some((day) => /^[29]999/.test(day));

/** Converts an expiry date to YYYY-MM-DD, or to 长期 (no expiry). */
export const normalizeExpiryDay = (value: unknown): string =>
  hasNoExpiry(trimmed(value)) ? NO_EXPIRY : normalizeDateToYYYYMMDD(value);

/** Converts the expiry date of an ID card from the server. A date in December 2099 means 长期 (no expiry). */
export const normalizeLegalIdValidToFromDb = (value: unknown): string =>
  trimmed(value).startsWith('2099-12-') ? NO_EXPIRY : normalizeExpiryDay(value);

const DAY_PATTERN = /(\d{4})\s*[年./-]\s*(\d{1,2})\s*[月./-]\s*(\d{1,2})|(?<!\d)(\d{4})(\d\d)(\d\d)(?!\d)/g;

/** Returns all dates in the text of a document, such as 2015年3月1日至2035年2月28日. */
const findDays = (text: string): Day[] =>
  [...text.matchAll(DAY_PATTERN)]
    .map(([, year, month, date, ...digits]) =>
      (year ? [year, month!.padStart(2, '0'), date!.padStart(2, '0')] : digits.slice(0, 3)).join('-'),
    )
    .filter(isValidDay);

export const findFirstDay = (text: string): Day => findDays(text)[0] ?? '';

/**
 * Returns the expiry date in a text such as 2015年3月1日至2035年2月28日: the last date after 至 (until), so that the start date
 * never counts. Returns 长期 (no expiry) if the document never expires.
 */
export const findExpiryDay = (text: string): string =>
  hasNoExpiry(text) ? NO_EXPIRY : (findDays(text.slice(text.lastIndexOf('至') + 1)).at(-1) ?? '');
