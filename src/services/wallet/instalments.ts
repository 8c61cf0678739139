import type { DividendRightInstallment } from '../../api/account/dividends';
import { readNumber, trimmed } from '../../api/core/fields';
import { twoDigits } from '../formats/clock';
import { INSTALMENT_COUNT } from './offlineDividend';

/** Returns the planned amount of an instalment, in yuan. */
export const installmentTheoreticalYuan = ({ period_amount }: DividendRightInstallment): number =>
  readNumber(period_amount) ?? 0;

export const isPaidOut = ({ status }: DividendRightInstallment): boolean => Number(status) === 1;

/**
 * Returns the amount that was paid out, or else the planned amount. The server sends the paid amount only if it differs
 * from the planned one.
 */
export const installmentActualYuan = (row: DividendRightInstallment): number =>
  (isPaidOut(row) ? readNumber(row.actual_paid_amount) : null) ?? installmentTheoreticalYuan(row);

export interface Instalment {
  period: number | null;
  /** The period of the regional dividend pool in which this instalment is paid. */
  poolPeriod?: number;
  expected: number;
  /** Missing until the instalment is paid. */
  actual?: number;
  paidAt?: string;
}

export const toInstalments = (rows: DividendRightInstallment[]): Instalment[] =>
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

/** Splits the total into equal instalments, for orders whose instalments the server doesn't store. */
export const estimateInstalments = (total: number, paid: number): Instalment[] =>
  Array.from({ length: INSTALMENT_COUNT }, (_, index) => ({
    period: index + 1,
    expected: total / INSTALMENT_COUNT,
    actual: index < paid ? total / INSTALMENT_COUNT : undefined,
  }));

const TIME_WITHOUT_ZONE = /^(\d{4}-\d\d-\d\d) (\d{1,2}):(\d\d)(?::(\d\d))?/;
const ISO_DATE = /^\d{4}-\d\d-\d\d/;
/** China's time is always UTC+8, because the country has had no daylight saving time since 1991. */
const CHINA_UTC_OFFSET_MS = 8 * 3600 * 1000;

const cutAfterSeconds = (text: string) => text.replace('T', ' ').slice(0, 19);

/**
 * Returns a time such as "2025-01-02 08:05:00" in China's time zone, even if the phone is in another one. Also used for
 * times other than those of instalments.
 */
export function formatInstallmentPaidAt(value: unknown): string {
  const text = trimmed(value);
  const [, day, hour = '', minute, second = '00'] = TIME_WITHOUT_ZONE.exec(text) ?? [];
  if (day) return `${day} ${twoDigits(hour)}:${minute}:${second}`;
  const moment = ISO_DATE.test(text) ? Date.parse(text) : Number.NaN;
  return cutAfterSeconds(Number.isNaN(moment) ? text : new Date(moment + CHINA_UTC_OFFSET_MS).toISOString());
}
