/*
 * Lists the user's offline orders in a sheet and gives the chosen one to the caller as data for an
 * order card. Orders loads the list and leaves the loading and failure states to LoadableContent.
 * A pressed row goes through toOrderData, so onChoose never receives the order as it was loaded.
 * Choosing doesn't close the sheet; the caller does that by changing visible.
 */
import { ScrollView } from 'react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { apiService } from '../../../api/ApiService';
import { readFlag, readNumber, readRows } from '../../../api/core/fields';
import { Amount } from '../../../components/figures/Amount';
import { Sheet } from '../../../components/layers/Sheet';
import { ListRow } from '../../../components/lists/ListRow';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { useScreenData } from '../../../hooks/useScreenData';
import type { OrderData } from '../../../services/chat/IMessage';
import { formatDateTimeWithSeconds } from '../../../services/formats/displayDate';
import { getUnpaidStatusLabel, ORDER_STATUS_LABELS } from '../../../services/wallet/orderTexts';

interface Props {
  visible: boolean;
  onClose: () => void;
  onChoose: (order: OrderData) => void;
}

/** Lets the user choose one of their orders, to send it to the group. */
export const OrderPickerSheet = ({ visible, onClose, onChoose }: Props) => (
  <Sheet tall visible={visible} title="选择订单" onClose={onClose}>
    <Orders onChoose={onChoose} />
  </Sheet>
);

function Orders({ onChoose }: Pick<Props, 'onChoose'>) {
  // A refused request counts as an empty list, so users without orders see the empty state instead
  // of an error.
  const orders = useScreenData(apiService.getMyOfflineOrders, { whenEmpty: 'failed', whenRefused: { list: [] } });
  return (
    <LoadableContent screenData={orders} skeleton={<ListSkeleton />}>
      {({ list }) => {
        const rows = readRows(list);
        if (rows.length === 0) return <EmptyState drawingWidth={160} title="暂无订单" />;
        return (
          <ScrollView>
            {rows.map((order) => (
              <ListRow
                key={order.id}
                icon="xdianpu"
                label={order.shopName}
                note={formatDateTimeWithSeconds(order.createdAt)}
                value={<Amount size="xs" value={order.amount} />}
                onPress={() => onChoose(toOrderData(order))}
              />
            ))}
          </ScrollView>
        );
      }}
    </LoadableContent>
  );
}

const PAID_LABEL = '已支付';
/**
 * The entry for finished comes after the spread and therefore replaces any label that the shared
 * table has for it.
 */
const STATUS_LABELS: Record<string, string> = { ...ORDER_STATUS_LABELS, finished: PAID_LABEL };

/** Returns only what the order card shows: the other members of the group must not get the rest. */
function toOrderData({ id, orderNumber, shopName, status, isRefunded, amount, products }: OfflineOrder): OrderData {
  // Each product is sent with a price of 0; the amount paid appears only in totalPrice.
  const bought = readRows(products).map(({ id: product, name, image = '' }) => ({
    id: product,
    name,
    image,
    price: 0,
  }));
  // An order without products gets a single line with the order's own id and the whole amount: for
  // 28, both that line and totalPrice say 28. The status is the first that applies: refunded, an
  // unpaid label, the table, and finally 已支付 for a status that none of them knows. An empty
  // orderNumber falls back to id, because || also skips empty strings.
  return {
    orderId: orderNumber || id,
    shopName,
    products: bought.length > 0 ? bought : [{ id, name: '到店消费', image: '', price: readNumber(amount) ?? 0 }],
    totalPrice: readNumber(amount) ?? 0,
    status: readFlag(isRefunded) ? '已退款' : (getUnpaidStatusLabel({ status }) ?? STATUS_LABELS[status] ?? PAID_LABEL),
  };
}
