import type { PromoterRecord } from '../../api/account/talent';
import { readNumber, readText } from '../../api/core/fields';
import type { DayRange } from '../../services/formats/calendar';
import { formatReceiptTime, parseToDate } from '../../services/formats/displayDate';
import { toCents } from '../../services/formats/money';
import { formatInstallmentPaidAt } from '../../services/wallet/instalments';

const SOURCES = new Map([
  ['commission', '达人佣金'],
  ['consumer_referrer_bonus', '消费者推荐奖励'],
  ['merchant_referrer_bonus', '商家推荐奖励'],
  ['offline_coupon_referrer_bonus', '线下消费券推荐奖励'],
  ['offline_bonus', '线下推荐奖励'],
]);

export const getSourceLabel = (source: unknown) => SOURCES.get(String(source)) ?? '其他';

/** Which way the money went: the amount says it, and the type only where the amount is 0. */
export function toSignedAmount(amount: unknown, type?: unknown): { sign: '+' | '-'; value: number } {
  const number = readNumber(amount) ?? 0;
  const isCredit = number > 0 || (number === 0 && type === 'income');
  return { sign: isCredit ? '+' : '-', value: Math.abs(number) };
}

/**
 * When it happened, as "2026-05-01 20:05:00": the digits that the platform wrote. It puts a "Z" behind the time of China,
 * so a phone that went by it would list the record under another day than the one that it is asked for by.
 */
export function writtenTime(time: unknown): { text: string; readable: boolean } {
  const text = readText(time)
    .replace('T', ' ')
    .replace(/(\.\d{3})?Z?$/, '');
  const date = parseToDate(text);
  return { text: date ? formatReceiptTime(date) : text, readable: Boolean(date) };
}

/**
 * The records of these days, the newest first. Those of an unknown day stay, at the end. The platform itself has chosen them
 * by their day: where its "Z" means what it says, that is another one than is written.
 */
export function recordsOf(records: PromoterRecord[], { first, last }: DayRange): PromoterRecord[] {
  const isWithin = (time: string) => (!first || time.slice(0, 10) >= first) && (!last || time.slice(0, 10) <= last);
  return records
    .map((record) => ({ record, ...writtenTime(record.time) }))
    .filter(
      ({ record, text, readable }) => !readable || isWithin(text) || isWithin(formatInstallmentPaidAt(record.time)),
    )
    .toSorted((a, b) => (rankOf(a) < rankOf(b) ? 1 : rankOf(a) > rankOf(b) ? -1 : 0))
    .map(({ record }) => record);
}

const rankOf = ({ text, readable }: ReturnType<typeof writtenTime>) => (readable ? text : '');

/** What came in and what went out, both as they are. */
export function sumsOf(records: PromoterRecord[]): { income: number; expense: number } {
  let income = 0;
  let expense = 0;
  for (const { amount } of records) {
    const cents = toCents(readNumber(amount) ?? 0);
    if (cents > 0) income += cents;
    else expense -= cents;
  }
  return { income: income / 100, expense: expense / 100 };
}
