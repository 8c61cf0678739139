import { subtractYuan } from '../../src/services/formats/money';
import type { Person } from '../core/people';
import type { CounterOrder } from '../payment/CounterOrders';

/** One movement of somebody's coupons. */
export interface CouponEntry {
  id: number;
  person: Person;
  /** Yuan, below 0 for what went out. */
  amount: number;
  description: string;
  at: Date;
  bizType?: string;
  /** The payment that it belongs to; of other people's only the number is told. */
  order?: CounterOrder;
  orderNo?: string;
  /** What could not be taken back, and waits for the next income. */
  owed?: number;
}

/** Coupons that a refund should have taken back, by the refunded order. */
interface Debt {
  id: number;
  orderNo: string;
  owed: number;
  recovered: number;
}

type Movement = Omit<CouponEntry, 'id' | 'person' | 'amount' | 'at'> & { at?: Date };

const FIRST_ID = 90_418_001;

/** Every movement of coupons is written here, and nothing else changes a balance. */
export class CouponLedger {
  private readonly entries: CouponEntry[] = [];

  post(person: Person, amount: number, movement: Movement): CouponEntry {
    const entry = { id: FIRST_ID + this.entries.length, person, amount, at: new Date(), ...movement };
    this.entries.push(entry);
    const { account } = person;
    account.coupon_balance = subtractYuan(account.coupon_balance, -amount);
    if (amount > 0) account.returned_amount = subtractYuan(account.returned_amount ?? 0, -amount);
    return entry;
  }

  debtsOf(person: Person): Debt[] {
    const entries = this.of(person).toReversed();
    return entries
      .filter(({ owed }) => owed)
      .map(({ id, orderNo = '', owed = 0 }) => ({
        id,
        orderNo,
        owed,
        recovered: entries
          .filter((entry) => entry.orderNo === orderNo && entry.bizType === 'offline_refund_clawback_debt_offset')
          .reduce((sum, { amount }) => subtractYuan(sum, amount), 0),
      }));
  }

  /** The newest first. */
  of = (person: Person) =>
    this.entries
      .filter((entry) => entry.person === person)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);
}
