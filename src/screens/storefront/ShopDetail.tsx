/*
 * Builds a shop's page from the route's params and connects the menu, the cart and the variant
 * sheet. ShopDetail only picks the key, while Storefront holds the state and hands it to children
 * that report back through callbacks. The add button of a product changes the cart at once or, if
 * there are variants, goes through SpecSheet first. In preview mode the rows get no add handler
 * and the cart total is left out, so the cart stays empty.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { readRows } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Tabs } from '../../components/controls/Tabs';
import { ListWithSideMenu } from '../../components/lists/ListWithSideMenu';
import { ErrorState } from '../../components/page/PageState';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { colors, space } from '../../components/tokens';
import type { Routes } from '../../services/navigation/routes';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { addToCart, type StorefrontCartLine } from './cart';
import { CART_TOTAL_SPACE, CartTotal } from './CartTotal';
import { DeliveryChoice, type DeliveryMode } from './DeliveryChoice';
import { GoodsRow } from './GoodsRow';
import { MerchantInfo } from './MerchantInfo';
import type { StorefrontProduct, StorefrontSpec } from './products';
import { SampleReviews } from './SampleReviews';
import { SAMPLE_REVIEWS, type ReviewFilter } from './sampleReviews';
import { SpecSheet } from './SpecSheet';
import { StorefrontHeader } from './StorefrontHeader';
import { parseShopOrSample, parseShopSettings } from './storefrontShop';
import { useStorefrontMenu } from './useStorefrontMenu';

type Params = Partial<NonNullable<Routes['ShopDetail']>>;

/** Page of one shop, with tabs for its products, reviews and certificates. */
export function ShopDetail() {
  // The preview flag is part of the key, so the preview and the real page of one shop don't share
  // a cart. Without the flag the key ends in "undefined", as in "12 undefined" against "12 true".
  const params = useParams('ShopDetail');
  // The new key resets the page and empties the cart when another shop is opened.
  return <Storefront key={`${parseShopOrSample(params).id} ${params.isPreview}`} {...params} />;
}

/**
 * `as const` keeps the keys as literal types, from which the type of the tab state is derived. A
 * new tab also needs its own branch in Storefront's JSX.
 */
const TABS = [
  { key: 'products', label: '商品' },
  { key: 'reviews', label: `评价 ${SAMPLE_REVIEWS.length}` },
  { key: 'merchant', label: '商家资质' },
] as const;

function Storefront(params: Params) {
  const { isPreview = false } = params;
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  // ShopDetail uses the same parser for the key, so the key and the page agree on the shop's id.
  const shop = parseShopOrSample(params);
  const settings = parseShopSettings(params);
  // In preview the hook gets no shop id, but the menu rows from the params. An empty id is turned
  // into undefined as well.
  const { sections, loading, failure, retry } = useStorefrontMenu(
    isPreview ? undefined : shop.id || undefined,
    isPreview ? readRows(params.customMenu) : [],
  );
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('products');
  // May hold a key that no section has, as it can at the start or after the menu has changed. The
  // list then falls back to the first section, so it needs at least one once loading has
  // succeeded.
  const [selectedSectionKey, setSelectedSectionKey] = useState('');
  // Kept here and not in SampleReviews, which is unmounted when the user switches tabs and would
  // forget the filter.
  const [reviewFilter, setReviewFilter] = useState<ReviewFilter>('all');
  const [mode, setMode] = useState<DeliveryMode>('delivery');
  const [cart, setCart] = useState<StorefrontCartLine[]>([]);
  // Undefined means that the sheet is closed: spreading it passes no product to SpecSheet.
  const [specChoice, setSpecChoice] = useState<{ product: StorefrontProduct; spec?: StorefrontSpec }>();
  const bottomPadding = CART_TOTAL_SPACE + bottom;

  // The updater form works on the latest cart, so two quick taps before the next render still give
  // a quantity of 2.
  const handleAddToCart = (product: StorefrontProduct, spec?: StorefrontSpec) =>
    setCart((before) => addToCart(before, product, spec));
  // Products with variants open the sheet with the first one already chosen, so confirming works
  // without another tap. Beef from the samples starts at 300g.
  const handleAddProduct = (product: StorefrontProduct) => {
    const spec = product.specs?.[0];
    if (spec) setSpecChoice({ product, spec });
    else handleAddToCart(product);
  };
  const handleConfirmAdd = () => {
    // The type allows a choice without a variant. Nothing is added then, and the sheet stays open.
    if (!specChoice?.spec) return;
    handleAddToCart(specChoice.product, specChoice.spec);
    setSpecChoice(undefined);
  };
  // Takes the variants out, so the detail page receives the product without specs.
  const openProduct = ({ specs: _specs, ...product }: StorefrontProduct) =>
    navigation.navigate('ProductDetail', { product });

  return (
    <View style={styles.screen}>
      <StorefrontHeader shop={shop} imageUrl={(isPreview && settings.coverImage) || shop.image} />
      {isPreview && (
        <AppText kind="small" color="warning" center style={styles.preview}>
          预览模式，仅展示效果，不可加入购物车
        </AppText>
      )}
      {settings.supportPickup && (
        <DeliveryChoice
          mode={mode}
          onSelect={setMode}
          distance={shop.distance}
          minOrderAmount={settings.minOrderAmount}
        />
      )}
      <Tabs fullWidth color="accentText" tabs={TABS} selectedKey={tab} onSelect={setTab} />
      {tab === 'products' && loading && (
        <View style={styles.skeleton}>
          <CardsSkeleton />
        </View>
      )}
      {tab === 'products' && !loading && failure && <ErrorState message={failure} onRetry={retry} />}
      {tab === 'products' && !loading && !failure && (
        <ListWithSideMenu
          groups={sections}
          selectedKey={sections.some(({ key }) => key === selectedSectionKey) ? selectedSectionKey : sections[0]!.key}
          onSelect={setSelectedSectionKey}
          emptyText="暂无商品"
          bottomPadding={bottomPadding}
          renderItem={(product, place) => (
            <GoodsRow
              product={product}
              hasTopBorder={place > 0}
              onPress={() => openProduct(product)}
              onAdd={isPreview ? undefined : () => handleAddProduct(product)}
            />
          )}
        />
      )}
      {tab === 'reviews' && (
        <SampleReviews filter={reviewFilter} onFilterChange={setReviewFilter} bottomPadding={bottomPadding} />
      )}
      {tab === 'merchant' && <MerchantInfo shop={shop} settings={settings} bottomPadding={bottomPadding} />}
      {!isPreview && <CartTotal cart={cart} />}
      <SpecSheet
        {...specChoice}
        onSelect={(spec) => specChoice && setSpecChoice({ ...specChoice, spec })}
        onConfirm={handleConfirmAdd}
        onClose={() => setSpecChoice(undefined)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.card },
  preview: { paddingVertical: space.s, paddingHorizontal: space.l, backgroundColor: colors.warningSoft },
  skeleton: { padding: space.l },
});
