import type { DividendRightInstallment } from '../../api/account/dividends';
import { readNumber, trimmed } from '../../api/core/fields';
import { twoDigits } from '../formats/clock';
import { PERIODS } from './offlineDividend';

/** Yuan; what the instalment should bring. */
export const installmentTheoreticalYuan = ({ period_amount }: DividendRightInstallment): number =>
  readNumber(period_amount) ?? 0;

export const isPaidOut = ({ status }: DividendRightInstallment): boolean => Number(status) === 1;

/** What it brought. The platform only writes it down where it differs from the theory. */
export const installmentActualYuan = (row: DividendRightInstallment): number =>
  (isPaidOut(row) ? readNumber(row.actual_paid_amount) : null) ?? installmentTheoreticalYuan(row);

/** One line of the schedule. */
export interface Instalment {
  period: number | null;
  /** The settlement of the region's pool that pays it. */
  poolPeriod?: number;
  expected: number;
  /** Missing while it is still to be paid. */
  actual?: number;
  paidAt?: string;
}

export const asInstalments = (rows: DividendRightInstallment[]): Instalment[] =>
  rows.map((row) => {
    const poolPeriod = readNumber(row.payout_pool_period_no) ?? 0;
    return {
      period: readNumber(row.period_no),
      poolPeriod: poolPeriod > 0 ? poolPeriod : undefined,
      expected: installmentTheoreticalYuan(row),
      actual: isPaidOut(row) ? installmentActualYuan(row) : undefined,
      paidAt: formatInstallmentPaidAt(row.paid_time) || undefined,
    };
  });

/** For orders whose instalments the platform doesn't keep: the whole in equal parts. */
export const estimatedInstalments = (total: number, paid: number): Instalment[] =>
  Array.from({ length: PERIODS }, (_, index) => ({
    period: index + 1,
    expected: total / PERIODS,
    actual: index < paid ? total / PERIODS : undefined,
  }));

const WALL_CLOCK = /^(\d{4}-\d\d-\d\d) (\d{1,2}):(\d\d)(?::(\d\d))?/;
const ISO_DATE = /^\d{4}-\d\d-\d\d/;
/** China has had one time zone without summer time since 1991. */
const CHINA_AHEAD_MS = 8 * 3600 * 1000;

const asStamp = (text: string) => text.replace('T', ' ').slice(0, 19);

/** "2025-01-02 08:05:00", by the clocks of China whatever those of the phone say. */
export function formatInstallmentPaidAt(value: unknown): string {
  const text = trimmed(value);
  const [, day, hour = '', minute, second = '00'] = WALL_CLOCK.exec(text) ?? [];
  if (day) return `${day} ${twoDigits(hour)}:${minute}:${second}`;
  const moment = ISO_DATE.test(text) ? Date.parse(text) : Number.NaN;
  return asStamp(Number.isNaN(moment) ? text : new Date(moment + CHINA_AHEAD_MS).toISOString());
}
