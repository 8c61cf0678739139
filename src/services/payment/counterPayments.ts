import { showAlertAndWait } from '../../platform/alerts/dialogs';
import { formatClock } from '../formats/formatTime';
import { formatYuan } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import type { Routes } from '../navigation/routes';
import { refreshConsumerAccount } from '../session/consumerAccount';
import {
  begunPayments,
  couponsOf,
  isByCoupons,
  isInHand,
  isOrderedFirst,
  isOrderedThere,
  isUnpayable,
  NAMELESS_SHOP,
  paymentsAt,
  presentOf,
  singly,
  updatePayment,
  type BegunPayment,
} from './begunPayments';
import { findPayment, wasRefunded, type FoundOrder } from './findPayment';
import { outsidePayments } from './outsidePayment';
import { endedAt, rememberResultShown } from './shownResults';

/** Payments at a counter until people have read how they ended: on the page of the payment, or else by one alert. */
export const counterPayments = outsidePayments({
  kept: begunPayments,
  called,
  lookUp: async (begun) => {
    const answer = await findPayment(begun);
    if (answer.standing === 'open' && answer.facts) await takeUp(begun);
    if (answer.standing === 'closed' && answer.facts?.orderNumber)
      await updatePayment(begun, { orderNo: String(answer.facts.orderNumber) });
    // What it has kept is on offer until the account tells of it: nobody may read in between that they have none.
    const isBack = answer.standing !== 'closed' || couponsOf(begun) === 0 || (await refreshConsumerAccount()).success;
    return isBack ? answer : { standing: 'unknown' };
  },
  /** The number of its order may not be known yet. */
  holdsSomething: (begun, order) =>
    couponsOf(begun) > 0 && (order !== undefined || isOrderedFirst(begun.thing.payment)),
  tellPaid: async (origin, begun, order = {}) => {
    if (isOnScreen(begun)) return false;
    void refreshConsumerAccount();
    const orderNo = String(order.orderNumber);
    await updatePayment(begun, { orderNo });
    await showAlertAndWait(origin, ...(await wordsFor(begun, order)));
    return rememberResultShown(orderNo, begun);
  },
});

/** What WeChat has made since people gave the payment up is being paid: it counts like any other again. */
const takeUp = (begun: BegunPayment): Promise<void> =>
  singly(async () => {
    const present = await presentOf(begun);
    if (!present || !isOrderedThere(present.thing.payment)) return;
    if (present.thing.stage !== 'given up' || present.thing.orderNo) return;
    await begunPayments.save({ ...present, thing: { ...present.thing, stage: 'open' } });
  });

/** Otherwise the order passes for that of another payment, whose money may be on its way. */
async function noteClosed(begun: BegunPayment, orderNo: string): Promise<void> {
  const closed = { ...begun, thing: { ...begun.thing, stage: 'given up' as const } };
  await rememberResultShown(orderNo, closed);
  // WeChat still shows where to pay, and may make another one.
  if (isOrderedThere(begun.thing.payment))
    await begunPayments.save({ ...closed, thing: { ...closed.thing, orderNo: undefined, balance: undefined } });
}

counterPayments.onEnd((begun, standing) => {
  const { orderNo } = begun.thing;
  if (standing === 'closed' && orderNo) void noteClosed(begun, orderNo);
});

/** What people know it by, with its time: whoever buys the same again and again must know which one is meant. */
export function called({ begunAt, thing: { shop = NAMELESS_SHOP, payment } }: BegunPayment): string {
  return `${formatClock(begunAt / 1000)} 向「${shop}」支付的 ${formatYuan(payment.amount)}`;
}

async function wordsFor(begun: BegunPayment, order: FoundOrder): Promise<[title: string, text: string]> {
  if (wasRefunded(order)) return ['上一笔付款已退款', `${called(begun)}，商家已退款，款项原路退回。`];
  const { payment } = begun.thing;
  const isAtCashier = routeInFront()?.name === 'PayWithCoupon';
  // People have said so before the next one left. At the cashier they may be about to pay it.
  const isNext = (next: BegunPayment) =>
    next.begunAt > begun.begunAt && next.thing.stage !== 'given up' && (!isAtCashier || isInHand(next));
  const isFollowed = [...(await paymentsAt(payment)), ...(await endedAt(payment))].some(isNext);
  const advice = isFollowed
    ? '也已付成功，两笔是分开的付款。'
    : '已付成功，请勿重复付款。如果要付另一笔，请再点一次付款。';
  return ['上一笔付款已成功', `${called(begun)} ${advice}`];
}

const routeInFront = () => (rootNavigationRef.isReady() ? rootNavigationRef.getCurrentRoute() : undefined);

const isOnScreen = ({ requestId }: BegunPayment): boolean => {
  const { name, params } = routeInFront() ?? {};
  const page = name === 'OfflineCashierPayResult' && (params as Routes['OfflineCashierPayResult']);
  return page ? page.begun?.requestId === requestId : false;
};

/** The page of a payment, which knows all of it by itself: it is forgotten once people have read how it ended. */
export const openPage = (begun: BegunPayment, more: Routes['OfflineCashierPayResult'] = {}): void => {
  const { payment, shop, orderNo } = begun.thing;
  openRoute('OfflineCashierPayResult', {
    // WeChat may yet make another one.
    orderNo: isOrderedThere(payment) ? undefined : orderNo,
    merchantName: shop === NAMELESS_SHOP ? undefined : shop,
    payMode: isByCoupons(payment) ? 'coupon_only' : 'channel',
    amount: payment.amount,
    begun,
    ...more,
  });
};

/** People have read how it ended. */
export async function noteEndRead(begun: BegunPayment, orderNo?: string, isClosed = false): Promise<void> {
  if (orderNo && !isClosed) await rememberResultShown(orderNo, begun);
  const refreshed = couponsOf(begun) > 0 && refreshConsumerAccount();
  // What it has kept is on offer until the account tells of it.
  if (isUnpayable((await presentOf(begun)) ?? begun)) await refreshed;
  // Without an order nothing was closed: WeChat still shows where to pay.
  if (orderNo || !isOrderedThere(begun.thing.payment)) await counterPayments.forget(begun);
  if (orderNo && isClosed) await noteClosed(begun, orderNo);
}

/** People have read of these orders elsewhere: nobody has to remind them. */
export async function noteSeen(orderNumbers: string[]): Promise<void> {
  // A cashier that still stands must hear of it, or it takes the same amount once more.
  const { routes = [] } = (rootNavigationRef.isReady() && rootNavigationRef.getRootState()) || {};
  if (routes.some(({ name }) => name === 'PayWithCoupon')) return;
  for (const begun of await begunPayments.list()) {
    const { standing, facts } = await findPayment(begun);
    const orderNo = String(facts?.orderNumber);
    if (standing === 'paid' && orderNumbers.includes(orderNo)) await noteEndRead(begun, orderNo);
  }
}
