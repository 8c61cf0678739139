import type { ShopCategory } from '../../../api/mall/categories';
import type { ShopCategories } from './fields';

export function getCategoryById(tree: ShopCategory[] = [], id: number | null): ShopCategory | undefined {
  for (const category of tree) {
    const found = category.id === id ? category : getCategoryById(category.children, id);
    if (found) return found;
  }
  return undefined;
}

const MAX_CATEGORIES = 5;

/** Selects a category of the first level. This removes the selected subcategories. */
export const selectTopCategory = (id: number): ShopCategories => ({ primaryId: id, ids: [id] });

/**
 * Adds or removes a subcategory. Adds nothing if the maximum is reached. If the main category is removed, the first
 * remaining one takes its place.
 */
export function toggleCategory({ primaryId, ids }: ShopCategories, id: number): ShopCategories {
  const next = ids.includes(id) ? ids.filter((each) => each !== id) : ids.length < MAX_CATEGORIES ? [...ids, id] : ids;
  return { ids: next, primaryId: primaryId !== null && next.includes(primaryId) ? primaryId : (next[0] ?? null) };
}
