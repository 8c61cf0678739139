import { roundToCents, subtractYuan } from '../../src/services/formats/money';
import type { CounterOrder } from '../payment/CounterOrders';
import { partsOf } from '../payment/partsOf';
import type { Shop } from '../shops/shopList';
import type { Withdrawal } from './Withdrawals';

/** One movement in the purse of a shop. */
export interface ShopEntry {
  id: number;
  shop: Shop;
  /** Yuan, below 0 for what went out. */
  amount: number;
  category: 'shop' | 'withdraw' | 'service_fee' | 'dividend';
  bizType: string;
  title: string;
  at: Date;
  order?: CounterOrder;
  withdrawal?: Withdrawal;
  /** It is still being worked out, and has no amount yet. */
  isOpen?: boolean;
}

type Movement = Omit<ShopEntry, 'id' | 'shop' | 'amount'>;

const FIRST_ID = 6_208_001;

/** What shops have taken, and every movement in their purses: nothing else changes what they can withdraw. */
export class ShopLedger {
  private readonly entries: ShopEntry[] = [];
  private readonly taken: CounterOrder[] = [];
  private readonly balances = new Map<number, number>();

  post(shop: Shop, amount: number, movement: Movement): void {
    this.entries.push({ id: FIRST_ID + this.entries.length, shop, amount, ...movement });
    this.balances.set(shop.id, subtractYuan(this.balanceOf(shop), -amount));
  }

  balanceOf = (shop: Shop) => this.balances.get(shop.id) ?? 0;

  /** Coupons come into the purse. The provider pays to the settlement card, and the platform makes up for its fee. */
  take(order: CounterOrder, at: Date): void {
    this.taken.push(order);
    this.movePrincipal(order, 1, at);
  }

  giveBack = (order: CounterOrder, at: Date) => this.movePrincipal(order, -1, at);

  private movePrincipal(order: CounterOrder, direction: 1 | -1, at: Date): void {
    const { shop, person } = order;
    const { couponPrincipal, fee } = partsOf(order);
    const isIncome = direction === 1;
    if (couponPrincipal > 0)
      this.post(shop, direction * couponPrincipal, {
        category: 'shop',
        bizType: isIncome ? 'offline_coupon_principal' : 'refund',
        title: `${person.profile.nickname} ${isIncome ? '消费收款' : '退款'}`,
        at,
        order,
      });
    if (fee > 0)
      this.post(shop, direction * fee, {
        category: 'service_fee',
        bizType: 'offline_coupon_channel_fee_rebate',
        title: isIncome ? '应退手续费' : '应退手续费冲回',
        at,
        order,
      });
  }

  /** All that was paid to a shop and not given back, by the way that it came. */
  turnoverOf(shop: Shop) {
    const parts = this.taken.filter((order) => order.shop.id === shop.id && order.state === 'paid').map(partsOf);
    const total = (part: 'coupons' | 'channel') => roundToCents(parts.reduce((sum, each) => sum + each[part], 0));
    return { coupons: total('coupons'), channel: total('channel') };
  }

  /** The newest first. */
  of = (shop: Shop | undefined) =>
    this.entries
      .filter((entry) => entry.shop.id === shop?.id)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);
}
