import type { MerchantAccount } from '../../api/account/merchant';
import { formatReceiptTime, parseToDate } from '../../services/formats/displayDate';

const DAY_ALONE = /^\d{4}-\d\d-\d\d$/;

/** Until when the shop pays no fees, to the minute; undefined when it does pay them. A day counts to its end. */
export function taxFreeEnd({ tax_free_enabled, tax_free_end_at }: MerchantAccount, now = new Date()) {
  const text = String(tax_free_end_at ?? '').trim();
  const end = parseToDate(DAY_ALONE.test(text) ? `${text} 23:59` : text);
  return tax_free_enabled && end && end >= now ? formatReceiptTime(end).slice(0, 'YYYY-MM-DD HH:MM'.length) : undefined;
}
