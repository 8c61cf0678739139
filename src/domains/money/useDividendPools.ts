import type { DividendRightRegionPool } from '../../api/account/dividends';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import { parseToEndDate } from '../../services/formats/displayDate';

/** The dividend pool of a region, for its consumers and merchants. Amounts are in yuan. */
export interface DividendPool {
  /** Identifies the region in lists. Empty if the server sends no id. */
  id: string;
  name: string;
  amount: number;
  turnover: number;
  totalPaid: number;
  orderCount: number;
  dividendRight: number;
  expectedDividend: number;
  /** The user's share of the pool, from 0 to 1. */
  weight: number;
  period: number;
  lastPaidAt: string;
  /** Only for merchants: the pool pays dividends when it has reached this amount. */
  threshold: number;
  /** Only for merchants: the amount in the pool at the last payout. */
  previousAmount: number;
  /** Only for merchants: the number of all orders in the region. */
  regionOrderCount: number;
  /** Only for merchants: when the pool pays, even if it hasn't reached the threshold. */
  guaranteedAt?: Date;
}

const toPool = (row: DividendRightRegionPool): DividendPool => ({
  id: readText(row.id),
  name: readText(row.name),
  amount: readNumber(row.poolAmount) ?? 0,
  turnover: readNumber(row.totalGdpOrderAmount) ?? 0,
  totalPaid: readNumber(row.totalDividendAmount) ?? 0,
  orderCount: readNumber(row.orderCount) ?? 0,
  dividendRight: readNumber(row.dividendRight) ?? 0,
  expectedDividend: readNumber(row.expectedDividend) ?? 0,
  weight: readNumber(row.dividendWeight) ?? 0,
  period: readNumber(row.periodNumber) || 1,
  lastPaidAt: readText(row.lastDividendAt),
  threshold: Math.max(0, readNumber(row.threshold) ?? 0),
  previousAmount: readNumber(row.lastPeriodAmount) ?? 0,
  regionOrderCount: readNumber(row.regionOrderCount) ?? 0,
  guaranteedAt: parseToEndDate(row.guaranteedDividendAt),
});

const getPoolId = ({ poolId, id }: DividendRightRegionPool): number => readNumber(poolId ?? id) ?? 0;

/**
 * Loads the dividend pools of all regions where a consumer has shopped, or the pool of a merchant's region. Then loads
 * a preview of the next dividends. If there is one, `expectedDividend` and `weight` come from it.
 */
export const useDividendPools = (role: 'consumer' | 'merchant') =>
  useScreenData(role, loadPools, { whenEmpty: 'failed', whenRefused: [] });

async function loadPools(role: 'consumer' | 'merchant'): Promise<ApiResult<DividendPool[]>> {
  const { data, ...response } = await (role === 'merchant'
    ? apiService.getBuzDividendRightRegionPools()
    : apiService.getDividendRightRegionPools());
  if (!response.success) return response;
  const rows = readRows(data?.list).slice(0, role === 'merchant' ? 1 : undefined);
  const poolIds = rows.map(getPoolId).filter((id) => id > 0);
  const preview = poolIds.length > 0 ? await apiService.getRegionDividendWeightPreview({ poolIds, role }) : undefined;
  const previews = preview?.success ? readRows(preview.data?.list) : [];
  return {
    success: true,
    data: rows.map((row) => {
      const pool = toPool(row);
      const preview =
        rows.length === 1
          ? previews[0]
          : getPoolId(row) > 0 && previews.find(({ pool_id }) => Number(pool_id) === getPoolId(row));
      if (!preview) return pool;
      return {
        ...pool,
        expectedDividend: readNumber(preview.expectedDividend) ?? pool.expectedDividend,
        weight: readNumber(preview.dividendWeight) ?? pool.weight,
      };
    }),
  };
}
