import { subtractYuan } from '../../src/services/formats/money';
import type { User } from '../core/users';
import type { CounterOrder } from '../payment/CounterOrders';

/** One change of a user's coupon balance (消费券). */
export interface CouponEntry {
  id: number;
  user: User;
  /** In yuan. Negative if the balance went down. */
  amount: number;
  description: string;
  at: Date;
  bizType?: string;
  /** The payment that caused this change. For payments of other users, only `orderNo` is set. */
  order?: CounterOrder;
  orderNo?: string;
  /** Coupons that a refund should have taken back, but couldn't. Later income pays them off. */
  owed?: number;
}

/** Coupons that a refund should have taken back, but couldn't. */
interface Debt {
  id: number;
  at: Date;
  orderNo: string;
  owed: number;
  recovered: number;
}

type EntryDetails = Omit<CouponEntry, 'id' | 'user' | 'amount' | 'at'> & { at?: Date };

const FIRST_ID = 90_418_001;
/** Coupons from cancelled payments, refunds and rejected withdrawals were the user's own, so they don't count as new. */
const RETURN_TYPES = ['offline_pay_return', 'withdraw'];
const DEBT_OFFSET = 'offline_refund_clawback_debt_offset';

/** All changes of coupon balances. No other code may change a balance. */
export class CouponLedger {
  private readonly entries: CouponEntry[] = [];

  addEntry(user: User, amount: number, details: EntryDetails): CouponEntry {
    const entry = { id: FIRST_ID + this.entries.length, user, amount, at: new Date(), ...details };
    this.entries.push(entry);
    const { account } = user;
    account.coupon_balance = subtractYuan(account.coupon_balance, -amount);
    if (amount > 0 && !RETURN_TYPES.includes(details.bizType ?? '')) {
      account.returned_amount = subtractYuan(account.returned_amount ?? 0, -amount);
      this.payDebts(entry);
    }
    return entry;
  }

  /** Uses new coupons to pay off the user's debts, oldest first. */
  private payDebts({ user, amount, at }: CouponEntry): void {
    let left = amount;
    for (const debt of this.getDebts(user)) {
      const payment = Math.min(left, subtractYuan(debt.owed, debt.recovered));
      // Demo data also adds coupons from before the debt.
      if (payment <= 0 || at < debt.at) continue;
      left = subtractYuan(left, payment);
      this.addEntry(user, -payment, { description: '退款回收', bizType: DEBT_OFFSET, at, orderNo: debt.orderNo });
    }
  }

  getDebts(user: User): Debt[] {
    const entries = this.entriesOf(user).toReversed();
    return entries
      .filter(({ owed }) => owed)
      .map(({ id, at, orderNo = '', owed = 0 }) => ({
        id,
        at,
        orderNo,
        owed,
        recovered: entries
          .filter((entry) => entry.orderNo === orderNo && entry.bizType === DEBT_OFFSET)
          .reduce((sum, { amount }) => subtractYuan(sum, amount), 0),
      }));
  }

  /** Sorted by date, newest first. */
  entriesOf = (user: User) =>
    this.entries
      .filter((entry) => entry.user === user)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);
}
