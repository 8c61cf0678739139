import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { DetailRow } from '../../../components/lists/DetailRow';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { ProductRow } from '../../../components/lists/ProductRow';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space, type Color } from '../../../components/tokens';
import { NEVER_TRUNCATE } from '../../../platform/view/fonts';
import { toDay } from '../../../services/formats/calendar';
import { timeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';
import type { FactoryOrder } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { getChannelInfo, getStatusInfo } from './orders';
import { Shipping } from './Shipping';

/** One order at a factory, as the page before has handed it over. */
export function FactoryOrderDetail() {
  const { order } = useParams('FactoryOrderDetail');
  if (order?.id) return <Order order={order} />;
  return (
    <Screen header={<ScreenHeader title="订单详情" />}>
      <EmptyState title="订单信息不存在" />
    </Screen>
  );
}

/** "2025-01-20 10:30" */
function formatDate(time: string): string {
  const date = parseToDate(time);
  return date ? `${toDay(date)} ${timeOfDay(date)}` : time;
}

function Order({ order }: { order: FactoryOrder }) {
  const { goBack, navigate } = useAppNavigation();
  const [shipping, setShipping] = useState(false);
  const { id, orderNumber, logisticsCompany, logisticsNumber } = order;
  const times = [
    ['下单时间', order.createTime],
    ['付款时间', order.payTime],
    ['发货时间', order.shipTime],
    ['完成时间', order.completeTime],
  ] as const;
  return (
    <Screen
      header={<ScreenHeader sample title="订单详情" />}
      footer={
        order.status === 'pending_shipment' && (
          <Button icon="x31daifahuo" label="立即发货" onPress={() => setShipping(true)} />
        )
      }
    >
      <Card style={styles.status}>
        <View style={styles.line}>
          <Tag {...getChannelInfo(order.channel)} />
          <View style={styles.end}>
            <Tag {...getStatusInfo(order.status)} />
          </View>
        </View>
        <AppText selectable kind="heading" {...NEVER_TRUNCATE}>
          {orderNumber}
        </AppText>
      </Card>
      <Section title="商品信息">
        {order.products.map((product) => (
          <View key={product.id} style={styles.goods}>
            <ProductRow
              name={product.name}
              picture={product.image}
              showCents
              price={product.price}
              count={product.quantity}
            />
          </View>
        ))}
      </Section>
      <Section title="订单金额">
        <DetailRow label="订单总金额" value={<Amount size="l" value={order.totalAmount} />} />
        {order.channel === 'union' && <Rebate order={order} />}
        {order.channel === 'mall' && <Payment order={order} />}
      </Section>
      <Section title="买家信息">
        <DetailRow label="买家姓名" value={order.customerName} />
        <DetailRow label="联系电话" value={order.customerPhone} />
        <DetailRow label="收货地址" value={order.address} />
        {order.merchantName && <DetailRow label="来源商家" value={order.merchantName} />}
      </Section>
      {logisticsCompany && logisticsNumber && (
        <Section title="物流信息">
          <DetailRow label="物流公司" value={logisticsCompany} />
          <DetailRow label="物流单号" value={logisticsNumber} />
          <ListRow
            icon="x31daifahuo"
            label="查看物流详情"
            onPress={() => navigate('LogisticsDetail', { orderId: id, orderNumber, logisticsCompany, logisticsNumber })}
          />
        </Section>
      )}
      <Section title="时间信息">
        {times.map(([label, time]) => time && <DetailRow key={label} label={label} value={formatDate(time)} />)}
      </Section>
      <Shipping order={shipping ? order : undefined} onClose={() => setShipping(false)} onShipped={goBack} />
    </Screen>
  );
}

const Rebate = ({ order }: { order: FactoryOrder }) => (
  <>
    <View style={styles.group}>
      <AppText strong>返利信息</AppText>
      {order.rebateRate !== undefined && (
        <Share label="返利比例" figure={<Amount unit="%" value={order.rebateRate} />} />
      )}
      <Sum label="总返利金额" value={order.totalRebate} />
    </View>
    <View style={styles.group}>
      <AppText strong>分红分配</AppText>
      <Sum label="商家佣金" value={order.merchantCommission} />
      <Sum label="厂家分红" value={order.factoryCommission} color="accentText" />
    </View>
  </>
);

const Payment = ({ order }: { order: FactoryOrder }) => (
  <View style={styles.group}>
    <AppText strong>支付方式</AppText>
    {Boolean(order.pointsUsed) && <Share label="购物积分" figure={<Amount unit="积分" value={order.pointsUsed} />} />}
    <Sum label="现金金额" value={order.cashAmount} color="success" />
  </View>
);

/** Nothing where nobody has told it. */
const Sum = ({ label, value, color }: { label: string; value: number | undefined; color?: Color }) =>
  value !== undefined && <Share label={label} figure={<Amount color={color} value={value} />} />;

const Share = ({ label, figure }: { label: string; figure: React.ReactNode }) => (
  <View style={styles.share}>
    <AppText color="textSoft">{label}</AppText>
    {figure}
  </View>
);

const styles = StyleSheet.create({
  status: { gap: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  end: { flex: 1, alignItems: 'flex-end' },
  goods: { padding: space.l },
  group: { gap: space.s, padding: space.l },
  share: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
