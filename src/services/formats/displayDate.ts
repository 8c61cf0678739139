import { toDay } from './calendar';
import { timeOfDay, twoDigits } from './clock';

/** The standard's forms only: an engine's own reading turns any text that ends in a number into a date. */
const DATE_TEXT = /^(\d{4})-(\d\d)-(\d\d)(?:[T ]\d\d:\d\d(?::\d\d(?:\.\d+)?)?(?:Z|[+-]\d\d:\d\d)?)?$/;

const WEEKDAYS = '日一二三四五六';

/** 2024年5月1日, in the phone's time zone; a text that is no date is shown as it came, and nothing as "—". */
export const formatDisplayDate = (value: unknown): string => format(value, longDate);

/** Where a line may not end, though Chinese words may be parted anywhere. */
const WHOLE = '\u2060';

/** 2024年5月1日 周三 09:05, where a narrow line ends before the weekday and not within it */
export const formatDisplayDateTime = (value: unknown): string =>
  format(value, (date) => `${longDate(date)} 周${WHOLE}${WEEKDAYS[date.getDay()]}\u00a0${timeOfDay(date)}`);

/** 2024-05-01 09:05:30, as receipts write it */
export const formatReceiptTime = (value: unknown): string =>
  format(value, (date) => `${toDay(date)} ${timeOfDay(date)}:${twoDigits(date.getSeconds())}`);

export function parseToDate(value: unknown): Date | undefined {
  if (value instanceof Date) return valid(value);
  const text = textOf(value);
  const [, year, month, day] = DATE_TEXT.exec(text) ?? [];
  // Some engines carry the 31st of a shorter month over into the next one.
  if (Number(day) > new Date(Date.UTC(Number(year), Number(month), 0)).getUTCDate()) return undefined;
  return year ? valid(new Date(text.replace(' ', 'T'))) : undefined;
}

/** The same for the end of something: a day without a time lasts until its last second. */
export function parseToEnd(value: unknown): Date | undefined {
  const text = textOf(value);
  return parseToDate(/^\d{4}-\d\d-\d\d$/.test(text) ? `${text}T23:59:59` : text);
}

const textOf = (value: unknown) => String(value ?? '').trim();

const valid = (date: Date) => (Number.isNaN(date.getTime()) ? undefined : date);

function format(value: unknown, write: (date: Date) => string): string {
  const date = parseToDate(value);
  return date ? write(date) : textOf(value) || '—';
}

const longDate = (date: Date) => `${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
