import type { DividendRightRegionPool } from '../../src/api/account/dividends';
import { sumYuan } from '../../src/services/formats/money';
import { daysAgo, formatDate, formatDateTime } from '../core/dates';
import { seededRandom } from '../core/seededRandom';
import type { CounterOrder } from '../payment/CounterOrders';
import { getDividendState, getNextInstalment, getUnpaidDividend } from './dividends';
import { getSettlementsBefore } from './settlements';

/** The number of the next settlement of the dividend pools. */
export const CURRENT_POOL_PERIOD = 223;

type PoolTotals = Record<'poolAmount' | 'orderCount' | 'totalGdpOrderAmount' | 'totalDividendAmount', number>;

const POOL_TOTALS: Record<string, PoolTotals> = {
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

/** In yuan. A pool pays merchants once it contains this amount. */
const PAYOUT_THRESHOLD = 10_000;

/** Returns the pool as merchants see it, with the amount at which it pays them. */
export const toMerchantPool = (
  pool: DividendRightRegionPool,
  { orders: orderCount, isFull }: { orders: number; isFull: boolean },
): DividendRightRegionPool => ({
  ...pool,
  poolAmount: isFull ? PAYOUT_THRESHOLD * 1.2 : pool.poolAmount,
  // The server sends this amount as text.
  threshold: PAYOUT_THRESHOLD.toFixed(2),
  orderCount,
  regionOrderCount: pool.orderCount,
  lastPeriodAmount: 7780,
  guaranteedDividendAt: formatDate(daysAgo(-8)),
});

const getPoolTotals = (area: string): PoolTotals =>
  POOL_TOTALS[area] ?? {
    poolAmount: Math.round(seededRandom('pool', area) * 9000),
    orderCount: Math.round(seededRandom('orders', area) * 900),
    totalGdpOrderAmount: Math.round(seededRandom('turnover', area) * 90_000),
    totalDividendAmount: Math.round(seededRandom('paid', area) * 20_000),
  };

/**
 * Returns the dividend pools of all regions in which these orders were paid. The pool that owes the most comes first.
 */
export function getDividendPools(orders: CounterOrder[]) {
  const paid = orders.filter(({ state }) => state === 'paid');
  const areas = [...new Set(paid.map(({ shop }) => shop.area))];
  return areas
    .map((area) => {
      const active = paid.filter((order) => order.shop.area === area && getDividendState(order) === 'active');
      const totals = getPoolTotals(area.name);
      const expectedDividend = sumYuan(active.map(getNextInstalment));
      return {
        id: area.id,
        poolId: area.id,
        name: `贵阳市${area.name}`,
        dividendRight: sumYuan(active.map(getUnpaidDividend)),
        expectedDividend,
        dividendWeight: expectedDividend / totals.poolAmount,
        periodNumber: CURRENT_POOL_PERIOD,
        lastDividendAt: formatDateTime(getSettlementsBefore(new Date(), 1)[0]!),
        ...totals,
      };
    })
    .toSorted((one, other) => other.dividendRight - one.dividendRight);
}
