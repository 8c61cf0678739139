import type { MerchantAccount } from '../../api/account/merchant';
import { readFlag } from '../../api/core/fields';
import { formatReceiptTime, parseToEnd } from '../../services/formats/displayDate';

/** Until when the shop pays no fees, to the minute; undefined when it does pay them. */
export function taxFreeEnd({ tax_free_enabled, tax_free_end_at }: MerchantAccount, now = new Date()) {
  const end = parseToEnd(tax_free_end_at);
  return readFlag(tax_free_enabled) && end && end >= now
    ? formatReceiptTime(end).slice(0, 'YYYY-MM-DD HH:MM'.length)
    : undefined;
}
