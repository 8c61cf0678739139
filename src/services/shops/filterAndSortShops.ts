import type { ShopItem } from './shop';

/**
 * How to filter and sort shops that are already loaded. The values are keys of `DISTANCE_OPTIONS` and `SORT_OPTIONS`.
 */
export interface ShopListOptions {
  /** The maximum distance in kilometres, or "all". */
  distance: string;
  order: string;
}

export const DISTANCE_OPTIONS = [
  { key: 'all', label: '距离不限' },
  ...['1', '3', '5', '10', '20'].map((key) => ({ key, label: `${key}km 内`, shortLabel: `${key}km` })),
];

export const SORT_OPTIONS = [
  { key: 'default', label: '智能排序' },
  { key: 'rating', label: '评分优先' },
  { key: 'sales', label: '销量优先' },
  { key: 'distance', label: '距离优先' },
];

const distanceOrMax = ({ distance }: ShopItem) => distance ?? Number.MAX_VALUE;
const compareDistance = (a: ShopItem, b: ShopItem) => distanceOrMax(a) - distanceOrMax(b);

const COMPARATORS: Record<string, (a: ShopItem, b: ShopItem) => number> = {
  rating: (a, b) => (b.rating ?? 0) - (a.rating ?? 0) || compareDistance(a, b),
  sales: (a, b) => b.sales - a.sales || compareDistance(a, b),
  distance: compareDistance,
};

/**
 * Returns the shops within the maximum distance, in the selected order. Shops that are equal stay in the server's
 * order, and so do all shops if no other order is selected.
 */
export function filterAndSortShops(shops: ShopItem[], { distance, order }: ShopListOptions): ShopItem[] {
  const near = distance === 'all' ? shops : shops.filter((shop) => distanceOrMax(shop) <= Number(distance));
  const compare = COMPARATORS[order];
  return compare ? near.toSorted(compare) : near;
}
