/*
 * Picks a shop from the screen's parameters, turns its numbers into real ones and shows it while
 * the details load. `ShopPage` then merges summary, details and, for a shop known only by its id,
 * the merchant's name and picture into one `shop` object. Every section, the favourite and share
 * buttons and the browsing history work with that object, so they agree on the values.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { readNumber, type Id } from '../../api/core/fields';
import { Gradient } from '../../components/base/Gradient';
import { IconButton } from '../../components/controls/IconButton';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { LightStatusBar } from '../../components/page/LightStatusBar';
import { ErrorCard } from '../../components/page/PageState';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, space } from '../../components/tokens';
import { SAMPLE_SHOP_PHONE } from '../../config/settings';
import { useMerchantShop } from '../../domains/chat/useMerchantShop';
import { getMerchantFaceUrl } from '../../services/chat/merchantCache';
import { useParams } from '../../services/navigation/useParams';
import { addHistoryItem } from '../../services/shops/browseHistory';
import { DEFAULT_SHOP_IMAGE, type ShopSummary } from '../../services/shops/shop';
import { ShopActions } from './ShopActions';
import { ShopAlbum } from './ShopAlbum';
import { ShopInfo } from './ShopInfo';
import { ShopSummaryCard } from './ShopSummaryCard';
import { useShareShop } from './useShareShop';
import { useShopDetail } from './useShopDetail';
import { useShopFavorite } from './useShopFavorite';

/** Page of one shop. First shows the data from the previous screen, and then loads the rest from the server. */
export function ShopSimpleDetail() {
  const { shop, shopId } = useParams('ShopSimpleDetail');
  // A full summary wins over a bare id, and the sample appears only if both are missing.
  const summary = parseSummary(shop ?? (shopId ? createUnnamedShop(shopId) : SAMPLE_SHOP));
  // A link may open another shop while this screen is open. The new key then resets the page.
  return <ShopPage key={summary.id} summary={summary} />;
}

function ShopPage({ summary }: { summary: ShopSummary }) {
  const { detail, loading, failure, retry, loadNow } = useShopDetail(summary.id);
  // Recognises a shop opened by id alone by its placeholder name, the only mark that
  // `createUnnamedShop` leaves.
  const isUnnamed = summary.name === PLACEHOLDER_NAME;
  // The merchant can be looked up only after the details have supplied `owner_uuid`, so an unnamed
  // shop needs two requests in a row. Named shops pass undefined, as they need no other name.
  const { data: merchant, isLoading: isMerchantLoading } = useMerchantShop(isUnnamed ? detail?.owner_uuid : undefined);
  /**
   * Whether the name is still loading. Favorites and shared links store the name, so their buttons are disabled until
   * it is loaded.
   */
  const isNameLoading = isUnnamed && (loading || isMerchantLoading);
  // The order matters: merchant values override the summary's. Loaded sales of 0 replace a
  // summary's 1200, because `??` skips only null and undefined, whereas an empty phone falls back
  // to the summary's. Once there are details, their ratio counts even if it is missing, so that an
  // outdated one disappears.
  const shop: ShopSummary = {
    ...summary,
    ...(merchant && { name: merchant.store_name, image: getMerchantFaceUrl(merchant) || summary.image }),
    sales: detail?.sales ?? summary.sales,
    offlineProfitRatio: detail ? detail.offline_profit_ratio : summary.offlineProfitRatio,
    phone: detail?.contact_phone || summary.phone,
  };
  const { isFavorite, toggleShopFavorite } = useShopFavorite(shop);
  const { sharing, handleShareShopPress } = useShareShop(shop);
  useRecordInHistory(shop);

  // A failure adds a card with a retry button but leaves the other sections in place, since they
  // can show the summary. `ShopInfo` and `ShopActions` get the same `loadNow`, so both can wait
  // for a phone number that is still loading.
  return (
    <View style={styles.screen}>
      <LightStatusBar />
      <Gradient name="shop">
        <ScreenHeader
          transparent
          color="onAccent"
          title="店铺详情"
          right={
            <>
              <IconButton
                name="xshoucang"
                filled={isFavorite}
                color={isFavorite ? 'favorite' : 'onAccent'}
                label={isFavorite ? '取消收藏' : '收藏'}
                disabled={isNameLoading}
                onPress={toggleShopFavorite}
              />
              <IconButton
                name="xa-fenxiangweifenxiang"
                color="onAccent"
                label="分享"
                disabled={sharing || isNameLoading}
                onPress={handleShareShopPress}
              />
            </>
          }
        />
      </Gradient>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <SpacedSections>
          <ShopSummaryCard shop={shop} detail={detail} loading={loading} />
          {failure && <ErrorCard message={failure} onRetry={retry} />}
          <ShopInfo shop={shop} detail={detail} loading={loading} loadDetail={loadNow} />
          <ShopAlbum shop={shop} detail={detail} />
        </SpacedSections>
      </ScrollView>
      <ShopActions shop={shop} detail={detail} loading={loading} loadDetail={loadNow} />
    </View>
  );
}

/** Some lists pass numbers as text, just as the server has sent them. */
const parseSummary = (shop: ShopSummary): ShopSummary => ({
  ...shop,
  rating: readNumber(shop.rating) ?? 0,
  distance: readNumber(shop.distance) ?? 0,
  offlineProfitRatio: readNumber(shop.offlineProfitRatio),
});

/**
 * Has no points ratio, so that figure depends on the details loaded for id 1.
 */
const SAMPLE_SHOP: ShopSummary = {
  id: '1',
  name: '示例店铺',
  rating: 4.8,
  distance: 0.8,
  sales: 1200,
  image: DEFAULT_SHOP_IMAGE,
  isGold: true,
  businessHours: '09:00-22:00',
  phone: SAMPLE_SHOP_PHONE,
};

/**
 * Both the visible name and the mark of an unnamed shop. `createUnnamedShop` and the check in
 * `ShopPage` must share this constant, or the real name would not be loaded.
 */
const PLACEHOLDER_NAME = '店铺';

/** Banners may only pass the id of a shop. The other values are placeholders. */
const createUnnamedShop = (id: Id): ShopSummary => ({
  id,
  name: PLACEHOLDER_NAME,
  rating: 4.8,
  distance: 0,
  sales: 0,
  image: DEFAULT_SHOP_IMAGE,
  isGold: false,
});

/**
 * Depends on the single values, because `ShopPage` creates a new `shop` object on each render. The
 * item is passed again when a value changes, for example when the details bring other sales or the
 * real name replaces the placeholder.
 */
function useRecordInHistory({ id, name, image, sales, distance, rating }: ShopSummary): void {
  useEffect(() => {
    // Errors are ignored on purpose: the page works without its history entry.
    if (id) addHistoryItem({ type: 'shop', itemId: id, name, image, sales, distance, rating }).catch(() => {});
  }, [id, name, image, sales, distance, rating]);
}

/**
 * The side padding of `space.l` is part of two other calculations: the coloured band of
 * `ShopSummaryCard` extends by the same amount, and `ShopAlbum` subtracts it twice from the
 * screen's width. With no padding at the top, the band meets the header.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.background },
  content: { padding: space.l, paddingTop: 0, paddingBottom: space.xxl },
});
