/*
 * Shows the products of one category as a grid and lets the merchant open, add or buy them.
 * Choosing a category loads its products, while the filter chips and the search text narrow down
 * the list already on the phone. A product with variants goes through `SpecPicker` first, and both
 * ways then meet in `addToCartOrBuy`. Adding goes through the shared cart, whereas buying skips it
 * and opens the checkout with a single line.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readRows, readText } from '../../api/core/fields';
import { getMerchantMallCategories } from '../../api/mall/merchantMall';
import { ChipSelect } from '../../components/controls/Chip';
import { SearchField } from '../../components/controls/SearchField';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState, ErrorCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { showAlert } from '../../platform/alerts/dialogs';
import { createCartItem, loadMallGoods, readProduct, type TerminalProduct } from '../../services/mall/terminalGoods';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { CartButton } from './CartButton';
import { checkCartChangeOrShowError } from './checkCartChangeOrShowError';
import { filterGoods, type GoodsFilter } from './filterGoods';
import { GoodsGridSkeleton, MallGoodsCard } from './MallGoodsCard';
import { SpecPicker, type SpecRequest } from './SpecPicker';
import { useMallPaymentsAndCheck } from './useMallPaymentsAndCheck';
import { useMerchantCart } from './useMerchantCart';

const FILTERS: { key: GoodsFilter; label: string }[] = [
  { key: 'all', label: '全部' },
  { key: 'recommend', label: '推荐' },
  { key: 'new', label: '新品' },
];

/**
 * The first category chip and the initial choice. Its key is never sent to the server:
 * `useMallGoods` turns it into `undefined`.
 */
const ALL = { key: 'all', label: '全部' };

/** The materials mall, where merchants buy equipment for their counter, such as speakers. */
export function TerminalMall() {
  const navigation = useAppNavigation();
  const { cart } = useMerchantCart();
  useMallPaymentsAndCheck();
  const [filter, setFilter] = useState<GoodsFilter>('all');
  const [searchText, setSearchText] = useState('');
  const [category, setCategory] = useState(ALL.key);
  // Keeps the pressed action together with the product, so that choosing a variant continues with
  // adding or buying as intended.
  const [specRequest, setSpecRequest] = useState<SpecRequest>();
  const { run } = useOneAtATime();
  const { isVeryNarrow } = useScreenSize();

  const categories = useScreenData(getMerchantMallCategories);
  const goods = useMallGoods(category);

  // `sku` is left out for products without variants, where `skus[0]` is `undefined`. The total for
  // buying is the bare price, which is right only for a line of one piece.
  const addToCartOrBuy = (product: TerminalProduct, purpose: SpecRequest['purpose'], sku = product.skus[0]) => {
    const line = createCartItem(product, sku);
    if (purpose === 'buy') return navigation.navigate('TerminalCheckout', { cartItems: [line], total: line.price });
    // The key includes the variant, so two variants of one product are different tasks. A missing
    // part simply becomes the text "undefined".
    return run(`${line.id} ${line.skuId} ${line.specLabel}`, async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: `「${line.name}」${line.specLabel ?? ''}` };
      // Success doesn't always mean that the server has the item: before the merchant is known,
      // the cart keeps the line and reports success at once.
      if (checkCartChangeOrShowError(await cart.addToCart(line), origin))
        showAlert(origin, '提示', '已添加到购物车', [{ text: '确定' }]);
    });
  };
  const handlePurposePress = (product: TerminalProduct, purpose: SpecRequest['purpose']) =>
    product.skus.length > 0 ? setSpecRequest({ product, purpose }) : void addToCartOrBuy(product, purpose);

  // Only `items` is replaced by the filtered list. `phase` and `loadedData` still describe the
  // whole category, so a search without matches doesn't look like a failed load.
  return (
    <Screen scroll={false} header={<ScreenHeader title="Lumora物料商城" right={<CartButton />} />}>
      <View style={styles.filters}>
        <View style={styles.search}>
          <SearchField background="card" placeholder="搜索商品..." value={searchText} onChangeText={setSearchText} />
        </View>
        <ChipSelect onPage label="筛选" options={FILTERS} selectedKey={filter} onSelect={setFilter} />
        <ChipSelect
          onPage
          label="分类"
          options={[
            ALL,
            ...readRows(categories.data).map(({ id, name }) => ({ key: String(id), label: readText(name) })),
          ]}
          selectedKey={category}
          onSelect={setCategory}
        />
      </View>
      <PagedListView
        list={{ ...goods, items: filterGoods(goods.items, { filter, searchText }) }}
        keyOf={({ id }) => id}
        numColumns={isVeryNarrow ? 1 : 2}
        gap="none"
        skeleton={<GoodsGridSkeleton />}
        contentContainerStyle={styles.grid}
        ListHeaderComponent={
          goods.failure && goods.phase === 'ready' ? (
            <View style={styles.failure}>
              <ErrorCard message={goods.failure} onRetry={goods.refresh} />
            </View>
          ) : undefined
        }
        empty={<EmptyState title="暂无商品" />}
        renderItem={({ item }) => (
          <MallGoodsCard
            product={item}
            onOpen={() => navigation.navigate('TerminalProductDetail', { product: item })}
            onAdd={() => handlePurposePress(item, 'cart')}
            onBuy={() => handlePurposePress(item, 'buy')}
          />
        )}
      />
      <SpecPicker
        request={specRequest}
        onClose={() => setSpecRequest(undefined)}
        onSelect={({ product, purpose }, sku) => {
          // Closing the picker first loses nothing, since the product and purpose come from the
          // callback's arguments, not from the state.
          setSpecRequest(undefined);
          void addToCartOrBuy(product, purpose, sku);
        }}
      />
    </Screen>
  );
}

/**
 * Loads all products of a category at once, since the phone does the search. Returns them in the form that
 * `PagedListView` needs.
 */
function useMallGoods(category: string) {
  // A chip for id 12 has the key "12", which is passed on as `wanted`. If the response has no
  // data, `data` stays `undefined`, which keeps a failure distinct from an empty category.
  const goods = useScreenData(category, async (wanted) => {
    const { data, ...response } = await loadMallGoods(wanted === ALL.key ? undefined : wanted);
    return { ...response, data: data?.map(readProduct) };
  });
  // `busy` covers the refreshes started below, not the loading after a change of category.
  const { busy, run } = useOneAtATime();
  const { dataKey, data, failure, isSignedOut, reload } = goods;
  // Data takes precedence over a failure: if a reload fails while products are there, the phase
  // stays "ready" and the error card appears above them. Without data, the same failure gives
  // "failed".
  return {
    dataKey,
    items: data ?? [],
    loadedData: data,
    phase: data ? ('ready' as const) : failure ? ('failed' as const) : ('loading' as const),
    failure,
    isSignedOut,
    hasNextPage: false,
    refreshing: busy && data !== undefined,
    refresh: () => void run(reload),
    loadingMore: false,
    incomplete: false,
    // Nothing to do, because all products arrive in one response and `hasNextPage` is false.
    loadMore: () => {},
  };
}

/**
 * With example values of 16 for `l` and 12 for `m`, the grid has a padding of 16 - 6 = 10, and the
 * card's own 6 brings it back to 16. The error card isn't a product card, so `failure` adds the 6
 * itself to line up.
 */
const styles = StyleSheet.create({
  filters: { gap: space.s, paddingHorizontal: space.l, paddingTop: space.s, paddingBottom: space.m },
  search: { flexDirection: 'row' },
  // Each card already has half of the gap as its own padding.
  grid: { paddingHorizontal: space.l - space.m / 2, paddingTop: 0 },
  failure: { paddingHorizontal: space.m / 2, paddingBottom: space.m },
});
