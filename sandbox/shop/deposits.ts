import type { Platform } from '../core/Platform';
import { ok, refuse } from '../core/replies';
import { categories } from '../shops/categories';

/** What the shops of a category have to deposit, in yuan; the others nothing. */
const DEPOSITS: Record<number, number> = { 1: 5000, 2: 3000, 3: 3000, 6: 10_000 };

export function deposits(platform: Platform): void {
  platform.on<'getShopCategoryDeposit'>('GET /product/shop-category-deposit', ({ query }) => {
    const category = categories.find(({ id }) => String(id) === query.category_id);
    // Decimals are kept as text.
    return category
      ? ok({ deposit_amount: (DEPOSITS[category.id] ?? 0).toFixed(2), cate_name: category.label })
      : refuse('分类不存在');
  });
}
