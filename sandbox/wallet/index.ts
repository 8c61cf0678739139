import type { Platform } from '../core/Platform';
import { bankCards } from './endpoints/bankCards';
import { coupons } from './endpoints/coupons';
import { dividends } from './endpoints/dividends';
import { settlementCards } from './endpoints/settlementCards';
import { shopWallet } from './endpoints/shopWallet';
import { withdrawAccounts } from './endpoints/withdrawAccounts';
import { withdrawals } from './endpoints/withdrawals';

export { demonstration } from './demonstration';

/** Coupons, dividends, what a shop takes, and the way out to a bank card. */
export function endpoints(platform: Platform): void {
  bankCards(platform);
  coupons(platform);
  dividends(platform);
  withdrawals(platform);
  withdrawAccounts(platform);
  shopWallet(platform);
  settlementCards(platform);
}
