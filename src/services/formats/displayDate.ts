import { toDay } from './calendar';
import { formatTimeOfDay, twoDigits } from './clock';

/**
 * Only accepts dates such as "2024-05-01 09:05:00". `new Date()` also accepts other texts that end in a number,
 * depending on the JavaScript engine.
 */
const DATE_TEXT = /^(\d{4})-(\d\d)-(\d\d)(?:[T ]\d\d:\d\d(?::\d\d(?:\.\d+)?)?(?:Z|[+-]\d\d:?\d\d)?)?$/;

const WEEKDAYS = '日一二三四五六';

/**
 * Returns a date such as "2024年5月1日" in the phone's time zone. Returns "—" for an empty value, and any other text
 * unchanged.
 */
export const formatDisplayDate = (value: unknown): string => formatIfDate(value, formatLongDate);

/** This invisible character prevents a line break. Chinese text can break after any character otherwise. */
const WORD_JOINER = '\u2060';

/**
 * Returns a text such as "2024年5月1日 周三 09:05". On a narrow screen, the line can break before the weekday, but not
 * within it.
 */
export const formatDisplayDateTime = (value: unknown): string =>
  formatIfDate(
    value,
    (date) => `${formatLongDate(date)} 周${WORD_JOINER}${WEEKDAYS[date.getDay()]}\u00a0${formatTimeOfDay(date)}`,
  );

/** Returns the time in the format of receipts, such as "2024-05-01 09:05:30". */
export const formatDateTimeWithSeconds = (value: unknown): string =>
  formatIfDate(value, (date) => `${toDay(date)} ${formatTimeOfDay(date)}:${twoDigits(date.getSeconds())}`);

/** Parses a date such as "2024-05-01 09:05:00". Returns undefined if the value isn't a valid date. */
export function parseToDate(value: unknown): Date | undefined {
  if (value instanceof Date) return validDateOrUndefined(value);
  const text = toText(value);
  const [, year, month, day] = DATE_TEXT.exec(text) ?? [];
  // Some JavaScript engines turn 31 April into 1 May. Reject such dates instead.
  if (Number(day) > new Date(Date.UTC(Number(year), Number(month), 0)).getUTCDate()) return undefined;
  // Some JavaScript engines only accept an offset with a colon, such as "+08:00".
  const isoText = text.replace(' ', 'T').replace(/([+-]\d\d)(\d\d)$/, '$1:$2');
  return year ? validDateOrUndefined(new Date(isoText)) : undefined;
}

/** Parses the end of a period, such as the last day of a coupon. A date without a time ends at 23:59:59. */
export function parseToEndDate(value: unknown): Date | undefined {
  const text = toText(value);
  return parseToDate(/^\d{4}-\d\d-\d\d$/.test(text) ? `${text}T23:59:59` : text);
}

const toText = (value: unknown) => String(value ?? '').trim();

const validDateOrUndefined = (date: Date) => (Number.isNaN(date.getTime()) ? undefined : date);

function formatIfDate(value: unknown, write: (date: Date) => string): string {
  const date = parseToDate(value);
  return date ? write(date) : toText(value) || '—';
}

const formatLongDate = (date: Date) => `${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
