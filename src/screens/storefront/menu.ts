import type { ShopMenuItem } from '../../api/account/shopSettings';
import { readNumber, readText, type Id } from '../../api/core/fields';
import type { ShopGoods } from '../../api/mall/shopGoods';
import type { MenuGroup } from '../../components/lists/ListWithSideMenu';
import { mapGoodsItemToProduct, SAMPLE_GOODS, type StorefrontProduct } from './products';

export interface StorefrontMenuEntry {
  id: Id;
  name: string;
}

/** One entry of the menu with what stands under it. */
export type Shelf = MenuGroup<StorefrontProduct>;

interface Assortment {
  /** The shop's own menu. Without one, the categories of its goods make the menu. */
  customMenu: StorefrontMenuEntry[];
  categories: ShopMenuItem[];
  goods: ShopGoods[];
}

const RECOMMENDED = { id: 'recommend', name: '推荐' };

/** Nothing for goods without a category, and for categories whose id is no number. */
const categoryKey = (id: unknown) => (readNumber(id) === null ? '' : `cate_${readNumber(id)}`);

function categoriesOf(goods: ShopGoods[]): StorefrontMenuEntry[] {
  const names = new Map<string, string>();
  for (const { category_id, category_name, cate_name } of goods) {
    const id = categoryKey(category_id);
    if (id && !names.has(id)) names.set(id, readText(category_name ?? cate_name) || '未分类');
  }
  return Array.from(names, ([id, name]) => ({ id, name }));
}

/** The first entry lists everything. Ids are compared as texts: the platform writes some as numbers. */
export function arrangeShelves({ customMenu, categories, goods }: Assortment): Shelf[] {
  const isCustom = customMenu.length > 0;
  const ofPlatform = categories.map(({ id, name }) => ({ id: `cate_${id}`, name }));
  const entries = isCustom ? customMenu : [RECOMMENDED, ...(ofPlatform.length > 0 ? ofPlatform : categoriesOf(goods))];

  const all = goods.map((item) => ({
    product: mapGoodsItemToProduct(item),
    entry: isCustom ? readText(item.custom_menu_id ?? item.customMenuId) : categoryKey(item.category_id),
  }));
  return entries.map((entry, index) => {
    const key = readText(entry.id);
    const isWhole = index === 0 || key === RECOMMENDED.id;
    const own = isWhole ? all : all.filter((each) => each.entry !== '' && each.entry === key);
    const items = goods.length > 0 ? own.map(({ product }) => product) : (SAMPLE_GOODS[key] ?? []);
    return { key, label: readText(entry.name), items };
  });
}
