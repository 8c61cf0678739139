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
import { findPayment, standingOf, wasRefunded, type FoundOrder } from './findPayment';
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

type Result = NonNullable<Routes['OfflineCashierPayResult']>;

/** What the page of its result needs to know. */
export const resultOf = (
  { thing: { payment, shop }, begunAt }: BegunPayment,
  { orderNumber, createdAt }: FoundOrder,
): Result => ({
  orderNo: String(orderNumber ?? ''),
  merchantName: shop === NAMELESS_SHOP ? undefined : shop,
  payMode: payment.kind === 'coupon' ? 'coupon_only' : 'channel',
  amount: payment.amount,
  at: createdAt ?? new Date(begunAt).toISOString(),
});

/** Above the cashier, to which people can return. How it ended is yet to be known. */
export const openResult = (begun: BegunPayment, order: FoundOrder, cashierIsAt: Result['cashierIsAt']): void =>
  openRoute('OfflineCashierPayResult', { ...resultOf(begun, order), cashierIsAt });

/** The number of the order whose result people see. */
const orderOnScreen = (): string | undefined => {
  const { name, params } = (rootNavigationRef.isReady() && rootNavigationRef.getCurrentRoute()) || {};
  return name === 'OfflineCashierPayResult' ? (params as Routes['OfflineCashierPayResult'])?.orderNo : undefined;
};

/** By the page of its result, where people wait for it; everywhere else by an alert. */
async function tellPaid(begun: BegunPayment, order: FoundOrder = {}): Promise<void | false> {
  const orderNo = String(order.orderNumber);
  // Its own page asks, too, and settles it once people see how it ended: if they leave before, it is told elsewhere.
  if (orderOnScreen() === orderNo) return false;
  void refreshConsumerAccount();
  await updatePayment(begun, { orderNo });
  if (!wasRefunded(order) && [...cashiers].some((show) => show(begun, order))) return false;
  await remind(begun, order);
  return rememberResultShown(orderNo, begun);
}

/** Payments at a counter whose end isn't known at once: in another app, or since the answer was lost. */
export const counterPayments = outsidePayments({
  kept: begunPayments,
  lookUp: findPayment,
  holdsSomething: (begun) => isUnpayable(begun) || couponsOf(begun) > 0,
  tellPaid,
  mayPayAgain: (begun, standing, order) => {
    if (standing === 'open' && !order && begun.thing.payment.kind === 'wechat') return hasNotPaid(begun);
    if (standing !== 'open' || !order?.orderNumber) return wantsAnother(begun);
    return isJustNow(begun) ? wantsAnotherMeanwhile(begun, order) : wantsToCancel(begun, order.orderNumber);
  },
});

counterPayments.onEnd((begun, standing) => {
  const { orderNo } = begun.thing;
  // Otherwise it passes for the order of another payment, whose money may be on its way.
  if (standing === 'closed' && orderNo)
    void rememberResultShown(orderNo, { ...begun, thing: { ...begun.thing, stage: 'given up' } });
});

const setAccepted = async (share: string, isAccepted?: true): Promise<void> => {
  for (const earlier of await paymentsAt(share)) await updatePayment(earlier, { isAccepted });
};

/** They are at their next purchase, and know of all that they have begun at this shop. */
const acceptEarlier = ({ thing: { payment } }: BegunPayment) => setAccepted(payment.share, true);

/** Whoever calls the next one off may have noticed that there is none. */
export const askAnew = (share: string) => setAccepted(share);

/** Whether people mean this payment, which can be sent again without harm; undefined when they don't say. */
export async function isSamePurchase(begun: BegunPayment): Promise<boolean | undefined> {
  const text = `${called(begun)} 还没有收到结果，可在订单中查看。现在付的是？`;
  const choices = { no: '还是刚才那笔，不会重复扣款', yes: '另一笔新消费', doubtful: true };
  const isAnother = await decide('刚才的付款还没确认', text, choices);
  if (isAnother) await acceptEarlier(begun);
  return isAnother === undefined ? undefined : !isAnother;
}

/** It went another way, and would be taken beside this one. */
async function wantsAnother(begun: BegunPayment): Promise<boolean> {
  const text = `${called(begun)} 还没有收到结果，可在订单中查看。`;
  const choices = { no: '查看订单', yes: '另一笔新消费', doubtful: true };
  const isAnother = await decide('刚才的付款可能已经成功', text, choices);
  if (isAnother) await acceptEarlier(begun);
  if (isAnother === false) openRoute('Orders');
  return isAnother === true;
}

/** Nothing shows that they have paid in WeChat, but what has just been paid may take a moment to appear. */
async function hasNotPaid(begun: BegunPayment): Promise<boolean> {
  const text = `${called(begun)} 还没有到账。如果已经付款，请不要再付，稍后即可看到结果。`;
  const choices = { no: '已经付款', yes: '没有付款，继续支付', doubtful: true };
  const mayGoOn = await ask('这笔付款还没有结果', text, choices);
  if (!mayGoOn) void counterPayments.lookAround();
  return mayGoOn;
}

/** Its order waits in the other app. People may have left its page, and be at their second coffee. */
async function wantsAnotherMeanwhile(begun: BegunPayment, order: FoundOrder): Promise<boolean> {
  const text = `${called(begun)} 还没有收到结果。如果是同一笔消费，请不要再付。`;
  const isAnother = await decide('刚才的付款还在确认', text, { no: '查看结果', yes: '再付一笔', doubtful: true });
  if (isAnother === undefined) return false;
  if (isAnother) await acceptEarlier(begun);
  await updatePayment(begun, isAnother ? { isSaidPaid: true } : { orderNo: order.orderNumber });
  if (!isAnother) openResult(begun, order, 'the next payment');
  return isAnother;
}

async function wantsToCancel(begun: BegunPayment, orderNo: string): Promise<boolean> {
  const text = `${called(begun)} 一直没有到账。取消后不会再扣款${couponsOf(begun) > 0 ? '，占用的消费券会退回' : ''}。`;
  if (!(await ask('上一笔一直没有付款', text, { yes: '取消上一笔，继续付款', no: '暂不付款' }))) return false;
  await cancelOrder(orderNo, begun);
  return true;
}

const JUST_NOW_MS = 10 * 60 * 1000;
const isJustNow = (begun: BegunPayment) => ageOf(begun) < JUST_NOW_MS;

/** What people know it by, with its time: whoever buys the same again and again must know which one is meant. */
export const called = ({ begunAt, thing: { shop = NAMELESS_SHOP, payment } }: BegunPayment) =>
  `${formatClock(begunAt / 1000)} 向「${shop}」支付的 ${formatYuan(payment.amount)}`;

async function remind(begun: BegunPayment, order: FoundOrder): Promise<void> {
  if (wasRefunded(order)) return tellAndWait('上一笔付款已退款', `${called(begun)}，商家已退款，款项原路退回。`);
  const next = orderOnScreen();
  const { standing } = next ? await standingOf({ orderNumber: next, status: 'pending' }) : { standing: 'none' };
  const advice =
    {
      paid: '也已付成功，两笔是分开的付款。',
      open: '已付成功，正在确认的是另一笔付款。',
      unknown: '已付成功，正在确认的是另一笔付款。',
    }[standing] ?? '已付成功，请勿重复付款。如果要付另一笔，请再点一次付款。';
  return tellAndWait('上一笔付款已成功', `${called(begun)} ${advice}`);
}

/** People have read how this order ended. */
export async function settleOrder(orderNo: string): Promise<void> {
  const begun = await paymentOf(orderNo);
  await rememberResultShown(orderNo, begun);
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
    await rememberResultShown(orderNo, begun);
    await counterPayments.forget(begun);
  }
}
