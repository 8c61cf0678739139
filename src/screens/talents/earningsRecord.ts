import type { PromoterRecord } from '../../api/account/talent';
import { readNumber, readText } from '../../api/core/fields';
import type { DayRange } from '../../services/formats/calendar';
import { formatDateTimeWithSeconds, parseToDate } from '../../services/formats/displayDate';
import { toCents } from '../../services/formats/money';
import { formatInstallmentPaidAt } from '../../services/wallet/instalments';

const SOURCE_LABELS = new Map([
  ['commission', '达人佣金'],
  ['consumer_referrer_bonus', '消费者推荐奖励'],
  ['merchant_referrer_bonus', '商家推荐奖励'],
  ['offline_coupon_referrer_bonus', '线下消费券推荐奖励'],
  ['offline_bonus', '线下推荐奖励'],
]);

export const getSourceLabel = (source: unknown) => SOURCE_LABELS.get(String(source)) ?? '其他';

/** Returns the sign and the absolute value of an amount. If it is 0, the type decides the sign. */
export function toSignedAmount(amount: unknown, type?: unknown): { sign: '+' | '-'; value: number } {
  const number = readNumber(amount) ?? 0;
  const isCredit = number > 0 || (number === 0 && type === 'income');
  return { sign: isCredit ? '+' : '-', value: Math.abs(number) };
}

/**
 * Returns the time of a record, such as "2026-05-01 20:05:00". If it is unreadable, returns the server's text.
 *
 * The server adds a "Z" (UTC) to times of China's time zone, so the digits are used as they are. Converting them could
 * move the record to another day than the one that the user has filtered by.
 */
export function parseRecordTime(time: unknown): { text: string; isValid: boolean } {
  const text = readText(time)
    .replace('T', ' ')
    .replace(/(\.\d{3})?Z?$/, '');
  const date = parseToDate(text);
  return { text: date ? formatDateTimeWithSeconds(date) : text, isValid: Boolean(date) };
}

/**
 * Returns the records of these days, newest first. Records without a readable time stay at the end.
 *
 * A record is included if its day matches as written. In case the "Z" in its time does mean UTC, the record is also
 * included if its day in China matches. This can't include a wrong record, because the server has already filtered them
 * by day.
 */
export function filterAndSortRecords(records: PromoterRecord[], { first, last }: DayRange): PromoterRecord[] {
  const isInRange = (time: string) => (!first || time.slice(0, 10) >= first) && (!last || time.slice(0, 10) <= last);
  return records
    .map((record) => ({ record, ...parseRecordTime(record.time) }))
    .filter(
      ({ record, text, isValid }) => !isValid || isInRange(text) || isInRange(formatInstallmentPaidAt(record.time)),
    )
    .toSorted((a, b) => (getSortKey(a) < getSortKey(b) ? 1 : getSortKey(a) > getSortKey(b) ? -1 : 0))
    .map(({ record }) => record);
}

const getSortKey = ({ text, isValid }: ReturnType<typeof parseRecordTime>) => (isValid ? text : '');

/** Returns the sum of all positive amounts, and the sum of all negative ones without its sign. */
export function sumIncomeAndExpense(records: PromoterRecord[]): { income: number; expense: number } {
  let income = 0;
  let expense = 0;
  for (const { amount } of records) {
    const cents = toCents(readNumber(amount) ?? 0);
    if (cents > 0) income += cents;
    else expense -= cents;
  }
  return { income: income / 100, expense: expense / 100 };
}
