import { roundToCents, subtractYuan } from '../../src/services/formats/money';
import type { CounterOrder } from './CounterOrders';

/** The provider's fee for all amounts that aren't paid with coupons. */
const PROVIDER_FEE_RATE = 0.006;

/**
 * Returns the parts of a payment. The part paid with coupons goes to the shop's balance. The payment provider sends the
 * rest to the shop's bank card.
 *
 * A principal is what remains for the shop after points and fees.
 */
export function splitPayment({ amount, coupons, method, restMethod = 'alipay', shop }: CounterOrder) {
  const channel = subtractYuan(amount, coupons);
  const channelMethod = method === 'combined' ? restMethod : method;
  const shopShare = 1 - Number(shop.row.offline_profit_ratio) / 100;
  const fee = roundToCents(channel * PROVIDER_FEE_RATE);
  return {
    coupons,
    channel,
    alipay: channelMethod === 'alipay' ? channel : 0,
    wechat: channelMethod === 'wechat' ? channel : 0,
    fee,
    couponPrincipal: roundToCents(coupons * shopShare),
    channelPrincipal: subtractYuan(channel * shopShare, fee),
  };
}
