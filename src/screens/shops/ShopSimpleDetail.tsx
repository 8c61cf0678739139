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
import { useMerchant } from '../../domains/chat/useMerchant';
import { getMerchantFaceUrl } from '../../services/chat/merchantCache';
import { useParams } from '../../services/navigation/useParams';
import { addHistoryItem } from '../../services/shops/browseHistory';
import { SAMPLE_PICTURE, type ShopSummary } from '../../services/shops/shop';
import { ShopActions } from './ShopActions';
import { ShopAlbum } from './ShopAlbum';
import { ShopHero } from './ShopHero';
import { ShopInfo } from './ShopInfo';
import { useShareShop } from './useShareShop';
import { useShopDetail } from './useShopDetail';
import { useShopFavorite } from './useShopFavorite';

/** One shop: what is known of it at once, completed by what the platform publishes, and the ways to it. */
export function ShopSimpleDetail() {
  const { shop, shopId } = useParams('ShopSimpleDetail');
  const known = readSummary(shop ?? (shopId ? unnamedShop(shopId) : SAMPLE_SHOP));
  // A link may lead from one shop to another: that one's page begins anew.
  return <ShopPage key={known.id} known={known} />;
}

function ShopPage({ known }: { known: ShopSummary }) {
  const { detail, loading, failure, retry, read } = useShopDetail(known.id);
  const isUnnamed = known.name === UNNAMED;
  const { latest: merchant, loading: naming } = useMerchant(isUnnamed ? detail?.owner_uuid : undefined);
  /** Marks and cards keep the name that they are given. */
  const isNameComing = isUnnamed && (loading || naming);
  const shop: ShopSummary = {
    ...known,
    ...(merchant && { name: merchant.store_name, image: getMerchantFaceUrl(merchant) || known.image }),
    sales: detail?.sales ?? known.sales,
    offlineProfitRatio: detail ? detail.offline_profit_ratio : known.offlineProfitRatio,
    phone: detail?.contact_phone || known.phone,
  };
  const { isFavorite, toggleShopFavorite } = useShopFavorite(shop);
  const { sharing, handleShareShopPress } = useShareShop(shop);
  useBrowseHistory(shop);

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
                disabled={isNameComing}
                onPress={toggleShopFavorite}
              />
              <IconButton
                name="xa-fenxiangweifenxiang"
                color="onAccent"
                label="分享"
                disabled={sharing || isNameComing}
                onPress={handleShareShopPress}
              />
            </>
          }
        />
      </Gradient>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <SpacedSections>
          <ShopHero shop={shop} detail={detail} loading={loading} />
          {failure && <ErrorCard message={failure} onRetry={retry} />}
          <ShopInfo shop={shop} detail={detail} loading={loading} read={read} />
          <ShopAlbum shop={shop} detail={detail} />
        </SpacedSections>
      </ScrollView>
      <ShopActions shop={shop} detail={detail} loading={loading} read={read} />
    </View>
  );
}

/** Some lists hand on numbers as the server wrote them. */
const readSummary = (shop: ShopSummary): ShopSummary => ({
  ...shop,
  rating: readNumber(shop.rating) ?? 0,
  distance: readNumber(shop.distance) ?? 0,
  offlineProfitRatio: readNumber(shop.offlineProfitRatio),
});

const SAMPLE_SHOP: ShopSummary = {
  id: '1',
  name: '示例店铺',
  rating: 4.8,
  distance: 0.8,
  sales: 1200,
  image: SAMPLE_PICTURE,
  isGold: true,
  businessHours: '09:00-22:00',
  phone: SAMPLE_SHOP_PHONE,
};

const UNNAMED = '店铺';

/** A banner may name a shop by its id alone. */
const unnamedShop = (id: Id): ShopSummary => ({
  id,
  name: UNNAMED,
  rating: 4.8,
  distance: 0,
  sales: 0,
  image: SAMPLE_PICTURE,
  isGold: false,
});

/** The phone remembers which shops were looked at. */
function useBrowseHistory({ id, name, image, sales, distance, rating }: ShopSummary): void {
  useEffect(() => {
    if (id) addHistoryItem({ type: 'shop', itemId: id, name, image, sales, distance, rating }).catch(() => {});
  }, [id, name, image, sales, distance, rating]);
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.background },
  content: { padding: space.l, paddingTop: 0, paddingBottom: space.xxl },
});
