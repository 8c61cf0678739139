/*
 * Fills the server with a month of business for one demo restaurant. It adds the regular guests
 * first, then 28 days of counter payments by them, and then a few orders in other states.
 * Dividends, freezes and withdrawals come last, because they read back or build on what was added
 * before.
 */
import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { seededRandom } from '../core/seededRandom';
import { CounterOrders, type CounterOrder } from '../payment/CounterOrders';
import { portraitUrl } from '../pictures/urls';
import { findShopByOwner, type Shop } from '../shops/shopList';
import { ShopWithdrawAccounts } from '../wallet/BankCards';
import { CouponLedger } from '../wallet/CouponLedger';
import { INSTALMENT_COUNT, payNextInstalment } from '../wallet/dividends';
import { CURRENT_POOL_PERIOD } from '../wallet/pools';
import { getSettlementsBefore } from '../wallet/settlements';
import { ShopLedger } from '../wallet/ShopLedger';
import { Withdrawals } from '../wallet/Withdrawals';

/**
 * The position of a name matters: it becomes the last digit of the phone number, sets the date of
 * joining and decides about the recommender. Ten names keep that digit single.
 */
const REGULARS = ['小杨', '吴姐', '阿凯', '田田', '老韩', '周末食客', '罗罗', '木子', '花溪阿婆', '阿彬'];

/** Number of guests and their total in yuan: today, yesterday, and each day before. */
const GUESTS_PER_DAY: [guests: number, yuan: number][] = [
  [63, 4286.5],
  [51, 3429.2],
  ...Array.from({ length: 26 }, (_, day): [number, number] => [4 + (day % 4), 320 + 24 * (day % 7)]),
];

/** Guests take turns with these payment methods. `COUPON_SHARES` says how much of the amount is paid with coupons. */
const PAYMENT_METHODS = ['wechat', 'alipay', 'coupon', 'wechat', 'alipay', 'combined', 'wechat'] as const;
const COUPON_SHARES = { wechat: 0, alipay: 0, coupon: 1, combined: 1 / 3 };

/** Adds payments, dividends and withdrawals for the restaurant of the demo merchant 陈建国. */
export function addDemoData(server: LocalServer): void {
  const { users } = server;
  const counterOrders = server.getState(CounterOrders);
  const couponLedger = server.getState(CouponLedger);
  const shop = findShopByOwner('person-chen')!;
  const guests = REGULARS.map((nickname, index) => {
    const guest = users.add({
      profile: { phone: `1360851000${index}`, nickname, avatar: portraitUrl(nickname) },
      recommenderId: index < 5 ? 'person-azhe' : undefined,
      joinedAt: daysAgo(60 + 9 * index),
    });
    // Dated after the last guest joined (60 days ago) and before the oldest payment (27 days ago),
    // so the coupons are there before any meal is paid with them.
    couponLedger.addEntry(guest, 600, { description: '历史消费券结转', at: daysAgo(50) });
    return guest;
  });

  // The index in the list is the number of days ago. Reversed, the loop starts 27 days ago, with 5
  // guests and 416 yuan, and ends today.
  for (const [days, [count, yuan]] of [...GUESTS_PER_DAY.entries()].toReversed()) {
    // Today's payments must lie between midnight and now, even if the server starts just after midnight.
    const opened = Number(daysAgo(days, '00:00:00'));
    // Today ends one minute ago. At 00:00:20 that would be yesterday, so `opened` wins and the
    // span shrinks to midnight itself.
    const closed = days === 0 ? Math.max(opened, Date.now() - 60_000) : Number(daysAgo(days, '21:30:00'));
    // Payments start at 10:30, or an hour before the end if that is earlier, but not before
    // midnight. At 08:00 today the end is 07:59, so they start at 06:59.
    const first = Math.max(opened, Math.min(closed - 3_600_000, Number(daysAgo(days, '10:30:00'))));
    // Counts in whole cents, so that taking away one payment after another leaves no rounding
    // errors.
    let left = Math.round(yuan * 100);
    for (let index = 0; index < count; index += 1) {
      const isLast = index === count - 1;
      const fair = left / (count - index);
      // Varies an even share of what is left, rounded to 10 cents. The first of 63 guests has a
      // share of 6803.97 cents; a random number of 0.5 gives 6800. The last guest pays the rest,
      // so the day's total is exact.
      const cents = isLast ? left : Math.round((fair * (0.6 + 0.8 * seededRandom('guest', days, index))) / 10) * 10;
      left -= cents;
      const method = PAYMENT_METHODS[index % PAYMENT_METHODS.length]!;
      // Steps of 3 through ten guests bring ten different guests in ten successive payments.
      // Adding 0.5 puts each payment in the middle of its slice of the day: 4 payments from 10:30
      // to 21:30 begin at 11:52:30.
      counterOrders.addPastOrder(
        {
          customer: guests[(days + 3 * index) % guests.length]!,
          shop,
          amount: cents / 100,
          coupons: Math.round(cents * COUPON_SHARES[method]) / 100,
          method,
        },
        new Date(first + ((closed - first) * (index + 0.5)) / count),
      );
    }
  }

  // State, payment method, days ago, and yuan. The number of days also picks the guest.
  const others = [
    ['refunded', 'combined', 5, 96],
    ['refunded', 'wechat', 3, 268],
    ['closed', 'alipay', 2, 128.5],
    ['pending', 'wechat', 0, 45],
  ] as const;
  for (const [state, method, days, amount] of others) {
    const coupons = amount * COUPON_SHARES[method];
    // The unpaid order is created now, because an older one would have been closed.
    const at = days === 0 ? new Date() : daysAgo(days, '19:20:00');
    counterOrders.addPastOrder({ customer: guests[days]!, shop, amount, coupons, method }, at, state);
  }

  const orders = counterOrders.pastOrders.filter((order) => order.shop.id === shop.id);
  payDividends(server, orders);
  // Freezes two orders after the dividends, so neither is frozen yet while `payDividends` runs.
  const [first, second] = orders.filter(({ state }) => state === 'paid');
  for (const order of [first, second]) order!.freeze = { at: daysAgo(6, '18:00:04'), reason: '异常消费' };
  addWithdrawals(server, shop);
}

/**
 * Pays dividends for every sixth paid order: one instalment in each settlement since the payment, until all are paid.
 * The other paid orders are still waiting for their first instalment.
 */
function payDividends(server: LocalServer, orders: CounterOrder[]): void {
  const first = orders.filter(({ state, id }) => state === 'paid' && id % 6 === 0);
  const settlements = getSettlementsBefore(new Date(), INSTALMENT_COUNT + 12).toReversed();
  // Settlements form the outer loop, so an order gets at most one instalment in each. The pool
  // period counts up with them and ends one before the current period.
  for (const [index, at] of settlements.entries())
    for (const order of first)
      if (order.createdAt < at && order.payouts.length < INSTALMENT_COUNT)
        payNextInstalment(server, order, { at, poolPeriod: CURRENT_POOL_PERIOD - settlements.length + index });
}

function addWithdrawals(server: LocalServer, shop: Shop): void {
  const user = server.users.findByUuid('person-chen')!;
  const accounts = server.getState(ShopWithdrawAccounts);
  const withdrawals = server.getState(Withdrawals);
  const accountName = '陈建国';
  const own = accounts.add(user, '农业银行', '6228490098761233307', { accountName, accountType: 'personal' });
  accounts.add(user, '建设银行', '6227000098765438837', { accountName, accountType: 'corporate' });
  // Yuan, days ago, and the reason for a refusal, if any.
  const earlier = [
    [800, 19],
    [1200, 8],
    [300, 5, '银行卡状态异常'],
    [600, 1],
  ] as const;
  for (const [amount, days, refusal] of earlier) {
    const created = withdrawals.apply({ user, role: 'merchant', amount, card: own, at: daysAgo(days, '18:20:31') });
    // A review follows at 11:00 on the next day. For yesterday's request that would be today,
    // perhaps still ahead, so this request stays open.
    if (days > 1) withdrawals.review(created, refusal, daysAgo(days - 1, '11:00:00'));
  }
  server.getState(ShopLedger).addEntry(shop, 0, {
    category: 'service_fee',
    bizType: 'offline_tax_free_fee_rebate',
    title: '免税退费核算中',
    at: daysAgo(4, '23:59:59'),
    hasNoAmountYet: true,
  });
}
