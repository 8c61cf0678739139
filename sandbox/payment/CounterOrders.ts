import type { OfflineOrder } from '../../src/api/account/offlineOrders';
import type { OfflinePayStatus } from '../../src/api/base/counterPayment';
import { subtractYuan } from '../../src/services/formats/money';
import { AgentLedger } from '../agent/AgentLedger';
import { formatDateTime } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import type { ServerBehaviour } from '../core/serverBehaviour';
import type { User } from '../core/users';
import { ShopChangeRequests } from '../shop/ShopChangeRequests';
import type { Shop } from '../shops/shopList';
import { CouponLedger } from '../wallet/CouponLedger';
import type { Payout } from '../wallet/dividends';
import { ShopLedger } from '../wallet/ShopLedger';

export interface CounterOrder {
  id: number;
  orderNo: string;
  customer: User;
  /** The shop as it was at the time of the payment, for example with its old name. */
  shop: Shop;
  /** In yuan. `coupons` is the part paid from the customer's coupon balance (消费券). */
  amount: number;
  coupons: number;
  method: 'coupon' | 'alipay' | 'wechat' | 'combined';
  /** Only for the method "combined": how the customer paid the part without coupons. Defaults to Alipay. */
  restMethod?: 'alipay' | 'wechat';
  state: 'pending' | 'paid' | 'closed' | 'refunded';
  createdAt: Date;
  /** Dividends (分红) that were paid so far. */
  payouts: Payout[];
  /** Set while the dividends of the order are suspended, for example because of a suspicious payment (异常消费). */
  freeze?: { at: Date; reason: string };
  hasExpired?: boolean;
  /** Only set for old orders: how many instalments are on record. Details of later ones are missing. */
  periodsOnRecord?: number;
}

type OrderFields = Pick<CounterOrder, 'customer' | 'shop' | 'amount' | 'coupons' | 'method' | 'restMethod'>;

const FIRST_ID = 70_031_000;
const HALF_AN_HOUR_MS = 1_800_000;

/** All payments at shop counters, including unpaid and cancelled ones. */
export class CounterOrders {
  /** Orders since the server started, oldest first. */
  readonly newOrders: CounterOrder[] = [];
  /** Demo orders from before the server started, in no particular order. */
  readonly pastOrders: CounterOrder[] = [];
  private readonly byRequest = new Map<string, CounterOrder>();
  private readonly paidListeners: ((order: CounterOrder) => void)[] = [];
  private readonly refundListeners: ((order: CounterOrder) => void)[] = [];

  private readonly changeRequests: ShopChangeRequests;
  private readonly ledger: CouponLedger;
  private readonly shopLedger: ShopLedger;
  private readonly agentLedger: AgentLedger;

  constructor(server: LocalServer) {
    this.changeRequests = server.getState(ShopChangeRequests);
    this.ledger = server.getState(CouponLedger);
    this.shopLedger = server.getState(ShopLedger);
    this.agentLedger = server.getState(AgentLedger);
  }

  /** Sorted by date, newest first. */
  listAll = () =>
    [...this.pastOrders, ...this.newOrders].toSorted(
      (a, b) => Number(b.createdAt) - Number(a.createdAt) || b.id - a.id,
    );

  /** Returns the order that this request has already created, so that a repeated request doesn't create another one. */
  findByRequestId = (user: User, requestId: string) => this.byRequest.get(`${user.profile.uuid} ${requestId}`);

  /** Creates an unpaid order, and takes its coupons from the customer's balance. */
  create(order: OrderFields, requestId: string): CounterOrder {
    const newOrder = this.createOrder(order, new Date());
    this.newOrders.push(newOrder);
    this.byRequest.set(`${order.customer.profile.uuid} ${requestId}`, newOrder);
    return newOrder;
  }

  /** Adds an order from before the server started. By default, it is paid. */
  addPastOrder(order: OrderFields, createdAt: Date, state: CounterOrder['state'] = 'paid'): CounterOrder {
    const pastOrder = this.createOrder(order, createdAt);
    this.pastOrders.push(pastOrder);
    if (state === 'closed') this.close(pastOrder);
    else if (state !== 'pending') this.pay(pastOrder, createdAt);
    if (state === 'refunded') this.refund(pastOrder, new Date(Number(createdAt) + HALF_AN_HOUR_MS));
    return pastOrder;
  }

  findByOrderNo = (orderNo: string) => this.listAll().find((order) => order.orderNo === orderNo);

  findById = (id: unknown) => this.listAll().find((order) => String(order.id) === String(id));

  pay(order: CounterOrder, at = new Date()): void {
    if (order.state !== 'pending') return;
    order.state = 'paid';
    this.addToConsumedAmount(order, order.amount);
    this.shopLedger.addOrder(order, at);
    this.agentLedger.addCommission(order, at);
    for (const listener of this.paidListeners) listener(order);
  }

  onPaid(listener: (order: CounterOrder) => void): void {
    this.paidListeners.push(listener);
  }

  onRefunded(listener: (order: CounterOrder) => void): void {
    this.refundListeners.push(listener);
  }

  /** Cancels an unpaid order and returns its coupons. Paid orders stay as they are. */
  close(order: CounterOrder): void {
    if (order.state !== 'pending') return;
    order.state = 'closed';
    this.returnCoupons(order, '付款已取消，消费券退回');
  }

  /** Refunds a paid order. The customer keeps the dividends so far, but gets no more. */
  refund(order: CounterOrder, at = new Date()): void {
    if (order.state !== 'paid') return;
    order.state = 'refunded';
    this.addToConsumedAmount(order, -order.amount);
    this.returnCoupons(order, '退款，消费券退回', at);
    this.shopLedger.refundOrder(order, at);
    this.agentLedger.takeBackCommission(order, at);
    for (const listener of this.refundListeners) listener(order);
  }

  private addToConsumedAmount({ customer: { account } }: CounterOrder, amount: number): void {
    account.consumed_amount = subtractYuan(account.consumed_amount ?? 0, -amount);
  }

  private createOrder(order: OrderFields, createdAt: Date): CounterOrder {
    const count = this.pastOrders.length + this.newOrders.length + 1;
    const newOrder: CounterOrder = {
      ...order,
      shop: this.changeRequests.withApprovedChanges(order.shop),
      id: FIRST_ID + count,
      orderNo: `LM${formatDateTime(createdAt).replace(/\D/g, '')}${String(count).padStart(4, '0')}`,
      createdAt,
      state: 'pending',
      payouts: [],
    };
    if (order.coupons > 0)
      this.ledger.addEntry(order.customer, -order.coupons, {
        description: '消费券付款',
        bizType: 'offline_pay',
        at: createdAt,
        order: newOrder,
      });
    return newOrder;
  }

  private returnCoupons(order: CounterOrder, description: string, at = new Date()): void {
    if (order.coupons > 0)
      this.ledger.addEntry(order.customer, order.coupons, { description, bizType: 'offline_pay_return', at, order });
  }
}

const STATUS: Record<CounterOrder['state'], OfflinePayStatus> = {
  pending: { payment_status: 'pending', status: 0 },
  paid: { payment_status: 'success', status: 1 },
  closed: { payment_status: 'closed', status: 3 },
  refunded: { payment_status: 'refunded', status: 2 },
};

export const getPayStatusFields = ({ state }: CounterOrder) => STATUS[state];

/** Returns the order's number at the payment provider. */
export const getPaymentNo = ({ orderNo, id }: CounterOrder) => orderNo.replace(/^LM/, '').slice(0, 14) + id;

const PAID_ORDER_STATUSES: Record<ServerBehaviour['paidOrderStatus'], string[]> = {
  finished: ['finished'],
  'under way': ['toShip', 'toReceive', 'toRate'],
};

function findOrderListStatus(
  { state, id }: CounterOrder,
  { paidOrderStatus, cancelledOrderStatus }: ServerBehaviour,
): string {
  const statuses = {
    pending: ['pending'],
    closed: [cancelledOrderStatus],
    refunded: ['afterSale'],
    paid: PAID_ORDER_STATUSES[paidOrderStatus],
  }[state];
  return statuses[id % statuses.length]!;
}

const shopNameInOrderList = ({ row, area }: Shop, { shopNamesInOrderList }: ServerBehaviour): string =>
  shopNamesInOrderList === 'with the branch' ? `${row.name}（${area.name.replace(/[区县市]$/, '')}店）` : row.name;

export const toConsumerOrder = (order: CounterOrder, behaviour: ServerBehaviour): OfflineOrder => ({
  id: String(order.id),
  orderNumber: order.orderNo,
  paymentOrderNo: getPaymentNo(order),
  shopName: shopNameInOrderList(order.shop, behaviour),
  shopAddress: order.shop.row.address,
  cityName: order.shop.city.name,
  regionName: order.shop.area.name,
  paymentMethod: order.method,
  amount: order.amount,
  profitRatio: Number(order.shop.row.offline_profit_ratio),
  dividendPaidPeriods: order.payouts.length,
  isRefunded: order.state === 'refunded',
  status: findOrderListStatus(order, behaviour),
  createdAt: formatDateTime(order.createdAt),
});
