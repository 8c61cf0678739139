import type { MerchantAccount } from '../../api/account/merchant';
import { readFlag } from '../../api/core/fields';
import { formatDateTimeWithSeconds, parseToEndDate } from '../../services/formats/displayDate';

/** Returns until when the shop pays no fees, such as "2026-03-01 21:30", or undefined if it has to pay them. */
export function formatTaxFreeEnd({ tax_free_enabled, tax_free_end_at }: MerchantAccount, now = new Date()) {
  const end = parseToEndDate(tax_free_end_at);
  return readFlag(tax_free_enabled) && end && end >= now
    ? formatDateTimeWithSeconds(end).slice(0, 'YYYY-MM-DD HH:MM'.length)
    : undefined;
}
