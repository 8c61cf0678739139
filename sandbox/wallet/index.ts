/*
 * Gathers the wallet's endpoints behind one function, which hands the same server to one function
 * per topic. No route is defined here, so a new group of endpoints needs its own call in
 * `addEndpoints`. The demo data is only re-exported, and `addEndpoints` doesn't load it.
 */
import type { LocalServer } from '../core/LocalServer';
import { addBankCardEndpoints } from './endpoints/bankCards';
import { addCouponEndpoints } from './endpoints/coupons';
import { addDividendEndpoints } from './endpoints/dividends';
import { addSettlementCardEndpoints } from './endpoints/settlementCards';
import { addShopWalletEndpoints } from './endpoints/shopWallet';
import { addWithdrawAccountEndpoints } from './endpoints/withdrawAccounts';
import { addWithdrawalEndpoints } from './endpoints/withdrawals';

export { addDemoData } from './demoData';

/** Adds the endpoints for money: coupons, dividends, shop balances, bank cards and withdrawals. */
export function addEndpoints(server: LocalServer): void {
  addBankCardEndpoints(server);
  addCouponEndpoints(server);
  addDividendEndpoints(server);
  addWithdrawalEndpoints(server);
  addWithdrawAccountEndpoints(server);
  addShopWalletEndpoints(server);
  addSettlementCardEndpoints(server);
}
