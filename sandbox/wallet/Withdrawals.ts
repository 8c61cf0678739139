/*
 * Records withdrawals and books their money in the ledger that fits the role. The money leaves the
 * balance as soon as a withdrawal is requested, so approval books nothing and only a refusal adds
 * a second entry. State is shared with the rest of the server through the three ledgers, which
 * hold the balances.
 */
import { randomUUID } from 'node:crypto';

import type { BankCard } from '../../src/api/account/bankCards';
import type { WithdrawRole } from '../../src/api/account/withdrawals';
import { AgentLedger } from '../agent/AgentLedger';
import type { LocalServer } from '../core/LocalServer';
import type { User } from '../core/users';
import { findShopByOwner } from '../shops/shopList';
import { CouponLedger } from './CouponLedger';
import { ShopLedger } from './ShopLedger';

export interface Withdrawal {
  uuid: string;
  user: User;
  role: WithdrawRole;
  amount: number;
  card: Pick<BankCard, 'bankName' | 'cardNumber'>;
  status: 'pending' | 'approved' | 'rejected';
  at: Date;
  reason?: string;
}

type WithdrawalRequest = Pick<Withdrawal, 'user' | 'role' | 'amount' | 'card'> & { at?: Date };

/**
 * Withdrawals to bank cards. Depending on the role, the money comes from the user's coupons, the shop's balance or the
 * agent's earnings.
 */
export class Withdrawals {
  /** Sorted by date, oldest first. */
  readonly all: Withdrawal[] = [];

  private readonly ledger: CouponLedger;
  private readonly shopLedger: ShopLedger;
  private readonly agentLedger: AgentLedger;

  constructor(server: LocalServer) {
    this.ledger = server.getState(CouponLedger);
    this.shopLedger = server.getState(ShopLedger);
    this.agentLedger = server.getState(AgentLedger);
  }

  getAvailableAmount(user: User, role: WithdrawRole): number {
    if (role === 'consumer') return user.account.coupon_balance;
    if (role === 'agent') return this.agentLedger.balanceOf(user);
    const shop = findShopByOwner(user.profile.uuid);
    return shop ? this.shopLedger.balanceOf(shop) : 0;
  }

  apply(request: WithdrawalRequest): Withdrawal {
    // `at` comes before the spread so that a request can carry a past date, while `uuid` and
    // `status` come after it and can't be overridden.
    const withdrawal: Withdrawal = { at: new Date(), ...request, uuid: randomUUID(), status: 'pending' };
    // Nothing sorts this list, so past withdrawals must be added oldest first.
    this.all.push(withdrawal);
    this.addLedgerEntry(withdrawal, -withdrawal.amount, '提现', withdrawal.at);
    return withdrawal;
  }

  /** Completes a withdrawal. With a `refusal`, rejects it and returns the money. */
  review(withdrawal: Withdrawal | undefined, refusal?: string, at = new Date()): void {
    // A second review does nothing, so a refused withdrawal is paid back only once.
    if (withdrawal?.status !== 'pending') return;
    withdrawal.status = refusal ? 'rejected' : 'approved';
    withdrawal.reason = refusal;
    if (refusal) this.addLedgerEntry(withdrawal, withdrawal.amount, '提现退回', at);
  }

  private addLedgerEntry(withdrawal: Withdrawal, amount: number, description: string, at: Date): void {
    const { user, role, card } = withdrawal;
    // A merchant without a shop gets no entry, which matches the available amount of 0.
    const shop = findShopByOwner(user.profile.uuid);
    const title = amount < 0 ? `提现到${card.bankName}` : description;
    // The coupon ledger treats `withdraw` as a return: 50 yuan coming back raises the coupon
    // balance by 50, but doesn't count as new coupons or pay off debts.
    if (role === 'consumer') this.ledger.addEntry(user, amount, { description, bizType: 'withdraw', at });
    else if (role === 'agent') {
      // A rejected withdrawal needs no second entry: the agent's balance ignores it.
      if (amount < 0) this.agentLedger.addEntry(user, amount, { category: 'withdraw', title, at, withdrawal });
    } else if (shop) {
      this.shopLedger.addEntry(shop, amount, { title, category: 'withdraw', bizType: 'withdraw_bank', at, withdrawal });
    }
  }
}
