/*
 * Lists the factory's products, narrowed by a status tab and a search on the name. The full list,
 * the tab and the search text are the state, and the visible products are derived from them on
 * each render. A card sends a whole changed product back through `change`, and the new list passes
 * through the same filter, so a product leaves the current tab as soon as its status no longer
 * fits.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { IconButton } from '../../../components/controls/IconButton';
import { SearchField } from '../../../components/controls/SearchField';
import { Tabs } from '../../../components/controls/Tabs';
import { EmptyState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { TabHeader } from '../../../components/page/TabHeader';
import { space } from '../../../components/tokens';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { presentAlert } from '../../../platform/alerts/alert';
import type { FactoryProduct } from '../../../services/navigation/routeRecords';
import { ProductCard } from './ProductCard';
import { filterProducts, SAMPLE_PRODUCTS } from './products';

/**
 * `as const` keeps the keys as literals, from which the type of `status` is built. Apart from
 * `all`, a key has to equal the `status` value of the products it should show.
 */
const TABS = [
  { key: 'all', label: '全部' },
  { key: 'on_sale', label: '在售' },
  { key: 'off_sale', label: '已下架' },
  { key: 'pending_review', label: '待审核' },
] as const;

/** The factory's products, with sample data. Changes aren't saved: they are lost when the bottom tabs unmount. */
export function FactoryGoods() {
  const [products, setProducts] = useState(SAMPLE_PRODUCTS);
  const [status, setStatus] = useState<(typeof TABS)[number]['key']>('all');
  const [searchText, setSearchText] = useState('');
  const shown = filterProducts(products, status, searchText);
  const scrollRef = useResultCountAnnouncement([status, searchText], shown.length);
  // Replaces the product with the same id and keeps the order; an unknown id changes nothing. The
  // updater form starts from the latest list, so quick changes to two different products both
  // survive.
  const change = (changed: FactoryProduct) =>
    setProducts((old) => old.map((product) => (product.id === changed.id ? changed : product)));
  // The `!` holds because `status` can only be a key from `TABS`.
  const { label } = TABS.find(({ key }) => key === status)!;

  return (
    <Screen
      scrollRef={scrollRef}
      header={
        <>
          <TabHeader
            sample
            title="商品管理"
            right={
              <IconButton
                name="xtianjia"
                label="添加商品"
                onPress={() => presentAlert('添加商品', '跳转到添加商品页面')}
              />
            }
          />
          <View style={styles.search}>
            <SearchField
              background="card"
              placeholder="搜索商品名称..."
              value={searchText}
              onChangeText={setSearchText}
            />
          </View>
          <Tabs fullWidth tabs={TABS} selectedKey={status} onSelect={setStatus} />
        </>
      }
      refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
    >
      {shown.map((product) => (
        <ProductCard key={product.id} product={product} onChange={change} />
      ))}
      {shown.length === 0 && <EmptyState title={status === 'all' ? '暂无商品' : `暂无${label}商品`} />}
    </Screen>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.xs },
});
