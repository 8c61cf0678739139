import type { OfflineOrder } from '../../api/account/offlineOrders';
import { apiService } from '../../api/ApiService';
import { meansEmptyList } from '../../api/core/ApiResult';
import { readFlag, readRows } from '../../api/core/fields';
import { mayStillBeProcessed } from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { parseToDate } from '../formats/displayDate';
import { toCents } from '../formats/money';
import {
  begunPayments,
  DEFAULT_SHOP_NAME,
  isBeingSent,
  reservedCouponsOf,
  usesAlipay,
  usesOnlyCoupons,
  usesWechat,
  type BegunPayment,
} from './begunPayments';
import type { PaymentStatusResult } from './paymentTracker';
import { pause } from './pollInForeground';
import { finalOutcomeOf } from './pollOfflinePay';
import { loadOrderNumbersOfOtherPayments } from './shownResults';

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
const DAY_MS = 24 * 60 * 60 * 1000;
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
export const loadOrder = async (orderNumber: string): Promise<FoundOrder> =>
  (await loadOrders(ORDER_DETAILS_TIMEOUT_MS))?.find((order) => String(order.orderNumber) === orderNumber) ?? {
    orderNumber,
  };

/**
 * Loads the numbers of the user's orders before a payment is sent. An order that is new afterwards belongs to the
 * payment, whatever the phone's clock says. Returns undefined if the numbers can't be loaded.
 */
export async function loadOrderNumbersWithRetries(): Promise<string[] | undefined> {
  for (const ms of RETRY_DELAYS_MS) {
    if (ms > 0) await pause(ms);
    const answer = await requestOrders(REQUEST_TIMEOUT_MS);
    const numbers = orderNumbersOf(readOrders(answer));
    // If the user has never paid, the server may refuse the list instead of sending an empty one. Trying again wouldn't
    // help.
    if (numbers || meansEmptyList(answer)) return numbers;
  }
  return undefined;
}

export const loadOrderNumbers = async (): Promise<string[] | undefined> =>
  orderNumbersOf(await loadOrders(REQUEST_TIMEOUT_MS));

/** Returns whether the shop has refunded the order. Such an order still counts as paid. */
export const wasRefunded = ({ status, isRefunded }: FoundOrder) => status === 'afterSale' || readFlag(isRefunded);

/**
 * An order with one of these statuses is paid. For any other status, only the payment status tells whether the order is
 * paid.
 */
const PAID_STATUSES = ['toShip', 'toReceive', 'toRate', 'finished'];

const wasPaid = (order: FoundOrder) => PAID_STATUSES.includes(String(order.status)) || wasRefunded(order);

type PaymentKind = BegunPayment['thing']['payment']['kind'];

/**
 * The payment methods that the server never reports for each kind of payment. If coupons pay a part, some servers
 * report "combined", others only WeChat or Alipay.
 */
const IMPOSSIBLE_METHODS: Record<PaymentKind, string[]> = {
  coupon: ['wechat', 'alipay', 'unionpay', 'combined'],
  wechat: ['coupon', 'alipay'],
  combined: ['coupon', 'wechat'],
  aggregate: ['coupon', 'wechat', 'combined'],
};

const hasSameAmountAndMethod = ({ thing: { payment, orderNo } }: BegunPayment, order: OfflineOrder): boolean => {
  const { amount, paymentMethod = '' } = order;
  // Alipay opens only after the order number is known. This payment has no number, so a paid order can't belong to it.
  if (usesAlipay(payment) && !orderNo && wasPaid(order)) return false;
  return (
    toCents(Number(amount)) === toCents(payment.amount) &&
    !IMPOSSIBLE_METHODS[payment.kind].includes(paymentMethod) &&
    !(payment.kind === 'wechat' && !payment.couponAmount && paymentMethod === 'combined')
  );
};

/**
 * Returns whether the order can belong to this payment. If the payment has no shop name, only the amount and the
 * payment method are compared: older versions of the app didn't store the name.
 */
const matchesPayment = (begun: BegunPayment, order: OfflineOrder): boolean =>
  hasSameAmountAndMethod(begun, order) &&
  (!begun.thing.shop || (order.shopName || DEFAULT_SHOP_NAME) === begun.thing.shop);

/**
 * Returns whether the order was created after the payment was started. If the earlier orders aren't known, only the
 * times can tell, which fails if the phone's clock is wrong.
 *
 * The server's times are whole seconds, so `toleranceMs` must be at least 1000.
 */
function isNewSince(
  { thing: { ordersBefore }, begunAt }: BegunPayment,
  { orderNumber, createdAt }: OfflineOrder,
  toleranceMs = CLOCK_TOLERANCE_MS,
) {
  if (ordersBefore) return !ordersBefore.includes(String(orderNumber));
  const made = Number(parseToDate(createdAt) ?? Number.NaN);
  return made >= begunAt - toleranceMs && made <= Date.now() + Math.max(toleranceMs, CLOCK_TOLERANCE_MS);
}

interface UnclaimedOrders {
  orders: OfflineOrder[];
  otherPayments: BegunPayment[];
}

/**
 * Loads the orders that this payment may have created: all orders except those that are known to belong to another
 * payment. Also lists the other payments. Returns undefined if the orders can't be loaded.
 */
async function loadUnclaimedOrders(
  begun: BegunPayment,
  limitMs = REQUEST_TIMEOUT_MS,
): Promise<UnclaimedOrders | undefined> {
  const orders = await loadOrders(limitMs);
  if (!orders) return undefined;
  const otherPayments = (await begunPayments.list()).filter(({ requestId }) => requestId !== begun.requestId);
  const taken = [
    ...(await loadOrderNumbersOfOtherPayments(begun.requestId)),
    ...otherPayments.flatMap(({ thing }) => thing.orderNo ?? []),
  ];
  return { otherPayments, orders: orders.filter(({ orderNumber }) => !taken.includes(String(orderNumber))) };
}

/**
 * Returns the orders that a payment without a known order number may have created. Each order counts for one payment
 * only: usually the latest, because a user who starts a new payment has given up the one before.
 */
function ownOrdersOf(begun: BegunPayment, { orders, otherPayments }: UnclaimedOrders): OfflineOrder[] {
  const latestFirst = [begun, ...otherPayments.filter(({ thing }) => !thing.orderNo)].toSorted(
    (one, other) => other.begunAt - one.begunAt,
  );
  const isOwn = (order: OfflineOrder) => {
    const matching = latestFirst.filter((each) => matchesPayment(each, order));
    // An order that was created just before a payment started probably belongs to the previous payment.
    const certain = matching.filter((each) => isNewSince(each, order, 1000));
    const possible = certain.length > 0 ? certain : matching.filter((each) => isNewSince(each, order));
    // A payment that the user gave up was probably not paid after all, so the others come first.
    const wanted = possible.filter(({ thing }) => thing.stage !== 'given up');
    const likely = wanted.length > 0 ? wanted : possible;
    // The order may have taken no coupons, so prefer a payment without coupons. Payments that reserve coupons then stay
    // tracked.
    return begun === (likely.find((each) => reservedCouponsOf(each) === 0) ?? likely[0]);
  };
  return orders.filter(isOwn).slice(0, MAX_ORDERS_CHECKED);
}

interface UnpaidOrdersSummary {
  hasAny: boolean;
  /** Set if only one order is unpaid, and no other payment can have created it. */
  ownOrderNumber?: string;
}

/**
 * Checks whether this payment may have created unpaid orders. Needed if the response with the order number was lost.
 * Returns undefined if the orders can't be loaded.
 */
export async function checkForUnpaidOrders(begun: BegunPayment): Promise<UnpaidOrdersSummary | undefined> {
  const unclaimed = await loadUnclaimedOrders(begun);
  if (!unclaimed) return undefined;
  const mayBeOwn = (order: OfflineOrder) => matchesPayment(begun, order) && isNewSince(begun, order, DAY_MS);
  const orders = unclaimed.orders.filter(mayBeOwn).slice(0, MAX_ORDERS_CHECKED);
  const answers = await Promise.all(orders.map((order) => loadOrderStatus(order)));
  const unpaid = orders.filter((_, index) => ['open', 'unknown'].includes(answers[index]!.status));
  const [first] = unpaid;
  const isOpen = answers.some(({ status, details }) => status === 'open' && details === first);
  // Returns whether another payment may have created this order. The user may then be paying it now.
  const mayBePaid = (each: BegunPayment) =>
    (usesWechat(each.thing.payment) || each.thing.stage !== 'given up') &&
    matchesPayment(each, first!) &&
    isNewSince(each, first!, DAY_MS);
  const isSure = isOpen && unpaid.length === 1 && !unclaimed.otherPayments.some(mayBePaid);
  return { hasAny: unpaid.length > 0, ownOrderNumber: isSure ? String(first!.orderNumber) : undefined };
}

/**
 * Loads the status of a payment. Only this file decides which order belongs to which payment: by the order number if it
 * is known, otherwise by which orders are new since the payment was sent.
 *
 * `limitMs` is the timeout for each request.
 */
export async function loadPaymentStatus(
  begun: BegunPayment,
  limitMs = REQUEST_TIMEOUT_MS,
): Promise<PaymentStatusResult<FoundOrder>> {
  // The payment is still being sent. Its result comes with the response, not from the list of orders.
  if (isBeingSent(begun)) return UNKNOWN;
  const { payment, shop: shopName, orderNo, stage } = begun.thing;
  if (orderNo) {
    const order = { orderNumber: orderNo, shopName, amount: payment.amount, status: 'pending' };
    const isLeftToWeChat = usesWechat(payment) && (stage === 'given up' || stage === 'said paid');
    const otherPaidOrder = isLeftToWeChat
      ? findOtherPaidOrder(begun, Math.min(limitMs, REQUEST_TIMEOUT_MS))
      : undefined;
    const answer = await loadOrderStatus(order, limitMs);
    // The first order reserves coupons until it is closed. Report its status until then, even if the user has paid a
    // second order.
    const keepsCoupons = stage === 'said paid' && reservedCouponsOf(begun) > 0 && answer.status !== 'closed';
    return answer.status === 'paid' || keepsCoupons ? answer : ((await otherPaidOrder) ?? answer);
  }
  return usesAlipay(payment) ? { status: 'none' } : loadStatusFromOrders(begun, limitMs);
}

/**
 * Finds a paid order other than the known one. WeChat's payment page stays open, so the user may have paid a second
 * order there.
 *
 * An order that also fits another payment may belong to that payment. So it is ignored if the other payment started
 * later, or has no known order number.
 */
async function findOtherPaidOrder(
  begun: BegunPayment,
  limitMs: number,
): Promise<PaymentStatusResult<FoundOrder> | undefined> {
  const unclaimed = await loadUnclaimedOrders(begun, limitMs);
  if (!unclaimed) return undefined;
  const rivals = unclaimed.otherPayments.filter(({ thing, begunAt }) => !thing.orderNo || begunAt > begun.begunAt);
  const isOwn = (order: OfflineOrder) => {
    const mayHaveMade = (each: BegunPayment) => matchesPayment(each, order) && isNewSince(each, order);
    return String(order.orderNumber) !== begun.thing.orderNo && mayHaveMade(begun) && !rivals.some(mayHaveMade);
  };
  const own = unclaimed.orders.filter(isOwn).slice(0, MAX_ORDERS_CHECKED);
  const answers = await Promise.all(own.map((order) => loadOrderStatus(order, limitMs)));
  return answers.find(({ status }) => status === 'paid');
}

/** If a payment has created several orders, the status that comes first in this list decides. */
const STATUS_PRIORITY = ['paid', 'unknown', 'open', 'closed'];

async function loadStatusFromOrders(begun: BegunPayment, limitMs: number): Promise<PaymentStatusResult<FoundOrder>> {
  const unclaimed = await loadUnclaimedOrders(begun, limitMs);
  if (!unclaimed) return UNKNOWN;
  const answers = await Promise.all(ownOrdersOf(begun, unclaimed).map((order) => loadOrderStatus(order, limitMs)));
  const [decisive] = STATUS_PRIORITY.flatMap((wanted) => answers.filter(({ status }) => status === wanted));
  if (decisive || mayStillBeProcessed(begun)) return decisive ?? { status: 'open' };
  // The user may still pay in WeChat, so this payment isn't closed.
  if (!usesOnlyCoupons(begun.thing.payment)) return { status: 'none' };
  // Coupons are taken during the request, so without an order nothing was taken. But a similar order may be the right
  // one: the phone's clock may be wrong, or the shop may have a new name.
  const isDoubtful = unclaimed.orders.some(
    (order) => hasSameAmountAndMethod(begun, order) && isNewSince(begun, order, DAY_MS),
  );
  return { status: isDoubtful ? 'open' : 'closed' };
}

const MAY_MEAN_DUPLICATE = /重复|处理中|已提交|已支付/;

/**
 * Finds out whether a payment by coupons succeeded although the server refused it. After a connection error, browsers
 * send a request again by themselves, and the server may refuse the second one.
 *
 * Only the list of orders shows what happened. If the server's message may refer to a repeated request, the app checks
 * the list several times, and returns `open` if it can't be loaded.
 */
export async function checkRefusedCouponPayment(
  begun: BegunPayment,
  message: string,
): Promise<PaymentStatusResult<FoundOrder>> {
  // Mark this copy as given up. If an order also fits another payment, it is then assigned to the other payment.
  const lowPriorityPayment = { ...begun, thing: { ...begun.thing, stage: 'given up' as const } };
  const isDoubtful = MAY_MEAN_DUPLICATE.test(message);
  let answer: PaymentStatusResult<FoundOrder> = UNKNOWN;
  for (const ms of isDoubtful ? RETRY_DELAYS_MS : [0]) {
    if (ms > 0) await pause(ms);
    answer = await loadStatusFromOrders(lowPriorityPayment, REQUEST_TIMEOUT_MS);
    if (answer.status === 'paid') return answer;
  }
  const isOpen = answer.status === 'unknown' ? isDoubtful : answer.status === 'open' && answer.details !== undefined;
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
