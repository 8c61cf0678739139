import type { ShopMenuItem } from '../../api/account/shopSettings';
import { readNumber, readText, type Id } from '../../api/core/fields';
import type { ShopGoods } from '../../api/mall/shopGoods';
import type { MenuGroup } from '../../components/lists/ListWithSideMenu';
import { mapGoodsItemToProduct, SAMPLE_GOODS, type StorefrontProduct } from './products';

export interface StorefrontMenuEntry {
  id: Id;
  name: string;
}

/** A category of the shop's menu, with its products. */
export type MenuSection = MenuGroup<StorefrontProduct>;

interface MenuSource {
  /** The menu that the merchant has created. If it is empty, the categories of the products are used. */
  customMenu: StorefrontMenuEntry[];
  categories: ShopMenuItem[];
  goods: ShopGoods[];
}

const RECOMMENDED = { id: 'recommend', name: '推荐' };

/** Returns an empty text for products without a category, and for ids that aren't numbers. */
const getCategoryKey = (id: unknown) => (readNumber(id) === null ? '' : `cate_${readNumber(id)}`);

function getCategoriesOfGoods(goods: ShopGoods[]): StorefrontMenuEntry[] {
  const names = new Map<string, string>();
  for (const { category_id, category_name, cate_name } of goods) {
    const id = getCategoryKey(category_id);
    if (id && !names.has(id)) names.set(id, readText(category_name ?? cate_name) || '未分类');
  }
  return Array.from(names, ([id, name]) => ({ id, name }));
}

/**
 * Groups the products by the entries of the menu. The first entry contains all products. Ids are compared as text,
 * because the server sends some of them as numbers.
 */
export function createMenuSections({ customMenu, categories, goods }: MenuSource): MenuSection[] {
  const isCustom = customMenu.length > 0;
  const serverCategories = categories.map(({ id, name }) => ({ id: `cate_${id}`, name }));
  const entries = isCustom
    ? customMenu
    : [RECOMMENDED, ...(serverCategories.length > 0 ? serverCategories : getCategoriesOfGoods(goods))];

  const allGoods = goods.map((item) => ({
    product: mapGoodsItemToProduct(item),
    menuId: isCustom ? readText(item.custom_menu_id ?? item.customMenuId) : getCategoryKey(item.category_id),
  }));
  return entries.map((entry, index) => {
    const key = readText(entry.id);
    const listsAllGoods = index === 0 || key === RECOMMENDED.id;
    const sectionGoods = listsAllGoods
      ? allGoods
      : allGoods.filter((each) => each.menuId !== '' && each.menuId === key);
    const items = goods.length > 0 ? sectionGoods.map(({ product }) => product) : (SAMPLE_GOODS[key] ?? []);
    return { key, label: readText(entry.name), items };
  });
}
