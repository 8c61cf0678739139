/*
 * Loads a single order by the id in the route and lays it out as a receipt. The id decides first:
 * without one, the empty state appears at once and the loading result is never consulted. With
 * one, the loaded data either fills the receipt or, if it is null, leads to the same empty state.
 * The footer depends on the loaded order as well, so it appears later than the header.
 */
import { StyleSheet, View } from 'react-native';

import type { MemberOrder } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { CopyButton } from '../../../components/controls/CopyButton';
import { DashedLine } from '../../../components/lists/DashedLine';
import { ReceiptLine, ReceiptPaper } from '../../../components/lists/ReceiptPaper';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { copyText } from '../../../services/copyText';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { formatCount } from '../formatCount';
import { CLAIM_LINK, formatOrderTime, getExtraRows, mapOrderStatus } from './memberOrder';

/** Shows how many diamonds a product has cost the user, and how it is delivered. */
export function MemberOrderDetail() {
  const navigation = useAppNavigation();
  // A missing parameter is read as an empty text, which the checks below treat as "no order".
  const uuid = readText(useParams('MemberOrderDetail').orderUuid);
  // The empty text becomes undefined, so it isn't passed on as if it were an id. An empty response
  // gives null, which the render function below turns into the empty state.
  const order = useScreenData(uuid || undefined, apiService.getMemberOrderDetail, { whenEmpty: null });
  // Empty until the order has loaded, and also for an order that doesn't name its product. The
  // button is left out in both cases, since it would have no product to open.
  const productUuid = readText(order.data?.product_uuid);
  return (
    <Screen
      header={<ScreenHeader title="兑换详情" />}
      footer={
        productUuid !== '' && (
          <Button
            kind="outline"
            label="查看商品详情"
            onPress={() => navigation.navigate('DiamondExchange', { productUuid })}
          />
        )
      }
    >
      {uuid ? (
        <LoadableContent screenData={order} skeleton={<CardsSkeleton />}>
          {(data) => (data ? <Order order={data} /> : <NoOrder />)}
        </LoadableContent>
      ) : (
        <NoOrder />
      )}
    </Screen>
  );
}

/**
 * Shared by two cases: the route has no id, or the server has no data for it.
 */
const NoOrder = () => <EmptyState title="订单不存在" />;

/**
 * Lists the fixed facts first, then the extra rows in the order in which `getExtraRows` returns
 * them, and the order number last. A row is recognized as the claim link by its label alone, so
 * that label has to be the same constant that `getExtraRows` uses. Otherwise the link would appear
 * as a plain line without a copy button.
 */
const Order = ({ order }: { order: MemberOrder }) => (
  <ReceiptPaper>
    <View style={styles.head}>
      <AppText kind="heading" numberOfLines={2} style={styles.name}>
        {readText(order.product_name) || '兑换商品'}
      </AppText>
      <View style={styles.state}>
        <Tag tone="gold" label={mapOrderStatus(order.status)} />
      </View>
    </View>
    <View style={styles.price}>
      <AppText kind="small" color="textFaint">
        消耗钻石
      </AppText>
      <NumberText size="l">{formatCount(order.diamond_price ?? 0)}</NumberText>
    </View>
    <DashedLine />
    <ReceiptLine label="兑换时间" value={formatOrderTime(order.created_at)} />
    {getExtraRows(order.extra).map(({ label, value }) =>
      label === CLAIM_LINK ? (
        <ClaimLink key={label} url={value} />
      ) : (
        <ReceiptLine key={label} label={label} value={value} />
      ),
    )}
    <ReceiptLine label="订单编号" value={order.uuid} />
  </ReceiptPaper>
);

function ClaimLink({ url }: { url: string }) {
  // Copies the whole link, even if the screen cuts it off after two lines.
  const copy = () => copyText(url, '链接已复制');
  return (
    <View style={styles.link}>
      <AppText kind="small" color="textFaint">
        {CLAIM_LINK}
      </AppText>
      <View style={styles.address}>
        <AppText color="textSoft" numberOfLines={2} style={styles.url}>
          {url}
        </AppText>
        <CopyButton itemName={CLAIM_LINK} onPress={() => void copy()} />
      </View>
    </View>
  );
}

/**
 * `name` takes the free width, so a long title wraps instead of pushing the tag out. `address`
 * does the same beside the link's label and aligns its content to the right.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m },
  name: { flex: 1 },
  state: { marginTop: 6 },
  price: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  link: { flexDirection: 'row', gap: space.l },
  address: { flex: 1, alignItems: 'flex-end', gap: space.xs },
  url: { textAlign: 'right' },
});
