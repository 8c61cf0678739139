import type { OfflineOrder } from '../../api/account/offlineOrders';
import { apiService } from '../../api/ApiService';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { sessionState } from '../session/session';
import { isOfflinePaidFromStatusApi } from './pollOfflinePay';
import { wasResultShown } from './shownResults';

/** The new order may take a moment to appear, so the list is looked through again after these pauses. */
const PAUSES_MS = [0, 1200, 3500, 7000];
const ORDERS_LOOKED_AT = 25;
/** How far the phone's clock and the platform's may lie apart. */
const CLOCK_TOLERANCE_MS = 120_000;

interface Search {
  /** When the payment was begun. */
  since: number;
  /** Asked between the looks; the search ends without a find as soon as it says no. */
  isWaiting: () => boolean;
  /** How often the list is looked through at most. */
  looks?: number;
  fits?: (order: OfflineOrder) => boolean;
}

/** Nobody said how a payment ended: looks for the order that it may have made. */
export async function findPayment({
  since,
  isWaiting,
  looks,
  fits = () => true,
}: Search): Promise<OfflineOrder | undefined> {
  await refreshConsumerAccount();
  for (const pause of PAUSES_MS.slice(0, looks)) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    // Asked without a session, the platform would send the consumer to the sign-in each time.
    if (!isWaiting() || !sessionState().isLoggedIn) return undefined;
    const order = await findPaidOrder((each) => isCandidate(each, since) && fits(each));
    if (order) return isWaiting() ? order : undefined;
  }
  return undefined;
}

async function findPaidOrder(fits: (order: OfflineOrder) => boolean): Promise<OfflineOrder | undefined> {
  const { data } = await apiService.getMyOfflineOrders();
  for (const order of (data?.list ?? []).slice(0, ORDERS_LOOKED_AT)) {
    if (fits(order) && (await isPaid(order))) return order;
  }
  return undefined;
}

/** Only what was made since then, and isn't known to the consumer already. */
function isCandidate({ orderNumber, createdAt }: OfflineOrder, since: number): boolean {
  const created = Date.parse(String(createdAt).trim().replace(' ', 'T'));
  return (
    Boolean(orderNumber) &&
    !wasResultShown(String(orderNumber)) &&
    created >= since - CLOCK_TOLERANCE_MS &&
    created <= Date.now() + CLOCK_TOLERANCE_MS
  );
}

async function isPaid({ orderNumber, status }: OfflineOrder): Promise<boolean> {
  if (status !== 'pending') return status === 'finished';
  const { success, data } = await apiService.getOfflinePayStatus(String(orderNumber));
  return success && isOfflinePaidFromStatusApi(data);
}
