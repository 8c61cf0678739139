import { useState } from 'react';

import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Amount } from '../../../components/figures/Amount';
import { EmptyState } from '../../../components/page/PageState';
import { presentAlert } from '../../../platform/alerts/alert';
import { addUp } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { FigureRow } from '../../common/FigureRow';
import { SamplePage } from '../SamplePage';
import { OrderCard } from './OrderCard';
import { getStatusInfo, SAMPLES, TABS, type UnionOrder } from './orders';

const commissions = addUp(SAMPLES.map(({ totalCommission }) => totalCommission));
const toShip = SAMPLES.filter(({ status }) => status === 'pending_shipment').length;

/** What was bought of the goods that a merchant promotes, and what that brings. */
export function UnionOrders() {
  const { navigate } = useAppNavigation();
  const [tab, setTab] = useState('all');
  const shown = SAMPLES.filter(({ status }) => tab === 'all' || status === tab);

  const handleOrderPress = ({ orderNumber }: UnionOrder) => presentAlert('订单详情', `订单号: ${orderNumber}`);
  const handleContact = ({ orderNumber }: UnionOrder) =>
    presentAlert('订单操作', `订单: ${orderNumber}\n操作: 联系厂家`);
  const openLogistics = ({ id, orderNumber, logisticsCompany, logisticsNumber }: UnionOrder) =>
    navigate('LogisticsDetail', { orderId: id, orderNumber, logisticsCompany, logisticsNumber });

  return (
    <SamplePage title="联盟订单" filters={TABS} chosen={tab} onChoose={setTab}>
      <Card>
        <FigureRow
          figures={[
            { label: '待发货', figure: <NumberText size="m">{toShip}</NumberText> },
            { label: '累计佣金', figure: <Amount size="m" color="accentText" value={commissions} /> },
            { label: '总订单', figure: <NumberText size="m">{SAMPLES.length}</NumberText> },
          ]}
        />
      </Card>
      {shown.length === 0 && (
        <EmptyState title={tab === 'all' ? '暂无联盟订单' : `暂无${getStatusInfo(tab).text}订单`} />
      )}
      {shown.map((order) => (
        <OrderCard
          key={order.id}
          order={order}
          onOpen={() => handleOrderPress(order)}
          onContact={() => handleContact(order)}
          onTrack={() => openLogistics(order)}
        />
      ))}
    </SamplePage>
  );
}
