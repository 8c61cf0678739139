/*
 * Plays back four weeks at one restaurant's counter, so that its wallet and order pages have
 * something to show. Guests and their coupons come first, since the orders refer to them.
 * Instalments are then paid on the recorded orders, two of which are frozen afterwards, and
 * withdrawals with an open ledger entry close the history.
 */
import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { share } from '../core/share';
import { CounterOrders, type CounterOrder } from '../payment/CounterOrders';
import { portraitOf } from '../pictures/urls';
import { shopOwnedBy, type Shop } from '../shops/shopList';
import { ShopAccounts } from '../wallet/BankCards';
import { CouponLedger } from '../wallet/CouponLedger';
import { payInstalment, PERIODS } from '../wallet/dividends';
import { POOL_PERIOD } from '../wallet/pools';
import { settlementsBefore } from '../wallet/settlements';
import { ShopLedger } from '../wallet/ShopLedger';
import { Withdrawals } from '../wallet/Withdrawals';

/**
 * New names belong at the end: the index makes the phone number, the joining date and the
 * recommender, and the orders pick their guests by it.
 */
const REGULARS = ['小杨', '吴姐', '阿凯', '田田', '老韩', '周末食客', '罗罗', '木子', '花溪阿婆', '阿彬'];

/** How many came, and what they left in yuan: today, yesterday, and on each day before. */
const DAYS: [guests: number, yuan: number][] = [
  [63, 4286.5],
  [51, 3429.2],
  ...Array.from({ length: 26 }, (_, day): [number, number] => [4 + (day % 4), 320 + 24 * (day % 7)]),
];

/** In turn. Coupons pay all of a meal, or a third. */
const METHODS = ['wechat', 'alipay', 'coupon', 'wechat', 'alipay', 'combined', 'wechat'] as const;
const COUPONS = { wechat: 0, alipay: 0, coupon: 1, combined: 1 / 3 };

/** Who eats at 陈建国's, what comes back to him of it, and what he has taken out. */
export function demonstration(platform: Platform): void {
  const { people } = platform;
  const counterOrders = platform.of(CounterOrders);
  const couponLedger = platform.of(CouponLedger);
  const shop = shopOwnedBy('person-chen')!;
  const guests = REGULARS.map((nickname, index) => {
    const guest = people.add({
      profile: { phone: `1360851000${index}`, nickname, avatar: portraitOf(nickname) },
      recommender: index < 5 ? 'person-azhe' : undefined,
      joinedAt: daysAgo(60 + 9 * index),
    });
    // 600 yuan in coupons for everybody, posted 50 days ago, when all guests had joined and none
    // of the meals below had been paid.
    couponLedger.post(guest, 600, { description: '历史消费券结转', at: daysAgo(50) });
    return guest;
  });

  // `entries` pairs each day with how long ago it was, and the reversal records the oldest day
  // first.
  for (const [days, [count, yuan]] of [...DAYS.entries()].toReversed()) {
    // Before now and not before today, however early it is.
    const opened = Number(daysAgo(days, '00:00:00'));
    // A past day closes at 21:30, today a minute before now. In the first minute of a day that
    // lies before midnight, and `opened` takes its place.
    const closed = days === 0 ? Math.max(opened, Date.now() - 60_000) : Number(daysAgo(days, '21:30:00'));
    // Leaves an hour for the payments where the day has one. At 00:30 the hour would reach back to
    // 23:29 yesterday, so the first payment moves up to midnight.
    const first = Math.max(opened, Math.min(closed - 3_600_000, Number(daysAgo(days, '10:30:00'))));
    let left = Math.round(yuan * 100);
    for (let index = 0; index < count; index += 1) {
      const isLast = index === count - 1;
      const fair = left / (count - index);
      // Each guest pays around an even part of the remainder, in steps of 10 cents. With 428650
      // cents for 63 guests, a share of 0 gives 0.6 × 6803.97, rounded to 4080. The last one
      // settles what is left, so the sum matches `DAYS`.
      const cents = isLast ? left : Math.round((fair * (0.6 + 0.8 * share('guest', days, index))) / 10) * 10;
      left -= cents;
      const method = METHODS[index % METHODS.length]!;
      // The guest shifts by one per day and by three per payment, which mixes the order in which
      // they come. The times are evenly spread and lie inside the span, half a slice away from
      // both ends.
      counterOrders.recall(
        {
          person: guests[(days + 3 * index) % guests.length]!,
          shop,
          amount: cents / 100,
          coupons: Math.round(cents * COUPONS[method]) / 100,
          method,
        },
        new Date(first + ((closed - first) * (index + 0.5)) / count),
      );
    }
  }

  const others = [
    ['refunded', 'combined', 5, 96],
    ['refunded', 'wechat', 3, 268],
    ['closed', 'alipay', 2, 128.5],
    ['pending', 'wechat', 0, 45],
  ] as const;
  for (const [state, method, days, amount] of others) {
    // A third of 96 yuan is 32 in coupons; the orders paid by wechat or alipay have none.
    const coupons = amount * COUPONS[method];
    // The one that waits was begun just now.
    const at = days === 0 ? new Date() : daysAgo(days, '19:20:00');
    counterOrders.recall({ person: guests[days]!, shop, amount, coupons, method }, at, state);
  }

  const orders = counterOrders.earlier.filter((order) => order.shop.id === shop.id);
  payBack(platform, orders);
  // These two exist because every day in `DAYS` adds paid orders. They are frozen only now, after
  // `payBack` has gone through them.
  const [first, second] = orders.filter(({ state }) => state === 'paid');
  for (const order of [first, second]) order!.frozen = { at: daysAgo(6, '18:00:04'), reason: '异常消费' };
  addWithdrawals(platform, shop);
}

/** Every settlement pays an instalment of some orders; the others still wait for their turn. */
function payBack(platform: Platform, orders: CounterOrder[]): void {
  // Takes the paid orders whose id is divisible by 6, such as 6, 12 and 18.
  const first = orders.filter(({ state, id }) => state === 'paid' && id % 6 === 0);
  const settlements = settlementsBefore(new Date(), PERIODS + 12).toReversed();
  // Goes settlement by settlement, so that the instalments of all orders advance together. An
  // order joins at the first settlement after its creation and drops out once it has `PERIODS`
  // payouts.
  for (const [index, at] of settlements.entries())
    for (const order of first)
      if (order.createdAt < at && order.payouts.length < PERIODS)
        payInstalment(platform, order, { at, poolPeriod: POOL_PERIOD - settlements.length + index });
}

function addWithdrawals(platform: Platform, shop: Shop): void {
  const person = platform.people.withUuid('person-chen')!;
  const accounts = platform.of(ShopAccounts);
  const withdrawals = platform.of(Withdrawals);
  const accountName = '陈建国';
  // All withdrawals below go to this account; the corporate one is just there to choose from.
  const own = accounts.add(person, '农业银行', '6228490098761236021', { accountName, accountType: 'personal' });
  accounts.add(person, '建设银行', '6227000098765438837', { accountName, accountType: 'corporate' });
  const earlier = [
    [800, 19],
    [1200, 8],
    [300, 5, '银行卡状态异常'],
    [600, 1],
  ] as const;
  for (const [amount, days, refusal] of earlier) {
    const made = withdrawals.apply({ person, role: 'merchant', amount, card: own, at: daysAgo(days, '18:20:31') });
    // Settled the morning after, with the refusal if the entry has one. The request from yesterday
    // keeps waiting, as its settling time of 11:00 today may not have come yet.
    if (days > 1) withdrawals.settle(made, refusal, daysAgo(days - 1, '11:00:00'));
  }
  // The amount is 0 because it isn't known yet, which `isOpen` marks.
  platform.of(ShopLedger).post(shop, 0, {
    category: 'service_fee',
    bizType: 'offline_tax_free_fee_rebate',
    title: '免税退费核算中',
    at: daysAgo(4, '23:59:59'),
    isOpen: true,
  });
}
