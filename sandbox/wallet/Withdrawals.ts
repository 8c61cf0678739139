import { randomUUID } from 'node:crypto';

import type { BankCard } from '../../src/api/account/bankCards';
import type { WithdrawRole } from '../../src/api/account/withdrawals';
import { AgentLedger } from '../agent/AgentLedger';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import { shopOwnedBy } from '../shops/shopList';
import { CouponLedger } from './CouponLedger';
import { ShopLedger } from './ShopLedger';

export interface Withdrawal {
  uuid: string;
  person: Person;
  role: WithdrawRole;
  amount: number;
  card: Pick<BankCard, 'bankName' | 'cardNumber'>;
  status: 'pending' | 'approved' | 'rejected';
  at: Date;
  reason?: string;
}

type Application = Pick<Withdrawal, 'person' | 'role' | 'amount' | 'card'> & { at?: Date };

/** Money on its way out: a consumer's comes from the coupons, a shop's from its ledger, an agent's from another. */
export class Withdrawals {
  /** Oldest first. */
  readonly all: Withdrawal[] = [];

  private readonly ledger: CouponLedger;
  private readonly shopLedger: ShopLedger;
  private readonly agentLedger: AgentLedger;

  constructor(platform: Platform) {
    this.ledger = platform.of(CouponLedger);
    this.shopLedger = platform.of(ShopLedger);
    this.agentLedger = platform.of(AgentLedger);
  }

  available(person: Person, role: WithdrawRole): number {
    if (role === 'consumer') return person.account.coupon_balance;
    if (role === 'agent') return this.agentLedger.balanceOf(person);
    const shop = shopOwnedBy(person.profile.uuid);
    return shop ? this.shopLedger.balanceOf(shop) : 0;
  }

  apply(application: Application): Withdrawal {
    const made: Withdrawal = { at: new Date(), ...application, uuid: randomUUID(), status: 'pending' };
    this.all.push(made);
    this.move(made, -made.amount, '提现', made.at);
    return made;
  }

  /** What is refused goes back to where it came from. */
  settle(withdrawal: Withdrawal | undefined, refusal?: string, at = new Date()): void {
    if (withdrawal?.status !== 'pending') return;
    withdrawal.status = refusal ? 'rejected' : 'approved';
    withdrawal.reason = refusal;
    if (refusal) this.move(withdrawal, withdrawal.amount, '提现退回', at);
  }

  private move(withdrawal: Withdrawal, amount: number, description: string, at: Date): void {
    const { person, role, card } = withdrawal;
    const shop = shopOwnedBy(person.profile.uuid);
    const title = amount < 0 ? `提现到${card.bankName}` : description;
    if (role === 'consumer') this.ledger.post(person, amount, { description, bizType: 'withdraw', at });
    else if (role === 'agent') {
      // One that is refused stays in the ledger as failed, and counts no more.
      if (amount < 0) this.agentLedger.post(person, amount, { category: 'withdraw', title, at, withdrawal });
    } else if (shop) {
      this.shopLedger.post(shop, amount, { title, category: 'withdraw', bizType: 'withdraw_bank', at, withdrawal });
    }
  }
}
