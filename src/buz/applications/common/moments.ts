import { readText } from '../../../api/core/fields';
import { formatDisplayDate, formatDisplayDateTime, parseToDate } from '../../../services/formats/displayDate';

/** The first moment that can't be meant in seconds. */
const MILLISECONDS_FROM = 1e12;

/** The moment that a record names: in seconds, in milliseconds or written out. */
export function parseDateValue(value: unknown): Date | undefined {
  const text = readText(value);
  const isCount = typeof value === 'number' || /^\d{10,13}$/.test(text);
  if (!isCount) return parseToDate(value);
  const moment = new Date(Number(text) < MILLISECONDS_FROM ? Number(text) * 1000 : Number(text));
  return Number.isNaN(moment.getTime()) ? undefined : moment;
}

export const momentOf = (value: unknown): string => formatDisplayDateTime(parseDateValue(value) ?? value);

export const dayOf = (value: unknown): string => formatDisplayDate(parseDateValue(value) ?? value);
