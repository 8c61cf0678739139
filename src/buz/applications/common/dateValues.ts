import { readText } from '../../../api/core/fields';
import { formatDisplayDate, formatDisplayDateTime, parseToDate } from '../../../services/formats/displayDate';

/** Smaller numbers are timestamps in seconds, larger ones in milliseconds. */
const MIN_MILLISECONDS = 1e12;

/**
 * Parses a date from the server: a timestamp in seconds or milliseconds, or a written date. Returns undefined if it is
 * none of these.
 */
export function parseDateValue(value: unknown): Date | undefined {
  const text = readText(value);
  const isTimestamp = typeof value === 'number' || /^\d{10,13}$/.test(text);
  if (!isTimestamp) return parseToDate(value);
  const date = new Date(Number(text) < MIN_MILLISECONDS ? Number(text) * 1000 : Number(text));
  return Number.isNaN(date.getTime()) ? undefined : date;
}

export const formatDateTimeValue = (value: unknown): string => formatDisplayDateTime(parseDateValue(value) ?? value);

export const formatDateValue = (value: unknown): string => formatDisplayDate(parseDateValue(value) ?? value);
