import type { MemberOrder } from '../../src/api/account/membership';
import type { Person } from '../core/people';

/** One movement of somebody's diamonds. */
export interface DiamondEntry {
  id: number;
  person: Person;
  /** Below 0 for a spending. */
  amount: number;
  title: string;
  at: Date;
  balance: number;
}

export interface Exchange {
  person: Person;
  at: Date;
  order: MemberOrder;
}

/** The diamonds of all members: every movement is written here. */
export class Diamonds {
  private readonly entries: DiamondEntry[] = [];
  /** Oldest first. */
  readonly exchanges: Exchange[] = [];

  post(person: Person, amount: number, title: string, at = new Date()): void {
    person.account.diamond_balance += amount;
    const balance = person.account.diamond_balance;
    this.entries.push({ id: 410_001 + this.entries.length, person, amount, title, at, balance });
  }

  /** The newest first. */
  of = (person: Person) =>
    this.entries
      .filter((entry) => entry.person === person)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);

  /** The newest first. */
  exchangesOf = (person: Person) => this.exchanges.filter((each) => each.person === person).toReversed();
}
