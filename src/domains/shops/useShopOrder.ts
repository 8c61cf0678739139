import { useState } from 'react';

import type { Filter } from '../../components/layers/FilterPanel';
import { arrangeShops, DISTANCES, ORDERS } from '../../services/shops/arrangeShops';
import type { ShopItem } from '../../services/shops/shop';

/** How far away shops may be and which come first: the filters that every list of shops offers beside its own. */
export function useShopOrder(): { filters: Filter[]; arrange: (shops: ShopItem[]) => ShopItem[] } {
  const [distance, setDistance] = useState('all');
  const [order, setOrder] = useState('default');
  return {
    filters: [
      { title: '选择距离', options: DISTANCES, selectedKey: distance, onSelect: setDistance },
      { title: '选择排序方式', options: ORDERS, selectedKey: order, onSelect: setOrder },
    ],
    arrange: (shops) => arrangeShops(shops, { distance, order }),
  };
}
