import type { OfflineOrder } from '../../api/account/offlineOrders';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';
import { toCents } from '../formats/money';
import { sessionState } from '../session/session';
import { answerWithin } from '../settle/within';
import { isOfflinePaidFromStatusApi, settledOutcome } from './pollOfflinePay';
import { shownResults } from './shownResults';
import type { OpenPayment } from './unsettledPayments';

/** The new order may take a moment to appear, so the list is looked through again after these pauses. */
const PAUSES_MS = [0, 1200, 3500, 7000];
const LOOK_LIMIT_MS = 5000;
const ORDERS_LOOKED_AT = 25;
/** How far the phone's clock and the platform's may lie apart. */
const CLOCK_TOLERANCE_MS = 120_000;

export type FoundOrder = Partial<OfflineOrder>;

/** The order that a payment made, and how it stands; `none` when there is no such order, `unknown` when nobody says. */
export type Finding =
  { state: 'paid' | 'pending' | 'closed'; order: FoundOrder } | { state: 'none' | 'unknown'; order?: undefined };

const UNKNOWN: Finding = { state: 'unknown' };

interface Search {
  /** When the payment was begun. */
  since: number;
  /** Asked between the looks; the search ends without a find as soon as it says no. */
  isWaiting: () => boolean;
  /** How often the list is looked through at most. */
  looks?: number;
  fits?: (order: OfflineOrder) => boolean;
}

/** Nobody said how a payment ended: looks for the order that it may have made, until that is paid. */
export async function findPayment({ since, isWaiting, looks, fits = () => true }: Search): Promise<Finding> {
  let finding = UNKNOWN;
  for (const pause of PAUSES_MS.slice(0, looks)) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    // Asked without a session, the platform would send the consumer to the sign-in each time.
    if (!isWaiting() || !sessionState().isLoggedIn) return finding;
    finding = await lookThroughOrders((order) => isSince(order, since) && fits(order));
    if (finding.state === 'paid') return isWaiting() ? finding : UNKNOWN;
  }
  return finding;
}

/** How an open payment at this shop stands now. */
export async function lookUpPayment(
  { thing: { payment, orderNo }, begunAt }: OpenPayment,
  shop: string,
  search: Pick<Search, 'isWaiting' | 'looks'>,
): Promise<Finding> {
  if (orderNo) return findingOf({ orderNumber: orderNo, shopName: shop, amount: payment.amount, status: 'pending' });
  return findPayment({
    ...search,
    since: begunAt,
    fits: ({ shopName, amount }) => shopName === shop && toCents(Number(amount)) === toCents(payment.amount),
  });
}

async function lookThroughOrders(fits: (order: OfflineOrder) => boolean): Promise<Finding> {
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, apiService.getMyOfflineOrders());
  if (!success || !Array.isArray(data?.list)) return UNKNOWN;
  const shown = await shownResults();
  const findings: Finding[] = [];
  for (const order of readRows(data.list).slice(0, ORDERS_LOOKED_AT)) {
    if (!order.orderNumber || shown.includes(String(order.orderNumber)) || !fits(order)) continue;
    const finding = await findingOf(order);
    if (finding.state === 'paid') return finding;
    findings.push(finding);
  }
  const inState = (state: Finding['state']) => findings.find((finding) => finding.state === state);
  return inState('unknown') ?? inState('pending') ?? inState('closed') ?? { state: 'none' };
}

function isSince({ createdAt }: OfflineOrder, since: number): boolean {
  const created = Date.parse(String(createdAt).trim().replace(' ', 'T'));
  return created >= since - CLOCK_TOLERANCE_MS && created <= Date.now() + CLOCK_TOLERANCE_MS;
}

async function findingOf(order: FoundOrder): Promise<Finding> {
  if (order.status !== 'pending') return { state: order.status === 'finished' ? 'paid' : 'closed', order };
  const asked = apiService.getOfflinePayStatus(String(order.orderNumber));
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, asked);
  if (!success || !data) return UNKNOWN;
  if (isOfflinePaidFromStatusApi(data)) return { state: 'paid', order };
  return { state: settledOutcome(data) === 'closed' ? 'closed' : 'pending', order };
}
