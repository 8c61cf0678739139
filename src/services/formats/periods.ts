import {
  addDays,
  dayInChina,
  startOfMonth,
  startOfWeek,
  subtractMonths,
  SUNDAY,
  toDay,
  type Day,
  type DayRange,
} from './calendar';

/** The periods that the user can select to filter a list, with their first days. All periods end today. */
const PERIODS = {
  all: { label: '全部', from: () => undefined },
  today: { label: '今日', from: (today) => today },
  week: { label: '本周', from: (today) => startOfWeek(today) },
  sundayWeek: { label: '本周', from: (today) => startOfWeek(today, SUNDAY) },
  month: { label: '本月', from: (today) => startOfMonth(today) },
  quarter: { label: '本季度', from: (today) => startOfMonth(today, -((Number(today.slice(5, 7)) - 1) % 3)) },
  year: { label: '本年', from: (today) => `${today.slice(0, 4)}-01-01` },
  '7days': { label: '近7天', from: (today) => addDays(today, -6) },
  '30days': { label: '近30天', from: (today) => addDays(today, -29) },
  '90days': { label: '近90天', from: (today) => addDays(today, -89) },
  '1month': { label: '一个月内', from: (today) => subtractMonths(today, 1) },
  '3months': { label: '三个月内', from: (today) => subtractMonths(today, 3) },
  '6months': { label: '六个月内', from: (today) => subtractMonths(today, 6) },
} satisfies Record<string, { label: string; from: (today: Day) => Day | undefined }>;

export type Period = keyof typeof PERIODS;

export const getPeriodLabel = (period: Period): string => PERIODS[period].label;

export function getPeriodDays(period: Period, now = new Date()): DayRange {
  const today = toDay(now);
  const first = PERIODS[period].from(today);
  return first ? { first, last: today } : {};
}

/** Returns the days as text, such as "2026.12.01 至 2026.12.31". */
export const formatDateRange = ({ first, last }: DayRange): string =>
  [first, last].map((day) => day?.replaceAll('-', '.')).join(' 至 ');

/**
 * If the period ends today, extends it to the current date in China, which the server uses. The next day may have begun
 * there already.
 */
export const extendToDayInChina = ({ first, last }: DayRange, now = new Date()): DayRange => {
  const day = dayInChina(now);
  return { first, last: last === toDay(now) && day > last ? day : last };
};
