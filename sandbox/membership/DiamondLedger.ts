import type { MemberOrder } from '../../src/api/account/membership';
import type { User } from '../core/users';

/** One change of a user's diamond balance. */
export interface DiamondEntry {
  id: number;
  user: User;
  /** Negative if the user spent diamonds. */
  amount: number;
  title: string;
  at: Date;
  balance: number;
}

export interface DiamondExchange {
  user: User;
  at: Date;
  order: MemberOrder;
}

/** All changes of diamond balances, and everything that users got for diamonds. */
export class DiamondLedger {
  private readonly entries: DiamondEntry[] = [];
  /** Sorted by date, oldest first. */
  readonly exchanges: DiamondExchange[] = [];

  addEntry(user: User, amount: number, title: string, at = new Date()): void {
    user.account.diamond_balance += amount;
    const balance = user.account.diamond_balance;
    this.entries.push({ id: 410_001 + this.entries.length, user, amount, title, at, balance });
  }

  /** Sorted by date, newest first. */
  entriesOf = (user: User) =>
    this.entries
      .filter((entry) => entry.user === user)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);

  /** Sorted by date, newest first. */
  exchangesOf = (user: User) => this.exchanges.filter((each) => each.user === user).toReversed();
}
