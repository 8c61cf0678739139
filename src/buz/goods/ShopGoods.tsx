/*
 * Lists the merchant's products under tabs, with a search field and a button to add one. The tab
 * and the merchant select what is requested from the server, while the search text only filters
 * rows that are already loaded. Changes made on a card are written into the loaded rows, and a
 * product saved elsewhere arrives as an app event that reloads the list.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readRows, type Id } from '../../api/core/fields';
import { getMerchantGoodsList } from '../../api/mall/merchantGoods';
import { IconButton } from '../../components/controls/IconButton';
import { SearchField } from '../../components/controls/SearchField';
import { Tabs } from '../../components/controls/Tabs';
import { PagedListView, type PagedListViewRef } from '../../components/lists/PagedListView';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { usePagedList } from '../../hooks/usePagedList';
import { appEvents, type AppEvents } from '../../services/appEvents';
import type { ShopGoodsItem } from '../../services/navigation/routeRecords';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useMerchant } from '../common/useMerchantAccount';
import { toGoodsItem } from './goodsItem';
import { OwnGoodsCard } from './OwnGoodsCard';

/**
 * Each `filter` is spread into the server query as it stands. The first two filters go by approval
 * status and the last two by shelf state; 全部 adds no condition.
 */
const TABS = [
  { key: 'all', label: '全部', filter: {} },
  { key: 'draft', label: '草稿箱', filter: { status: 0 } },
  { key: 'pending', label: '待审核', filter: { status: 1 } },
  { key: 'onShelf', label: '在售', filter: { shelf_status: 1 } },
  { key: 'offShelf', label: '已下架', filter: { shelf_status: 0 } },
] as const;

/**
 * Derived from the table, so a new tab only needs an entry there.
 */
type Tab = (typeof TABS)[number]['key'];

/** The merchant's products, including drafts and products that await approval. */
export function ShopGoods() {
  const { navigate } = useAppNavigation();
  const { account, merchantId } = useMerchant();
  // The search text and the tab live above the list, so they are kept when the list is replaced by
  // the skeleton.
  const [searchText, setSearchText] = useState('');
  const [tab, setTab] = useState<Tab>('all');
  const add = () => navigate('ShopGoodsEdit');
  // The screen itself doesn't scroll, because the list does. Without a merchant id there is
  // nothing to request, so a hint to register takes the list's place.
  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader title="商品管理" right={<IconButton name="plus" size={26} label="添加商品" onPress={add} />} />
      }
    >
      <View style={styles.search}>
        <SearchField
          background="card"
          placeholder="搜索商品名称、分类..."
          value={searchText}
          onChangeText={setSearchText}
        />
      </View>
      <Tabs fullWidth tabs={TABS} selectedKey={tab} onSelect={setTab} />
      <View style={styles.list}>
        <LoadableContent screenData={account} skeleton={<CardsSkeleton withMargins />}>
          {() =>
            merchantId ? (
              <GoodsList merchantId={merchantId} tab={tab} searchText={searchText} onAdd={add} />
            ) : (
              <EmptyState title="请先完成商家入驻" />
            )
          }
        </LoadableContent>
      </View>
    </Screen>
  );
}

interface ListProps {
  merchantId: Id;
  tab: Tab;
  searchText: string;
  onAdd: () => void;
}

/**
 * Identifies a row for both the paged list and its view, so both agree on which product is which.
 */
const keyOf = ({ id }: ShopGoodsItem) => id;

/**
 * Goes into the request and into `usePagedList`; the two must agree on how long a full page is.
 */
const PAGE_SIZE = 200;

function GoodsList({ merchantId, tab, searchText, onAdd }: ListProps) {
  // The phone does the search: `PagedListView` loads more pages until enough products match.
  const goods = usePagedList(
    { merchantId, tab },
    async (wanted, page) => {
      // Uses `wanted` instead of the props, so that a request keeps to the tab and merchant it was
      // started for, even if the props change meanwhile.
      const filter = TABS.find(({ key }) => key === wanted.tab)?.filter;
      const query = { merchant_id: wanted.merchantId, ...filter, page, pageSize: PAGE_SIZE };
      const { data, ...response } = await getMerchantGoodsList(query);
      // Only the rows are converted. Other fields of the page are kept, and missing data stays
      // missing instead of becoming an empty page.
      return { ...response, data: data && { ...data, list: readRows(data.list).map(toGoodsItem) } };
    },
    { keyOf, pageSize: PAGE_SIZE },
  );
  const listRef = useRef<PagedListViewRef<ShopGoodsItem>>(null);
  // An effect event, so the listener that is registered once still uses the `goods` of the latest
  // render.
  const showSavedGoods = useEffectEvent(({ isNew }: AppEvents['shopGoodsSaved']) => {
    goods.reload();
    // The server lists new products first.
    if (isNew) listRef.current?.scrollToOffset({ offset: 0 });
  });
  // The result of `listen` is returned as the effect's cleanup, so it has to end the listening
  // when the list is unmounted.
  useEffect(() => appEvents.listen('shopGoodsSaved', showSavedGoods), []);

  // Changes the one row in place, without a request, so the list keeps its length and scroll
  // position.
  const updateShelf = (id: string, isOnShelf: boolean) =>
    goods.updateRows((item) => (item.id === id ? { ...item, isOnShelf } : item));
  // Returning undefined drops the row at once. The reload is needed because later products move up
  // on the server: after a deletion on page 1, the former product 201 becomes number 200, and page
  // 2 would begin with the former 202.
  const handleRemoved = (id: string) => {
    goods.updateRows((item) => (item.id === id ? undefined : item));
    goods.reload();
  };

  // The view gets the filtered rows but otherwise the state and functions of the full list, so it
  // can still load further pages during a search.
  return (
    <PagedListView
      ref={listRef}
      list={{ ...goods, items: filterGoods(goods.items, searchText) }}
      keyOf={keyOf}
      empty={
        <EmptyState
          title={searchText ? '未找到相关商品' : '暂无商品'}
          action={{ label: '添加商品', icon: 'plus', onPress: onAdd }}
        />
      }
      renderItem={({ item }) => (
        <OwnGoodsCard
          item={item}
          merchantId={merchantId}
          onShelfChanged={(isOnShelf) => updateShelf(item.id, isOnShelf)}
          onRemoved={() => handleRemoved(item.id)}
          onOutcomeUnknown={goods.reload}
        />
      )}
    />
  );
}

/**
 * Finds the search text in the name, category or description, ignoring case and surrounding
 * spaces. A missing text counts as no match. Without a search text, the same array is returned.
 */
function filterGoods(items: ShopGoodsItem[], searchText: string): ShopGoodsItem[] {
  const wanted = searchText.trim().toLowerCase();
  const has = (text?: string) => text?.toLowerCase().includes(wanted);
  return wanted === ''
    ? items
    : items.filter(({ name, category, description }) => has(name) || has(category) || has(description));
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingHorizontal: space.l, paddingTop: space.s },
  list: { flex: 1 },
});
