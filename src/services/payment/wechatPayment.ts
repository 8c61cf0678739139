import { apiService } from '../../api/ApiService';
import type { OfflineOrder } from '../../api/account/offlineOrders';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { isOfflinePaidFromStatusApi } from './pollOfflinePay';
import { wasResultShown } from './shownResults';

/** The new order may take a moment to appear, so the list is looked through again after these pauses. */
const PAUSES_MS = [0, 1200, 3500, 7000];
const ORDERS_LOOKED_AT = 25;
/** How far the phone's clock and the platform's may lie apart. */
const CLOCK_TOLERANCE_MS = 120_000;

/**
 * Back from WeChat without a word about the payment: looks for the order that it may have made. Stops without a find
 * as soon as `isWaiting` says no.
 */
export async function findPaymentMadeInWechat(
  handedOverAt: number,
  isWaiting: () => boolean,
): Promise<OfflineOrder | undefined> {
  await refreshConsumerAccount();
  for (const pause of PAUSES_MS) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!isWaiting()) return undefined;
    const order = await findPaidOrder(handedOverAt);
    if (order) return isWaiting() ? order : undefined;
  }
  return undefined;
}

async function findPaidOrder(handedOverAt: number): Promise<OfflineOrder | undefined> {
  const { data } = await apiService.getMyOfflineOrders();
  for (const order of (data?.list ?? []).slice(0, ORDERS_LOOKED_AT)) {
    if (isCandidate(order, handedOverAt) && (await isPaid(order))) return order;
  }
  return undefined;
}

/** Only what was made since the hand-over, and isn't known to the consumer already. */
function isCandidate({ orderNumber, createdAt }: OfflineOrder, handedOverAt: number): boolean {
  const created = Date.parse(String(createdAt).trim().replace(' ', 'T'));
  return (
    Boolean(orderNumber) &&
    !wasResultShown(String(orderNumber)) &&
    created >= handedOverAt - CLOCK_TOLERANCE_MS &&
    created <= Date.now() + CLOCK_TOLERANCE_MS
  );
}

async function isPaid({ orderNumber, status }: OfflineOrder): Promise<boolean> {
  if (status !== 'pending') return status === 'finished';
  const { success, data } = await apiService.getOfflinePayStatus(String(orderNumber));
  return success && isOfflinePaidFromStatusApi(data);
}
