import type { OfflineOrder } from '../../api/account/offlineOrders';
import { apiService } from '../../api/ApiService';
import { meansEmptyList } from '../../api/core/ApiResult';
import { readFlag, readRows } from '../../api/core/fields';
import { log } from '../../platform/log';
import { mayStillBeProcessed } from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { parseToDate } from '../formats/displayDate';
import { toCents } from '../formats/money';
import { loadOrderNumbersOfOtherPayments } from './endedPayments';
import type { PaymentStatusResult } from './paymentTracker';
import { pause } from './pollInForeground';
import { finalOutcomeOf } from './pollOfflinePay';
import {
  isBeingSent,
  reservedCouponsOf,
  unconfirmedPayments,
  usesAlipay,
  usesOnlyCoupons,
  usesWechat,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

const REQUEST_TIMEOUT_MS = 5000;
/**
 * Timeout for loading the details of an order. It is short, because the result page needs them only to show when the
 * order was created.
 */
const ORDER_DETAILS_TIMEOUT_MS = 1500;
const RETRY_DELAYS_MS = [0, 1000, 3000];
const MAX_ORDERS_CHECKED = 25;
/** How far a phone's clock usually differs from the right time. */
const CLOCK_TOLERANCE_MS = 10_000;
const UNKNOWN = { status: 'unknown' } as const;

export type FoundOrder = Partial<OfflineOrder>;

const requestOrders = (limitMs: number) => callWithTimeout(limitMs, apiService.getMyOfflineOrders());

function readOrders({ success, data }: Awaited<ReturnType<typeof requestOrders>>): OfflineOrder[] | undefined {
  if (!success || !Array.isArray(data?.list)) return undefined;
  return readRows(data.list).filter(({ orderNumber }) => orderNumber);
}

const loadOrders = async (limitMs: number) => readOrders(await requestOrders(limitMs));
const orderNumbersOf = (orders?: OfflineOrder[]) => orders?.map(({ orderNumber }) => String(orderNumber));

/** Returns an order with its details, such as the time, or only its number if the details don't load in time. */
export const loadOrderDetailsIfPossible = async (orderNumber: string): Promise<FoundOrder> =>
  (await loadOrders(ORDER_DETAILS_TIMEOUT_MS))?.find((order) => String(order.orderNumber) === orderNumber) ?? {
    orderNumber,
  };

/**
 * Loads the numbers of the user's orders before a payment is sent. An order that is new afterwards belongs to the
 * payment, whatever the phone's clock says. Returns undefined if the numbers can't be loaded.
 */
export async function loadOrderNumbers(): Promise<string[] | undefined> {
  for (const ms of RETRY_DELAYS_MS) {
    if (ms > 0) await pause(ms);
    const response = await requestOrders(REQUEST_TIMEOUT_MS);
    const numbers = orderNumbersOf(readOrders(response));
    // If the user has never paid, the server may refuse the list instead of sending an empty one. Trying again wouldn't
    // help.
    if (numbers || meansEmptyList(response)) return numbers;
  }
  return undefined;
}

/** Returns whether the shop has refunded the order. Such an order still counts as paid. */
export const wasRefunded = ({ status, isRefunded }: FoundOrder) => status === 'afterSale' || readFlag(isRefunded);

/**
 * An order with one of these statuses is paid, and so is a refunded one. For any other order, only the payment status
 * tells whether it is paid.
 */
const PAID_STATUSES = ['toShip', 'toReceive', 'toRate', 'finished'];

const wasPaid = (order: FoundOrder) => PAID_STATUSES.includes(String(order.status)) || wasRefunded(order);

/**
 * Returns whether the order was created after the payment was started. If the earlier orders aren't known, only the
 * times can tell, which fails if the phone's clock is wrong.
 */
const isNewSince = (
  { info: { ordersBefore }, begunAt }: UnconfirmedPayment,
  { orderNumber, createdAt }: OfflineOrder,
): boolean =>
  ordersBefore
    ? !ordersBefore.includes(String(orderNumber))
    : Number(parseToDate(createdAt)) >= begunAt - CLOCK_TOLERANCE_MS;

/**
 * Loads the orders that a payment has created, except the one whose number is known already. Returns undefined if the
 * list of orders can't be loaded.
 *
 * An order belongs to a payment if it is new since then, has the same amount, and was paid by coupons alone exactly if
 * the payment is. If the list contains the shop's name as the cashier shows it, the name must match, too. Some servers
 * name shops differently in this list.
 *
 * Each order belongs to one payment: the latest that still needs an order, and that the user hasn't given up.
 */
async function loadOwnOrders(attempt: UnconfirmedPayment, limitMs: number): Promise<OfflineOrder[] | undefined> {
  const orders = await loadOrders(limitMs);
  if (!orders) return undefined;
  const matches = ({ info, ...times }: UnconfirmedPayment, order: OfflineOrder) =>
    isNewSince({ info, ...times }, order) &&
    toCents(Number(order.amount)) === toCents(info.payment.amount) &&
    (!order.paymentMethod || (order.paymentMethod === 'coupon') === usesOnlyCoupons(info.payment)) &&
    (order.shopName === info.shop || orders.every(({ shopName }) => shopName !== info.shop));

  const others = (await unconfirmedPayments.list()).filter(({ requestId }) => requestId !== attempt.requestId);
  const knownNumbers = [
    ...(await loadOrderNumbersOfOtherPayments(attempt.requestId)),
    ...[attempt, ...others].flatMap(({ info }) => info.orderNo ?? []),
  ];
  const needsOrder = ({ info }: UnconfirmedPayment) => info.stage !== 'given up' && !info.orderNo;
  // The server reports the order number of an Alipay payment, so other orders don't belong to it. But while the payment
  // is being sent, its order may appear in the list before the response with the number arrives.
  const mayOwnOrder = (each: UnconfirmedPayment) => !usesAlipay(each.info.payment) || isBeingSent(each);
  const likeliestFirst = [attempt, ...others.filter(mayOwnOrder)].toSorted(
    (one, other) => Number(needsOrder(other)) - Number(needsOrder(one)) || other.begunAt - one.begunAt,
  );
  return orders
    .filter((order) => !knownNumbers.includes(String(order.orderNumber)))
    .filter((order) => likeliestFirst.find((each) => matches(each, order)) === attempt)
    .slice(0, MAX_ORDERS_CHECKED);
}

/**
 * Loads the status of a payment: of its order if the number is known, otherwise of the orders that are new since the
 * payment was sent.
 *
 * `limitMs` is the timeout for each request.
 */
export async function loadPaymentStatus(
  attempt: UnconfirmedPayment,
  limitMs = REQUEST_TIMEOUT_MS,
): Promise<PaymentStatusResult<FoundOrder>> {
  // The payment is still being sent. Its result comes with the response, not from the list of orders.
  if (isBeingSent(attempt)) return UNKNOWN;
  const { payment, shop: shopName, orderNo, stage } = attempt.info;
  if (!orderNo) return usesAlipay(payment) ? { status: 'none' } : findOwnOrder(attempt, limitMs);
  // WeChat's payment page stays open, so a user who has left it may pay a second order there.
  const mayHaveSecondOrder = usesWechat(payment) && (stage === 'given up' || stage === 'user says paid');
  const secondOrder = mayHaveSecondOrder ? findOwnOrder(attempt, Math.min(limitMs, REQUEST_TIMEOUT_MS)) : undefined;
  const order = { orderNumber: orderNo, shopName, amount: payment.amount, status: 'pending' };
  const response = await loadOrderStatus(order, limitMs);
  // The first order reserves coupons until it is closed. If the user says that they have paid, report its status until
  // then, even if they have paid a second order.
  const keepsCoupons = stage === 'user says paid' && reservedCouponsOf(attempt) > 0 && response.status !== 'closed';
  if (response.status === 'paid' || keepsCoupons) return response;
  const second = await secondOrder;
  return second?.status === 'paid' ? second : response;
}

/** If a payment has created several orders, the status that comes first in this list decides. */
const STATUS_PRIORITY = ['paid', 'unknown', 'open', 'closed'];

/** Finds the order of a payment in the list of orders, and loads its status. */
export async function findOwnOrder(
  attempt: UnconfirmedPayment,
  limitMs = REQUEST_TIMEOUT_MS,
): Promise<PaymentStatusResult<FoundOrder>> {
  const orders = await loadOwnOrders(attempt, limitMs).catch((error: unknown) =>
    log.warn('读取已结束的付款失败:', error),
  );
  if (!orders) return UNKNOWN;
  const answers = await Promise.all(orders.map((order) => loadOrderStatus(order, limitMs)));
  const [decisive] = STATUS_PRIORITY.flatMap((wanted) => answers.filter(({ status }) => status === wanted));
  if (decisive || mayStillBeProcessed(attempt)) return decisive ?? { status: 'open' };
  // The user may still pay in WeChat, so this payment isn't closed.
  if (!usesOnlyCoupons(attempt.info.payment)) return { status: 'none' };
  // Coupons are taken during the request, so without an order nothing was taken. But if the earlier orders aren't
  // known, the app may have missed the order because the phone's clock is wrong. So ask the user before the next
  // payment.
  return { status: attempt.info.ordersBefore ? 'closed' : 'open' };
}

export const MAY_MEAN_DUPLICATE = /重复|处理中|已提交|已支付/;

/**
 * Finds out whether a payment by coupons succeeded although the server refused it. After a connection error, browsers
 * send a request again by themselves, and the server may refuse the second one.
 *
 * Only the list of orders shows what happened. If the server's message may refer to a repeated request, the app checks
 * the list several times, and returns `open` if it can't be loaded.
 */
export async function checkRefusedCouponPayment(
  attempt: UnconfirmedPayment,
  message: string,
): Promise<PaymentStatusResult<FoundOrder>> {
  // Mark this copy as given up. If an order also fits another payment, it is then assigned to the other payment.
  const lowPriorityPayment = { ...attempt, info: { ...attempt.info, stage: 'given up' as const } };
  const isDoubtful = MAY_MEAN_DUPLICATE.test(message);
  let response: PaymentStatusResult<FoundOrder> = UNKNOWN;
  for (const ms of isDoubtful ? RETRY_DELAYS_MS : [0]) {
    if (ms > 0) await pause(ms);
    response = await findOwnOrder(lowPriorityPayment);
    if (response.status === 'paid') return response;
  }
  const isOpen =
    response.status === 'unknown' ? isDoubtful : response.status === 'open' && response.details !== undefined;
  return { status: isOpen ? 'open' : 'none' };
}

/** A refunded order counts as paid. */
export async function loadOrderStatus(
  order: FoundOrder,
  limitMs = REQUEST_TIMEOUT_MS,
): Promise<PaymentStatusResult<FoundOrder>> {
  if (wasPaid(order)) return { status: 'paid', details: order };
  const request = apiService.getOfflinePayStatus(String(order.orderNumber));
  const { success, data } = await callWithTimeout(limitMs, request);
  if (!success || !data) return UNKNOWN;
  const outcome = finalOutcomeOf(data);
  if (outcome === 'refunded') return { status: 'paid', details: { ...order, status: 'afterSale' } };
  return { status: outcome === 'success' ? 'paid' : (outcome ?? 'open'), details: order };
}
