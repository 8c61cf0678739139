/*
 * Holds sample affiliate products and the function that narrows them down. A product passes when
 * it meets the quick filter, the product category and the search text together. The quick filter
 * is compared with the product's own `category`, while the product category is looked up by id in
 * a separate table.
 */
import type { UnionProduct } from '../../../services/navigation/routeRecords';

/**
 * Apart from `all`, the keys must equal the `category` values of the products, or the filter finds
 * nothing.
 */
export const QUICK_FILTERS = [
  { key: 'all', label: '全部' },
  { key: 'hot', label: '热销' },
  { key: 'new', label: '新品' },
  { key: 'high-commission', label: '高佣金' },
];

/** Returns the label of a category, such as "热销" for "hot". */
export const getQuickFilterLabel = (category: string): string =>
  QUICK_FILTERS.find(({ key }) => key === category)?.label ?? category;

/**
 * `commissionAmount` is `price` × `commission` / 100, for example 128 × 15 / 100 = 19.2 for
 * product 1.
 */
export const SAMPLE_PRODUCTS: UnionProduct[] = [
  {
    id: '1',
    name: '山野有机红糖姜茶 12 条装',
    price: 128,
    originalPrice: 168,
    commission: 15,
    commissionAmount: 19.2,
    stock: 999,
    sales: 12_500,
    factoryName: '黔北食品厂',
    category: 'hot',
    description: '小火慢熬，独立包装，冬天暖手又暖胃。',
  },
  {
    id: '2',
    name: '竹浆本色抽纸 30 包',
    price: 50,
    originalPrice: 69,
    commission: 10,
    commissionAmount: 5,
    stock: 3200,
    sales: 8600,
    factoryName: '赤水竹业',
    category: 'hot',
    description: '三层加厚，不加荧光剂。',
  },
  {
    id: '3',
    name: '便携磁吸补光灯',
    price: 96,
    commission: 12.5,
    commissionAmount: 12,
    stock: 240,
    sales: 310,
    factoryName: '贵安光电',
    category: 'new',
    description: '夹在手机上就能用，一次充电亮四小时。',
  },
  {
    id: '4',
    name: '蓝莓叶黄素软糖',
    price: 80,
    originalPrice: 99,
    commission: 30,
    commissionAmount: 24,
    stock: 560,
    sales: 1420,
    factoryName: '麻江蓝莓合作社',
    category: 'high-commission',
    description: '整瓶蓝莓原浆，孩子也爱吃。',
  },
  {
    id: '5',
    name: '苗绣棉麻抱枕套',
    price: 45,
    originalPrice: 59,
    commission: 20,
    commissionAmount: 9,
    stock: 78,
    sales: 960,
    factoryName: '凯里绣坊',
    category: 'hot',
    description: '手工绣边，每一个都有些不同。',
  },
];

/** Categories by product id. `UnionProduct` has no field for them yet. */
const SAMPLE_CATEGORIES: Record<string, string> = { 1: 'food', 2: 'daily', 3: 'digital', 4: 'food', 5: 'home' };

interface ProductQuery {
  filter: string;
  searchText: string;
  productCategory?: string;
}

/**
 * Keeps the order of `products`. An id without an entry in `SAMPLE_CATEGORIES` passes only while
 * `productCategory` is `all`.
 */
export function filterSampleUnionProducts(
  products: UnionProduct[],
  { filter, searchText, productCategory = 'all' }: ProductQuery,
): UnionProduct[] {
  // Blank input becomes an empty string, which every text includes, so it doesn't narrow the list.
  const wanted = searchText.trim().toLowerCase();
  return products.filter(
    ({ id, category, name, factoryName, description = '' }) =>
      (filter === 'all' || category === filter) &&
      (productCategory === 'all' || SAMPLE_CATEGORIES[id] === productCategory) &&
      [name, factoryName, description].some((text) => text.toLowerCase().includes(wanted)),
  );
}
