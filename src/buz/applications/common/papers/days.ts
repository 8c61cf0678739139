import { trimmed } from '../../../../api/core/fields';
import { dayInChina, isDay, type Day } from '../../../../services/formats/calendar';
import { parseDateValue } from '../moments';

/** Instead of the day on which a document ends. */
export const FOREVER = '长期';

/**
 * The day that a draft or a record names; nothing for whatever is none. Records name instants, and forms mean days of the
 * calendar in China, wherever the phone is.
 */
export function normalizeDateToYYYYMMDD(value: unknown): Day {
  const text = trimmed(value);
  if (isDay(text)) return text;
  const instant = parseDateValue(value);
  return instant ? dayInChina(instant) : '';
}

/** Some services that read documents write a day of the year 2999 or 9999 where there is no end. */
const isEndless = (text: string): boolean =>
  /长期|永久|永续|无固定|不约定|无期限|^无$/.test(text) || daysIn(text).some((day) => /^[29]999/.test(day));

/** The same for the day on which a document ends. */
export const normalizeEnd = (value: unknown): string =>
  isEndless(trimmed(value)) ? FOREVER : normalizeDateToYYYYMMDD(value);

/** The platform keeps an ID card without an end as one of December 2099. */
export const normalizeLegalIdValidToFromDb = (value: unknown): string =>
  trimmed(value).startsWith('2099-12-') ? FOREVER : normalizeEnd(value);

const WRITTEN_DAY = /(\d{4})\s*[年./-]\s*(\d{1,2})\s*[月./-]\s*(\d{1,2})|(?<!\d)(\d{4})(\d\d)(\d\d)(?!\d)/g;

/** All days that a document's words name, such as "2015年3月1日至2035年2月28日". */
const daysIn = (text: string): Day[] =>
  [...text.matchAll(WRITTEN_DAY)]
    .map(([, year, month, date, ...digits]) =>
      (year ? [year, month!.padStart(2, '0'), date!.padStart(2, '0')] : digits.slice(0, 3)).join('-'),
    )
    .filter(isDay);

export const firstDayIn = (text: string): Day => daysIn(text)[0] ?? '';

/** The first day of a document is never its last: that stands behind the word for "until". */
export const endIn = (text: string): string =>
  isEndless(text) ? FOREVER : (daysIn(text.slice(text.lastIndexOf('至') + 1)).at(-1) ?? '');
