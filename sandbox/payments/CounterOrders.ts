/*
 * Keeps counter orders in memory and moves coupons between them and the consumer's balance. An
 * order is opened as pending and then either paid or closed, and neither state can be left again
 * through these methods. The functions at the end translate an order into the replies for its
 * status and the consumer's list.
 */
import type { OfflineOrder } from '../../src/api/account/offlineOrders';
import type { OfflinePayStatus } from '../../src/api/base/counterPayment';
import { minus } from '../../src/services/payment/money';
import { localTime } from '../core/localTime';
import type { Person } from '../core/people';
import type { Shop } from '../shops/shopList';

export interface CounterOrder {
  orderNo: string;
  person: Person;
  shop: Shop;
  /** Yuan, of which `coupons` come from the consumer's balance. */
  amount: number;
  coupons: number;
  method: 'coupon' | 'alipay' | 'wechat' | 'combined';
  state: 'pending' | 'paid' | 'closed';
  createdAt: Date;
}

/**
 * The caller supplies everything except what open sets itself.
 */
type Opened = Omit<CounterOrder, 'orderNo' | 'state' | 'createdAt'>;

/** Everything that was paid, or begun to be paid, at a counter. */
export class CounterOrders {
  /** Oldest first. */
  readonly all: CounterOrder[] = [];
  /**
   * Keyed by person and request, so equal request IDs of two people don't collide.
   */
  private readonly byRequest = new Map<string, CounterOrder>();

  /** The order that this very request has made before. */
  madeBy = (person: Person, requestId: string) => this.byRequest.get(`${person.profile.uuid} ${requestId}`);

  /** Sets the coupons aside. */
  open(order: Opened, requestId: string): CounterOrder {
    // Doesn't look for an earlier order or check the balance; callers do that first, with madeBy
    // for repeats.
    const createdAt = new Date();
    // The time's digits plus a running number: the third order ends in 0003.
    const orderNo = `LM${localTime(createdAt).replace(/\D/g, '')}${String(this.all.length + 1).padStart(4, '0')}`;
    const opened: CounterOrder = { ...order, orderNo, createdAt, state: 'pending' };
    order.person.account.coupon_balance = minus(order.person.account.coupon_balance, order.coupons);
    this.all.push(opened);
    this.byRequest.set(`${order.person.profile.uuid} ${requestId}`, opened);
    return opened;
  }

  numbered = (orderNo: string) => this.all.find((order) => order.orderNo === orderNo);

  pay(order: CounterOrder): void {
    if (order.state === 'pending') order.state = 'paid';
  }

  /** Gives the coupons back; what is paid stays paid. */
  close(order: CounterOrder): void {
    if (order.state !== 'pending') return;
    order.state = 'closed';
    // Subtracting a negative amount adds it: a balance of 20 and 5 in coupons give 25.
    order.person.account.coupon_balance = minus(order.person.account.coupon_balance, -order.coupons);
  }
}

const STATUS: Record<CounterOrder['state'], OfflinePayStatus> = {
  pending: { payment_status: 'pending', status: 0 },
  paid: { payment_status: 'success', status: 1 },
  closed: { payment_status: 'closed', status: 3 },
};

export const statusOf = ({ state }: CounterOrder) => STATUS[state];

/**
 * Orders have no separate ID here, so the order number fills all three fields.
 */
export const asConsumerSees = ({ orderNo, shop, amount, method, state, createdAt }: CounterOrder): OfflineOrder => ({
  id: orderNo,
  orderNumber: orderNo,
  paymentOrderNo: orderNo,
  shopName: shop.row.name,
  shopAddress: shop.detail.store_address,
  cityName: shop.city.name,
  regionName: shop.area.name,
  paymentMethod: method,
  amount,
  profitRatio: Number(shop.row.offline_profit_ratio),
  dividendPaidPeriods: 0,
  isRefunded: false,
  status: { pending: 'pending', paid: 'finished', closed: 'closed' }[state],
  createdAt: localTime(createdAt),
});
