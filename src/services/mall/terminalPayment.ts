import { apiService } from '../../api/ApiService';
import type { LianlianOrder } from '../../api/base/lianlian';
import { readRows } from '../../api/core/fields';
import { createMerchantMallOrder, getMerchantMallCart, type MallOrderDraft } from '../../api/mall/merchantMall';
import { LIANLIAN_MCH_ID } from '../../config/settings';
import { showAlert } from '../../platform/alerts/alert';
import { onForeground } from '../../platform/device/foreground';
import { log } from '../../platform/log';
import { toCents } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import { isLianlianIpayOrderPaid, isLianlianIpayOrderQueryOk, isLianlianIpayTxnFailed } from '../payment/lianlianOrder';
import { pollPayment } from '../payment/pollPayment';
import { sessionState } from '../session/session';
import { settle } from '../settle/settle';
import { turns } from '../settle/turns';
import { begin, mayStillCome } from '../settle/unsettled';
import { answerWithin } from '../settle/within';
import { openPayments, type AlipayPayment, type OpenPayment, type WechatPayment } from './openPayments';
import { cartLineOf, type TerminalCartItem } from './terminalGoods';
import { ownMallOrders, type ReadOrder } from './terminalOrder';
import { areSameLines, isSamePurchase, orderedItems, paymentFacts, type TerminalPurchase } from './terminalPurchase';

/**
 * What becomes of a payment in the mall. It is kept outside the screens, since people leave these while they pay, and the
 * phone may end the app meanwhile. Whoever learns first that the money is there writes the order and tells it, once.
 */

/**
 * - `ordered`: the order stands, and people have been told
 * - `unwritten`: paid, but the mall has not taken the order yet
 * - `closed`: nothing was paid, and nothing can be any more
 * - `open`: it can still be paid
 * - `unknown`: nobody says
 */
export type Standing = 'ordered' | 'unwritten' | 'closed' | 'open' | 'unknown';

interface State {
  /** Another payment would be a second one. */
  busy: boolean;
  /** Orders that are paid and not written, with the reason. */
  unwritten: { owner: string | null; payment: OpenPayment; reason: string }[];
}

const LOOK_LIMIT_MS = 8000;
/** After people have come back from where they pay. */
const MOST_MONEY_IS_THERE_MS = 5000;
const DAY_MS = 24 * 60 * 60 * 1000;

let state: State = { busy: false, unwritten: [] };
const listeners = new Set<() => void>();
const orderedListeners = new Set<() => void>();

interface Checkout {
  orderNumber: string;
  lines: TerminalCartItem[];
  /** To the orders, without a way back. */
  leadOn: () => void;
}

/** Those that are open. */
const checkouts = new Set<Checkout>();
let isSubmitting = false;
/** The latest wait for money. */
let latestWait: { isBusy: boolean } | undefined;
const inTurn = turns();

function change(changes: Partial<State> = {}): void {
  state = { ...state, ...changes, busy: isSubmitting || latestWait?.isBusy === true };
  for (const listener of listeners) listener();
}

const listenTo = (to: Set<() => void>) => (listener: () => void) => {
  to.add(listener);
  return () => void to.delete(listener);
};

export const terminalPayments = {
  getState: () => state,
  subscribe: listenTo(listeners),
  /** Calls back each time that an order has come to stand: the cart and the list of orders are others now. */
  onOrdered: listenTo(orderedListeners),
};

/** One payment at a time, from the press on, whichever screen it is pressed on. */
export async function payOneAtATime(action: () => Promise<void>): Promise<void> {
  if (state.busy) return;
  isSubmitting = true;
  change();
  try {
    await action();
  } catch (error) {
    log.warn('[TerminalCheckout] 支付出错', error);
    showAlert('失败', (error as Error).message || '请稍后重试');
  } finally {
    isSubmitting = false;
    change();
  }
}

/** While a checkout is open, its paid order leads on from there, also when it was paid for from an earlier checkout. */
export function registerCheckout(checkout: Checkout): () => void {
  checkouts.add(checkout);
  return () => void checkouts.delete(checkout);
}

const checkoutOf = ({ orderNumber, purchase }: OpenPayment['thing']) =>
  [...checkouts].find((each) => each.orderNumber === orderNumber || areSameLines(each.lines, purchase.cartItems));

/** What WeChat's page has just made may take a moment to appear: it is looked for again after these pauses. */
const PAUSES_MS = [0, 2000, 4000];

let catchingUp: Promise<void> | undefined;

/** How everything stands that was begun and has no known end; writes the orders that are paid. */
export function catchUpWithPayments(): Promise<void> {
  // Several screens and the app itself may come to the front at once.
  catchingUp ??= lookAtAll().finally(() => (catchingUp = undefined));
  return catchingUp;
}

async function lookAtAll(): Promise<void> {
  for (const pause of PAUSES_MS) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!sessionState().isLoggedIn) return;
    let mayComeSoon = false;
    for (const payment of await openPayments.list()) {
      const standing = await checkPayment(payment);
      mayComeSoon ||= standing === 'open' && payment.thing.way === 'wechat' && mayStillCome(payment);
    }
    if (!mayComeSoon) return;
  }
}

/** Writes the order if it is paid. `isAwaited` by somebody who has pressed a button: they learn what went wrong. */
export async function checkPayment(payment: OpenPayment, isAwaited = false): Promise<Standing> {
  if (payment.thing.way === 'wechat') return lookForOrder(payment as Kept<WechatPayment>);
  const open = payment as Kept<AlipayPayment>;
  const answer = open.thing.paid ?? (await queryWithin(open.thing.orderNumber));
  if (!answer) return 'unknown';
  if (endIn(answer)) return end(open, answer, isAwaited);
  if (!isLianlianIpayOrderQueryOk(answer)) return 'unknown';
  if (Date.now() - payment.begunAt < DAY_MS) return 'open';
  await openPayments.forget(payment);
  return 'closed';
}

type Kept<Thing> = OpenPayment & { thing: Thing };

const query = (txn_seqno: string) => apiService.queryLianlianIpayOrder({ mch_id: LIANLIAN_MCH_ID, txn_seqno });

async function queryWithin(orderNumber: string): Promise<LianlianOrder | undefined> {
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, query(orderNumber));
  return success ? data : undefined;
}

/** Asks until the money is there, also when the checkout is left meanwhile. */
export async function followPayment(payment: Kept<AlipayPayment>): Promise<void> {
  const wait = { isBusy: true };
  latestWait = wait;
  change();
  const endWait = () => {
    wait.isBusy = false;
    change();
  };
  // Whoever comes back without having paid can soon go on.
  const stopListening = onForeground(() => {
    stopListening();
    setTimeout(endWait, MOST_MONEY_IS_THERE_MS);
  });
  const payer = sessionState().personKey;
  const isWaiting = () => latestWait === wait && sessionState().personKey === payer;
  const answer = await pollPayment(() => query(payment.thing.orderNumber), endIn, { pauseFirst: true, isWaiting });
  stopListening();
  if (answer) {
    if ((await end(payment, answer, true)) === 'closed') {
      showAlert('支付未完成', answer.ret_msg || '订单已关闭或取消，请重新下单。');
    }
  } else if (isWaiting() && (await find(payment))) {
    showAlert(
      '支付确认超时',
      '未在连连侧确认到支付成功。若已扣款，请稍后在「Lumora物料商城订单」查看或联系客服，勿重复支付。',
    );
  }
  endWait();
}

/** The answer, if it says that the payment has ended. */
const endIn = (order: LianlianOrder) =>
  isLianlianIpayOrderPaid(order) || isLianlianIpayTxnFailed(order) ? order : undefined;

const find = async ({ requestId }: OpenPayment) =>
  (await openPayments.list()).find((open) => open.requestId === requestId);

/** One after the other: a poll and a look may hear of the same end. */
const end = (payment: Kept<AlipayPayment>, answer: LianlianOrder, isAwaited: boolean) =>
  inTurn(async (): Promise<Standing> => {
    const open = (await find(payment)) as Kept<AlipayPayment> | undefined;
    if (!open) return 'ordered';
    const { thing } = open;
    if (!thing.paid && !isLianlianIpayOrderPaid(answer)) {
      // The platform may have written the order by itself, and closed what was paid.
      const stands = await findOrder(thing);
      if (!stands.success) return 'unknown';
      if (stands.data) return finish(open);
      await openPayments.forget(open);
      return 'closed';
    }
    const paid = { ...open, thing: { ...thing, paid: thing.paid ?? factsOf(answer) } };
    if (!thing.paid) {
      await openPayments.keep(paid);
      const { txn_seqno = thing.orderNumber, platform_txno = '' } = answer;
      void apiService.scheduleLianlianIpayCloseAfterPaid({
        mch_id: LIANLIAN_MCH_ID,
        txn_seqno,
        platform_txno: platform_txno.trim() || undefined,
      });
    }
    return write(paid, isAwaited);
  });

/** Without what opens the payment. */
const factsOf = ({
  ret_code,
  ret_msg,
  txn_seqno,
  platform_txno,
  txn_status,
  order_amount,
  success_time,
}: LianlianOrder) => ({
  ret_code,
  ret_msg,
  txn_seqno,
  platform_txno,
  txn_status,
  order_amount,
  success_time,
});

async function findOrder({ order, orderNumber }: AlipayPayment) {
  const { data, ...answer } = await ownMallOrders(order.merchant_id);
  return { ...answer, data: data?.find((each) => each.orderNumber === orderNumber)?.id };
}

async function write(payment: Kept<AlipayPayment>, isAwaited: boolean): Promise<Standing> {
  const { thing } = payment;
  const { orderNumber, order, purchase, payer, created, paid } = thing;
  const stands = await findOrder(thing);
  if (stands.success && stands.data) return finish(payment);
  const settled = await settle({
    what: `mall order ${orderNumber}`,
    where: 'Lumora物料商城订单',
    trace: () => findOrder(thing),
    send: async () =>
      createMerchantMallOrder({
        ...(await asPaid(order, purchase)),
        ...paymentFacts(purchase, { orderNumber, payer, created, paid: paid! }),
      }),
  });
  if (settled.outcome === 'done') return finish(payment);

  log.warn(`[TerminalCheckout] 订单写入失败 ${orderNumber}`, settled);
  const others = state.unwritten.filter((each) => each.payment.requestId !== payment.requestId);
  const reason = settled.message;
  change({ unwritten: [...others, { owner: sessionState().personKey, payment, reason }] });
  if (isAwaited) {
    showAlert('下单失败', `${reason}\n\n订单写入失败，如已支付请勿重复付款，请联系客服。`, [
      { text: '稍后处理', style: 'cancel' },
      { text: '重试', onPress: () => void checkPayment(payment, true) },
    ]);
  }
  return 'unwritten';
}

/**
 * An order that names rows of the cart gets whatever they hold by then. Where the cart has changed since the payment, it
 * names the goods themselves.
 */
async function asPaid(order: MallOrderDraft, { merchantId, cartItems }: TerminalPurchase): Promise<MallOrderDraft> {
  if (!order.cart_item_ids) return order;
  const { success, data } = await getMerchantMallCart(merchantId);
  const rows = readRows(data).map(cartLineOf);
  const isAsPaid = cartItems.every((line) =>
    rows.some(({ cartItemId, quantity }) => cartItemId === line.cartItemId && quantity === line.quantity),
  );
  return !success || isAsPaid ? order : { ...order, cart_item_ids: undefined, items: orderedItems(cartItems) };
}

/** The order stands: whoever takes the payment off the list tells it. */
async function finish(payment: OpenPayment): Promise<Standing> {
  const isNews = await openPayments.forget(payment);
  change({ unwritten: state.unwritten.filter((each) => each.payment.requestId !== payment.requestId) });
  if (!isNews) return 'ordered';
  for (const listener of orderedListeners) listener();
  const leadOn = () => checkoutOf(payment.thing)?.leadOn();
  showAlert(
    '支付成功',
    '订单已提交',
    [
      {
        text: '查看订单',
        onPress: () => (checkoutOf(payment.thing) ? leadOn() : openRoute('Buz', { screen: 'TerminalOrders' })),
      },
      // Whoever has left the checkout meanwhile stays where they are.
      { text: '确定', onPress: leadOn },
    ],
    { cancelable: false },
  );
  return 'ordered';
}

/** WeChat's page makes an order and says little of it: a new one for these goods and this sum is the one. */
async function lookForOrder(payment: Kept<WechatPayment>): Promise<Standing> {
  const { purchase, ordersBefore } = payment.thing;
  const { success, data = [] } = await answerWithin(LOOK_LIMIT_MS, ownMallOrders(purchase.merchantId));
  if (!success) return 'unknown';
  const fitting = data.filter((order) => !ordersBefore.includes(order.id) && isFor(payment.thing, order));
  if (fitting.some(({ status }) => status !== 'pending' && status !== 'cancelled')) return finish(payment);
  const isOld = Date.now() - payment.begunAt > DAY_MS;
  if (!isOld && fitting.some(({ status }) => status === 'pending')) return 'open';
  // It may take a moment to appear.
  if (fitting.length === 0 && mayStillCome(payment)) return 'open';
  if (fitting.length > 0 || isOld) await openPayments.forget(payment);
  return 'closed';
}

const isFor = ({ purchase, total }: WechatPayment, { items, totalAmount }: ReadOrder) => {
  const namesOf = (lines: { name: string; quantity: number }[]) =>
    JSON.stringify(lines.map(({ name, quantity }) => `${name} ${quantity}`).toSorted());
  return toCents(totalAmount) === toCents(total) && namesOf(items) === namesOf(purchase.cartItems);
};

/** The mini-program is about to be opened: an order that is new afterwards is the payment. */
export async function beginWechatPayment(purchase: TerminalPurchase, begun: Omit<WechatPayment, 'way' | 'purchase'>) {
  let { ordersBefore } = begun;
  // The order of an earlier try for the same goods may yet appear, and is this one as well.
  for (const open of await openPayments.list()) {
    if (open.thing.way !== 'wechat' || !isSamePurchase(open.thing.purchase, purchase)) continue;
    ({ ordersBefore } = open.thing);
    await openPayments.forget(open);
  }
  const payment = begin({ way: 'wechat' as const, purchase, ...begun, ordersBefore });
  await openPayments.keep(payment);
  return payment;
}

/** The mini-program says that its order is paid. */
export async function endWechatPayment(): Promise<void> {
  const latest = (await openPayments.list()).find(({ thing }) => thing.way === 'wechat');
  if (latest) await finish(latest);
}
