/*
 * Shows one product, taken from the route's parameters, with its pictures, prices, stock, channels
 * and sales. `FactoryGoodsDetail` checks that there is a product, and `ProductDetails` then
 * derives profit, low stock, date and pictures from it on each render, without state. The status
 * tag, the stock rule and the channel text come from the helpers that the list's card uses, so the
 * two pages agree.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { Tag } from '../../../components/controls/Badge';
import { IconButton } from '../../../components/controls/IconButton';
import { Amount } from '../../../components/figures/Amount';
import { Carousel } from '../../../components/figures/Carousel';
import { Icon } from '../../../components/icons/Icon';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { EmptyState } from '../../../components/page/PageState';
import { FullWidthTop, Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { toDay } from '../../../services/formats/calendar';
import { formatTimeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';
import { formatDecimals, formatTwoDecimals, subtractYuan } from '../../../services/formats/money';
import type { FactoryProduct } from '../../../services/navigation/routeRecords';
import { useParams } from '../../../services/navigation/useParams';
import { pickPlaceholderImageUrl } from '../../../services/shops/placeholderImages';
import { showEditPlaceholder } from './ProductCard';
import { getPublishChannelsText, getStatusInfo, isStockLow } from './products';

/** Details of one product. The list passes the whole product, so nothing is loaded here. */
export function FactoryGoodsDetail() {
  const { product } = useParams('FactoryGoodsDetail');
  // A missing product and one without an id both end in the empty state. Because the check is made
  // here, `ProductDetails` can rely on a product and call its hook unconditionally.
  if (product?.id) return <ProductDetails product={product} />;
  return (
    <Screen header={<ScreenHeader title="商品详情" />}>
      <EmptyState title="商品信息不存在" />
    </Screen>
  );
}

function ProductDetails({ product }: { product: FactoryProduct }) {
  const { width, phoneWidth } = useScreenSize();
  const { price, cost, stock, minStock, publishChannels } = product;
  // Controls both the colour of the stock figure and the warning below it, so the two can't
  // disagree.
  const low = isStockLow(product);
  // A price of 44 and a cost of 26.4 give a profit of 17.6, and 17.6 / 44 is a margin of 40%. A
  // cost above the price makes it negative: the row then writes the minus after the ¥ itself and
  // formats the absolute value, so that the sign appears once. For a price of 0 the margin is a
  // dash, which avoids dividing by zero.
  const profit = subtractYuan(price, cost);
  // If the text yields no date, the row for the creation time shows the original text instead.
  const created = parseToDate(product.createTime);
  // The `images` array wins if it has entries, otherwise the single `image` is used.
  // `filter(Boolean)` turns a missing image into an empty list, so that the fallback on the next
  // line applies.
  const own = product.images?.length ? product.images : [product.image].filter(Boolean);
  // Without pictures of its own, the product gets three placeholders, chosen by its id and the
  // indexes 0 to 2. The carousel uses the URLs as keys, so they should differ within one product.
  const pictures = own.length > 0 ? own : [0, 1, 2].map((index) => pickPlaceholderImageUrl(product.id, index));
  return (
    <Screen
      header={
        <ScreenHeader
          sample
          title="商品详情"
          right={
            <IconButton name="edit" color="accentText" label="编辑商品" onPress={() => showEditPlaceholder(product)} />
          }
        />
      }
    >
      <FullWidthTop>
        <Carousel width={width} dots={{ hasDarkBackground: true }}>
          {pictures.map((uri) => (
            <Picture key={uri} uri={uri} isProduct style={{ width, height: phoneWidth }} />
          ))}
        </Carousel>
      </FullWidthTop>
      <View style={styles.title}>
        <View style={styles.line}>
          <Tag {...getStatusInfo(product.status)} />
        </View>
        <AppText kind="heading">{product.name}</AppText>
        <AppText color="textSoft">分类: {product.category}</AppText>
      </View>
      <Section title="价格信息">
        <DetailRow label="售价" value={<Amount color="accentText" value={price} />} />
        <DetailRow label="成本价" value={<Amount value={cost} />} />
        <DetailRow
          label="利润"
          value={`¥${profit < 0 ? '-' : ''}${formatTwoDecimals(Math.abs(profit))}`}
          valueColor={profit < 0 ? 'danger' : 'success'}
        />
        <DetailRow label="利润率" value={price > 0 ? `${formatDecimals((profit / price) * 100, 2)}%` : '—'} />
      </Section>
      <Section title="库存信息">
        <DetailRow label="当前库存" value={`${stock} 件`} valueColor={low ? 'danger' : undefined} />
        <DetailRow label="最低库存" value={`${minStock} 件`} />
        {low && (
          <View style={styles.warning}>
            <Icon name="xjinggao" size={20} color="warning" />
            <AppText color="warning">库存不足，请及时补货</AppText>
          </View>
        )}
      </Section>
      <Section title="佣金与发布">
        <DetailRow label="佣金比例" value={`${product.commissionRate}%`} />
        <DetailRow label="发布渠道" value={getPublishChannelsText(product)} />
        {(publishChannels.union || publishChannels.mall) && (
          <View style={[styles.line, styles.channels]}>
            {publishChannels.union && <Tag tone="info" label="联盟商城" />}
            {publishChannels.mall && <Tag tone="accent" label="Selvane商城" />}
          </View>
        )}
      </Section>
      <Section title="销售信息">
        <DetailRow label="累计销量" value={`${product.salesCount} 件`} />
        <DetailRow
          label="创建时间"
          value={created ? `${toDay(created)} ${formatTimeOfDay(created)}` : product.createTime}
        />
      </Section>
    </Screen>
  );
}

/**
 * `line` places tags in a row, where they keep the width of their content; children of a column
 * are stretched by default. The channel tags add `channels` to it for padding.
 */
const styles = StyleSheet.create({
  title: { gap: space.xs },
  line: { flexDirection: 'row', gap: space.s },
  channels: { padding: space.l },
  warning: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    margin: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
});
