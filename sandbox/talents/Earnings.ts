import { roundToCents } from '../../src/services/formats/money';
import { localDay } from '../core/localTime';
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
  order?: CounterOrder;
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
    this.all.push({ ...earning, id: 7_710_001 + this.all.length });
  }

  /** The newest first. */
  of = (talent: Person) =>
    this.all.filter((earning) => earning.talent === talent).toSorted((a, b) => Number(b.at) - Number(a.at));

  earn(talent: Person, order: CounterOrder): void {
    const { shop, person } = order;
    const amount = roundToCents(order.amount * (Number(shop.row.offline_profit_ratio) / 100) * SHARE);
    const description = `${person.profile.nickname?.charAt(0)}** 在${shop.row.name}消费`;
    this.add({ talent, amount, source: 'commission', description, at: order.createdAt, order, from: person });
    this.ledger.post(talent, amount, { description: '达人佣金', bizType: 'commission', order });
    this.count(talent, amount);
  }

  /** What a refunded order had brought. */
  takeBack(order: CounterOrder): void {
    const earning = this.all.find((each) => each.order === order);
    if (!earning) return;
    const { talent } = earning;
    const amount = -earning.amount;
    this.add({ ...earning, amount, description: '退款扣回', at: new Date() });
    this.ledger.post(talent, amount, {
      description: '退款回收',
      bizType: 'offline_refund_clawback_immediate',
      orderNo: order.orderNo,
    });
    this.count(talent, amount);
  }

  private count({ account }: Person, amount: number): void {
    for (const name of ['month_earning', 'total_earning'] as const)
      account[name] = roundToCents(account[name] + amount);
  }

  sumFrom = (talent: Person, from: Person, since = '') =>
    roundToCents(
      this.of(talent)
        .filter((earning) => earning.from === from && localDay(earning.at) >= since)
        .reduce((sum, { amount }) => sum + amount, 0),
    );
}
