/*
 * Fits an order into the shared OrderCard and adds the buttons that its status allows. Rating
 * opens a screen, while the other buttons only show a notice.
 */
import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { Button } from '../../../components/controls/Button';
import { OrderCard } from '../../../components/lists/OrderCard';
import { presentAlert } from '../../../platform/alerts/alert';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { ORDER_STATUS_LABELS } from '../../../services/wallet/orderTexts';

/**
 * The keys are order statuses. Labels must differ within a status, because they serve as React
 * keys.
 */
const ACTIONS: Record<string, { label: string; rates?: boolean }[]> = {
  finished: [{ label: '再来一单' }, { label: '评价', rates: true }],
  toRate: [{ label: '去评价', rates: true }],
  afterSale: [{ label: '查看进度' }],
};

/** An order that the user has placed in the app. */
export function OnlineOrderCard({ order }: { order: OfflineOrder }) {
  const navigation = useAppNavigation();
  const { id, status, amount } = order;
  const shopName = readText(order.shopName);
  const products = readRows(order.products);
  // Passes the shop and products along, so that the rating screen can draw them from its route
  // parameters.
  const rate = () => navigation.navigate('OrderRate', { orderData: { orderId: readText(id), shopName, products } });
  // A status without an entry gives undefined, and the card has no buttons. For finished, 再来一单
  // shows the notice and 评价 calls rate.
  const actions = ACTIONS[status]?.map(({ label, rates }) => (
    <Button
      key={label}
      size="medium"
      kind={rates ? 'ink' : 'outline'}
      label={label}
      labelSuffix={shopName}
      onPress={rates ? rate : () => presentAlert('提示', `${label}功能开发中`)}
    />
  ));
  return (
    <OrderCard
      shop={shopName}
      status={ORDER_STATUS_LABELS[status] ?? ''}
      goods={products.map(({ name, image, spec }) => ({ name: readText(name), picture: image, spec }))}
      count={readNumber(order.count) ?? 1}
      time={`下单：${readText(order.createdAt)}`}
      total={amount}
    >
      {actions}
    </OrderCard>
  );
}
