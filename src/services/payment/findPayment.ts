import type { OfflineOrder } from '../../api/account/offlineOrders';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';
import { toCents } from '../formats/money';
import { isRecent, mayStillCome } from '../settle/unsettled';
import { answerWithin } from '../settle/within';
import { begunPayments, NAMELESS_SHOP, type BegunPayment } from './begunPayments';
import type { Answer } from './outsidePayment';
import { settledOutcome } from './pollOfflinePay';
import { resultsOfOthers } from './shownResults';

const LOOK_LIMIT_MS = 5000;
const ORDERS_LOOKED_AT = 25;
const UNKNOWN = { standing: 'unknown' } as const;

export type FoundOrder = Partial<OfflineOrder>;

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

/** What was paid, though the shop has given the money back since. */
export const wasRefunded = ({ status, isRefunded }: FoundOrder) => status === 'afterSale' || isRefunded === true;

/** The order that a payment has made, and how it stands. */
export async function findPayment(begun: BegunPayment): Promise<Answer<FoundOrder>> {
  const { payment, shop, orderNo, ordersBefore } = begun.thing;
  if (orderNo) return standingOf({ orderNumber: orderNo, shopName: shop, amount: payment.amount, status: 'pending' });

  const orders = await newestOrders();
  if (!orders) return UNKNOWN;
  const ofOthers = (await begunPayments.list()).map(({ thing }) => thing.orderNo);
  const notMeant = [...(await resultsOfOthers(begun.requestId)), ...(ordersBefore ?? []), ...ofOthers];
  const fitting = orders.filter(
    ({ orderNumber, shopName, amount }) =>
      !notMeant.includes(String(orderNumber)) &&
      // Earlier versions of the app have kept no name.
      (!shop || (shopName || NAMELESS_SHOP) === shop) &&
      toCents(Number(amount)) === toCents(payment.amount),
  );
  // Each of them may have been there before.
  if (!ordersBefore && fitting.length > 0) return isRecent(begun) ? UNKNOWN : { standing: 'none' };

  const found: Answer<FoundOrder>[] = [];
  for (const order of fitting) {
    const answer = await standingOf(order);
    if (answer.standing === 'paid') return answer;
    found.push(answer);
  }
  const withStanding = (wanted: string) => found.find(({ standing }) => standing === wanted);
  // Coupons are taken at once, though a slow platform may still be at it.
  const isUnderway = payment.kind === 'coupon' && mayStillCome(begun);
  return (
    withStanding('unknown') ??
    withStanding('open') ??
    withStanding('closed') ??
    (isUnderway ? UNKNOWN : { standing: 'none' })
  );
}

async function standingOf(order: FoundOrder): Promise<Answer<FoundOrder>> {
  const wasPaid = order.status === 'finished' || wasRefunded(order);
  if (order.status !== 'pending') return { standing: wasPaid ? 'paid' : 'closed', facts: order };
  const asked = apiService.getOfflinePayStatus(String(order.orderNumber));
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, asked);
  if (!success || !data) return UNKNOWN;
  const outcome = settledOutcome(data);
  if (outcome === 'refunded') return { standing: 'paid', facts: { ...order, status: 'afterSale' } };
  return { standing: outcome === 'success' ? 'paid' : (outcome ?? 'open'), facts: order };
}
