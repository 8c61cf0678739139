import { subtractYuan } from '../../src/services/formats/money';
import { daysAgo } from '../core/localTime';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import { cityNamed } from '../location/divisions';
import { CounterOrders, type CounterOrder } from '../payment/CounterOrders';
import { shopsOf } from '../shops/shopList';
import { BankCards } from './BankCards';
import { CouponLedger } from './CouponLedger';
import { payInstalment, PERIODS } from './dividends';
import { POOL_PERIOD } from './pools';
import { settlementsBefore } from './settlements';
import { Withdrawals } from './Withdrawals';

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
铁人健身俱乐部|916.00|0|alipay|44|4
老黔贵酸汤鱼馆|238.00|0|wechat|37
花溪牛肉粉（云栖店）|36.00|0|wechat|15|5|frozen
慢时光咖啡|86.00|36.00|combined|12
`
  .trim()
  .split('\n')
  .map((line) => line.split('|'));

const ON_RECORD: Record<string, number> = { 肠旺面老字号: 20, 木棉花民宿: 0 };

/** Money that moved before the platform started. */
export function demonstration(platform: Platform): void {
  addCards(platform);
  addLinsOrders(platform);
  const chen = platform.people.withPhone('13800000002')!;
  platform.of(CouponLedger).post(chen, 36, { description: '历史消费券结转', at: daysAgo(60) });
}

/** What 林晓雨 has paid in the last months, and what has come back of it. */
function addLinsOrders(platform: Platform): void {
  const { people } = platform;
  const counterOrders = platform.of(CounterOrders);
  const person = people.withPhone('13800000001')!;
  const shops = shopsOf(cityNamed('贵阳')!);
  const settlements = settlementsBefore(new Date(), 180);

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
    const count = Math.min(ago, Number(paid));
    // One that is paid out now has been so since its turn came: the next settlement pays what the last one did.
    const first = !state && count < PERIODS ? count : ago;
    for (let period = 0; period < count; period += 1) {
      payInstalment(platform, order, {
        at: settlements[first - 1 - period]!,
        poolPeriod: POOL_PERIOD - first + period,
        short: name === '老黔贵酸汤鱼馆' && period === 2 ? 0.21 : 0,
      });
    }
    order.hasExpired = state === 'expired';
    order.periodsOnRecord = ON_RECORD[name!];
    if (state === 'frozen') order.frozen = { at: settlements[ago - 6]!, reason: '异常消费' };
  }

  addClawbacks(platform, person);
  addWithdrawals(platform, person, LINS_WITHDRAWALS);
  // What she had before makes up for the rest.
  platform.of(CouponLedger).post(person, subtractYuan(268.5, person.account.coupon_balance), {
    description: '历史消费券结转',
    at: daysAgo(250),
  });
}

/** Friends of hers returned what they had bought, and with it went her reward. */
function addClawbacks(platform: Platform, person: Person): void {
  const couponLedger = platform.of(CouponLedger);
  const clawback = (kind: string, amount: number, days: number, orderNo: string, owed?: number) =>
    couponLedger.post(person, amount, {
      bizType: `offline_refund_clawback_${kind}`,
      description: '退款回收',
      at: daysAgo(days, '21:47:02'),
      orderNo,
      owed,
    });
  clawback('immediate', -2.4, 48, 'LM20261103114208');
  clawback('debt_created', 0, 31, 'LM20261119201533', 8.4);
  clawback('debt_offset', -8.4, 30, 'LM20261119201533');
  clawback('debt_created', 0, 4, 'LM20261220214702', 7.2);
  clawback('debt_offset', -3.6, 3, 'LM20261220214702');
}

/** Yuan, how many days ago and when, to which of their cards, and why it was refused. */
export type Earlier = [amount: number, days: number, time: string, card: number, refusal?: string];

const LINS_WITHDRAWALS: Earlier[] = [
  ...Array.from({ length: 7 }, (_, index): Earlier => [60 + 25 * index, 240 - 25 * index, '15:20:00', index % 3]),
  [86.5, 34, '12:02:00', 2],
  [320, 25, '20:41:00', 0],
  [50, 14, '09:18:00', 0, '银行卡户名与实名信息不一致'],
  [1280, 9, '16:32:00', 1],
  [200, 2, '10:05:12', 0],
];

/** The newest still waits. */
export function addWithdrawals(platform: Platform, person: Person, earlier: Earlier[]): void {
  const withdrawals = platform.of(Withdrawals);
  const bankCards = platform.of(BankCards);
  for (const [amount, days, time, card, refusal] of earlier) {
    const at = daysAgo(days, time);
    const made = withdrawals.apply({ person, role: 'consumer', amount, card: bankCards.of(person)[card]!, at });
    if (earlier.at(-1)![1] !== days) withdrawals.settle(made, refusal, daysAgo(days - 1, '11:00:00'));
  }
}

function addCards(platform: Platform): void {
  const { people } = platform;
  const bankCards = platform.of(BankCards);
  const lin = people.withPhone('13800000001')!;
  bankCards.add(lin, '农业银行', '6228490012345676021');
  bankCards.add(lin, '建设银行', '6227000023456788837');
  // One that was bound long ago, of which only the end is kept.
  delete bankCards.add(lin, '招商银行', '6225880034567891502').cardNo;
}
