import type { DividendRightRegionPool } from '../../src/api/account/dividends';
import { minus } from '../../src/services/formats/money';
import { daysAgo, localDay, localTime } from '../core/localTime';
import { share } from '../core/share';
import type { CounterOrder } from '../payment/CounterOrders';
import { dividendStateOf, unpaidOf } from './dividends';
import { settlementsBefore } from './settlements';

/** The number of the settlement that the pools come to next. */
export const POOL_PERIOD = 223;

type Figures = Pick<
  DividendRightRegionPool,
  'poolAmount' | 'orderCount' | 'totalGdpOrderAmount' | 'totalDividendAmount' | 'expectedDividend' | 'dividendWeight'
>;

const FIGURES: Record<string, Figures> = {
  观山湖区: {
    poolAmount: 8642.3,
    orderCount: 1286,
    totalGdpOrderAmount: 186420.5,
    totalDividendAmount: 42806,
    expectedDividend: 12.86,
    dividendWeight: 0.0015,
  },
  南明区: {
    poolAmount: 5120,
    orderCount: 942,
    totalGdpOrderAmount: 128300,
    totalDividendAmount: 30118.4,
    expectedDividend: 1.04,
    dividendWeight: 0.0002,
  },
};

/** What a pool has to hold before it pays merchants. */
const THRESHOLD = 10_000;

/** The same pool for a merchant of its region, who waits for it to fill up. */
export const asMerchantSees = (
  pool: DividendRightRegionPool,
  { orders, isFull }: { orders: number; isFull: boolean },
): DividendRightRegionPool => ({
  ...pool,
  poolAmount: isFull ? THRESHOLD * 1.2 : pool.poolAmount,
  // Decimals are kept as text.
  threshold: THRESHOLD.toFixed(2),
  orderCount: orders,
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
export function poolsOf(orders: CounterOrder[]): (DividendRightRegionPool & { id: number })[] {
  const rights = new Map<CounterOrder['shop']['area'], number>();
  for (const order of orders.filter(({ state }) => state === 'paid')) {
    const right = dividendStateOf(order) === 'active' ? unpaidOf(order) : 0;
    rights.set(order.shop.area, minus(rights.get(order.shop.area) ?? 0, -right));
  }
  return [...rights]
    .toSorted(([, one], [, other]) => other - one)
    .map(([{ id, name }, dividendRight]) => ({
      id,
      poolId: id,
      name: `贵阳市${name}`,
      dividendRight,
      periodNumber: POOL_PERIOD,
      lastDividendAt: localTime(settlementsBefore(new Date(), 1)[0]!),
      ...figuresOf(name),
    }));
}
