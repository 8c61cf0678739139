/*
 * Accepts or cancels sample orders by recording a change with changeSampleOrder; no server is
 * called. Choosing a delivery method first closes the sheet, and only then does the confirmation
 * appear, through the pending action that the sheet runs in onClosed. After a yes, the change is
 * stored, a message is shown and the caller is told.
 */
import { AppText } from '../../../components/base/AppText';
import { Sheet } from '../../../components/layers/Sheet';
import { usePendingAction } from '../../../components/layers/usePendingAction';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import type { ShopOrder } from '../../../services/navigation/routeRecords';
import { changeSampleOrder } from './useSampleOrders';

interface Props {
  /** The order to accept. The sheet is open as long as this is set. */
  order?: ShopOrder;
  onClose: () => void;
  onAccepted?: () => void;
}

/** Asks whether the shop or a rider delivers the order, and then accepts it. */
export function AcceptSampleOrderSheet({ order, onClose, onAccepted }: Props) {
  const { closeAndRun, runPendingAction } = usePendingAction(onClose);
  const accept = async ({ orderNumber }: ShopOrder, riderInfo?: ShopOrder['riderInfo']) => {
    const origin = { ...createDialogOrigin(), actionName: `订单 ${orderNumber}` };
    const question = riderInfo ? '确认接单并自动匹配骑手？' : '确认接单并自己配送？';
    // After a no, the order stays as it was. The sheet is already closed by then, so the user has
    // to open it again to choose anew.
    if (!(await showConfirm(origin, '确认接单', question, { yes: '确认', no: '取消' }))) return;
    // For the shop's own delivery, riderInfo is undefined, which also decides the wording of both
    // dialogs.
    changeSampleOrder(orderNumber, { status: 'pending_receipt', acceptTime: new Date().toISOString(), riderInfo });
    showAlert(origin, '提示', riderInfo ? `接单成功，已匹配骑手：${riderInfo.name}` : '接单成功，请自行配送');
    onAccepted?.();
  };
  // The action keeps the order it was created with, so it still works after onClose has made the
  // parent clear the prop.
  const acceptBy = (rider?: ShopOrder['riderInfo']) => order && closeAndRun(() => void accept(order, rider));

  return (
    <Sheet visible={order !== undefined} title="选择配送方式" onClose={onClose} onClosed={runPendingAction}>
      <AppText color="textSoft">请选择订单的配送方式</AppText>
      <Section>
        <ListRow icon="xdianpu" label="自己配送" note="商家自行安排配送" onPress={() => acceptBy()} />
        <ListRow
          icon="xwaimai"
          label="自动匹配骑手"
          note="系统自动匹配附近骑手配送"
          onPress={() => acceptBy(createRandomRider())}
        />
      </Section>
    </Sheet>
  );
}

/**
 * Returns a whole number from 0 to count - 1.
 */
const randomBelow = (count: number) => Math.floor(Math.random() * count);

/**
 * The number is padded to four digits: 42 gives "138****0042".
 */
const createRandomRider = () => ({
  id: `rider_${Date.now()}`,
  name: `骑手${randomBelow(100)}`,
  phone: `138****${String(randomBelow(10_000)).padStart(4, '0')}`,
});

/**
 * Needs no sheet, so it can be called directly with an order. A no leaves the order unchanged.
 */
export async function confirmAndCancelSampleOrder({ orderNumber }: ShopOrder): Promise<void> {
  const origin = { ...createDialogOrigin(), actionName: `订单 ${orderNumber}` };
  if (!(await showConfirm(origin, '取消订单', '确认取消该订单？', { yes: '确认', no: '取消', isDestructive: true })))
    return;
  changeSampleOrder(orderNumber, { status: 'cancelled' });
  showAlert(origin, '提示', '订单已取消');
}
