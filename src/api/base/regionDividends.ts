import type { Rows } from '../core/ApiResult';
import type { Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** What one pool would pay out to the user now. */
export interface RegionDividendWeightPreview {
  pool_id: Numeric;
  /** Yuan */
  expectedDividend?: Numeric | null;
  /** A fraction of 1 */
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
