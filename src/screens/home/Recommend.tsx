import { useState } from 'react';

import { FilteredPage } from '../../components/page/FilteredPage';
import { EmptyState, ErrorCard, ErrorState } from '../../components/page/PageState';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { PaleShops, ShopCards } from '../../domains/shops/ShopCards';
import { useShopOrder } from '../../domains/shops/useShopOrder';
import { HomeBanners } from './HomeBanners';
import { HomeIconGrid } from './HomeIconGrid';
import { LocationHint } from './LocationHint';
import { useCityChooserOnce } from './useCityChooserOnce';
import { useHomeEntries } from './useHomeEntries';
import { useNearbyShops } from './useNearbyShops';

/** Banners, ways into the app and the nearest shops, filtered and ordered on the phone. */
export function Recommend() {
  const { banners, icons, reload } = useHomeEntries();
  const { nearby, refresh } = useNearbyShops();
  const [refreshing, setRefreshing] = useState(false);
  const [category, setCategory] = useState('all');
  const { filters, arrange } = useShopOrder();
  useCityChooserOnce(nearby?.hint !== undefined && nearby.hint !== 'region_missing');

  const refreshAll = () => {
    setRefreshing(true);
    void reload()
      .then(refresh)
      .finally(() => setRefreshing(false));
  };
  const categories = [{ key: 'all', label: '全部分类' }, ...(icons ?? []).map(({ key, label }) => ({ key, label }))];
  const shown = arrange(nearby?.shops.filter((shop) => category === 'all' || shop.category === category) ?? []);

  return (
    <FilteredPage
      icon="xdianpu"
      title="推荐"
      count={nearby && shown.length}
      filters={[{ title: '选择分类', options: categories, selectedKey: category, onSelect: setCategory }, ...filters]}
      refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={refreshAll} />}
      top={
        <>
          <HomeBanners banners={banners} />
          <HomeIconGrid icons={icons} />
        </>
      }
    >
      {nearby?.hint && <LocationHint hint={nearby.hint} onRetry={refreshAll} />}
      {!nearby && <PaleShops />}
      {nearby?.failure &&
        (nearby.shops.length > 0 ? (
          <ErrorCard message={nearby.failure} onRetry={refreshAll} />
        ) : (
          <ErrorState message={nearby.failure} onRetry={refreshAll} />
        ))}
      {nearby && !nearby.failure && nearby.hint !== 'region_missing' && shown.length === 0 && (
        <EmptyState drawing="closedStreet" title="暂无店铺" />
      )}
      {shown.length > 0 && <ShopCards showPoints shops={shown} />}
    </FilteredPage>
  );
}
