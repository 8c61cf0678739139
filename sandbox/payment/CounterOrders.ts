import type { OfflineOrder } from '../../src/api/account/offlineOrders';
import type { OfflinePayStatus } from '../../src/api/base/counterPayment';
import { subtractYuan } from '../../src/services/formats/money';
import { AgentLedger } from '../agent/AgentLedger';
import type { Habits } from '../core/habits';
import { localTime } from '../core/localTime';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import { ShopChanges } from '../shop/ShopChanges';
import type { Shop } from '../shops/shopList';
import { CouponLedger } from '../wallet/CouponLedger';
import type { Payout } from '../wallet/dividends';
import { ShopLedger } from '../wallet/ShopLedger';

export interface CounterOrder {
  id: number;
  orderNo: string;
  person: Person;
  /** As it stood at the payment. */
  shop: Shop;
  /** Yuan, of which `coupons` come from the consumer's balance. */
  amount: number;
  coupons: number;
  method: 'coupon' | 'alipay' | 'wechat' | 'combined';
  state: 'pending' | 'paid' | 'closed' | 'refunded';
  createdAt: Date;
  /** What has come back of it so far. */
  payouts: Payout[];
  /** Why nothing more comes back for now. */
  frozen?: { at: Date; reason: string };
  hasExpired?: boolean;
  /** Of old orders not every instalment is on record. */
  periodsOnRecord?: number;
}

type Opened = Pick<CounterOrder, 'person' | 'shop' | 'amount' | 'coupons' | 'method'>;

const FIRST_ID = 70_031_000;
const HALF_AN_HOUR = 1_800_000;

/** Everything that was paid, or begun to be paid, at a counter. */
export class CounterOrders {
  /** Those made since the platform started, oldest first. */
  readonly all: CounterOrder[] = [];
  /** From before that, oldest first. */
  readonly earlier: CounterOrder[] = [];
  private readonly byRequest = new Map<string, CounterOrder>();
  private readonly paidListeners: ((order: CounterOrder) => void)[] = [];
  private readonly refundListeners: ((order: CounterOrder) => void)[] = [];

  private readonly changes: ShopChanges;
  private readonly ledger: CouponLedger;
  private readonly shopLedger: ShopLedger;
  private readonly agentLedger: AgentLedger;

  constructor(platform: Platform) {
    this.changes = platform.of(ShopChanges);
    this.ledger = platform.of(CouponLedger);
    this.shopLedger = platform.of(ShopLedger);
    this.agentLedger = platform.of(AgentLedger);
  }

  /** The newest first. */
  known = () =>
    [...this.earlier, ...this.all].toSorted((a, b) => Number(b.createdAt) - Number(a.createdAt) || b.id - a.id);

  /** The order that this very request has made before. */
  madeBy = (person: Person, requestId: string) => this.byRequest.get(`${person.profile.uuid} ${requestId}`);

  /** Sets the coupons aside. */
  open(order: Opened, requestId: string): CounterOrder {
    const opened = this.make(order, new Date());
    this.all.push(opened);
    this.byRequest.set(`${order.person.profile.uuid} ${requestId}`, opened);
    return opened;
  }

  /** An order from before the platform started; most were paid. */
  recall(order: Opened, createdAt: Date, state: CounterOrder['state'] = 'paid'): CounterOrder {
    const recalled = this.make(order, createdAt);
    this.earlier.push(recalled);
    if (state === 'closed') this.close(recalled);
    else if (state !== 'pending') this.pay(recalled, createdAt);
    if (state === 'refunded') this.refund(recalled, new Date(Number(createdAt) + HALF_AN_HOUR));
    return recalled;
  }

  numbered = (orderNo: string) => this.known().find((order) => order.orderNo === orderNo);

  withId = (id: unknown) => this.known().find((order) => String(order.id) === String(id));

  pay(order: CounterOrder, at = new Date()): void {
    if (order.state !== 'pending') return;
    order.state = 'paid';
    this.countConsumed(order, order.amount);
    this.shopLedger.take(order, at);
    this.agentLedger.take(order, at);
    for (const listener of this.paidListeners) listener(order);
  }

  /** For whoever has to know of each payment. */
  onPaid(listener: (order: CounterOrder) => void): void {
    this.paidListeners.push(listener);
  }

  /** For whoever has to know of each refund. */
  onRefunded(listener: (order: CounterOrder) => void): void {
    this.refundListeners.push(listener);
  }

  /** Gives the coupons back; what is paid stays paid. */
  close(order: CounterOrder): void {
    if (order.state !== 'pending') return;
    order.state = 'closed';
    this.returnCoupons(order, '付款已取消，消费券退回');
  }

  /** Nothing more comes back of the order; what came stays. */
  refund(order: CounterOrder, at = new Date()): void {
    if (order.state !== 'paid') return;
    order.state = 'refunded';
    this.countConsumed(order, -order.amount);
    this.returnCoupons(order, '退款，消费券退回', at);
    this.shopLedger.giveBack(order, at);
    this.agentLedger.giveBack(order, at);
    for (const listener of this.refundListeners) listener(order);
  }

  private countConsumed({ person: { account } }: CounterOrder, amount: number): void {
    account.consumed_amount = subtractYuan(account.consumed_amount ?? 0, -amount);
  }

  private make(order: Opened, createdAt: Date): CounterOrder {
    const count = this.earlier.length + this.all.length + 1;
    const made: CounterOrder = {
      ...order,
      shop: this.changes.present(order.shop),
      id: FIRST_ID + count,
      orderNo: `LM${localTime(createdAt).replace(/\D/g, '')}${String(count).padStart(4, '0')}`,
      createdAt,
      state: 'pending',
      payouts: [],
    };
    if (order.coupons > 0)
      this.ledger.post(order.person, -order.coupons, {
        description: '消费券付款',
        bizType: 'offline_pay',
        at: createdAt,
        order: made,
      });
    return made;
  }

  private returnCoupons(order: CounterOrder, description: string, at = new Date()): void {
    if (order.coupons > 0)
      this.ledger.post(order.person, order.coupons, { description, bizType: 'offline_pay_return', at, order });
  }
}

const STATUS: Record<CounterOrder['state'], OfflinePayStatus> = {
  pending: { payment_status: 'pending', status: 0 },
  paid: { payment_status: 'success', status: 1 },
  closed: { payment_status: 'closed', status: 3 },
  refunded: { payment_status: 'refunded', status: 2 },
};

export const statusOf = ({ state }: CounterOrder) => STATUS[state];

/** The payment provider's number for it. */
export const paymentNoOf = ({ orderNo, id }: CounterOrder) => orderNo.replace(/^LM/, '').slice(0, 14) + id;

const PAID: Record<Habits['paidOrders'], string[]> = {
  finished: ['finished'],
  'under way': ['toShip', 'toReceive', 'toRate'],
};

/** The list has no word for a closed order: only its status tells. */
function wordFor({ state, id }: CounterOrder, { paidOrders }: Habits): string {
  const words = { pending: ['pending'], closed: ['pending'], refunded: ['afterSale'], paid: PAID[paidOrders] }[state];
  return words[id % words.length]!;
}

export const asConsumerSees = (order: CounterOrder, habits: Habits): OfflineOrder => ({
  id: String(order.id),
  orderNumber: order.orderNo,
  paymentOrderNo: paymentNoOf(order),
  shopName: order.shop.row.name,
  shopAddress: order.shop.row.address,
  cityName: order.shop.city.name,
  regionName: order.shop.area.name,
  paymentMethod: order.method,
  amount: order.amount,
  profitRatio: Number(order.shop.row.offline_profit_ratio),
  dividendPaidPeriods: order.payouts.length,
  isRefunded: order.state === 'refunded',
  status: wordFor(order, habits),
  createdAt: localTime(order.createdAt),
});
