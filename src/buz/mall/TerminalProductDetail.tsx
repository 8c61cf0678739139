/*
 * Shows one product and lets the user choose a specification and a quantity, then add it to the
 * cart or go straight to the checkout. The navigation parameter must have an id and pass through
 * readProduct before the details are rendered. Without an id, an empty state appears instead. The
 * cart line, price and stock are derived on each render from the chosen index and the quantity, so
 * the screen and both buttons work with the same line. The HTML description is loaded separately
 * by product id, so the rest of the page doesn't wait for it.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { readText } from '../../api/core/fields';
import { getMerchantMallGoodsDetail } from '../../api/mall/merchantMall';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Stepper } from '../../components/controls/Stepper';
import { Amount } from '../../components/figures/Amount';
import { GalleryHeader } from '../../components/figures/GalleryHeader';
import { Grid } from '../../components/lists/Grid';
import { EmptyState, ErrorCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ScrollToTopFab } from '../../components/page/ScrollToTopFab';
import { hasHtmlContent } from '../../components/richText/htmlToText';
import { ProductDetailRichText } from '../../components/richText/ProductDetailRichText';
import { MIN_TOUCH_SIZE, space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { parseAllImageUrls } from '../../services/mall/mallImages';
import { createCartItem, readProduct, readStock, type TerminalProduct } from '../../services/mall/terminalGoods';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { CartButton } from './CartButton';
import { checkCartChangeOrShowError } from './checkCartChangeOrShowError';
import { SpecCard } from './SpecCard';
import { useMerchantCart } from './useMerchantCart';

export function TerminalProductDetail() {
  const { product } = useParams('TerminalProductDetail');
  // A link can also open this page, so any field of the product may be missing.
  if (readText(product?.id)) {
    // The assertion relies on the check above: a missing product gives an undefined id, which must
    // not count as text.
    const read = readProduct(product!);
    // The key remounts the details when the id changes, so a chosen index and quantity can't carry
    // over to another product with other SKUs. The image from the parameter is used only if
    // readProduct gives null or undefined.
    return <ProductDetails key={read.id} product={{ ...read, image: read.image ?? product!.image }} />;
  }
  return (
    <Screen header={<ScreenHeader title="商品详情" />}>
      <EmptyState drawing="puzzled" title="商品信息不存在" />
    </Screen>
  );
}

/** When the page has scrolled further than this, a button to scroll to the top appears. */
const SCROLL_TO_TOP_THRESHOLD = 240;

function ProductDetails({ product }: { product: TerminalProduct }) {
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  const scrollRef = useRef<ScrollViewInstance>(null);
  // Stores only which side of the threshold the page is on, not the offset, so scrolling on within
  // one side leaves the state unchanged.
  const [isFarDown, setFarDown] = useState(false);
  const { isNarrow } = useScreenSize();
  const { cart } = useMerchantCart();
  const { busy, run } = useOneAtATime();
  // An index into product.skus. It stays 0 for a product without SKUs.
  const [skuIndex, setSkuIndex] = useState(0);
  const [quantity, setQuantity] = useState(1);

  const { skus } = product;
  // Undefined if the product has no SKUs. The line is then built from the product alone, and the
  // stock comes from the product.
  const sku = skus[skuIndex];
  const images = parseAllImageUrls(product.image_url);
  // The first gallery image becomes the image of the cart line. product.image is used only if the
  // gallery is empty.
  const line = createCartItem({ ...product, image: images[0] ?? product.image }, sku, quantity);
  // A chosen SKU decides alone: if its stock is null, the product's stock isn't used instead. Null
  // hides the number and leaves the stepper without a maximum, whereas 0 is shown as a stock and
  // passed on as the maximum.
  const stock = sku ? readStock(sku) : product.stock;

  // The function keeps the line and quantity from the render in which the button was pressed. If
  // the user moves the stepper from 2 to 3 during the request, the message still reports the 2
  // that were sent.
  const handleAddToCart = () =>
    run(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: `「${line.name}」` };
      // This also ends the action when a sign-in is required. In that case
      // checkCartChangeOrShowError shows no alert itself.
      if (!checkCartChangeOrShowError(await cart.addToCart(line, quantity), origin)) return;
      const added = `已添加 ${quantity} 件商品到购物车`;
      // If the user has left the page during the request, they only get the message. Offering the
      // cart here would navigate from a page that they no longer see.
      if (!origin.isPageVisible()) return showAlert(origin, '提示', added);
      if (await showConfirm(origin, '提示', added, { yes: '去购物车', no: '继续购物' }))
        navigation.navigate('TerminalCart');
    });
  // Bypasses the cart: the single line travels as a navigation parameter, and the checkout prefers
  // it to the contents of the cart. For a price of 12.5 and a quantity of 2, the total passed is
  // 25.
  const handleBuyNow = () =>
    navigation.navigate('TerminalCheckout', { cartItems: [line], total: line.price * quantity });

  // The scroll button is a sibling of the screen, not part of its content, so it stays in place
  // while the content moves. Both share scrollRef: the screen attaches it, and the button scrolls
  // through it.
  return (
    <>
      <Screen
        unpadded
        title="商品详情"
        background="card"
        scrollRef={scrollRef}
        onScroll={({ nativeEvent }) => setFarDown(nativeEvent.contentOffset.y > SCROLL_TO_TOP_THRESHOLD)}
        footer={
          <View style={styles.actions}>
            <CartButton />
            <Button
              widthInLetters={5}
              kind="outline"
              label="加入购物车"
              busy={busy}
              onPress={() => void handleAddToCart()}
            />
            <Button widthInLetters={5} label="立即购买" onPress={handleBuyNow} />
          </View>
        }
      >
        <GalleryHeader hasLightButtons isProduct images={images} emptyText="暂无商品图片" actions={[]} />
        <View style={styles.page}>
          <View>
            <Amount size="l" decimals="shortest" color="accentText" value={line.price} />
            <AppText kind="heading" accessibilityRole="header">
              {product.name}
            </AppText>
          </View>
          <View style={styles.part}>
            {skus.length > 0 && (
              <>
                <AppText kind="title">选择规格</AppText>
                <View accessibilityRole="radiogroup" aria-label="选择规格">
                  <Grid columns={isNarrow ? 1 : 2} gap="s">
                    {skus.map((each, index) => (
                      <SpecCard
                        key={index}
                        sku={each}
                        selected={index === skuIndex}
                        endContent={null}
                        onPress={() => setSkuIndex(index)}
                      />
                    ))}
                  </Grid>
                </View>
              </>
            )}
            <AppText kind="small" color="textSoft">
              {stock === null ? '商品' : `库存 ${stock} | 商品`}
            </AppText>
          </View>
          <View style={styles.count}>
            <AppText kind="title">数量</AppText>
            <Stepper label="数量" value={quantity} max={stock === null ? undefined : stock} onChange={setQuantity} />
          </View>
          {product.description && (
            <View style={styles.part}>
              <AppText kind="title" accessibilityRole="header">
                商品描述
              </AppText>
              <AppText isLongText color="textSoft">
                {product.description}
              </AppText>
            </View>
          )}
          <RichDescription id={product.id} />
        </View>
      </Screen>
      <ScrollToTopFab
        visible={isFarDown}
        bottom={Math.max(bottom, space.l) + FOOTER_HEIGHT}
        onPress={() => scrollRef.current?.scrollTo({ y: 0 })}
      />
    </>
  );
}

/** The description from the server, which is HTML with images. */
function RichDescription({ id }: { id: string }) {
  const { width } = useScreenSize();
  // An id that isn't a nonzero number is replaced by undefined: "42" is kept as text, while "abc"
  // gives NaN and "0" gives 0, so neither is requested.
  const detail = useScreenData(
    Number(id) ? id : undefined,
    async (wanted) => {
      // Only data is exchanged for the plain HTML text. The other fields of the response are kept,
      // so the hook still sees whether and why the request failed.
      const { data, ...response } = await getMerchantMallGoodsDetail(wanted);
      return { ...response, data: response.success ? readText(data?.detail_content) : undefined };
    },
    { whenEmpty: 'failed' },
  );
  // Content is tested before the failure, so HTML that is present stays visible even if a failure
  // is reported as well. The content width leaves out the page padding on both sides but doesn't
  // drop below 280.
  return (
    <View style={styles.part}>
      <AppText kind="title" accessibilityRole="header">
        商品详情
      </AppText>
      {hasHtmlContent(detail.data) ? (
        <ProductDetailRichText surface="plain" html={detail.data} contentWidth={Math.max(280, width - 2 * space.l)} />
      ) : detail.failure ? (
        <ErrorCard message={detail.failure} onRetry={() => void detail.reload()} />
      ) : (
        <AppText color="textSoft">暂无更多图文详情</AppText>
      )}
    </View>
  );
}

/**
 * Lifts the scroll button above the footer. The height isn't measured, so a change to the footer's
 * layout may need a new value here.
 */
const FOOTER_HEIGHT = 72;

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  page: { gap: space.xl, padding: space.l },
  part: { gap: space.s },
  count: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
