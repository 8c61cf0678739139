import type { FavoriteRecord } from '../../api/account/favorites';
import { apiService } from '../../api/ApiService';
import { prependServerText, type ApiResult } from '../../api/core/ApiResult';
import { readRows, readText, type Numeric } from '../../api/core/fields';
import { waitUntilChangeVisible } from '../../api/core/lastChange';

/** A favorite, as the app uses it. `transformFavoriteItem` creates it from the server's record. */
export interface FavoriteItem extends Omit<NonNullable<FavoriteRecord['item_data']>, 'origin_price' | 'shop_name'> {
  /** Id of the favorite, not of the shop or video. */
  id: number;
  /** Id of the shop, video or product. */
  itemId: string;
  type: FavoriteRecord['item_type'];
  name: string;
  image: string;
  originPrice?: number;
}

export function transformFavoriteItem(record: FavoriteRecord): FavoriteItem {
  const { origin_price, shop_name, ...data } = record.item_data ?? {};
  return {
    ...data,
    id: record.id,
    itemId: readText(record.item_id) || String(record.id),
    type: record.item_type,
    name: readText(record.item_name),
    image: readText(record.item_image),
    originPrice: data.originPrice || origin_price,
    shopName: data.shopName || shop_name,
  };
}

/** Only this many of the newest favorites are loaded. */
export const MAX_FAVORITES = 100;

const FAILED_MESSAGE = '加载失败，请稍后重试';

export async function loadFavorites(item_type: string): Promise<ApiResult<FavoriteItem[]>> {
  const { data, ...response } = await apiService.getFavorites({ item_type, page: 1, page_size: MAX_FAVORITES });
  // Add a message if the server refuses the request without one. Otherwise the page would show an empty list instead of
  // an error.
  if (!response.success) return { ...response, message: response.message || FAILED_MESSAGE };
  if (!Array.isArray(data?.list)) return { success: false, message: FAILED_MESSAGE };
  return { ...response, data: readRows(data.list).map(transformFavoriteItem) };
}

interface Removal {
  removed: number[];
  /** The first response that reported a failure. */
  failure?: ApiResult;
}

/**
 * How many favorites are checked after a failed removal. The page shows fewer, but the user may have added some on
 * another device since it was opened.
 */
const MAX_CHECKED = 500;

/**
 * Removes several favorites. If a request fails, loads the list from the server to find out which favorites were
 * removed anyway.
 */
export async function removeFavorites(ids: number[]): Promise<Removal> {
  const answers = await Promise.all(ids.map((id) => apiService.deleteFavorite(id)));
  const failure = answers.find(({ success }) => !success);
  if (!failure) return { removed: ids };
  await waitUntilChangeVisible();
  const { success: isKnown, data } = await apiService.getFavorites({ page_size: MAX_CHECKED });
  const left = new Set<Numeric>(readRows(data?.list).map(({ id }) => id));
  const removed = ids.filter((id, index) => answers[index]!.success || (isKnown && !left.has(id)));
  if (removed.length === ids.length) return { removed };
  const unknown = failure.outcomeUnknown && !isKnown;
  return {
    removed,
    failure: unknown ? { ...failure, message: prependServerText(failure, UNKNOWN_MESSAGE) } : failure,
  };
}

const UNKNOWN_MESSAGE = '没有收到回复，收藏可能已经取消。请稍后下拉刷新查看';
