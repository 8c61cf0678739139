import type { ShopCategory } from '../../../api/mall/categories';
import type { ShopCategories } from './fields';

/** The category with this id, wherever in the tree it stands. */
export function getCategoryById(tree: ShopCategory[] = [], id: number | null): ShopCategory | undefined {
  for (const category of tree) {
    const found = category.id === id ? category : getCategoryById(category.children, id);
    if (found) return found;
  }
  return undefined;
}

const MOST_CATEGORIES = 5;

/** Whoever chooses another field of business starts over in it. */
export const chooseField = (id: number): ShopCategories => ({ primaryId: id, ids: [id] });

/** Adds what lies under the field, or takes it away. The main category is always one of the chosen. */
export function toggleCategory({ primaryId, ids }: ShopCategories, id: number): ShopCategories {
  const next = ids.includes(id) ? ids.filter((each) => each !== id) : ids.length < MOST_CATEGORIES ? [...ids, id] : ids;
  return { ids: next, primaryId: primaryId !== null && next.includes(primaryId) ? primaryId : (next[0] ?? null) };
}
