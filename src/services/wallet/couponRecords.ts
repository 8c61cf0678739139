import type { CouponLedgerRecord } from '../../api/account/coupons';
import { readNumber, readText } from '../../api/core/fields';
import { toDay, type DayRange } from '../formats/calendar';
import { parseToDate } from '../formats/displayDate';
import { addUp } from '../formats/money';

/** What a refund does to coupons that had come in, in words that its people understand. */
const LABELS: Record<string, string> = {
  offline_refund_clawback_immediate: '退款回收-推荐奖励冲回',
  offline_refund_clawback_debt_created: '退款回收待扣（余额不足，后续入账自动抵扣）',
  offline_refund_clawback_debt_offset: '退款待扣自动抵扣',
};

export const getCouponRecordDisplayDescription = ({ bizType, description }: CouponLedgerRecord): string =>
  LABELS[readText(bizType)] ?? readText(description);

export const isIncome = ({ type }: Pick<CouponLedgerRecord, 'type'>): boolean => type === 'income';

/** With a sign: whatever is no income takes something away, or will. */
export function signedAmount(record: CouponLedgerRecord): number | null {
  const amount = readNumber(record.amount);
  return amount === null || isIncome(record) ? amount : -amount;
}

/** Records of these days. One without a readable time belongs to none. */
export function recordsWithin(records: CouponLedgerRecord[], { first, last }: DayRange): CouponLedgerRecord[] {
  if (!first && !last) return records;
  return records.filter(({ time }) => {
    const date = parseToDate(time);
    const day = date && toDay(date);
    return day !== undefined && (!first || day >= first) && (!last || day <= last);
  });
}

/** All amounts of one type, to the cent. */
export const sumOf = (records: CouponLedgerRecord[], type: 'income' | 'expense'): number =>
  addUp(records.filter((record) => record.type === type).map(({ amount }) => readNumber(amount)));
