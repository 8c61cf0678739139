import type { DividendRightRegionPool } from '../../src/api/account/dividends';
import { sumYuan } from '../../src/services/formats/money';
import { daysAgo, localDay, localTime } from '../core/localTime';
import { share } from '../core/share';
import type { CounterOrder } from '../payment/CounterOrders';
import { dividendStateOf, nextInstalmentOf, unpaidOf } from './dividends';
import { settlementsBefore } from './settlements';

/** The number of the settlement that the pools come to next. */
export const POOL_PERIOD = 223;

type Figures = Record<'poolAmount' | 'orderCount' | 'totalGdpOrderAmount' | 'totalDividendAmount', number>;

const FIGURES: Record<string, Figures> = {
  观山湖区: {
    poolAmount: 8642.3,
    orderCount: 1286,
    totalGdpOrderAmount: 186420.5,
    totalDividendAmount: 42806,
  },
  南明区: {
    poolAmount: 5120,
    orderCount: 942,
    totalGdpOrderAmount: 128300,
    totalDividendAmount: 30118.4,
  },
};

/** What a pool has to hold before it pays merchants. */
const THRESHOLD = 10_000;

/** The same pool for a merchant of its region, who waits for it to fill up. */
export const asMerchantSees = (
  pool: DividendRightRegionPool,
  { orders: orderCount, isFull }: { orders: number; isFull: boolean },
): DividendRightRegionPool => ({
  ...pool,
  poolAmount: isFull ? THRESHOLD * 1.2 : pool.poolAmount,
  // Decimals are kept as text.
  threshold: THRESHOLD.toFixed(2),
  orderCount,
  regionOrderCount: pool.orderCount,
  lastPeriodAmount: 7780,
  guaranteedDividendAt: localDay(daysAgo(-8)),
});

const figuresOf = (area: string): Figures =>
  FIGURES[area] ?? {
    poolAmount: Math.round(share('pool', area) * 9000),
    orderCount: Math.round(share('orders', area) * 900),
    totalGdpOrderAmount: Math.round(share('turnover', area) * 90_000),
    totalDividendAmount: Math.round(share('paid', area) * 20_000),
  };

/** The pools of all regions in which these orders were paid, the largest right first. */
export function poolsOf(orders: CounterOrder[]) {
  const paid = orders.filter(({ state }) => state === 'paid');
  const areas = [...new Set(paid.map(({ shop }) => shop.area))];
  return areas
    .map((area) => {
      const active = paid.filter((order) => order.shop.area === area && dividendStateOf(order) === 'active');
      const figures = figuresOf(area.name);
      const expectedDividend = sumYuan(active.map(nextInstalmentOf));
      return {
        id: area.id,
        poolId: area.id,
        name: `贵阳市${area.name}`,
        dividendRight: sumYuan(active.map(unpaidOf)),
        expectedDividend,
        dividendWeight: expectedDividend / figures.poolAmount,
        periodNumber: POOL_PERIOD,
        lastDividendAt: localTime(settlementsBefore(new Date(), 1)[0]!),
        ...figures,
      };
    })
    .toSorted((one, other) => other.dividendRight - one.dividendRight);
}
