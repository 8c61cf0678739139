import { useState } from 'react';

import type { Filter } from '../../components/layers/FilterPanel';
import { DISTANCE_OPTIONS, filterAndSortShops, SORT_OPTIONS } from '../../services/shops/filterAndSortShops';
import type { ShopItem } from '../../services/shops/shop';

/** Filters by distance, and the sort order. All lists of shops offer these beside their own filters. */
export function useShopFilters(): { filters: Filter[]; filterAndSort: (shops: ShopItem[]) => ShopItem[] } {
  const [distance, setDistance] = useState('all');
  const [order, setOrder] = useState('default');
  return {
    filters: [
      { title: '选择距离', options: DISTANCE_OPTIONS, selectedKey: distance, onSelect: setDistance },
      { title: '选择排序方式', options: SORT_OPTIONS, selectedKey: order, onSelect: setOrder },
    ],
    filterAndSort: (shops) => filterAndSortShops(shops, { distance, order }),
  };
}
