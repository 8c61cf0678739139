import { apiService } from '../../api/ApiService';
import type { ShopQuery } from '../../api/base/shops';
import { REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { shopItemFromApi, type ShopItem } from './shop';

export interface LoadedShops {
  shops: ShopItem[];
  /** The error message if the request failed. */
  failure?: string;
}

/** Loads the shops around a position, sorted by distance. */
export async function loadNearbyShops(query: ShopQuery): Promise<LoadedShops> {
  const { success, data, message } = await apiService.getNearbyShops({ ...query, sort: 'distance' });
  if (!success) return { shops: [], failure: message || REQUEST_FAILED_MESSAGE };
  return {
    shops: readRows(data)
      .map(shopItemFromApi)
      .filter(({ id }) => id),
  };
}
