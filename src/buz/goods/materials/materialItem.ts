/*
 * Turns the rows of two endpoints into one item shape, so that the grids and the search needn't
 * tell them apart. Both loaders replace only `data` and pass the rest of the response on,
 * including whether it succeeded.
 */
import type { ApiResult } from '../../../api/core/ApiResult';
import { readRows, readText, type Id } from '../../../api/core/fields';
import { getMyMaterials, getPublicMaterials, type MyMaterial, type PublicMaterial } from '../../../api/mall/materials';

/** An image for product pages, either public or uploaded by the merchant. */
export interface MaterialItem {
  id: string;
  url: string;
  title: string;
  category: string;
  extraInfo: string;
}

export const OWN_CATEGORIES = [
  { key: 'all', label: '全部' },
  { key: 'favorited', label: '收藏' },
  { key: 'uploaded', label: '自己上传' },
] as const;

/**
 * Comes to 'all' | 'favorited' | 'uploaded'. A new entry in the list above extends the type by
 * itself.
 */
export type OwnCategory = (typeof OWN_CATEGORIES)[number]['key'];

const readMaterial = (row: MyMaterial | PublicMaterial): MaterialItem => ({
  id: readText(row.id),
  url: readText(row.image_url),
  title: readText(row.title),
  category: 'category_name' in row ? readText(row.category_name) : '',
  extraInfo: readText(row.extra_info),
});

export async function loadOwnMaterials(user_id: Id, type: OwnCategory): Promise<ApiResult<MaterialItem[]>> {
  const { data, ...response } = await getMyMaterials({ user_id, type, pageSize: 100 });
  return { ...response, data: readRows(data?.list).map(readMaterial) };
}

interface PublicMaterials {
  items: MaterialItem[];
  /** Ids of the images in the merchant's favorites. Undefined if they couldn't be loaded. */
  favorites?: string[];
}

export async function loadPublicMaterialsWithFavorites(
  user_id: Id | undefined,
  category: string,
): Promise<ApiResult<PublicMaterials>> {
  // Both requests run at the same time. If only the favorites fail, the images are still returned
  // and `favorites` is undefined; an empty array would wrongly say that nothing is marked. A
  // category that isn't a number, such as 'all', becomes NaN and then undefined, while '12'
  // becomes 12.
  const [{ data, ...response }, marked] = await Promise.all([
    getPublicMaterials({ pageSize: 100, category_id: Number(category) || undefined }),
    user_id ? getMyMaterials({ user_id, type: 'favorited', pageSize: 500 }) : undefined,
  ]);
  const favorites = marked?.success
    ? readRows(marked.data?.list).map(({ public_material_id }) => readText(public_material_id))
    : undefined;
  return { ...response, data: { items: readRows(data?.list).map(readMaterial), favorites } };
}

/**
 * Each text contains the empty string, so a blank search keeps all items.
 */
export function filterMaterials(items: MaterialItem[], searchText: string): MaterialItem[] {
  const wanted = searchText.trim().toLowerCase();
  return items.filter(({ title, category, extraInfo }) =>
    [title, category, extraInfo].some((text) => text.toLowerCase().includes(wanted)),
  );
}
