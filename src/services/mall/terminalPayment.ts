import { apiService } from '../../api/ApiService';
import type { LianlianOrder } from '../../api/base/lianlian';
import { inDoubtMessage, isRefusal } from '../../api/core/ApiResult';
import { readText, trimmed } from '../../api/core/fields';
import { LIANLIAN_MCH_ID } from '../../config/settings';
import { createDialogOrigin, nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { log } from '../../platform/log';
import { createUnconfirmed, mayStillBeProcessed, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { formatReceiptTime } from '../formats/displayDate';
import { formatYuan, toCents } from '../formats/money';
import { openBusinessRoute } from '../navigation/openRoute';
import {
  isLianlianIpayOrderPaid,
  isLianlianIpayOrderQueryOk,
  isLianlianIpayOrderRefunded,
  isLianlianIpayTxnFailed,
} from '../payment/lianlianOrder';
import { outsidePayments, type Answer } from '../payment/outsidePayment';
import { isPaidReturn, type WeChatMiniProgramExtraData } from '../payment/payMiniProgram';
import { openPayments, type MallAlipayPayment, type MallPayment, type MallWechatPayment } from './openPayments';
import type { TerminalCartItem } from './terminalGoods';
import { ownMallOrders, provesPayment, type ReadOrder } from './terminalOrder';
import { areSameLines, type TerminalPurchase } from './terminalPurchase';
import { ensureOrder, findOrder } from './writeOrder';

const LOOK_LIMIT_MS = 8000;
const DAY_MS = 24 * 60 * 60 * 1000;
const UNKNOWN = { standing: 'unknown' } as const;

function calledBy({ thing }: MallPayment): string {
  return `物料商城订单 ${formatYuan(thing.total)}`;
}

/** Payments in the mall. Once the money that Alipay took is there, the app writes the order for it. */
export const mallPayments = outsidePayments<MallPayment['thing'], LianlianOrder>({
  kept: openPayments,
  called: calledBy,
  lookUp: (payment) =>
    payment.thing.way === 'alipay'
      ? askProvider(payment.thing)
      : lookForOrder(payment.thing, mayStillBeProcessed(payment)),
  // Whoever may have paid gets their goods, however late the provider knows of it.
  holdsSomething: ({ thing }, facts) => thing.way === 'alipay' && !facts,
  fulfil: async (payment, facts, isAwaited, origin) => {
    const { thing } = payment;
    return thing.way === 'wechat' || write({ ...payment, thing }, facts, isAwaited, origin);
  },
  tellPaid: (origin, payment) => {
    const leadOn = () => checkoutOf(payment.thing)?.leadOn();
    const buttons = [
      {
        text: '查看订单',
        onPress: () => (checkoutOf(payment.thing) ? leadOn() : openBusinessRoute({ screen: 'TerminalOrders' })),
      },
      // Whoever has left the checkout meanwhile stays where they are.
      { text: '确定', onPress: leadOn },
    ];
    return showAlertAndWait(origin, '支付成功', '订单已提交', buttons);
  },
  tellClosed: (origin, facts) => showAlert(origin, '支付未完成', reasonIn(facts) || '订单已关闭或取消，请重新下单。'),
  tellLate: (origin, { thing }) => {
    // Most who stay here after a visit to WeChat haven't paid there, unless it has said so.
    if (thing.way === 'wechat' && !thing.paidOrder) return;
    const text = '未在连连侧确认到支付成功。若已扣款，请稍后在「Lumora物料商城订单」查看或联系客服，勿重复支付。';
    showAlert(origin, '支付确认超时', text);
  },
  mayPayAgain: async (origin, payment, standing) => {
    if (standing === 'owed') return isLate(payment) && mayBuyAgain(origin, payment);
    if (standing === 'open')
      return showConfirm(origin, '上一笔支付尚未完成', '如果刚才已经付款，请稍后再回来查看，不要重复支付。', {
        yes: '继续支付',
        no: '稍后查看',
        preferNo: true,
      });
    showAlert(origin, '提示', '暂时无法确认上一笔支付的结果。为避免重复付款，请检查网络后重试。');
    return false;
  },
});

/** The provider may say "交易成功" of a question that it has answered: that is no word about the payment. */
function reasonIn(facts?: LianlianOrder): string {
  const words = trimmed(facts?.ret_msg);
  return /成功|success|^ok$/i.test(words) ? '' : words;
}

async function askProvider(thing: MallAlipayPayment): Promise<Answer<LianlianOrder>> {
  const query = { mch_id: LIANLIAN_MCH_ID, txn_seqno: thing.orderNumber };
  const answer = await callWithTimeout(LOOK_LIMIT_MS, apiService.queryLianlianIpayOrder(query));
  const { success, data: facts } = answer;
  if (thing.paid) {
    // Nobody gets goods for what they have back.
    const isRefunded = success && isLianlianIpayOrderRefunded(facts);
    return isRefunded ? { standing: 'closed', facts } : { standing: 'paid', facts: thing.paid };
  }
  if ((answer.outcomeUnknown && !answer.serverText) || answer.notProcessed || answer.requiresLogin) return UNKNOWN;
  // A payment that nobody has opened in Alipay yet may not exist there, which it says in words of its own.
  if (!success || !isLianlianIpayOrderQueryOk(facts)) return { standing: 'open' };
  if (isLianlianIpayOrderPaid(facts)) return { standing: 'paid', facts };
  if (!isLianlianIpayTxnFailed(facts)) return { standing: 'open', facts };
  // The platform may have written the order by itself, and closed what was paid.
  const stands = await findOrder(thing);
  if (!stands.success) return isRefusal(stands) ? { standing: 'open' } : UNKNOWN;
  return stands.data && provesPayment(stands.data) ? { standing: 'paid' } : { standing: 'closed', facts };
}

/** WeChat's page makes an order, and may not name it: then a new one for these goods and this sum is the one. */
async function lookForOrder(thing: MallWechatPayment, mayAppear: boolean): Promise<Answer<never>> {
  const { data = [], ...answer } = await callWithTimeout(LOOK_LIMIT_MS, ownMallOrders(thing.purchase.merchantId));
  // The mall may refuse to tell of orders where there is none yet. Only people know then whether they have paid.
  if (!answer.success) return isRefusal(answer) ? { standing: 'open' } : UNKNOWN;
  const { paidOrder } = thing;
  // The mall may number it itself, with the payment's own number beside it.
  const named = data.filter(
    ({ orderNumber, lianlianTxnSeqno }) => paidOrder && [orderNumber, lianlianTxnSeqno].includes(paidOrder),
  );
  const isNew = ({ id }: ReadOrder) => thing.ordersBefore?.includes(id) === false;
  const fitting = named.length > 0 ? named : data.filter((order) => isNew(order) && isFor(thing, order));
  if (fitting.some(provesPayment)) return { standing: 'paid' };
  if (fitting.some(({ status }) => status === 'pending')) return { standing: 'open' };
  if (fitting.length > 0) return { standing: 'closed' };
  // Where nobody told which ones were there before, only people know whether they have just paid this one.
  const mayBePaid = !thing.ordersBefore && data.some((order) => provesPayment(order) && isFor(thing, order));
  return { standing: mayAppear || thing.paidOrder || mayBePaid ? 'open' : 'none' };
}

const isFor = ({ purchase, total }: MallWechatPayment, { items, totalAmount, paymentMethod }: ReadOrder) => {
  // Whoever has turned back there may have paid for the same in Alipay.
  if (paymentMethod === 'alipay') return false;
  const namesOf = (lines: { name: string; quantity: number }[]) =>
    JSON.stringify(lines.map(({ name, quantity }) => `${name} ${quantity}`).toSorted());
  return toCents(totalAmount) === toCents(total) && namesOf(items) === namesOf(purchase.cartItems);
};

interface State {
  /** From the press on: another payment would be a second one. */
  isSubmitting: boolean;
  /** Orders that are paid and not written, with the reason. */
  unwritten: { owner: string | null; payment: MallPayment; reason: string }[];
}

let state: State = { isSubmitting: false, unwritten: [] };
const listeners = new Set<() => void>();

function change(changes: Partial<State>): void {
  state = { ...state, ...changes };
  for (const listener of listeners) listener();
}

export const mallCheckouts = {
  getState: () => state,
  subscribe: (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

/** One payment at a time, whichever screen it is pressed on. */
export async function payOneAtATime(action: (origin: DialogOrigin) => Promise<void>): Promise<void> {
  if (state.isSubmitting || mallPayments.getAwaited().length > 0) return;
  change({ isSubmitting: true });
  const origin = { ...createDialogOrigin(), actionName: '物料商城订单' };
  try {
    await action(origin);
  } catch (error) {
    log.warn('[TerminalCheckout] 支付出错', error);
    showAlert(origin, '失败', errorMessageOf(error, '请稍后重试'));
  } finally {
    change({ isSubmitting: false });
  }
}

interface Checkout {
  orderNumber: string;
  lines: TerminalCartItem[];
  /** To the orders, without a way back. */
  leadOn: () => void;
}

/** Those that are open. */
const checkouts = new Set<Checkout>();

/** While a checkout is open, its paid order leads on from there, also when it was paid for from an earlier checkout. */
export function registerCheckout(checkout: Checkout): () => void {
  checkouts.add(checkout);
  return () => void checkouts.delete(checkout);
}

const checkoutOf = ({ orderNumber, purchase }: MallPayment['thing']) =>
  [...checkouts].find((each) => each.orderNumber === orderNumber || areSameLines(each.lines, purchase.cartItems));

/** True once the order for what was paid stands. */
async function write(
  payment: MallPayment & { thing: MallAlipayPayment },
  facts: LianlianOrder | undefined,
  isAwaited: boolean,
  origin: DialogOrigin,
): Promise<boolean> {
  const { requestId, thing } = payment;
  const paid = thing.paid ?? (facts && factsOf(facts));
  // What was closed without a word of money is only "paid" since its order stands.
  if (!paid) return true;
  if (!thing.paid) {
    // Whoever wanted to pay again didn't know of this money.
    await openPayments.save({ ...payment, thing: { ...thing, paid, isAccepted: undefined } });
    void apiService.scheduleLianlianIpayCloseAfterPaid({
      mch_id: LIANLIAN_MCH_ID,
      txn_seqno: trimmed(paid.txn_seqno) || thing.orderNumber,
      platform_txno: trimmed(paid.platform_txno) || undefined,
    });
  }
  // It was refused once, and may have been settled in another way since.
  const mustBeAsked = isLate(payment) && !retried.has(requestId);
  const answer = await ensureOrder({ ...payment, thing: { ...thing, paid } }, mustBeAsked);
  const { success, message, outcomeUnknown, requiresLogin, serverText } = answer;
  if (success) return true;
  const reason = (outcomeUnknown || requiresLogin ? serverText : message) ?? '';
  change({ unwritten: [...othersThan(payment), { owner: payment.owner, payment, reason }] });
  if (isAwaited && !mustBeAsked && !requiresLogin) {
    const [title, text] = outcomeUnknown
      ? [
          '暂未收到下单结果',
          inDoubtMessage(
            answer,
            `已付款 ${formatYuan(thing.total)}，请勿重复付款。订单可能已经提交，请先到「Lumora物料商城订单」查看。`,
          ),
        ]
      : ['下单失败', `${reason}\n\n订单写入失败，如已支付请勿重复付款，请联系客服。`];
    const buttons = [{ text: '稍后处理' }, { text: '重试', onPress: () => void retryOrder(payment) }];
    showAlert(origin, title, text, buttons);
  }
  return false;
}

/** It was paid and refused days ago. */
const isLate = ({ thing, begunAt }: MallPayment) =>
  thing.way === 'alipay' && thing.paid !== undefined && Date.now() - begunAt > DAY_MS;

/** Whoever has the money back in another way must be able to buy the same again. */
const mayBuyAgain = (origin: DialogOrigin, { thing, begunAt }: MallPayment) =>
  showConfirm(
    origin,
    '上一笔付款尚未提交订单',
    `${formatReceiptTime(new Date(begunAt))} 已付款 ${formatYuan(thing.total)}，如未退款，可到「Lumora物料商城订单」重试提交。仍要再次购买吗？`,
    { yes: '继续支付', no: '稍后查看', preferNo: true },
  );

const othersThan = ({ requestId }: MallPayment) =>
  state.unwritten.filter(({ payment }) => payment.requestId !== requestId);
mallPayments.onEnd((payment) => change({ unwritten: othersThan(payment) }));

/** What people have asked for once more themselves, however late. */
const retried = new Set<string>();

export async function retryOrder(payment: MallPayment, origin = createDialogOrigin()): Promise<void> {
  retried.add(payment.requestId);
  const { standing } = await mallPayments.look(payment, true);
  if (standing === 'closed')
    showAlert(nameDialogOrigin(calledBy(payment), payment.requestId, origin), '提示', '该笔付款已退款，订单不再提交。');
}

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

/** For the mini-program, which makes the order itself: one that is new afterwards is the payment. */
export async function wechatPaymentFor(
  purchase: TerminalPurchase,
  begun: Omit<MallWechatPayment, 'way' | 'purchase'>,
): Promise<MallPayment> {
  // The order of an earlier try for the same goods may yet appear, and is this one as well: nothing tells them apart.
  const earlier = (await openPayments.list()).find(
    ({ thing }) =>
      thing.way === 'wechat' &&
      thing.purchase.merchantId === purchase.merchantId &&
      areSameLines(thing.purchase.cartItems, purchase.cartItems),
  );
  return earlier ?? createUnconfirmed({ way: 'wechat', purchase, ...begun });
}

/** The mini-program has come back and says how it went, and of which order. */
export async function hearFromWechat(record: WeChatMiniProgramExtraData): Promise<void> {
  const isByWechat = (open: MallPayment): open is Unconfirmed<MallWechatPayment> => open.thing.way === 'wechat';
  const latest = (await openPayments.list()).find(isByWechat);
  if (!latest) return;
  const saysPaid = isPaidReturn(record);
  const paidOrder = readText(record.order_no);
  if (saysPaid && paidOrder) await openPayments.save({ ...latest, thing: { ...latest.thing, paidOrder } });
  await mallPayments.hear(latest, saysPaid);
}
