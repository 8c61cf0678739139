import { minus } from '../../src/services/payment/money';
import type { Platform } from '../core/Platform';
import type { CounterOrder } from '../payments/CounterOrders';
import { cityNamed } from '../places/divisions';
import { shopsOf } from '../shops/shopList';
import { payInstalment, PERIODS } from './dividends';
import { settlementsBefore } from './settlements';

/** The number of the settlement that the pools come to next. */
export const POOL_PERIOD = 223;

/** shop | yuan, of which coupons | method | how many settlements ago | how many of them paid, if not all | state */
const ORDERS = `
木棉花民宿|224.28|0|wechat|178|0|expired
铁人健身俱乐部|120.00|0|alipay|170|0|expired
剪刀手发型工作室|98.00|0|wechat|164|0|expired
肠旺面老字号|22.00|22.00|coupon|151
云栖影城|79.80|0|alipay|140
阿婆家常菜|126.00|0|wechat|126
鲜果时间|45.60|0|wechat|117
一盏茶饮|36.00|16.00|combined|103
麦香村烘焙|58.00|0|alipay|90
夜市王烧烤|433.02|0|wechat|82
山城记忆老火锅|268.00|0|wechat|74
青云路丝娃娃|67.30|0|wechat|66|30
丝语造型|88.00|0|wechat|61|28
花间堂推拿|288.00|0|wechat|52|6
铁人健身俱乐部|2916.00|0|alipay|44|4
老黔贵酸汤鱼馆|238.00|0|wechat|37
花溪牛肉粉（云栖店）|36.00|0|wechat|15|5|frozen
慢时光咖啡|86.00|36.00|combined|12
`
  .trim()
  .split('\n')
  .map((line) => line.split('|'));

/** What 林晓雨 has paid in the last months, and what has come back of it. */
export function addDemonstrationOrders({ people, counterOrders, couponLedger }: Platform): void {
  const person = people.withPhone('13800000001')!;
  const balance = person.account.coupon_balance;
  const shops = shopsOf(cityNamed('贵阳')!);
  const settlements = settlementsBefore(new Date(), 180);
  person.account.coupon_balance = 0;

  for (const [name, amount, coupons, method, age, paid = PERIODS, state] of ORDERS) {
    const ago = Number(age);
    const order = counterOrders.recall(
      {
        person,
        shop: shops.find(({ row }) => row.name === name)!,
        amount: Number(amount),
        coupons: Number(coupons),
        method: method as CounterOrder['method'],
      },
      // In the morning or the afternoon before the settlement that paid first.
      new Date(Number(settlements[ago - 1]) - (23 + (ago % 60)) * 60_000),
    );
    for (let period = 0; period < Math.min(ago, Number(paid)); period += 1) {
      payInstalment(couponLedger, order, {
        at: settlements[ago - 1 - period]!,
        poolPeriod: POOL_PERIOD - ago + period,
        short: name === '老黔贵酸汤鱼馆' && period === 2 ? 0.21 : 0,
      });
    }
    order.hasExpired = state === 'expired';
    if (state === 'frozen') order.frozen = { at: settlements[ago - 6]!, reason: '异常消费' };
  }

  couponLedger.post(person, minus(balance, person.account.coupon_balance), {
    description: '历史消费券结转',
    at: settlements.at(-1),
  });
}
