import type { LocalServer } from '../core/LocalServer';
import { ok, refuse } from '../core/replies';
import { shopCategories } from '../shops/categories';

/** Deposits in yuan, by shop category. Other categories need none. */
const DEPOSITS: Record<number, number> = { 1: 5000, 2: 3000, 3: 3000, 6: 10_000 };

export function addDepositEndpoint(server: LocalServer): void {
  server.addEndpoint<'getShopCategoryDeposit'>('GET /product/shop-category-deposit', ({ query }) => {
    const category = shopCategories.find(({ id }) => String(id) === query.category_id);
    // The server sends this amount as text.
    return category
      ? ok({ deposit_amount: (DEPOSITS[category.id] ?? 0).toFixed(2), cate_name: category.label })
      : refuse('分类不存在');
  });
}
