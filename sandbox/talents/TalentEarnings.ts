import { roundToCents, sumYuan } from '../../src/services/formats/money';
import { daysAgo, formatDate } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import type { User } from '../core/users';
import type { CounterOrder } from '../payment/CounterOrders';
import { CouponLedger } from '../wallet/CouponLedger';

export interface Earning {
  id: number;
  talent: User;
  /** In yuan. Negative if a refund took the money back. */
  amount: number;
  source?: string;
  description: string;
  at: Date;
  order?: Pick<CounterOrder, 'orderNo' | 'shop'>;
  /** The invited user whose activity earned this money. */
  referredUser?: User;
}

/** The talent's share of an order's points (积分). */
const COMMISSION_SHARE = 0.5;

/** Earnings of talents (达人) from the users they invited. They are added to the coupon balance. */
export class TalentEarnings {
  private readonly all: Earning[] = [];

  private readonly ledger: CouponLedger;

  constructor(server: LocalServer) {
    this.ledger = server.getState(CouponLedger);
  }

  add(earning: Omit<Earning, 'id'>): void {
    this.all.push({ ...earning, id: 7_710_001 + this.all.length });
    const { talent, amount, source, description, at, order } = earning;
    if (amount === 0) return;
    const movement =
      amount < 0
        ? { description: '退款回收', bizType: 'offline_refund_clawback_immediate' }
        : { description: source === 'commission' ? '达人佣金' : description, bizType: source };
    this.ledger.addEntry(talent, amount, { ...movement, at, orderNo: order?.orderNo });
  }

  /** Sorted by date, newest first. */
  findByTalent = (talent: User) =>
    this.all.filter((earning) => earning.talent === talent).toSorted((a, b) => Number(b.at) - Number(a.at));

  addCommission(talent: User, order: CounterOrder): void {
    const { shop, customer } = order;
    const amount = roundToCents(order.amount * (Number(shop.row.offline_profit_ratio) / 100) * COMMISSION_SHARE);
    const description = `${customer.profile.nickname?.charAt(0)}** 在${shop.row.name}消费`;
    this.add({ talent, amount, source: 'commission', description, at: order.createdAt, order, referredUser: customer });
  }

  /** Takes back what the talent earned on a refunded order. */
  takeBackCommission(order: CounterOrder): void {
    const earning = this.all.find((each) => each.order === order);
    if (!earning) return;
    this.add({ ...earning, amount: -earning.amount, description: '退款扣回', at: new Date() });
  }

  sumFromUser = (talent: User, from: User, since = '') =>
    this.sum(talent, (earning) => earning.referredUser === from && formatDate(earning.at) >= since);

  private sum = (talent: User, counts: (earning: Earning) => boolean) =>
    sumYuan(
      this.findByTalent(talent)
        .filter(counts)
        .map(({ amount }) => amount),
    );

  getTotals(talent: User) {
    /** Returns the sum for all dates that begin with this text, such as "2026-03". */
    const sumOf = (days: string) => this.sum(talent, ({ at }) => formatDate(at).startsWith(days));
    return {
      yesterday_earning: sumOf(formatDate(daysAgo(1))),
      month_earning: sumOf(formatDate(new Date()).slice(0, 7)),
      total_earning: sumOf(''),
    };
  }
}
