import { randomUUID } from 'node:crypto';

import type { BankCard } from '../../src/api/account/bankCards';
import type { WithdrawRole } from '../../src/api/account/withdrawals';
import { minus } from '../../src/services/formats/money';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import { CouponLedger } from './CouponLedger';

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

/** Money on its way out. A consumer's comes from the coupons, that of a shop or an agent from its own purse. */
export class Withdrawals {
  /** Oldest first. */
  readonly all: Withdrawal[] = [];
  private readonly purses = new Map<string, number>();

  private readonly ledger: CouponLedger;

  constructor(platform: Platform) {
    this.ledger = platform.of(CouponLedger);
  }

  available = (person: Person, role: WithdrawRole) =>
    role === 'consumer' ? person.account.coupon_balance : (this.purses.get(purse(person, role)) ?? 0);

  /** Changes what a shop or an agent can withdraw. */
  credit(person: Person, role: 'merchant' | 'agent', amount: number): void {
    this.purses.set(purse(person, role), minus(this.available(person, role), -amount));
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

  private move({ person, role }: Withdrawal, amount: number, description: string, at: Date): void {
    if (role === 'consumer') this.ledger.post(person, amount, { description, bizType: 'withdraw', at });
    else this.credit(person, role, amount);
  }
}

const purse = ({ profile }: Person, role: WithdrawRole) => `${profile.uuid} ${role}`;
