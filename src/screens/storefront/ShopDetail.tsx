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
import { CART_ROOM, CartBar } from './CartBar';
import { DeliveryChoice, type Fulfilment } from './DeliveryChoice';
import { GoodsRow } from './GoodsRow';
import { MerchantInfo } from './MerchantInfo';
import type { StorefrontProduct, StorefrontSpec } from './products';
import { Reviews } from './Reviews';
import { REVIEWS, type ReviewFilter } from './sampleReviews';
import { SpecSheet } from './SpecSheet';
import { StorefrontHead } from './StorefrontHead';
import { readSettings, readShop } from './storefrontShop';
import { useShelves } from './useShelves';

type Params = Partial<NonNullable<Routes['ShopDetail']>>;

/** A shop's goods, what people say of them, and who sells them. */
export function ShopDetail() {
  const params = useParams('ShopDetail');
  // Another shop begins anew, with an empty cart.
  return <Storefront key={`${readShop(params).id} ${params.isPreview}`} {...params} />;
}

const TABS = [
  { key: 'products', label: '商品' },
  { key: 'reviews', label: `评价 ${REVIEWS.length}` },
  { key: 'merchant', label: '商家资质' },
] as const;

function Storefront(params: Params) {
  const { isPreview = false } = params;
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  const shop = readShop(params);
  const settings = readSettings(params);
  const { shelves, loading, failure, retry } = useShelves(
    isPreview ? undefined : shop.id || undefined,
    isPreview ? readRows(params.customMenu) : [],
  );
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('products');
  const [shelf, setShelf] = useState('');
  const [reviewFilter, setReviewFilter] = useState<ReviewFilter>('all');
  const [mode, setMode] = useState<Fulfilment>('delivery');
  const [cart, setCart] = useState<StorefrontCartLine[]>([]);
  const [choice, setChoice] = useState<{ product: StorefrontProduct; spec?: StorefrontSpec }>();
  const room = CART_ROOM + bottom;

  const handleAddToCart = (product: StorefrontProduct, spec?: StorefrontSpec) =>
    setCart((before) => addToCart(before, product, spec));
  const handleAddProduct = (product: StorefrontProduct) => {
    const spec = product.specs?.[0];
    if (spec) setChoice({ product, spec });
    else handleAddToCart(product);
  };
  const handleConfirmAdd = () => {
    if (!choice?.spec) return;
    handleAddToCart(choice.product, choice.spec);
    setChoice(undefined);
  };
  const openProduct = ({ specs: _specs, ...product }: StorefrontProduct) =>
    navigation.navigate('ProductDetail', { product });

  return (
    <View style={styles.screen}>
      <StorefrontHead shop={shop} picture={(isPreview && settings.coverImage) || shop.image} />
      {isPreview && (
        <AppText kind="small" color="warning" center style={styles.preview}>
          预览模式，仅展示效果，不可加入购物车
        </AppText>
      )}
      {settings.supportPickup && (
        <DeliveryChoice
          mode={mode}
          onChoose={setMode}
          distance={shop.distance}
          minOrderAmount={settings.minOrderAmount}
        />
      )}
      <Tabs fullWidth color="accentText" tabs={TABS} selectedKey={tab} onSelect={setTab} />
      {tab === 'products' && loading && (
        <View style={styles.pale}>
          <CardsSkeleton />
        </View>
      )}
      {tab === 'products' && !loading && failure && <ErrorState message={failure} onRetry={retry} />}
      {tab === 'products' && !loading && !failure && (
        <ListWithSideMenu
          groups={shelves}
          selectedKey={shelves.some(({ key }) => key === shelf) ? shelf : shelves[0]!.key}
          onSelect={setShelf}
          emptyText="暂无商品"
          bottomPadding={room}
          renderItem={(product, place) => (
            <GoodsRow
              product={product}
              lined={place > 0}
              onPress={() => openProduct(product)}
              onAdd={isPreview ? undefined : () => handleAddProduct(product)}
            />
          )}
        />
      )}
      {tab === 'reviews' && <Reviews filter={reviewFilter} onFilter={setReviewFilter} bottom={room} />}
      {tab === 'merchant' && <MerchantInfo shop={shop} settings={settings} bottom={room} />}
      {!isPreview && <CartBar cart={cart} />}
      <SpecSheet
        {...choice}
        onChoose={(spec) => choice && setChoice({ ...choice, spec })}
        onConfirm={handleConfirmAdd}
        onClose={() => setChoice(undefined)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.card },
  preview: { paddingVertical: space.s, paddingHorizontal: space.l, backgroundColor: colors.warningSoft },
  pale: { padding: space.l },
});
