import type { DividendRightRegionPool } from '../../api/account/dividends';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import { parseToEnd } from '../../services/formats/displayDate';

/** The dividend pool of a region, as its consumers and its merchants see it. Yuan. */
export interface Pool {
  /** Names the region in lists; empty where the platform tells none. */
  id: string;
  name: string;
  amount: number;
  turnover: number;
  paidSoFar: number;
  orders: number;
  dividendRight: number;
  expected: number;
  /** A fraction of 1 */
  weight: number;
  period: number;
  lastPaidAt: string;
  /** What merchants are told besides: how much the pool has to hold before it pays, */
  threshold: number;
  /** what it held the last time, */
  lastAmount: number;
  /** how many orders the whole region has had, */
  regionOrders: number;
  /** and when it pays in any case. */
  guaranteedAt?: Date;
}

const asPool = (row: DividendRightRegionPool): Pool => ({
  id: readText(row.id),
  name: readText(row.name),
  amount: readNumber(row.poolAmount) ?? 0,
  turnover: readNumber(row.totalGdpOrderAmount) ?? 0,
  paidSoFar: readNumber(row.totalDividendAmount) ?? 0,
  orders: readNumber(row.orderCount) ?? 0,
  dividendRight: readNumber(row.dividendRight) ?? 0,
  expected: readNumber(row.expectedDividend) ?? 0,
  weight: readNumber(row.dividendWeight) ?? 0,
  period: readNumber(row.periodNumber) || 1,
  lastPaidAt: readText(row.lastDividendAt),
  threshold: Math.max(0, readNumber(row.threshold) ?? 0),
  lastAmount: readNumber(row.lastPeriodAmount) ?? 0,
  regionOrders: readNumber(row.regionOrderCount) ?? 0,
  guaranteedAt: parseToEnd(row.guaranteedDividendAt),
});

const poolIdOf = ({ poolId, id }: DividendRightRegionPool): number => readNumber(poolId ?? id) ?? 0;

/**
 * The pools of all regions in which a consumer has shopped, or of the one in which a merchant sells, with what each
 * would pay out now where the platform has worked that out.
 */
export const usePools = (role: 'consumer' | 'merchant') =>
  useScreenData(role, loadPools, { whenEmpty: 'failed', whenRefused: [] });

async function loadPools(role: 'consumer' | 'merchant'): Promise<ApiResult<Pool[]>> {
  const { data, ...reply } = await (role === 'merchant'
    ? apiService.getBuzDividendRightRegionPools()
    : apiService.getDividendRightRegionPools());
  if (!reply.success) return reply;
  const rows = readRows(data?.list).slice(0, role === 'merchant' ? 1 : undefined);
  const poolIds = rows.map(poolIdOf).filter((id) => id > 0);
  const preview = poolIds.length > 0 ? await apiService.getRegionDividendWeightPreview({ poolIds, role }) : undefined;
  const previews = preview?.success ? readRows(preview.data?.list) : [];
  return {
    success: true,
    data: rows.map((row) => {
      const pool = asPool(row);
      const newer =
        rows.length === 1
          ? previews[0]
          : poolIdOf(row) > 0 && previews.find(({ pool_id }) => Number(pool_id) === poolIdOf(row));
      if (!newer) return pool;
      return {
        ...pool,
        expected: readNumber(newer.expectedDividend) ?? pool.expected,
        weight: readNumber(newer.dividendWeight) ?? pool.weight,
      };
    }),
  };
}
