import type { ShopItem } from './shop';

/** The filters that work on a list of shops already on the phone, by the key of the chosen option. */
export interface ShopChoice {
  /** "all" or the greatest distance in kilometres. */
  distance: string;
  order: string;
}

export const DISTANCES = [
  { key: 'all', label: '距离不限' },
  ...['1', '3', '5', '10', '20'].map((key) => ({ key, label: `${key}km 内`, shortLabel: `${key}km` })),
];

export const ORDERS = [
  { key: 'default', label: '智能排序' },
  { key: 'rating', label: '评分优先' },
  { key: 'sales', label: '销量优先' },
  { key: 'distance', label: '距离优先' },
];

const away = ({ distance }: ShopItem) => distance ?? Number.MAX_VALUE;
const nearer = (a: ShopItem, b: ShopItem) => away(a) - away(b);

const COMPARE: Record<string, (a: ShopItem, b: ShopItem) => number> = {
  rating: (a, b) => (b.rating ?? 0) - (a.rating ?? 0) || nearer(a, b),
  sales: (a, b) => b.sales - a.sales || nearer(a, b),
  distance: nearer,
};

/** Shops that are equal, and all of them in the default order, stay as the server sent them. */
export function arrangeShops(shops: ShopItem[], { distance, order }: ShopChoice): ShopItem[] {
  const near = distance === 'all' ? shops : shops.filter((shop) => away(shop) <= Number(distance));
  const compare = COMPARE[order];
  return compare ? near.toSorted(compare) : near;
}
