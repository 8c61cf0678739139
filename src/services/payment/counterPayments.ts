import { ask, decide, tellAndWait } from '../../platform/alerts/ask';
import { formatClock } from '../formats/formatTime';
import { formatYuan } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import type { Routes } from '../navigation/routes';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { ageOf } from '../settle/unsettled';
import {
  begunPayments,
  couponsOf,
  isUnpayable,
  NAMELESS_SHOP,
  paymentOf,
  paymentsAt,
  updatePayment,
  type BegunPayment,
} from './begunPayments';
import { cancelOrder } from './cancelOrder';
import { findPayment, wasRefunded, type FoundOrder } from './findPayment';
import { outsidePayments } from './outsidePayment';
import { rememberResultShown } from './shownResults';

/** Shows a paid order in the place of the cashier; false when people aren't at this payment there. */
type Cashier = (begun: BegunPayment, order: FoundOrder) => boolean;

const cashiers = new Set<Cashier>();

/** Until the returned function is called, this cashier hears first of what is paid at a counter. */
export function showsPaid(cashier: Cashier): () => void {
  cashiers.add(cashier);
  return () => void cashiers.delete(cashier);
}

/** What the page of its result needs to know. */
export const resultOf = (
  { thing: { payment, shop } }: BegunPayment,
  { orderNumber, createdAt }: FoundOrder,
): NonNullable<Routes['OfflineCashierPayResult']> => ({
  orderNo: String(orderNumber ?? ''),
  merchantName: shop === NAMELESS_SHOP ? undefined : shop,
  payMode: payment.kind === 'coupon' ? 'coupon_only' : 'channel',
  amount: payment.amount,
  paidAt: createdAt,
});

/** Above the cashier, to which people can return. How it ended is yet to be known. */
export const openResult = (begun: BegunPayment, orderNumber: string): void =>
  openRoute('OfflineCashierPayResult', { ...resultOf(begun, { orderNumber }), hasCashier: true });

/** Its own page asks, too, and settles it once people see how it ended: if they leave before, it is told elsewhere. */
const isOnScreen = (orderNo: string): boolean => {
  const { name, params } = (rootNavigationRef.isReady() && rootNavigationRef.getCurrentRoute()) || {};
  return name === 'OfflineCashierPayResult' && (params as Routes['OfflineCashierPayResult'])?.orderNo === orderNo;
};

/** By the page of its result, where people wait for it; everywhere else by an alert. */
async function tellPaid(begun: BegunPayment, order: FoundOrder = {}): Promise<void | false> {
  const orderNo = String(order.orderNumber);
  if (isOnScreen(orderNo)) return false;
  void refreshConsumerAccount();
  await updatePayment(begun, { orderNo });
  if (!wasRefunded(order) && [...cashiers].some((show) => show(begun, order))) return false;
  await remind(begun, order);
  return rememberResultShown(orderNo, begun.requestId);
}

/** Payments at a counter whose end isn't known at once: in another app, or since the answer was lost. */
export const counterPayments = outsidePayments({
  kept: begunPayments,
  lookUp: findPayment,
  holdsSomething: (begun) => isUnpayable(begun) || couponsOf(begun) > 0,
  tellPaid,
  mayPayAgain: (begun, standing, order) => {
    const orderNo = standing === 'open' ? order?.orderNumber : undefined;
    return orderNo && !isJustNow(begun) ? wantsToCancel(begun, orderNo) : wantsAnother(begun, orderNo);
  },
});

/** The platform has said at once that it is paid. */
export const tellAtOnce = (begun: BegunPayment, orderNumber: string): Promise<void> =>
  counterPayments.tell(begun, () => tellPaid(begun, { orderNumber }));

/** They are at their next purchase, and know of all that they have begun at this shop. */
const acceptEarlier = async ({ thing: { payment } }: BegunPayment): Promise<void> => {
  for (const earlier of await paymentsAt(payment.share)) await updatePayment(earlier, { isAccepted: true });
};

/** People may have left its page, and be at their second coffee. */
async function wantsAnother(begun: BegunPayment, orderNo?: string): Promise<boolean> {
  const whereToLook = orderNo ? '' : '，可在订单中查看';
  const text = `${called(begun)} 还没有收到结果${whereToLook}。如果是同一笔消费，请不要再付。`;
  const title = orderNo ? '刚才的付款还在确认' : '上一笔付款结果未知';
  const answer = await decide(title, text, { yes: '再付一笔', no: orderNo ? '查看结果' : '暂不付款', doubtful: true });
  if (answer) await acceptEarlier(begun);
  if (answer && orderNo) await updatePayment(begun, { isSaidPaid: true });
  if (answer === false && orderNo) {
    await updatePayment(begun, { orderNo });
    openResult(begun, orderNo);
  }
  return answer === true;
}

/** Whether people mean this payment, which can be sent again without harm; undefined when they don't say. */
export async function isSamePurchase(begun: BegunPayment): Promise<boolean | undefined> {
  const text = `${called(begun)} 还没有收到结果，可在订单中查看。如果是同一笔消费，继续付款不会重复扣款。`;
  const wantsMore = await decide('上一笔付款结果未知', text, {
    yes: '再付一笔',
    no: '同一笔，继续付款',
    doubtful: true,
  });
  if (wantsMore) await acceptEarlier(begun);
  return wantsMore === undefined ? undefined : !wantsMore;
}

async function wantsToCancel(begun: BegunPayment, orderNo: string): Promise<boolean> {
  const text = `${called(begun)} 一直没有到账。取消后不会再扣款${couponsOf(begun) > 0 ? '，占用的消费券会退回' : ''}。`;
  if (!(await ask('上一笔一直没有付款', text, { yes: '取消上一笔，继续付款', no: '暂不付款' }))) return false;
  await cancelOrder(orderNo, begun);
  return true;
}

const JUST_NOW_MS = 10 * 60 * 1000;
const isJustNow = (begun: BegunPayment) => ageOf(begun) < JUST_NOW_MS;

/** By the clock: whoever buys the same again and again must know which one is meant. */
const whenOf = ({ begunAt }: BegunPayment) => formatClock(begunAt / 1000);

const toShop = ({ thing: { shop = NAMELESS_SHOP } }: BegunPayment) => `向「${shop}」`;

/** What people know it by. */
export const called = (begun: BegunPayment) =>
  `${whenOf(begun)} ${toShop(begun)}支付的 ${formatYuan(begun.thing.payment.amount)}`;

function remind(begun: BegunPayment, order: FoundOrder): Promise<void> {
  const paid = `${whenOf(begun)} 已${toShop(begun)}支付 ${formatYuan(begun.thing.payment.amount)}`;
  if (wasRefunded(order)) return tellAndWait('上一笔付款已退款', `${paid}，商家已退款，款项原路退回。`);
  return tellAndWait('上一笔付款已成功', begun.thing.isAccepted ? `${paid}。` : `${paid}，同一笔消费无需再付。`);
}

/** People have read how this order ended. */
export async function settleOrder(orderNo: string): Promise<void> {
  await rememberResultShown(orderNo);
  const begun = await paymentOf(orderNo);
  if (begun) await counterPayments.forget(begun);
}

/** People have read of these orders elsewhere: nobody has to remind them. */
export async function noteSeen(orderNumbers: string[]): Promise<void> {
  // A cashier that still stands must hear of it, or it takes the same amount once more.
  if (cashiers.size > 0) return;
  for (const begun of await begunPayments.list()) {
    const { standing, facts } = await findPayment(begun);
    const orderNo = String(facts?.orderNumber);
    if (standing !== 'paid' || !orderNumbers.includes(orderNo)) continue;
    await rememberResultShown(orderNo, begun.requestId);
    await counterPayments.forget(begun);
  }
}
