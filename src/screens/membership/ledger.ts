/*
 * Turns a filter choice into a range of days, and a timestamp into a short label. Both work with
 * calendar days and take the current time as a parameter, so callers can fix it.
 */
import { readText } from '../../api/core/fields';
import { addDays, lastDays, startOfMonth, toDay, type DayRange } from '../../services/formats/calendar';
import { parseToDate } from '../../services/formats/displayDate';

export const LEDGER_QUICK_PRESETS = [
  { key: 'all', label: '全部' },
  { key: '7d', label: '近7天' },
  { key: '30d', label: '近30天' },
  { key: 'month', label: '本月' },
] as const;

/**
 * Derived from the list above. A key added there falls into the 30-day branch below unless it gets
 * its own.
 */
export type LedgerPreset = (typeof LEDGER_QUICK_PRESETS)[number]['key'];

export function getLedgerRange(preset: LedgerPreset, now = new Date()): DayRange {
  // No bounds means no limit on either side.
  if (preset === 'all') return {};
  if (preset === 'month') return { first: startOfMonth(toDay(now)), last: toDay(now) };
  return lastDays(preset === '7d' ? 7 : 30, now);
}

/**
 * The index is the number of days ago.
 */
const RECENT = ['今天', '昨天', '前天'];

/** 今天 09:05, 5月1日 09:05, or 2024年5月1日 09:05 */
export function formatLedgerTime(value: unknown, now = new Date()): string {
  const date = parseToDate(value);
  if (!date) return readText(value);
  const clock = [date.getHours(), date.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');
  const recent = RECENT.find((_word, ago) => addDays(toDay(now), -ago) === toDay(date));
  const year = date.getFullYear() === now.getFullYear() ? '' : `${date.getFullYear()}年`;
  return `${recent ?? `${year}${date.getMonth() + 1}月${date.getDate()}日`} ${clock}`;
}
