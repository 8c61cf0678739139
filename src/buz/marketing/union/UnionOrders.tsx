/*
 * Lists the sample orders under status tabs, below a row of totals. The selected tab is the only
 * state, and the visible orders are filtered from the constant sample list on each render. The
 * totals cover all sample orders, whichever tab is selected. Each card gets callbacks bound to its
 * own order: opening and contacting show an alert, and tracking navigates to `LogisticsDetail`.
 */
import { useState } from 'react';

import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Amount } from '../../../components/figures/Amount';
import { EmptyState } from '../../../components/page/PageState';
import { presentAlert } from '../../../platform/alerts/alert';
import { sumYuan } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { StatsRow } from '../../common/StatsRow';
import { SampleDataPage } from '../SampleDataPage';
import { getStatusInfo, SAMPLE_ORDERS, STATUS_TABS, type UnionOrder } from './orders';
import { UnionOrderCard } from './UnionOrderCard';

/**
 * Calculated once, when the module loads. Orders of every status count, even unpaid ones: 12.55 +
 * 10 + 18 + 4.8 = 45.35.
 */
const commissionTotal = sumYuan(SAMPLE_ORDERS.map(({ totalCommission }) => totalCommission));
const toShip = SAMPLE_ORDERS.filter(({ status }) => status === 'pending_shipment').length;

/** Orders for products that the merchant has promoted, with sample data. */
export function UnionOrders() {
  const { navigate } = useAppNavigation();
  // Holds a key from `STATUS_TABS`: either `all` or a status that is compared directly with that
  // of the orders.
  const [tab, setTab] = useState('all');
  // With the sample data, `completed` leaves one order. `cancelled` leaves none, so the empty
  // state says "暂无已取消订单".
  const shown = SAMPLE_ORDERS.filter(({ status }) => tab === 'all' || status === tab);

  const handleOrderPress = ({ orderNumber }: UnionOrder) => presentAlert('订单详情', `订单号: ${orderNumber}`);
  const handleContact = ({ orderNumber }: UnionOrder) =>
    presentAlert('订单操作', `订单: ${orderNumber}\n操作: 联系厂家`);
  // The type allows both logistics values to be undefined, but the card offers tracking only if
  // both are set.
  const openLogistics = ({ id, orderNumber, logisticsCompany, logisticsNumber }: UnionOrder) =>
    navigate('LogisticsDetail', { orderId: id, orderNumber, logisticsCompany, logisticsNumber });

  return (
    <SampleDataPage title="联盟订单" filters={STATUS_TABS} selectedFilter={tab} onSelectFilter={setTab}>
      <Card>
        <StatsRow
          stats={[
            { label: '待发货', value: <NumberText size="m">{toShip}</NumberText> },
            { label: '累计佣金', value: <Amount size="m" color="accentText" value={commissionTotal} /> },
            { label: '总订单', value: <NumberText size="m">{SAMPLE_ORDERS.length}</NumberText> },
          ]}
        />
      </Card>
      {shown.length === 0 && (
        <EmptyState title={tab === 'all' ? '暂无联盟订单' : `暂无${getStatusInfo(tab).text}订单`} />
      )}
      {shown.map((order) => (
        <UnionOrderCard
          key={order.id}
          order={order}
          onOpen={() => handleOrderPress(order)}
          onContact={() => handleContact(order)}
          onTrack={() => openLogistics(order)}
        />
      ))}
    </SampleDataPage>
  );
}
