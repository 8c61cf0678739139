import { subtractYuan } from '../../src/services/formats/money';
import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import type { User } from '../core/users';
import { findCityByName } from '../location/divisions';
import { CounterOrders, type CounterOrder } from '../payment/CounterOrders';
import { getShops } from '../shops/shopList';
import { BankCards } from './BankCards';
import { CouponLedger } from './CouponLedger';
import { INSTALMENT_COUNT, payNextInstalment } from './dividends';
import { CURRENT_POOL_PERIOD } from './pools';
import { getSettlementsBefore } from './settlements';
import { Withdrawals } from './Withdrawals';

/**
 * Fields of each line: shop | yuan | part paid with coupons | payment method | age in settlements | number of payouts,
 * if not all | state.
 */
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

/** Adds bank cards, payments and withdrawals from before the server started. */
export function addDemoData(server: LocalServer): void {
  addCards(server);
  addLinsOrders(server);
  const chen = server.users.findByPhone('13800000002')!;
  server.getState(CouponLedger).addEntry(chen, 36, { description: '历史消费券结转', at: daysAgo(60) });
}

/** Adds the payments of 林晓雨 in the last months, with their dividends, and her withdrawals. */
function addLinsOrders(server: LocalServer): void {
  const { users } = server;
  const counterOrders = server.getState(CounterOrders);
  const customer = users.findByPhone('13800000001')!;
  const shops = getShops(findCityByName('贵阳')!);
  const settlements = getSettlementsBefore(new Date(), 180);

  for (const [name, amount, coupons, method, age, paid = INSTALMENT_COUNT, state] of ORDERS) {
    const ago = Number(age);
    const order = counterOrders.addPastOrder(
      {
        customer,
        shop: shops.find(({ row }) => row.name === name)!,
        amount: Number(amount),
        coupons: Number(coupons),
        method: method as CounterOrder['method'],
      },
      // The customer paid shortly before the settlement that paid the first instalment.
      new Date(Number(settlements[ago - 1]) - (23 + (ago % 60)) * 60_000),
    );
    const count = Math.min(ago, Number(paid));
    // An order that still gets dividends got one in each of the latest settlements. Other orders, such as completed
    // ones, got their dividends in the first settlements after the payment.
    const first = !state && count < INSTALMENT_COUNT ? count : ago;
    for (let period = 0; period < count; period += 1) {
      payNextInstalment(server, order, {
        at: settlements[first - 1 - period]!,
        poolPeriod: CURRENT_POOL_PERIOD - first + period,
        missingAmount: name === '老黔贵酸汤鱼馆' && period === 2 ? 0.21 : 0,
      });
    }
    order.hasExpired = state === 'expired';
    order.periodsOnRecord = ON_RECORD[name!];
    if (state === 'frozen') order.freeze = { at: settlements[ago - 6]!, reason: '异常消费' };
  }

  addClawbacks(server, customer);
  addPastWithdrawals(server, customer, LINS_WITHDRAWALS);
  // Add an opening entry that makes the balance exactly 268.50 yuan.
  server.getState(CouponLedger).addEntry(customer, subtractYuan(268.5, customer.account.coupon_balance), {
    description: '历史消费券结转',
    at: daysAgo(250),
  });
}

/** Adds rewards that the server took back, because friends of 林晓雨 returned their purchases. */
function addClawbacks(server: LocalServer, user: User): void {
  const couponLedger = server.getState(CouponLedger);
  const clawback = (kind: string, amount: number, days: number, orderNo: string, owed?: number) =>
    couponLedger.addEntry(user, amount, {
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

/**
 * `days` says how many days ago the withdrawal was, `card` is the index of the user's bank card, and `refusal` says why
 * the withdrawal was rejected.
 */
export type PastWithdrawal = [amount: number, days: number, time: string, card: number, refusal?: string];

const LINS_WITHDRAWALS: PastWithdrawal[] = [
  ...Array.from({ length: 7 }, (_, index): PastWithdrawal => [
    60 + 25 * index,
    240 - 25 * index,
    '15:20:00',
    index % 3,
  ]),
  [86.5, 34, '12:02:00', 2],
  [320, 25, '20:41:00', 0],
  [50, 14, '09:18:00', 0, '银行卡户名与实名信息不一致'],
  [1280, 9, '16:32:00', 1],
  [200, 2, '10:05:12', 0],
];

/** Adds past withdrawals. All but the newest are completed or rejected. */
export function addPastWithdrawals(server: LocalServer, user: User, earlier: PastWithdrawal[]): void {
  const withdrawals = server.getState(Withdrawals);
  const bankCards = server.getState(BankCards);
  for (const [amount, days, time, card, refusal] of earlier) {
    const at = daysAgo(days, time);
    const created = withdrawals.apply({ user, role: 'consumer', amount, card: bankCards.findByUser(user)[card]!, at });
    if (earlier.at(-1)![1] !== days) withdrawals.review(created, refusal, daysAgo(days - 1, '11:00:00'));
  }
}

function addCards(server: LocalServer): void {
  const { users } = server;
  const bankCards = server.getState(BankCards);
  const lin = users.findByPhone('13800000001')!;
  bankCards.add(lin, '农业银行', '6228490012345676021');
  bankCards.add(lin, '建设银行', '6227000023456788837');
  // For a card from long ago, the server only knows the last four digits.
  delete bankCards.add(lin, '招商银行', '6225880034567891502').cardNo;
}
