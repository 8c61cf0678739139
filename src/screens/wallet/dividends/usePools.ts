import type { DividendRightRegionPool } from '../../../api/account/dividends';
import { apiService } from '../../../api/ApiService';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';

/** The dividend pool of a region in which the consumer has shopped. Yuan. */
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
});

const poolIdOf = ({ poolId, id }: DividendRightRegionPool): number => readNumber(poolId ?? id) ?? 0;

/** The pools, with what each would pay out now where the platform has worked that out. */
export const usePools = () =>
  useScreenData<Pool[]>(async () => {
    const { data, ...reply } = await apiService.getDividendRightRegionPools();
    if (!reply.success) return reply;
    const rows = readRows(data?.list);
    const poolIds = rows.map(poolIdOf).filter((id) => id > 0);
    const preview =
      poolIds.length > 0 ? await apiService.getRegionDividendWeightPreview({ poolIds, role: 'consumer' }) : undefined;
    const previews = preview?.success ? readRows(preview.data?.list) : [];
    return {
      success: true,
      data: rows.map((row) => {
        const pool = asPool(row);
        const newer = poolIdOf(row) > 0 && previews.find(({ pool_id }) => Number(pool_id) === poolIdOf(row));
        if (!newer) return pool;
        return {
          ...pool,
          expected: readNumber(newer.expectedDividend) ?? pool.expected,
          weight: readNumber(newer.dividendWeight) ?? pool.weight,
        };
      }),
    };
  });
