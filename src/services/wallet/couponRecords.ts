import type { CouponLedgerRecord } from '../../api/account/coupons';
import { readNumber, readText } from '../../api/core/fields';
import { toDay, type DayRange } from '../formats/calendar';
import { parseToDate } from '../formats/displayDate';
import { sumYuan } from '../formats/money';

/**
 * Texts for coupons that are taken back after a refund, by `bizType`. They are easier to understand than those of the
 * server.
 */
const REFUND_DESCRIPTIONS: Record<string, string> = {
  offline_refund_clawback_immediate: '退款回收-推荐奖励冲回',
  offline_refund_clawback_debt_created: '退款回收待扣（余额不足，后续入账自动抵扣）',
  offline_refund_clawback_debt_offset: '退款待扣自动抵扣',
};

export const getCouponRecordDisplayDescription = ({ bizType, description }: CouponLedgerRecord): string =>
  REFUND_DESCRIPTIONS[readText(bizType)] ?? readText(description);

export const isIncome = ({ type }: Pick<CouponLedgerRecord, 'type'>): boolean => type === 'income';

/**
 * Returns the amount with its sign. Everything that isn't income is negative, including amounts that will only be
 * deducted later.
 */
export function getSignedAmount(record: CouponLedgerRecord): number | null {
  const amount = readNumber(record.amount);
  return amount === null || isIncome(record) ? amount : -amount;
}

/** Returns the records of these days. Leaves out records without a valid time, unless all days are selected. */
export function filterRecordsByDays(records: CouponLedgerRecord[], { first, last }: DayRange): CouponLedgerRecord[] {
  if (!first && !last) return records;
  return records.filter(({ time }) => {
    const date = parseToDate(time);
    const day = date && toDay(date);
    return day !== undefined && (!first || day >= first) && (!last || day <= last);
  });
}

export const sumRecordAmounts = (records: CouponLedgerRecord[], type: 'income' | 'expense'): number =>
  sumYuan(records.filter((record) => record.type === type).map(({ amount }) => readNumber(amount)));
