import { apiService } from '../../api/ApiService';
import type { PaymentState } from '../../api/base/talentGroupBuy';
import { showAlert } from '../../platform/alerts/alert';
import { onForeground } from '../../platform/device/foreground';
import { pollPayment } from '../payment/pollPayment';
import { sessionState } from '../session/session';
import { begin, unsettledThings } from '../settle/unsettled';
import { answerWithin } from '../settle/within';
import type { GroupBuyOrder } from './groupBuyOrder';

/**
 * What is known of the payments that start a group buy. It is kept outside the screens, since people leave these while
 * they pay; what was begun and has no known end yet also survives a restart. Whoever learns the end first tells it,
 * once: the poll after Alipay, the mini-program's return, or a look when the app comes to the front.
 */

type Outcome = 'paid' | 'closed';
/** `open`: not paid yet, as the platform says; `unknown`: it says nothing. */
export type GroupBuyPaymentState = Outcome | 'open' | 'unknown';

export interface GroupBuyPayment {
  /** The platform is being asked whether the money is there. */
  processing: boolean;
  outcome?: Outcome;
  /** When the platform told the outcome. */
  toldAt: number;
}

const LOOK_LIMIT_MS = 8000;
/** After people have come back from where they pay. */
const MOST_MONEY_IS_THERE_MS = 5000;
const NOTHING_KNOWN: GroupBuyPayment = { processing: false, toldAt: 0 };

const begun = unsettledThings<{ orderId: number; wasTold?: boolean }>('@groupBuy:unsettled');
const known = new Map<number, GroupBuyPayment>();
const listeners = new Set<() => void>();
/** The latest wait for the money of an order. */
const waits = new Map<number, object>();

export const groupBuyPayments = {
  of: (orderId: number) => known.get(orderId) ?? NOTHING_KNOWN,
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

function change(orderId: number, changes: Partial<GroupBuyPayment>): void {
  known.set(orderId, { ...groupBuyPayments.of(orderId), ...changes });
  for (const listener of listeners) listener();
}

/** The order as the platform knows it by now: an outcome counts until a newer answer, asked for at `askedAt`, has come. */
export function withKnownPayment(
  order: GroupBuyOrder,
  askedAt: number,
  { outcome, toldAt }: GroupBuyPayment,
): GroupBuyOrder {
  if (!outcome || askedAt > toldAt || order.status !== 'pending_payment') return order;
  return { ...order, paymentStatus: outcome === 'paid' ? 'paid' : 'cancelled' };
}

const openPayments = async (orderId: number) => (await begun.list()).filter(({ thing }) => thing.orderId === orderId);

export const hasOpenPayment = async (orderId: number): Promise<boolean> => (await openPayments(orderId)).length > 0;

/** Another app is about to take the money; the function that it yields says that this app never opened. */
export async function beginGroupBuyPayment(orderId: number): Promise<() => Promise<unknown>> {
  const payment = begin({ orderId });
  await begun.keep(payment);
  return () => begun.forget(payment);
}

/** Whoever has called an order off isn't told that its payment came to nothing. */
export async function forgetGroupBuyPayments(orderId: number): Promise<void> {
  await Promise.all((await openPayments(orderId)).map(begun.forget));
}

/** Asks the platform how the payment stands, and tells the user when that ends one that they began. */
export async function checkGroupBuyPayment(orderId: number): Promise<GroupBuyPaymentState> {
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, apiService.confirmTalentGroupBuyPay(orderId));
  if (!success || !data) return 'unknown';
  const outcome = outcomeOf(data);
  if (outcome) await settle(orderId, outcome);
  return outcome ?? 'open';
}

/**
 * Before another payment or a cancellation: false while an earlier payment may have gone through, also one that was made
 * outside the app.
 */
export async function nothingIsPaid(orderId: number): Promise<boolean> {
  const mayBePaid = await hasOpenPayment(orderId);
  const state = await checkGroupBuyPayment(orderId);
  if (state === 'unknown' && mayBePaid) tellUnconfirmed();
  // Whoever presses a button learns why nothing comes of it.
  if (!mayBePaid && (state === 'paid' || state === 'closed')) tell(state);
  return state === 'open' || (state === 'unknown' && !mayBePaid);
}

/**
 * Asks until the money is there, also when the screen is left meanwhile. Whoever comes back without having paid can soon
 * go on.
 */
export async function followGroupBuyPayment(orderId: number): Promise<void> {
  if (groupBuyPayments.of(orderId).processing) return;
  change(orderId, { processing: true });
  const wait = {};
  waits.set(orderId, wait);
  const isLatest = () => waits.get(orderId) === wait;
  const stopListening = onForeground(() => {
    stopListening();
    setTimeout(() => isLatest() && change(orderId, { processing: false }), MOST_MONEY_IS_THERE_MS);
  });
  const payer = sessionState().personKey;
  const ask = async () =>
    isLatest() && sessionState().personKey === payer
      ? apiService.confirmTalentGroupBuyPay(orderId)
      : { success: false, requiresLogin: true };
  const outcome = await pollPayment(ask, outcomeOf, { pauseFirst: true });
  stopListening();
  if (outcome) await settle(orderId, outcome);
  // A later payment has a wait of its own.
  if (!isLatest()) return;
  if (!outcome && (await hasOpenPayment(orderId))) tellUnconfirmed();
  if (groupBuyPayments.of(orderId).processing) change(orderId, { processing: false });
}

/** The mini-program says that the order was paid. That is true unless the platform denies it. */
export async function confirmReturnedPayment(orderId: number): Promise<void> {
  const state = await checkGroupBuyPayment(orderId);
  const [payment] = await openPayments(orderId);
  if (!payment || payment.thing.wasTold) return;
  if (state === 'open') return followGroupBuyPayment(orderId);
  // The same order may be open twice, and both screens hear the mini-program.
  if (!(await begun.forget(payment))) return;
  // Nobody answers: the payment stays open until the platform has confirmed it, but isn't told again.
  await begun.keep({ ...payment, thing: { orderId, wasTold: true } });
  change(orderId, { outcome: 'paid', toldAt: Date.now() });
  tell('paid');
}

const outcomeOf = ({ paid, failed }: PaymentState): Outcome | undefined =>
  paid ? 'paid' : failed ? 'closed' : undefined;

async function settle(orderId: number, outcome: Outcome): Promise<void> {
  change(orderId, { outcome, toldAt: Date.now(), processing: false });
  const payments = await openPayments(orderId);
  const wasOpen = await Promise.all(payments.map(begun.forget));
  if (payments.some(({ thing }, index) => wasOpen[index] && !thing.wasTold)) tell(outcome);
}

const tell = (outcome: Outcome) =>
  outcome === 'paid'
    ? showAlert('支付成功', '拼团已正式发起，可通过分享邀请好友参团。')
    : showAlert('支付未完成', '订单已关闭或取消，请重新发起拼团');

const tellUnconfirmed = () =>
  showAlert('确认中', '未立即确认到支付成功。若已扣款，请下拉刷新本页或稍后在「我的发起」查看；请勿重复支付。');
