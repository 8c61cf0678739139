/*
 * Fills one merchant's shop with ten regular guests and 28 days of counter payments, and credits
 * him with money to withdraw. Each day's total is split into single payments, spread over the
 * opening hours and handed to CounterOrders from the oldest day to today.
 */
import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { share } from '../core/share';
import { CounterOrders } from '../payment/CounterOrders';
import { portraitOf } from '../pictures/urls';
import { shopOwnedBy } from '../shops/shopList';
import { Withdrawals } from '../wallet/Withdrawals';

/**
 * The index becomes the last digit of the phone number, so an eleventh name would make it too
 * long.
 */
const REGULARS = ['小杨', '吴姐', '阿凯', '田田', '老韩', '周末食客', '罗罗', '木子', '花溪阿婆', '阿彬'];

/** How many came, and what they left in yuan: today, yesterday, and on each day before. */
const DAYS: [guests: number, yuan: number][] = [
  [63, 4286.5],
  [51, 3429.2],
  ...Array.from({ length: 26 }, (_, day): [number, number] => [4 + (day % 4), 320 + 24 * (day % 7)]),
];

/** Who eats at 陈建国's, and what he can withdraw of it. */
export function demonstration(platform: Platform): void {
  const { people } = platform;
  const counterOrders = platform.of(CounterOrders);
  platform.of(Withdrawals).credit(people.withUuid('person-chen')!, 'merchant', 6820.4);
  const shop = shopOwnedBy('person-chen')!;
  const guests = REGULARS.map((nickname, index) =>
    people.add({
      profile: { phone: `1360851000${index}`, nickname, avatar: portraitOf(nickname) },
      recommender: index < 5 ? 'person-azhe' : undefined,
      joinedAt: daysAgo(60 + 9 * index),
    }),
  );
  const methods = ['wechat', 'alipay', 'wechat'] as const;

  for (const [days, [count, yuan]] of [...DAYS.entries()].toReversed()) {
    // Before now, however early it is.
    const opened = Number(daysAgo(days, '00:00:00'));
    const closed = days === 0 ? Date.now() - 60_000 : Number(daysAgo(days, '21:30:00'));
    // At 09:00 today, `closed` is 08:59 and the first payment moves from 10:30 to about 07:59. At
    // 00:30 midnight is the limit.
    const first = Math.max(opened, Math.min(closed - 3_600_000, Number(daysAgo(days, '10:30:00'))));
    let left = Math.round(yuan * 100);
    for (let index = 0; index < count; index += 1) {
      const isLast = index === count - 1;
      const fair = left / (count - index);
      // If share() gives 0.5, the first of 63 guests pays 6800 of 428,650 cents. The last takes
      // what is left, so the day's total is exact.
      const cents = isLast ? left : Math.round((fair * (0.6 + 0.8 * share('guest', days, index))) / 10) * 10;
      left -= cents;
      // Steps of 3 through ten guests repeat nobody within ten payments.
      counterOrders.recall(
        {
          person: guests[(days + 3 * index) % guests.length]!,
          shop,
          amount: cents / 100,
          coupons: 0,
          method: methods[index % 3]!,
        },
        new Date(first + ((closed - first) * (index + 0.5)) / count),
      );
    }
  }
}
