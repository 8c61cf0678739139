/*
 * Keeps a list of what talents earned on other people's orders and passes each amount other than
 * zero on to the coupon ledger. `earn` and `takeBack` both go through `add`, so list and ledger
 * move together. Entries are never changed or removed: a refund adds a negative one, and the sums
 * are computed from the list on request.
 */
import { roundToCents, sumYuan } from '../../src/services/formats/money';
import { daysAgo, localDay } from '../core/localTime';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import type { CounterOrder } from '../payment/CounterOrders';
import { CouponLedger } from '../wallet/CouponLedger';

export interface Earning {
  id: number;
  talent: Person;
  /** Yuan, below 0 for what was taken back. */
  amount: number;
  source?: string;
  description: string;
  at: Date;
  order?: Pick<CounterOrder, 'orderNo' | 'shop'>;
  /** Of whom it came. */
  from?: Person;
}

/** Half of the points of an order. */
const SHARE = 0.5;

/** What talents earn on the people they brought. It is paid into their coupons. */
export class Earnings {
  private readonly all: Earning[] = [];

  private readonly ledger: CouponLedger;

  constructor(platform: Platform) {
    this.ledger = platform.of(CouponLedger);
  }

  add(earning: Omit<Earning, 'id'>): void {
    // The ids count up from the length of the list, which works because nothing is deleted.
    this.all.push({ ...earning, id: 7_710_001 + this.all.length });
    const { talent, amount, source, description, at, order } = earning;
    // An earning of zero stays visible in the list but makes no ledger entry.
    if (amount === 0) return;
    const movement =
      amount < 0
        ? { description: '退款回收', bizType: 'offline_refund_clawback_immediate' }
        : { description: source === 'commission' ? '达人佣金' : description, bizType: source };
    this.ledger.post(talent, amount, { ...movement, at, orderNo: order?.orderNo });
  }

  /** The newest first. */
  of = (talent: Person) =>
    this.all.filter((earning) => earning.talent === talent).toSorted((a, b) => Number(b.at) - Number(a.at));

  earn(talent: Person, order: CounterOrder): void {
    const { shop, person } = order;
    // An order of 100 yuan at a ratio of 12 gives 100 × 0.12 × 0.5 = 6 yuan.
    const amount = roundToCents(order.amount * (Number(shop.row.offline_profit_ratio) / 100) * SHARE);
    const description = `${person.profile.nickname?.charAt(0)}** 在${shop.row.name}消费`;
    this.add({ talent, amount, source: 'commission', description, at: order.createdAt, order, from: person });
  }

  /** What a refunded order had brought. */
  takeBack(order: CounterOrder): void {
    // Compares object identity, so the caller must pass the same order object as to `earn`.
    const earning = this.all.find((each) => each.order === order);
    if (!earning) return;
    // The copied id doesn't survive, as `add` assigns a new one.
    this.add({ ...earning, amount: -earning.amount, description: '退款扣回', at: new Date() });
  }

  /**
   * Days are compared as text; the empty default lies before any day, so everything counts.
   */
  sumFrom = (talent: Person, from: Person, since = '') =>
    this.sum(talent, (earning) => earning.from === from && localDay(earning.at) >= since);

  private sum = (talent: Person, counts: (earning: Earning) => boolean) =>
    sumYuan(
      this.of(talent)
        .filter(counts)
        .map(({ amount }) => amount),
    );

  figuresOf(talent: Person) {
    /** Of all days that begin so. */
    const sumOf = (days: string) => this.sum(talent, ({ at }) => localDay(at).startsWith(days));
    return {
      yesterday_earning: sumOf(localDay(daysAgo(1))),
      month_earning: sumOf(localDay(new Date()).slice(0, 7)),
      total_earning: sumOf(''),
    };
  }
}
