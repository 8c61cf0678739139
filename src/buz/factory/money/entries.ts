/*
 * Supplies made-up income and expense entries for a sales channel and narrows them down by kind,
 * status and day. The list is built anew on each call from the channel's wallet labels, so the
 * channels share the same amounts and differ in titles and order prefixes. An EntryFilter then
 * tells filterEntries what to keep, by comparing plain strings without parsing dates.
 */
import type { DayRange } from '../../../services/formats/calendar';
import type { FactoryChannel, FactoryLedgerEntry } from '../../../services/navigation/routeRecords';
import { SAMPLE_WALLETS } from './wallets';

const commission = {
  type: 'income',
  category: 'commission',
  status: 'completed',
  remark: '订单完成后的佣金分成',
} as const;
/**
 * Has no status, unlike commission: a withdrawal may be pending or completed, so the entries below
 * set their own.
 */
const withdrawal = { type: 'expense', category: 'withdraw', title: '提现' } as const;

/** Returns sample entries, sorted from newest to oldest. */
export function getSampleEntries(channel: FactoryChannel): FactoryLedgerEntry[] {
  // Joins two labels, so "union" gives "联盟订单佣金".
  const title = `${SAMPLE_WALLETS[channel].label}${SAMPLE_WALLETS[channel].incomeLabel}`;
  const addOrderPrefix = (order: string) => `${channel === 'union' ? 'UN' : 'SV'}${order}`;
  return [
    {
      ...commission,
      id: '1',
      title,
      amount: 128,
      time: '2025-01-20 14:30:25',
      orderNumber: addOrderPrefix('202501201430001'),
      productName: '优质大米礼盒',
      quantity: 4,
    },
    {
      ...commission,
      id: '2',
      title,
      amount: 256.5,
      time: '2025-01-20 10:15:32',
      orderNumber: addOrderPrefix('202501201015002'),
      productName: '精选茶叶礼盒',
      quantity: 8,
    },
    {
      ...withdrawal,
      id: '3',
      amount: 2000,
      time: '2025-01-19 16:20:10',
      status: 'pending',
      bankName: '山城银行',
      bankAccount: '****6021',
      remark: '提现申请处理中',
    },
    {
      id: '4',
      type: 'expense',
      category: 'refund',
      title: '退款',
      amount: 189.9,
      time: '2025-01-19 11:05:48',
      status: 'completed',
      orderNumber: addOrderPrefix('202501181120003'),
      remark: '订单取消，已退款',
    },
    {
      ...commission,
      id: '5',
      title,
      amount: 199,
      time: '2025-01-19 09:40:00',
      orderNumber: addOrderPrefix('202501190940004'),
      productName: '有机杂粮套装',
      quantity: 5,
    },
    {
      ...withdrawal,
      id: '6',
      amount: 1500,
      time: '2025-01-18 15:00:00',
      status: 'completed',
      bankName: '云岭商业银行',
      bankAccount: '****8837',
      remark: '提现成功',
    },
  ];
}

export interface EntryFilter {
  type: string;
  category: string;
  status: string;
  days: DayRange;
}

/**
 * The value "all" switches off the check of a field, and the empty range leaves both ends open, so
 * every entry passes.
 */
export const NO_FILTER: EntryFilter = { type: 'all', category: 'all', status: 'all', days: {} };

/** Returns the entries that match all filters. The first and the last day are included. */
export const filterEntries = (entries: FactoryLedgerEntry[], { days: { first, last }, ...filter }: EntryFilter) =>
  entries.filter((entry) => {
    // Turns "2025-01-20 14:30:25" into "2025-01-20". Year, month and day have fixed widths, so the
    // order of the strings is the order of the days.
    const day = entry.time.slice(0, 10);
    const fits = (['type', 'category', 'status'] as const).every(
      (field) => filter[field] === 'all' || filter[field] === entry[field],
    );
    // A missing end isn't checked. With "2025-01-19" as both first and last day, the entries 3, 4
    // and 5 remain.
    return fits && (!first || day >= first) && (!last || day <= last);
  });
