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
  couponsOf,
  isByCoupons,
  isInHand,
  isInHandElsewhere,
  isOrderedFirst,
  isOrderedThere,
  NAMELESS_SHOP,
  type BegunPayment,
} from './begunPayments';
import { pause } from './lookUntilKnown';
import type { Answer } from './outsidePayment';
import { settledOutcome } from './pollOfflinePay';
import { ordersNotOf } from './shownResults';

const LOOK_LIMIT_MS = 5000;
/** People wait for their result, which stands without the platform's time. */
const TIME_LIMIT_MS = 1500;
const PAUSES_MS = [0, 1000, 3000];
const ORDERS_LOOKED_AT = 25;
/** As far as the clocks of phones go wrong by themselves. */
const CLOCK_TOLERANCE_MS = 10_000;
const DAY_MS = 24 * 60 * 60 * 1000;
const UNKNOWN = { standing: 'unknown' } as const;

export type FoundOrder = Partial<OfflineOrder>;

const askForOrders = (limitMs: number) => callWithTimeout(limitMs, apiService.getMyOfflineOrders());

function ordersIn({ success, data }: Awaited<ReturnType<typeof askForOrders>>): OfflineOrder[] | undefined {
  if (!success || !Array.isArray(data?.list)) return undefined;
  return readRows(data.list).filter(({ orderNumber }) => orderNumber);
}

const newestOrders = async (limitMs: number) => ordersIn(await askForOrders(limitMs));
const numbersOf = (orders?: OfflineOrder[]) => orders?.map(({ orderNumber }) => String(orderNumber));

/** What the platform knows of an order, such as its time; only the number where it doesn't tell at once. */
export const orderNumbered = async (orderNumber: string): Promise<FoundOrder> =>
  (await newestOrders(TIME_LIMIT_MS))?.find((order) => String(order.orderNumber) === orderNumber) ?? { orderNumber };

/**
 * The orders that are there before a payment leaves: what is new afterwards is the payment, whatever the phone's clock
 * says. Asked for until there are some; undefined when nobody tells.
 */
export async function orderNumbersBefore(): Promise<string[] | undefined> {
  for (const ms of PAUSES_MS) {
    if (ms > 0) await pause(ms);
    const answer = await askForOrders(LOOK_LIMIT_MS);
    const numbers = numbersOf(ordersIn(answer));
    // Whoever has never paid may be refused the list, however often they ask.
    if (numbers || meansEmptyList(answer)) return numbers;
  }
  return undefined;
}

/** The same, asked for once. */
export const orderNumbersNow = async (): Promise<string[] | undefined> => numbersOf(await newestOrders(LOOK_LIMIT_MS));

/** What was paid, though the shop has given the money back since. */
export const wasRefunded = ({ status, isRefunded }: FoundOrder) => status === 'afterSale' || readFlag(isRefunded);

/** All that an order goes through from the payment on. Of any other word, only the status tells what it means. */
const PAID = ['toShip', 'toReceive', 'toRate', 'finished'];

const wasPaid = (order: FoundOrder) => PAID.includes(String(order.status)) || wasRefunded(order);

type Kind = BegunPayment['thing']['payment']['kind'];

/** What the platform never calls an order of this kind. Some say "combined" where coupons pay a part, others don't. */
const NEVER_CALLED: Record<Kind, string[]> = {
  coupon: ['wechat', 'alipay', 'unionpay', 'combined'],
  wechat: ['coupon', 'alipay'],
  combined: ['coupon', 'wechat'],
  aggregate: ['coupon', 'wechat', 'combined'],
};

/** Whether this order is over the same sum, and paid in the same way. */
const isLike = ({ thing: { payment, orderNo } }: BegunPayment, order: OfflineOrder): boolean => {
  const { amount, paymentMethod = '' } = order;
  // Alipay was never opened with it.
  if (isOrderedFirst(payment) && !orderNo && wasPaid(order)) return false;
  return (
    toCents(Number(amount)) === toCents(payment.amount) &&
    !NEVER_CALLED[payment.kind].includes(paymentMethod) &&
    !(payment.kind === 'wechat' && !payment.couponAmount && paymentMethod === 'combined')
  );
};

/** Whether it is for what was to be paid there. Earlier versions of the app have kept no name. */
const isFor = (begun: BegunPayment, order: OfflineOrder): boolean =>
  isLike(begun, order) && (!begun.thing.shop || (order.shopName || NAMELESS_SHOP) === begun.thing.shop);

/**
 * By what was there before; where nobody told that, by the times, which a phone with a wrong clock can't read. The
 * platform's are whole seconds.
 */
function cameAfter(
  { thing: { ordersBefore }, begunAt }: BegunPayment,
  { orderNumber, createdAt }: OfflineOrder,
  toleranceMs = CLOCK_TOLERANCE_MS,
) {
  if (ordersBefore) return !ordersBefore.includes(String(orderNumber));
  const made = Number(parseToDate(createdAt) ?? Number.NaN);
  return made >= begunAt - toleranceMs && made <= Date.now() + Math.max(toleranceMs, CLOCK_TOLERANCE_MS);
}

interface Unclaimed {
  orders: OfflineOrder[];
  others: BegunPayment[];
}

/** The orders that no other payment is known to have made, and those payments. */
async function unclaimed(begun: BegunPayment, limitMs = LOOK_LIMIT_MS): Promise<Unclaimed | undefined> {
  const orders = await newestOrders(limitMs);
  if (!orders) return undefined;
  const others = (await begunPayments.list()).filter(({ requestId }) => requestId !== begun.requestId);
  const taken = [...(await ordersNotOf(begun.requestId)), ...others.flatMap(({ thing }) => thing.orderNo ?? [])];
  return { others, orders: orders.filter(({ orderNumber }) => !taken.includes(String(orderNumber))) };
}

/**
 * The orders of a payment whose number nobody has told: those that have come since it left, each for one payment only.
 * Whoever begins another one has given the last one up, so that what comes from then on belongs to the new one.
 */
function ordersOf(begun: BegunPayment, { orders, others }: Unclaimed): OfflineOrder[] {
  const latestFirst = [begun, ...others.filter(({ thing }) => !thing.orderNo)].toSorted(
    (one, other) => other.begunAt - one.begunAt,
  );
  const isOwn = (order: OfflineOrder) => {
    const meant = latestFirst.filter((each) => isFor(each, order));
    // What was made a moment before a payment belongs rather to the one before it.
    const surely = meant.filter((each) => cameAfter(each, order, 1000));
    const possible = surely.length > 0 ? surely : meant.filter((each) => cameAfter(each, order));
    // What was given up is hardly paid after all.
    const wanted = possible.filter(({ thing }) => thing.stage !== 'given up');
    const likely = wanted.length > 0 ? wanted : possible;
    // An order that may have taken none belongs rather to a payment without coupons: the others keep theirs.
    return begun === (likely.find((each) => couponsOf(each) === 0) ?? likely[0]);
  };
  return orders.filter(isOwn).slice(0, ORDERS_LOOKED_AT);
}

interface Waiting {
  isAny: boolean;
  /** The number of the only one, where no other payment can have made it. */
  only?: string;
}

/** Orders that wait to be paid, one of which an unopened payment may have made, though nobody has told its number. */
export async function findWaiting(begun: BegunPayment): Promise<Waiting | undefined> {
  const known = await unclaimed(begun);
  if (!known) return undefined;
  const mayBeOwn = (order: OfflineOrder) => isFor(begun, order) && cameAfter(begun, order, DAY_MS);
  const orders = known.orders.filter(mayBeOwn).slice(0, ORDERS_LOOKED_AT);
  const answers = await Promise.all(orders.map((order) => standingOf(order)));
  const waiting = orders.filter((_, index) => ['open', 'unknown'].includes(answers[index]!.standing));
  const [first] = waiting;
  const isOpen = answers.some(({ standing, facts }) => standing === 'open' && facts === first);
  // Somebody may be paying that one.
  const mayBePaid = (each: BegunPayment) =>
    (isOrderedThere(each.thing.payment) || each.thing.stage !== 'given up') &&
    isFor(each, first!) &&
    cameAfter(each, first!, DAY_MS);
  const isSure = isOpen && waiting.length === 1 && !known.others.some(mayBePaid);
  return { isAny: waiting.length > 0, only: isSure ? String(first!.orderNumber) : undefined };
}

/**
 * How a payment stands. This alone says which order is whose: by the number that the platform has told for it, or else by
 * what is new since it left. Whoever has pressed a button waits no longer than the limit.
 */
export async function findPayment(begun: BegunPayment, limitMs = LOOK_LIMIT_MS): Promise<Answer<FoundOrder>> {
  // Only whoever waits for its answer tells how it ended.
  if (isInHand(begun) || (await isInHandElsewhere(begun))) return UNKNOWN;
  const { payment, shop, orderNo, stage } = begun.thing;
  if (orderNo) {
    const order = { orderNumber: orderNo, shopName: shop, amount: payment.amount, status: 'pending' };
    const isLeftToWeChat = isOrderedThere(payment) && (stage === 'given up' || stage === 'said paid');
    const asked = isLeftToWeChat ? findOtherMoney(begun, Math.min(limitMs, LOOK_LIMIT_MS)) : undefined;
    const answer = await standingOf(order, limitMs);
    // Coupons come back only once their order is closed: until then it must stay known.
    const keepsCoupons = stage === 'said paid' && couponsOf(begun) > 0 && answer.standing !== 'closed';
    return answer.standing === 'paid' || keepsCoupons ? answer : ((await asked) ?? answer);
  }
  return isOrderedFirst(payment) ? { standing: 'none' } : lookAmongOrders(begun, limitMs);
}

/**
 * Whoever has given up one order may pay another one in WeChat, whose page stays open; whoever says that they have paid may
 * mean that one. Only money that is there counts,
 * and only what no other payment may have made: of those whose number is known, too, the latest has it.
 */
async function findOtherMoney(begun: BegunPayment, limitMs: number): Promise<Answer<FoundOrder> | undefined> {
  const known = await unclaimed(begun, limitMs);
  if (!known) return undefined;
  const rivals = known.others.filter(({ thing, begunAt }) => !thing.orderNo || begunAt > begun.begunAt);
  const isOwn = (order: OfflineOrder) => {
    const mayHaveMade = (each: BegunPayment) => isFor(each, order) && cameAfter(each, order);
    return String(order.orderNumber) !== begun.thing.orderNo && mayHaveMade(begun) && !rivals.some(mayHaveMade);
  };
  const own = known.orders.filter(isOwn).slice(0, ORDERS_LOOKED_AT);
  const answers = await Promise.all(own.map((order) => standingOf(order, limitMs)));
  return answers.find(({ standing }) => standing === 'paid');
}

/** Where a payment may have made several orders, the first of these counts. */
const WEIGHTIEST_FIRST = ['paid', 'unknown', 'open', 'closed'];

async function lookAmongOrders(begun: BegunPayment, limitMs: number): Promise<Answer<FoundOrder>> {
  const known = await unclaimed(begun, limitMs);
  if (!known) return UNKNOWN;
  const answers = await Promise.all(ordersOf(begun, known).map((order) => standingOf(order, limitMs)));
  const [weightiest] = WEIGHTIEST_FIRST.flatMap((wanted) => answers.filter(({ standing }) => standing === wanted));
  if (weightiest || mayStillBeProcessed(begun)) return weightiest ?? { standing: 'open' };
  // What WeChat was opened with may yet be paid there.
  if (!isByCoupons(begun.thing.payment)) return { standing: 'none' };
  // Coupons are taken within the request. One of these may be it: phones have wrong clocks, and shops change their names.
  const isDoubtful = known.orders.some((order) => isLike(begun, order) && cameAfter(begun, order, DAY_MS));
  return { standing: isDoubtful ? 'open' : 'closed' };
}

const MAY_MEAN_REPEAT = /重复|处理中|已提交|已支付/;

/**
 * Browsers send by themselves once more what a broken connection has taken, and the second time may be refused: only the
 * orders tell whether coupons were taken. The words of the refusal decide how long that is looked for, and never what has
 * happened. What nobody can say yet is open.
 */
export async function findRefused(begun: BegunPayment, words: string): Promise<Answer<FoundOrder>> {
  // What another payment may have made is rather the order of that one.
  const claimsLast = { ...begun, thing: { ...begun.thing, stage: 'given up' as const } };
  const isDoubtful = MAY_MEAN_REPEAT.test(words);
  let answer: Answer<FoundOrder> = UNKNOWN;
  for (const ms of isDoubtful ? PAUSES_MS : [0]) {
    if (ms > 0) await pause(ms);
    answer = await lookAmongOrders(claimsLast, LOOK_LIMIT_MS);
    if (answer.standing === 'paid') return answer;
  }
  const isOpen = answer.standing === 'unknown' ? isDoubtful : answer.standing === 'open' && answer.facts !== undefined;
  return { standing: isOpen ? 'open' : 'none' };
}

/** By the platform's word of this very order. */
export async function standingOf(order: FoundOrder, limitMs = LOOK_LIMIT_MS): Promise<Answer<FoundOrder>> {
  if (wasPaid(order)) return { standing: 'paid', facts: order };
  const asked = apiService.getOfflinePayStatus(String(order.orderNumber));
  const { success, data } = await callWithTimeout(limitMs, asked);
  if (!success || !data) return UNKNOWN;
  const outcome = settledOutcome(data);
  if (outcome === 'refunded') return { standing: 'paid', facts: { ...order, status: 'afterSale' } };
  return { standing: outcome === 'success' ? 'paid' : (outcome ?? 'open'), facts: order };
}
