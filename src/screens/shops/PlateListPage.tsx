/*
 * Shows the shops of one category, narrowed in two steps: first by the chosen subcategory, then by
 * the shared shop filters, which also sort. Shops and subcategories load independently, so the
 * list doesn't wait for the filter options. `found` stays undefined during loading, which
 * separates the skeleton from an empty result.
 */
import { useState } from 'react';

import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import { FilteredPage } from '../../components/page/FilteredPage';
import { EmptyState, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ShopCardList, ShopCardsSkeleton } from '../../domains/shops/ShopCardList';
import { useShopFilters } from '../../domains/shops/useShopFilters';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useParams } from '../../services/navigation/useParams';
import { useCategoryShops } from './useCategoryShops';

/** Lists the shops of one category (板块) near the user or the chosen place. */
export function PlateListPage() {
  const { plateKey = '', plateName = '板块' } = useParams('PlateListPage');
  const { found, retry } = useCategoryShops(plateKey);
  const subcategories = useSubcategories(plateKey);
  const [subcategory, setSubcategory] = useState('all');
  const { filters, filterAndSort } = useShopFilters();

  // An empty list means that there is nothing to choose from, so the label is just "全部". While the
  // subcategories are loading, the longer label is used.
  const subcategoryOptions = [
    { key: 'all', label: subcategories?.length === 0 ? '全部' : '全部商家类型' },
    ...(subcategories ?? []),
  ];
  // The key "all" becomes NaN, which lets all shops through below. The key "12" becomes 12 and
  // keeps the shops whose `subCategoryIds` contain 12.
  const chosenId = Number(subcategory);
  const matchingShops =
    found?.shops.filter(({ subCategoryIds }) => Number.isNaN(chosenId) || subCategoryIds.includes(chosenId)) ?? [];
  const visibleShops = filterAndSort(matchingShops);

  return (
    <Screen scroll={false} background="card" header={<ScreenHeader transparent title={plateName} />}>
      <FilteredPage
        icon="xdianpu"
        title={plateName}
        count={found && visibleShops.length}
        filters={[
          { title: '选择商家类型', options: subcategoryOptions, selectedKey: subcategory, onSelect: setSubcategory },
          ...filters,
        ]}
      >
        {!found && <ShopCardsSkeleton label="加载附近店铺中…" />}
        {found?.failure && <ErrorState message={found.failure} onRetry={retry} />}
        {found && !found.failure && visibleShops.length === 0 && <EmptyState drawing="closedStreet" title="暂无店铺" />}
        {visibleShops.length > 0 && <ShopCardList shops={visibleShops} />}
      </FilteredPage>
    </Screen>
  );
}

function useSubcategories(plateKey: string) {
  // A failed request gives an empty list instead of an error, because the shops can still be shown
  // without this filter.
  const { data: subcategories } = useLatestResult(plateKey || undefined, async (shop_category_id) => {
    const { success, data } = await apiService.getShopSubcategories({ shop_category_id });
    return success
      ? readRows(data).map(({ id, key, label }) => ({ key: String(id ?? key), label: readText(label) }))
      : [];
  });
  // Without a category no subcategories are coming, so return an empty list instead of leaving the
  // page with undefined, which stands for loading.
  return plateKey ? subcategories : [];
}
