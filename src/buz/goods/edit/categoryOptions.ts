import type { GoodsCategory } from '../../../api/mall/categories';

export interface CategoryOption {
  id: number;
  label: string;
}

/**
 * Returns the category and all its subcategories as a flat list, with labels such as "咖啡 > 手冲" (coffee > hand-brewed).
 */
export function flattenCategoryOptions({ id, category_name, children }: GoodsCategory, prefix = ''): CategoryOption[] {
  const label = prefix ? `${prefix} > ${category_name}` : category_name;
  return [{ id, label }, ...(children ?? []).flatMap((child) => flattenCategoryOptions(child, label))];
}
