/*
 * Shows one product with its pictures, prices, estimated dividend, stock and sales. The product
 * handed over by the previous screen is displayed first, and the version loaded from the server
 * takes its place when it arrives. If loading fails, the first version stays visible under an
 * error card with a retry button.
 */
import { StyleSheet, View } from 'react-native';

import { omitInvalidData } from '../../api/core/ApiResult';
import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Tag } from '../../components/controls/Badge';
import { IconButton } from '../../components/controls/IconButton';
import { DrProductImageCarousel } from '../../components/figures/DrProductImageCarousel';
import { DetailRow } from '../../components/lists/DetailRow';
import { Section } from '../../components/lists/ListRow';
import { EmptyState, ErrorCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';
import { formatYuan } from '../../services/formats/money';
import type { ShopGoodsItem } from '../../services/navigation/routeRecords';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { useMerchant } from '../common/useMerchantAccount';
import { estimateDividend, toGoodsItem } from './goodsItem';
import { loadStoredGoods } from './loadStoredGoods';

/** Details of one product, with the estimated dividend for its buyers. */
export function ShopGoodsDetail() {
  const { product } = useParams('ShopGoodsDetail');
  // The id is needed to load the stored product, so a product without one is treated as missing.
  // The hooks for loading sit in `GoodsDetails` and therefore run only when there is an id.
  if (product?.id) return <GoodsDetails product={product} />;
  return (
    <Screen header={<ScreenHeader title="商品详情" />}>
      <EmptyState title="商品信息不存在" />
    </Screen>
  );
}

/** Shows the data from the list at once, and replaces it when the stored product has loaded. */
function GoodsDetails({ product }: { product: ShopGoodsItem }) {
  const { navigate } = useAppNavigation();
  const { width, phoneWidth } = useScreenSize();
  const { merchantId } = useMerchant();
  // Without a merchant id there is no key to load by, and the screen keeps to the product it was
  // given.
  const stored = useScreenData(
    merchantId ? { merchantId, id: product.id } : undefined,
    async (wanted) => {
      // The stored record is converted into the same type as `product`, so the code below needn't
      // know which of the two it shows.
      const { data, ...response } = omitInvalidData(await loadStoredGoods(wanted.id, wanted.merchantId));
      return { ...response, data: data && toGoodsItem(data) };
    },
    { whenEmpty: 'failed' },
  );
  // Everything below reads `item`, never `product`, so that values of the two versions don't mix.
  const item = stored.data ?? product;
  // The defaults stand in for undefined fields, so that the comparison and the estimate below work
  // with numbers.
  const { price = 0, originalPrice = 0, benefitPointsRatio: ratio = 0, description } = item;
  // Used for the row and for the note that explains it. The note spells out the formula, so it has
  // to change together with `estimateDividend`. By that formula, a ratio of 10% and a price of 44
  // give 10% × 44 × 5 = 22.
  const dividend = formatYuan(estimateDividend(ratio, price));

  // The edit button passes `item`, so editing starts from the stored data once it has loaded. The
  // carousel falls back to the single main image if the list of images is missing or empty. The
  // discount row needs an original price above the selling price: 50 and 44 show a discount of 6,
  // while equal prices or an original price of 0 show none.
  return (
    <Screen
      unpadded
      header={
        <ScreenHeader
          title="商品详情"
          right={<IconButton name="edit" label="编辑" onPress={() => navigate('ShopGoodsEdit', { product: item })} />}
        />
      }
    >
      <DrProductImageCarousel
        label="商品图片"
        uris={item.images?.length ? item.images : [readText(item.image)]}
        width={width}
        height={phoneWidth}
      />
      <View style={styles.page}>
        {stored.failure && <ErrorCard message={stored.failure} onRetry={() => void stored.reload()} />}
        <View style={styles.head}>
          <View style={styles.name}>
            <AppText kind="heading" accessibilityRole="header" style={styles.words}>
              {item.name}
            </AppText>
            <Tag tone={item.isOnShelf ? 'success' : 'neutral'} label={item.isOnShelf ? '在售' : '已下架'} />
          </View>
          <AppText color="textSoft">{`分类: ${readText(item.category)}`}</AppText>
        </View>
        <Section title="价格信息">
          <DetailRow label="商品原价" value={formatYuanOrDash(originalPrice)} />
          <DetailRow label="折扣价（售价）" value={formatYuanOrDash(price)} />
          {originalPrice > price && (
            <DetailRow label="优惠" value={formatYuan(originalPrice - price)} valueColor="accentText" />
          )}
        </Section>
        <Section title="让利与分红">
          <DetailRow label="让利积分比例" value={ratio ? `${ratio}%` : '-'} />
          <DetailRow label="预计分红" value={dividend} />
          {ratio > 0 && (
            <AppText kind="small" color="textSoft" style={styles.note}>
              {`计算方式：让利比例(${ratio}%) × 商品价格(${formatYuan(price)}) × 5 = ${dividend}`}
            </AppText>
          )}
        </Section>
        <Section title="商品详情">
          <DetailRow label="库存" value={item.stock} />
          <DetailRow label="销量" value={item.sales} />
          <DetailRow label="创建时间" value={item.createdAt} />
        </Section>
        {Boolean(description) && (
          <Card>
            <AppText selectable>{description}</AppText>
          </Card>
        )}
      </View>
    </Screen>
  );
}

/**
 * Treats 0 as not specified, so a missing price appears as a dash and not as a price of zero.
 */
const formatYuanOrDash = (amount: number) => (amount ? formatYuan(amount) : '-');

/**
 * `words` may shrink, so that a long name wraps and leaves room for the shelf tag beside it.
 */
const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  head: { gap: space.xs },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flexShrink: 1 },
  note: { padding: space.l },
});
