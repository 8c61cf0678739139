import type { FavoriteRecord } from '../../api/account/favorites';
import { apiService } from '../../api/ApiService';
import { outcomeUnknownMessage, type ApiResult } from '../../api/core/ApiResult';
import { readRows, readText, type Numeric } from '../../api/core/fields';
import { waitUntilChangeVisible } from '../../api/core/lastChange';

/** Something that the user has marked, as its card and its page want it. */
export interface FavoriteItem extends Omit<NonNullable<FavoriteRecord['item_data']>, 'origin_price' | 'shop_name'> {
  /** The mark's own id. */
  id: number;
  /** The shop's, the video's. */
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

/** The newest marks of one kind, or of all; the platform is never asked for more of them. */
export const MOST_LISTED = 100;

const FAILED = '加载失败，请稍后重试';

export async function loadMarks(item_type: string): Promise<ApiResult<FavoriteItem[]>> {
  const { data, ...answer } = await apiService.getFavorites({ item_type, page: 1, page_size: MOST_LISTED });
  // A refusal without words doesn't say that there are none.
  if (!answer.success) return { ...answer, message: answer.message || FAILED };
  if (!Array.isArray(data?.list)) return { success: false, message: FAILED };
  return { ...answer, data: readRows(data.list).map(transformFavoriteItem) };
}

interface Removal {
  removed: number[];
  /** The first answer that told of a failure. */
  failure?: ApiResult;
}

/** More than the list shows: while it was open, others may have been marked. */
const ALL = 500;

/** Removes marks, all at once. An answer may get lost while the mark goes, so after a failure it looks what is left. */
export async function removeMarks(ids: number[]): Promise<Removal> {
  const answers = await Promise.all(ids.map((id) => apiService.deleteFavorite(id)));
  const failure = answers.find(({ success }) => !success);
  if (!failure) return { removed: ids };
  await waitUntilChangeVisible();
  const { success: isKnown, data } = await apiService.getFavorites({ page_size: ALL });
  const left = new Set<Numeric>(readRows(data?.list).map(({ id }) => id));
  const removed = ids.filter((id, index) => answers[index]!.success || (isKnown && !left.has(id)));
  if (removed.length === ids.length) return { removed };
  const unknown = failure.outcomeUnknown && !isKnown;
  return { removed, failure: unknown ? { ...failure, message: outcomeUnknownMessage(failure, NOT_KNOWN) } : failure };
}

const NOT_KNOWN = '没有收到回复，收藏可能已经取消。请稍后下拉刷新查看';
