/*
 * Lists the orders below their key figures and two rows of filters, and lets the user ship them.
 * All orders live in one state list: the figures come from the whole list, the cards from the part
 * that passes both filters. The ship button of a card stores its order, which opens the sheet. The
 * confirmed parcel is then written back into the list, so figures and cards follow with the next
 * render.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { Amount } from '../../../components/figures/Amount';
import { EmptyState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { TabHeader } from '../../../components/page/TabHeader';
import { space } from '../../../components/tokens';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { sumYuan } from '../../../services/formats/money';
import type { FactoryOrder } from '../../../services/navigation/routeRecords';
import { StatsRow } from '../../common/StatsRow';
import { OrderCard } from './OrderCard';
import { SAMPLE_ORDERS, STATUSES } from './orders';
import { SampleShippingSheet } from './SampleShippingSheet';

/**
 * Apart from "all", the keys must equal the channel values of the orders, because they are
 * compared directly.
 */
const CHANNELS = [
  { key: 'all', label: '全部渠道' },
  { key: 'union', label: '联盟订单' },
  { key: 'mall', label: 'Selvane订单' },
];

/**
 * Follows the order of STATUSES; a status added there gets its chip without a change here.
 */
const TABS = [{ key: 'all', label: '全部' }, ...Object.entries(STATUSES).map(([key, { label }]) => ({ key, label }))];

/** The factory's orders, with sample data. Shipments aren't saved: they are lost when the bottom tabs unmount. */
export function FactoryOrders() {
  const [orders, setOrders] = useState(SAMPLE_ORDERS);
  const [channel, setChannel] = useState('all');
  const [status, setStatus] = useState('all');
  // Undefined while nothing is being shipped, which keeps the sheet closed.
  const [orderToShip, setOrderToShip] = useState<FactoryOrder>();
  // Counts in all orders, so the figures don't change with the filters.
  const countUnshipped = (from: string) =>
    orders.filter((order) => order.channel === from && order.status === 'pending_shipment').length;
  const completed = orders.filter((order) => order.status === 'completed').map(({ totalAmount }) => totalAmount);
  // Both filters must fit: "union" with "pending_shipment" leaves the union orders that still wait
  // to be shipped.
  const shown = orders.filter(
    (order) => (channel === 'all' || order.channel === channel) && (status === 'all' || order.status === status),
  );
  useResultCountAnnouncement([channel, status], shown.length);

  return (
    <Screen
      header={<TabHeader sample title="订单管理" />}
      refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
    >
      <Card>
        <StatsRow
          stats={[
            { label: '联盟待发货', value: <NumberText size="m">{countUnshipped('union')}</NumberText> },
            { label: 'Selvane待发货', value: <NumberText size="m">{countUnshipped('mall')}</NumberText> },
            { label: '已完成金额', value: <Amount size="m" value={sumYuan(completed)} /> },
          ]}
        />
      </Card>
      <View style={styles.filters}>
        <ChipRow accessibilityLabel="渠道">
          {CHANNELS.map(({ key, label }) => (
            <Chip key={key} label={label} selected={key === channel} onPress={() => setChannel(key)} />
          ))}
        </ChipRow>
        <ChipRow accessibilityLabel="状态">
          {TABS.map(({ key, label }) => (
            <Chip key={key} label={label} selected={key === status} onPress={() => setStatus(key)} />
          ))}
        </ChipRow>
      </View>
      {shown.map((order) => (
        <OrderCard key={order.id} order={order} onShip={() => setOrderToShip(order)} />
      ))}
      {shown.length === 0 && <EmptyState title="暂无订单" />}
      <SampleShippingSheet
        order={orderToShip}
        onClose={() => setOrderToShip(undefined)}
        onShipped={(parcel) => {
          // Creates a new list and a new object for the shipped order, so that React sees the
          // change and the sample data stays as it was. The order is no longer "pending_shipment",
          // so its channel's count drops by one and, under that filter, its card disappears.
          setOrders((old) =>
            old.map((order) =>
              order.id === orderToShip?.id
                ? { ...order, ...parcel, status: 'pending_receipt', shipTime: new Date().toISOString() }
                : order,
            ),
          );
          // Closes the sheet. The update above still finds the ID, since it reads orderToShip from
          // the render that created this callback.
          setOrderToShip(undefined);
        }}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({ filters: { gap: space.s } });
