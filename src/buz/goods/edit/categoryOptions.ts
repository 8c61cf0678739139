import type { GoodsCategory } from '../../../api/mall/categories';

export interface CategoryOption {
  id: number;
  label: string;
}

/** A category and all within it, each under the way to it: "咖啡 > 手冲". */
export function flattenCategoryOptions({ id, category_name, children }: GoodsCategory, prefix = ''): CategoryOption[] {
  const label = prefix ? `${prefix} > ${category_name}` : category_name;
  return [{ id, label }, ...(children ?? []).flatMap((child) => flattenCategoryOptions(child, label))];
}
