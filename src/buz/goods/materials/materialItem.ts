import type { ApiResult } from '../../../api/core/ApiResult';
import { readRows, readText, type Id } from '../../../api/core/fields';
import { getMyMaterials, getPublicMaterials, type MyMaterial, type PublicMaterial } from '../../../api/mall/materials';

/** A picture for goods, the merchant's own or the platform's. */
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

export type OwnCategory = (typeof OWN_CATEGORIES)[number]['key'];

const readMaterial = (row: MyMaterial | PublicMaterial): MaterialItem => ({
  id: readText(row.id),
  url: readText(row.image_url),
  title: readText(row.title),
  category: 'category_name' in row ? readText(row.category_name) : '',
  extraInfo: readText(row.extra_info),
});

export async function loadOwn(user_id: Id, type: OwnCategory): Promise<ApiResult<MaterialItem[]>> {
  const { data, ...answer } = await getMyMaterials({ user_id, type, pageSize: 100 });
  return { ...answer, data: readRows(data?.list).map(readMaterial) };
}

interface PublicMaterials {
  items: MaterialItem[];
  /** The ids of those that the merchant has marked; missing while nobody knows. */
  favorites?: string[];
}

export async function loadPublic(user_id: Id | undefined, category: string): Promise<ApiResult<PublicMaterials>> {
  const [{ data, ...answer }, marked] = await Promise.all([
    getPublicMaterials({ pageSize: 100, category_id: Number(category) || undefined }),
    user_id ? getMyMaterials({ user_id, type: 'favorited', pageSize: 500 }) : undefined,
  ]);
  const favorites = marked?.success
    ? readRows(marked.data?.list).map(({ public_material_id }) => readText(public_material_id))
    : undefined;
  return { ...answer, data: { items: readRows(data?.list).map(readMaterial), favorites } };
}

export function findMaterials(items: MaterialItem[], words: string): MaterialItem[] {
  const wanted = words.trim().toLowerCase();
  return items.filter(({ title, category, extraInfo }) =>
    [title, category, extraInfo].some((text) => text.toLowerCase().includes(wanted)),
  );
}
