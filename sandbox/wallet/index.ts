import type { Platform } from '../core/Platform';
import { bankCards } from './endpoints/bankCards';
import { coupons } from './endpoints/coupons';
import { dividends } from './endpoints/dividends';
import { withdrawals } from './endpoints/withdrawals';

export { demonstration } from './demonstration';

/** Coupons, dividends, and the way out to a bank card. */
export function endpoints(platform: Platform): void {
  bankCards(platform);
  coupons(platform);
  dividends(platform);
  withdrawals(platform);
}
