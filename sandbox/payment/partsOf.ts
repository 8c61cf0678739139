import { roundToCents, subtractYuan } from '../../src/services/formats/money';
import type { CounterOrder } from './CounterOrders';

/** What the payment provider keeps of everything that goes through it. */
const PROVIDERS_SHARE = 0.006;

/**
 * Where the money of one payment goes: coupons into the shop's purse, the rest by way of the payment provider to its
 * settlement card. Either is a principal once the shop's points are taken off.
 */
export function partsOf({ amount, coupons, method, shop }: CounterOrder) {
  const channel = subtractYuan(amount, coupons);
  const kept = 1 - Number(shop.row.offline_profit_ratio) / 100;
  const fee = roundToCents(channel * PROVIDERS_SHARE);
  return {
    coupons,
    channel,
    alipay: method === 'alipay' ? channel : 0,
    wechat: method === 'alipay' ? 0 : channel,
    fee,
    couponPrincipal: roundToCents(coupons * kept),
    channelPrincipal: subtractYuan(channel * kept, fee),
  };
}
