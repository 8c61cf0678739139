import { useState } from 'react';

import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import { FilteredPage } from '../../components/page/FilteredPage';
import { EmptyState, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { PaleShops, ShopCards } from '../../domains/shops/ShopCards';
import { useShopOrder } from '../../domains/shops/useShopOrder';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useParams } from '../../services/navigation/useParams';
import { usePlateShops } from './usePlateShops';

/** The shops of one category around the user. */
export function PlateListPage() {
  const { plateKey = '', plateName = '板块' } = useParams('PlateListPage');
  const { found, retry } = usePlateShops(plateKey);
  const subcategories = useSubcategories(plateKey);
  const [subcategory, setSubcategory] = useState('all');
  const { filters, arrange } = useShopOrder();

  const types = [
    { key: 'all', label: subcategories?.length === 0 ? '全部' : '全部商家类型' },
    ...(subcategories ?? []),
  ];
  const chosen = Number(subcategory);
  const fitting =
    found?.shops.filter(({ subCategoryIds }) => Number.isNaN(chosen) || subCategoryIds.includes(chosen)) ?? [];
  const shown = arrange(fitting);

  return (
    <Screen scroll={false} background="card" header={<ScreenHeader transparent title={plateName} />}>
      <FilteredPage
        icon="xdianpu"
        title={plateName}
        count={found && shown.length}
        filters={[
          { title: '选择商家类型', options: types, selectedKey: subcategory, onSelect: setSubcategory },
          ...filters,
        ]}
      >
        {!found && <PaleShops label="加载附近店铺中…" />}
        {found?.failure && <ErrorState message={found.failure} onRetry={retry} />}
        {found && !found.failure && shown.length === 0 && <EmptyState drawing="closedStreet" title="暂无店铺" />}
        {shown.length > 0 && <ShopCards shops={shown} />}
      </FilteredPage>
    </Screen>
  );
}

function useSubcategories(plateKey: string) {
  const { latest } = useLatestResult(plateKey || undefined, async (shop_category_id) => {
    const { success, data } = await apiService.getShopSubcategories({ shop_category_id });
    return success
      ? readRows(data).map(({ id, key, label }) => ({ key: String(id ?? key), label: readText(label) }))
      : [];
  });
  return plateKey ? latest : [];
}
