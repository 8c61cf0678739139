import type { Rows } from '../core/ApiResult';
import type { Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** The dividend that the user would receive from a pool if it were paid out now. */
export interface RegionDividendWeightPreview {
  pool_id: Numeric;
  /** In yuan. */
  expectedDividend?: Numeric | null;
  /** The user's share of the pool, from 0 to 1. */
  dividendWeight?: Numeric | null;
}

export const regionDividendsApi = (request: Request) => ({
  getRegionDividendWeightPreview: ({ poolIds, role }: { poolIds: number[]; role: 'consumer' | 'merchant' }) =>
    request<Rows<RegionDividendWeightPreview>>('/frontend/user/region-dividend/weight-preview', {
      method: 'GET',
      defaultData: { list: [] },
      params: { pool_ids: poolIds.filter((id) => Number.isFinite(id) && id > 0).join(','), role },
    }),
});
