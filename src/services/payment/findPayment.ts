import type { OfflineOrder } from '../../api/account/offlineOrders';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';
import { toCents } from '../formats/money';
import { sessionState } from '../session/session';
import { isRecent } from '../settle/unsettled';
import { answerWithin } from '../settle/within';
import { isOfflinePaidFromStatusApi, settledOutcome } from './pollOfflinePay';
import { shownResults } from './shownResults';
import { NAMELESS_SHOP, type OpenPayment } from './unsettledPayments';

/** The new order may take a moment to appear, so the list is looked through again after these pauses. */
const PAUSES_MS = [0, 1200, 3500, 7000];
const LOOK_LIMIT_MS = 5000;
const ORDERS_LOOKED_AT = 25;

export type FoundOrder = Partial<OfflineOrder>;

/** The order that a payment made, and how it stands; `none` when there is no such order, `unknown` when nobody says. */
export type Finding =
  { state: 'paid' | 'pending' | 'closed'; order: FoundOrder } | { state: 'none' | 'unknown'; order?: undefined };

const UNKNOWN: Finding = { state: 'unknown' };

interface Search {
  /** Asked between the looks; the search ends without a find as soon as it says no. */
  isWaiting: () => boolean;
  /** How often the list is looked through at most. */
  looks?: number;
}

async function newestOrders(): Promise<OfflineOrder[] | undefined> {
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, apiService.getMyOfflineOrders());
  if (!success || !Array.isArray(data?.list)) return undefined;
  return readRows(data.list)
    .slice(0, ORDERS_LOOKED_AT)
    .filter(({ orderNumber }) => orderNumber);
}

/**
 * The orders that are there before a payment leaves: what is new afterwards is the payment, whatever the phone's clock
 * says. Undefined when nobody tells.
 */
export const orderNumbersBefore = async (): Promise<string[] | undefined> =>
  (await newestOrders())?.map(({ orderNumber }) => String(orderNumber));

/** How an open payment at this shop stands; looks for the order that it may have made, until that is paid. */
export async function lookUpPayment(open: OpenPayment, shop: string, { isWaiting, looks }: Search): Promise<Finding> {
  const { payment, orderNo } = open.thing;
  const itsOrder = { orderNumber: orderNo, shopName: shop, amount: payment.amount, status: 'pending' };
  let finding = UNKNOWN;
  for (const pause of PAUSES_MS.slice(0, looks)) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    // Asked without a session, the platform would send the consumer to the sign-in each time.
    if (!isWaiting() || !sessionState().isLoggedIn) return finding;
    finding = orderNo ? await findingOf(itsOrder) : await lookThroughOrders(open, shop);
    if (orderNo && finding.state === 'closed') return finding;
    if (finding.state === 'paid') return isWaiting() ? finding : UNKNOWN;
  }
  return finding;
}

async function lookThroughOrders(open: OpenPayment, shop: string): Promise<Finding> {
  const { payment, ordersBefore } = open.thing;
  const orders = await newestOrders();
  if (!orders) return UNKNOWN;
  const notMeant = [...(await shownResults()), ...(ordersBefore ?? [])];
  const fitting = orders.filter(
    ({ orderNumber, shopName, amount }) =>
      !notMeant.includes(String(orderNumber)) &&
      (shopName || NAMELESS_SHOP) === shop &&
      toCents(Number(amount)) === toCents(payment.amount),
  );
  // Each of them may have been there before.
  if (!ordersBefore && fitting.length > 0) return isRecent(open) ? UNKNOWN : { state: 'none' };

  const findings: Finding[] = [];
  for (const order of fitting) {
    const finding = await findingOf(order);
    if (finding.state === 'paid') return finding;
    findings.push(finding);
  }
  const inState = (state: Finding['state']) => findings.find((finding) => finding.state === state);
  return inState('unknown') ?? inState('pending') ?? inState('closed') ?? { state: 'none' };
}

async function findingOf(order: FoundOrder): Promise<Finding> {
  if (order.status !== 'pending') return { state: order.status === 'finished' ? 'paid' : 'closed', order };
  const asked = apiService.getOfflinePayStatus(String(order.orderNumber));
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, asked);
  if (!success || !data) return UNKNOWN;
  if (isOfflinePaidFromStatusApi(data)) return { state: 'paid', order };
  return { state: settledOutcome(data) === 'closed' ? 'closed' : 'pending', order };
}
