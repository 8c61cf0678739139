/*
 * Requests shops around a position and converts the rows to `ShopItem`s, dropping rows without an
 * id; a failed reply gives an empty list and a message.
 */
import { apiService } from '../../api/ApiService';
import type { ShopQuery } from '../../api/base/shops';
import { REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { readShopRow, type ShopItem } from './shop';

export interface FoundShops {
  shops: ShopItem[];
  /** Why they did not come. */
  failure?: string;
}

/** The shops around a point, the nearest first. */
export async function requestNearbyShops(query: ShopQuery): Promise<FoundShops> {
  // `sort` follows the spread, so it overrides any `sort` in the query.
  const { success, data, message } = await apiService.getNearbyShops({ ...query, sort: 'distance' });
  if (!success) return { shops: [], failure: message || REQUEST_FAILED_MESSAGE };
  return {
    shops: readRows(data)
      .map(readShopRow)
      .filter(({ id }) => id),
  };
}
