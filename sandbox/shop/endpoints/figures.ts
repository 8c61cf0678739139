/*
 * Answers two requests about a merchant's counter orders: the totals of today, and those of today
 * and yesterday with a chart. Both first collect the paid orders of the person's shop and then sum
 * up single days. For the chart, the requested period chooses the bars, and each order is counted
 * in the bar that its creation time points to.
 */
import type { ShopOrderStats } from '../../../src/api/account/shopOrders';
import { roundToCents } from '../../../src/services/formats/money';
import { daysAgo, localDay } from '../../core/localTime';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { ok } from '../../core/replies';
import { CounterOrders, type CounterOrder } from '../../payment/CounterOrders';
import { shopOwnedBy } from '../../shops/shopList';

const two = (number: number) => String(number).padStart(2, '0');

/** The bars of each chart, and which of them an order counts for, if any. */
const CHARTS: Record<string, { labels: () => string[]; place: (paid: Date, now: Date) => number | undefined }> = {
  day: {
    labels: () => Array.from({ length: 24 }, (_, hour) => `${two(hour)}:00`),
    // The hour is also the index of the bar, so 14:20 counts for `14:00`. Orders of other days
    // have no bar.
    place: (paid, now) => (localDay(paid) === localDay(now) ? paid.getHours() : undefined),
  },
  month: {
    labels: () => {
      const now = new Date();
      // Day 0 of the next month is the last day of this one, which gives 28 for February 2026.
      const days = new Date(now.getFullYear(), now.getMonth() + 1, 0).getDate();
      return Array.from({ length: days }, (_, day) => `${two(now.getMonth() + 1)}-${two(day + 1)}`);
    },
    // The first seven characters are year and month, such as `2026-03`. Days count from 1 but bars
    // from 0.
    place: (paid, now) => (localDay(paid).slice(0, 7) === localDay(now).slice(0, 7) ? paid.getDate() - 1 : undefined),
  },
  year: {
    labels: () => Array.from({ length: 12 }, (_, month) => `${month + 1}月`),
    place: (paid, now) => (paid.getFullYear() === now.getFullYear() ? paid.getMonth() : undefined),
  },
};

/** What a shop has taken at its counter; what was given back doesn't count. */
export function figures(platform: Platform): void {
  const counterOrders = platform.of(CounterOrders);

  // Compares shops by identity. Someone without a shop gets an empty list, as no order matches
  // undefined.
  const paidTo = (person: Person) => {
    const shop = shopOwnedBy(person.profile.uuid);
    return counterOrders.known().filter((order) => order.state === 'paid' && order.shop === shop);
  };
  const dayOf = (orders: CounterOrder[], day: Date) => {
    const ofDay = orders.filter(({ createdAt }) => localDay(createdAt) === localDay(day));
    return {
      orderAmount: roundToCents(ofDay.reduce((sum, { amount }) => sum + amount, 0)),
      orderCount: ofDay.length,
    };
  };

  platform.on<'getBuzOfflineOrdersTodayStats'>(
    'GET /user/buz/offline-orders/today-stats',
    signedIn(({ person }) => ok(dayOf(paidTo(person), new Date()))),
  );

  platform.on<'getBuzOfflineOrdersStats'>(
    'GET /user/buz/offline-orders/stats',
    signedIn(({ person, query }) => {
      const orders = paidTo(person);
      const now = new Date();
      // A missing or unknown period shows the day.
      const { labels, place } = CHARTS[query.period ?? ''] ?? CHARTS.day!;
      const chart: ShopOrderStats['chart'] = labels().map((label) => ({ label, value: 0 }));
      for (const { createdAt } of orders) {
        // Index -1 finds no bar, so the order is skipped. Bars count orders, not yuan.
        const bar = chart[place(createdAt, now) ?? -1];
        if (bar) bar.value = Number(bar.value) + 1;
      }
      return ok({ today: dayOf(orders, now), yesterday: dayOf(orders, daysAgo(1)), chart });
    }),
  );
}
