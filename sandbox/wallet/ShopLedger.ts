import { roundToCents, subtractYuan } from '../../src/services/formats/money';
import type { CounterOrder } from '../payment/CounterOrders';
import { splitPayment } from '../payment/splitPayment';
import type { Shop } from '../shops/shopList';
import type { Withdrawal } from './Withdrawals';

/** One change of a shop's balance. */
export interface ShopEntry {
  id: number;
  shop: Shop;
  /** In yuan. Negative if the balance went down. */
  amount: number;
  category: 'shop' | 'withdraw' | 'service_fee' | 'dividend';
  bizType: string;
  title: string;
  at: Date;
  order?: CounterOrder;
  withdrawal?: Withdrawal;
  /** The server sends 核算中 (being calculated) instead of the amount. */
  hasNoAmountYet?: boolean;
}

type EntryDetails = Omit<ShopEntry, 'id' | 'shop' | 'amount'>;

const FIRST_ID = 6_208_001;

/** All changes of shop balances, and the payments behind them. No other code may change a balance. */
export class ShopLedger {
  private readonly entries: ShopEntry[] = [];
  private readonly orders: CounterOrder[] = [];
  private readonly balances = new Map<number, number>();

  addEntry(shop: Shop, amount: number, details: EntryDetails): void {
    this.entries.push({ id: FIRST_ID + this.entries.length, shop, amount, ...details });
    this.balances.set(shop.id, subtractYuan(this.balanceOf(shop), -amount));
  }

  balanceOf = (shop: Shop) => this.balances.get(shop.id) ?? 0;

  /**
   * Adds a payment. The part paid with coupons goes to the shop's balance. The payment provider sends the rest to the
   * shop's bank card, and the shop gets the provider's fee back.
   */
  addOrder(order: CounterOrder, at: Date): void {
    this.orders.push(order);
    this.addOrderEntries(order, 1, at);
  }

  refundOrder = (order: CounterOrder, at: Date) => this.addOrderEntries(order, -1, at);

  private addOrderEntries(order: CounterOrder, direction: 1 | -1, at: Date): void {
    const { shop, customer } = order;
    const { couponPrincipal, fee } = splitPayment(order);
    const isIncome = direction === 1;
    if (couponPrincipal > 0)
      this.addEntry(shop, direction * couponPrincipal, {
        category: 'shop',
        bizType: isIncome ? 'offline_coupon_principal' : 'refund',
        title: `${customer.profile.nickname} ${isIncome ? '消费收款' : '退款'}`,
        at,
        order,
      });
    if (fee > 0)
      this.addEntry(shop, direction * fee, {
        category: 'service_fee',
        bizType: 'offline_coupon_channel_fee_rebate',
        title: isIncome ? '应退手续费' : '应退手续费冲回',
        at,
        order,
      });
  }

  /**
   * Returns the sums of a shop's paid orders, separately for coupons and for other payments. Refunded orders don't
   * count.
   */
  getTurnover(shop: Shop) {
    const parts = this.orders.filter((order) => order.shop.id === shop.id && order.state === 'paid').map(splitPayment);
    const total = (part: 'coupons' | 'channel') => roundToCents(parts.reduce((sum, each) => sum + each[part], 0));
    return { coupons: total('coupons'), channel: total('channel') };
  }

  /** Sorted by date, newest first. */
  entriesOf = (shop: Shop | undefined) =>
    this.entries
      .filter((entry) => entry.shop.id === shop?.id)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);
}
