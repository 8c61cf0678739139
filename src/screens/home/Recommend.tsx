/*
 * Combines two independent sources, the banners with icons and the nearby shops, into one
 * filterable page. The icons also serve as the categories of the filter. Category and filters only
 * narrow the shops already loaded, while pulling down or retrying loads both sources again.
 */
import { useState } from 'react';

import { FilteredPage } from '../../components/page/FilteredPage';
import { EmptyState, ErrorCard, ErrorState } from '../../components/page/PageState';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { ShopCardList, ShopCardsSkeleton } from '../../domains/shops/ShopCardList';
import { useShopFilters } from '../../domains/shops/useShopFilters';
import { HomeBanners } from './HomeBanners';
import { HomeIconGrid } from './HomeIconGrid';
import { LocationHint } from './LocationHint';
import { useHomeBannersAndIcons } from './useHomeBannersAndIcons';
import { useNearbyShops } from './useNearbyShops';
import { useOpenCityChooserOnce } from './useOpenCityChooserOnce';

/** Shows banners, shortcuts and nearby shops. Shops are filtered and sorted on the phone. */
export function Recommend() {
  const { banners, icons, reload } = useHomeBannersAndIcons();
  const { nearby, refresh } = useNearbyShops();
  const [refreshing, setRefreshing] = useState(false);
  const [category, setCategory] = useState('all');
  const { filters, filterAndSort } = useShopFilters();
  // False while the shops are loading and for 'region_missing', so only a failed attempt to locate
  // the phone counts.
  useOpenCityChooserOnce(nearby?.hint !== undefined && nearby.hint !== 'region_missing');

  // Runs one after the other: the shops are requested again once the banners and icons are done.
  // The spinner stays until both have ended, and also stops after an error.
  const refreshAll = () => {
    setRefreshing(true);
    void reload()
      .then(refresh)
      .finally(() => setRefreshing(false));
  };
  const categories = [{ key: 'all', label: '全部分类' }, ...(icons ?? []).map(({ key, label }) => ({ key, label }))];
  // Before the first result, this is an empty list. Shops match by the key of the icon, not by its
  // label.
  const shown = filterAndSort(nearby?.shops.filter((shop) => category === 'all' || shop.category === category) ?? []);

  // The count stays undefined until there is a result, so loading isn't shown as 0. A failure
  // appears as a card if shops are still available, and otherwise fills the page. The empty state
  // is left out after a failure or for 'region_missing', because those messages already explain
  // the missing shops.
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
      {!nearby && <ShopCardsSkeleton />}
      {nearby?.failure &&
        (nearby.shops.length > 0 ? (
          <ErrorCard message={nearby.failure} onRetry={refreshAll} />
        ) : (
          <ErrorState message={nearby.failure} onRetry={refreshAll} />
        ))}
      {nearby && !nearby.failure && nearby.hint !== 'region_missing' && shown.length === 0 && (
        <EmptyState drawing="closedStreet" title="暂无店铺" />
      )}
      {shown.length > 0 && <ShopCardList showsPointsRatio shops={shown} />}
    </FilteredPage>
  );
}
