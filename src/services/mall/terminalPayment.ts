import { apiService } from '../../api/ApiService';
import type { LianlianOrder } from '../../api/base/lianlian';
import { isRefusal, prependServerText } from '../../api/core/ApiResult';
import { readText, trimmed } from '../../api/core/fields';
import { LIANLIAN_MCH_ID } from '../../config/settings';
import { createDialogOrigin, nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { createUnconfirmedRequest, mayStillBeProcessed, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { formatDateTimeWithSeconds } from '../formats/displayDate';
import { formatYuan, toCents } from '../formats/money';
import { openBuzScreen } from '../navigation/openRoute';
import {
  isLianlianIpayOrderPaid,
  isLianlianIpayOrderQueryOk,
  isLianlianIpayOrderRefunded,
  isLianlianIpayTxnFailed,
} from '../payment/lianlianOrder';
import { createPaymentTracker, type PaymentStatusResult } from '../payment/paymentTracker';
import { claimsToBePaid, type WeChatMiniProgramExtraData } from '../payment/payMiniProgram';
import { ensureOrderExists, findOrderOfPayment } from './ensureOrderExists';
import type { TerminalCartItem } from './terminalGoods';
import { hasPaidStatus, loadMallOrders, type MallOrder } from './terminalOrder';
import { areSameItems, type TerminalPurchase } from './terminalPurchase';
import {
  unconfirmedMallPayments,
  type MallAlipayPayment,
  type MallPayment,
  type MallWechatPayment,
} from './unconfirmedMallPayments';

const LOOKUP_TIMEOUT_MS = 8000;
const DAY_MS = 24 * 60 * 60 * 1000;
const UNKNOWN = { status: 'unknown' } as const;

function describePayment({ info }: MallPayment): string {
  return `物料商城订单 ${formatYuan(info.total)}`;
}

/** Payments for orders in the mall. After a payment in Alipay, the app has to create the order. */
export const mallPayments = createPaymentTracker<MallPayment['info'], LianlianOrder>({
  storedPayments: unconfirmedMallPayments,
  describePayment,
  loadStatus: (payment) =>
    payment.info.way === 'alipay'
      ? loadAlipayStatus(payment.info)
      : loadWechatStatus(payment.info, mayStillBeProcessed(payment)),
  // Keep an Alipay payment as long as the provider sends no details of it: the merchant may have paid and must get the
  // products, however late that is confirmed.
  neverExpires: ({ info }, details) => info.way === 'alipay' && !details,
  fulfil: async (payment, details, isUserWaiting, origin) => {
    const { info } = payment;
    return info.way === 'wechat' || createPaidOrder({ ...payment, info }, details, isUserWaiting, origin);
  },
  showPaid: (origin, payment) => {
    const goToOrders = () => findCheckout(payment.info)?.goToOrders();
    const buttons = [
      {
        text: '查看订单',
        onPress: () => (findCheckout(payment.info) ? goToOrders() : openBuzScreen({ screen: 'TerminalOrders' })),
      },
      // If the user has left the checkout, the button only closes the alert.
      { text: '确定', onPress: goToOrders },
    ];
    return showAlertAndWait(origin, '支付成功', '订单已提交', buttons);
  },
  showClosed: (origin, details) =>
    showAlert(origin, '支付未完成', readFailureReason(details) || '订单已关闭或取消，请重新下单。'),
  showTimeout: (origin, { info }) => {
    // Unless WeChat has named a paid order, the user has probably come back without paying, and needs no message.
    if (info.way === 'wechat' && !info.paidOrder) return;
    const text = '未在连连侧确认到支付成功。若已扣款，请稍后在「Lumora物料商城订单」查看或联系客服，勿重复支付。';
    showAlert(origin, '支付确认超时', text);
  },
  confirmPayAgain: async (origin, payment, status) => {
    if (status === 'owed') return wasPaidLongAgo(payment) && confirmBuyAgain(origin, payment);
    if (status === 'open')
      return showConfirm(origin, '上一笔支付尚未完成', '如果刚才已经付款，请稍后再回来查看，不要重复支付。', {
        yes: '继续支付',
        no: '稍后查看',
        preferNo: true,
      });
    showAlert(origin, '提示', '暂时无法确认上一笔支付的结果。为避免重复付款，请检查网络后重试。');
    return false;
  },
});

/**
 * Returns why a payment has failed. The provider may send "交易成功" (success) for the request itself: that says nothing
 * about the payment and is ignored.
 */
function readFailureReason(details?: LianlianOrder): string {
  const words = trimmed(details?.ret_msg);
  return /成功|success|^ok$/i.test(words) ? '' : words;
}

async function loadAlipayStatus(info: MallAlipayPayment): Promise<PaymentStatusResult<LianlianOrder>> {
  const query = { mch_id: LIANLIAN_MCH_ID, txn_seqno: info.orderNumber };
  const response = await callWithTimeout(LOOKUP_TIMEOUT_MS, apiService.queryLianlianIpayOrder(query));
  const { success, data: details } = response;
  if (info.paid) {
    // After a refund, no order may be created.
    const isRefunded = success && isLianlianIpayOrderRefunded(details);
    return isRefunded ? { status: 'closed', details } : { status: 'paid', details: info.paid };
  }
  if ((response.outcomeUnknown && !response.serverText) || response.notProcessed || response.requiresLogin)
    return UNKNOWN;
  // The provider may not know the payment before the user has opened it in Alipay, and then answers with various error
  // messages. So an error doesn't mean that the payment has failed.
  if (!success || !isLianlianIpayOrderQueryOk(details)) return { status: 'open' };
  if (isLianlianIpayOrderPaid(details)) return { status: 'paid', details };
  if (!isLianlianIpayTxnFailed(details)) return { status: 'open', details };
  // Look for the order: the server may have created it itself, and then closed the transaction although it was paid.
  const existingOrder = await findOrderOfPayment(info);
  if (!existingOrder.success) return isRefusal(existingOrder) ? { status: 'open' } : UNKNOWN;
  return existingOrder.data && hasPaidStatus(existingOrder.data) ? { status: 'paid' } : { status: 'closed', details };
}

/**
 * Returns the status of a WeChat payment. The mini-program creates the order itself: if WeChat hasn't sent the order's
 * number, or no order has this number, look for a new order with the same products and total.
 */
async function loadWechatStatus(info: MallWechatPayment, mayAppear: boolean): Promise<PaymentStatusResult<never>> {
  const { data = [], ...response } = await callWithTimeout(LOOKUP_TIMEOUT_MS, loadMallOrders(info.purchase.merchantId));
  // The mall may respond with an error if the merchant has no orders yet. The app then can't tell whether the user has
  // paid. So keep the payment open: the user is asked before they pay again.
  if (!response.success) return isRefusal(response) ? { status: 'open' } : UNKNOWN;
  const { paidOrder } = info;
  // The mall may give the order a number of its own, and store the payment's number in another field.
  const ordersNamedByWechat = data.filter(
    ({ orderNumber, lianlianTxnSeqno }) => paidOrder && [orderNumber, lianlianTxnSeqno].includes(paidOrder),
  );
  const isNew = ({ id }: MallOrder) => info.ordersBefore?.includes(id) === false;
  const candidates =
    ordersNamedByWechat.length > 0
      ? ordersNamedByWechat
      : data.filter((order) => isNew(order) && matchesPurchase(info, order));
  if (candidates.some(hasPaidStatus)) return { status: 'paid' };
  if (candidates.some(({ status }) => status === 'pending')) return { status: 'open' };
  if (candidates.length > 0) return { status: 'closed' };
  // If the earlier orders are unknown, a matching paid order may be an old one. Then keep the payment open, so that the
  // user is asked before they pay again.
  const mayBePaid = !info.ordersBefore && data.some((order) => hasPaidStatus(order) && matchesPurchase(info, order));
  return { status: mayAppear || info.paidOrder || mayBePaid ? 'open' : 'none' };
}

const matchesPurchase = ({ purchase, total }: MallWechatPayment, { items, totalAmount, paymentMethod }: MallOrder) => {
  // This order was paid in Alipay, perhaps after the user had cancelled the payment in WeChat.
  if (paymentMethod === 'alipay') return false;
  const namesOf = (lines: { name: string; quantity: number }[]) =>
    JSON.stringify(lines.map(({ name, quantity }) => `${name} ${quantity}`).toSorted());
  return toCents(totalAmount) === toCents(total) && namesOf(items) === namesOf(purchase.cartItems);
};

interface State {
  /** True from the press on, so that a second press can't start another payment. */
  isSubmitting: boolean;
  /** Payments whose order couldn't be created yet, with the server's reason. */
  missingOrders: { owner: string | null; payment: MallPayment; reason: string }[];
}

let state: State = { isSubmitting: false, missingOrders: [] };
const listeners = new Set<() => void>();

function setState(changes: Partial<State>): void {
  state = { ...state, ...changes };
  for (const listener of listeners) listener();
}

export const mallPaymentState = {
  getState: () => state,
  subscribe: (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

/** Runs a payment, unless another one is running or waiting for its result. This applies to all screens together. */
export async function runPaymentUnlessBusy(action: (origin: DialogOrigin) => Promise<void>): Promise<void> {
  if (state.isSubmitting || mallPayments.getBlockingPayments().length > 0) return;
  setState({ isSubmitting: true });
  const origin = { ...createDialogOrigin(), actionName: '物料商城订单' };
  try {
    await action(origin);
  } catch (error) {
    log.warn('[TerminalCheckout] 支付出错', error);
    showAlert(origin, '失败', getUserErrorMessage(error, '请稍后重试'));
  } finally {
    setState({ isSubmitting: false });
  }
}

interface Checkout {
  orderNumber: string;
  lines: TerminalCartItem[];
  /** Opens the list of orders and removes the checkout from the history. */
  goToOrders: () => void;
}

const checkouts = new Set<Checkout>();

/**
 * Registers an open checkout. When its order is paid and the user closes the success alert, the list of orders replaces
 * the checkout, even if the payment was started in an earlier checkout. Returns a function that removes the checkout.
 */
export function registerCheckout(checkout: Checkout): () => void {
  checkouts.add(checkout);
  return () => void checkouts.delete(checkout);
}

const findCheckout = ({ orderNumber, purchase }: MallPayment['info']) =>
  [...checkouts].find((each) => each.orderNumber === orderNumber || areSameItems(each.lines, purchase.cartItems));

/**
 * Creates the order for a paid purchase, and returns whether it exists. If that fails while the user is waiting, shows
 * an alert.
 */
async function createPaidOrder(
  payment: MallPayment & { info: MallAlipayPayment },
  details: LianlianOrder | undefined,
  isUserWaiting: boolean,
  origin: DialogOrigin,
): Promise<boolean> {
  const { requestId, info } = payment;
  const paid = info.paid ?? (details && pickStoredFields(details));
  // Without payment details, the status "paid" comes from the order itself, which therefore exists.
  if (!paid) return true;
  // Reset `isAccepted` when the money arrives: the user agreed to pay again before that, so ask again before the next
  // payment.
  const isAccepted = info.paid && info.isAccepted;
  const paidPayment = { ...payment, info: { ...info, paid, isAccepted } };
  if (!info.paid) {
    await unconfirmedMallPayments.save(paidPayment);
    void apiService.scheduleLianlianIpayCloseAfterPaid({
      mch_id: LIANLIAN_MCH_ID,
      txn_seqno: trimmed(paid.txn_seqno) || info.orderNumber,
      platform_txno: trimmed(paid.platform_txno) || undefined,
    });
  }
  // If the payment is more than a day old and its order couldn't be created so far, only try again when the merchant
  // asks for it: they may have got a refund.
  const needsUserRetry = wasPaidLongAgo(payment) && !retriedIds.has(requestId);
  const response = await ensureOrderExists(paidPayment, needsUserRetry);
  const { success, message, outcomeUnknown, requiresLogin, serverText } = response;
  if (success) return true;
  const reason = (outcomeUnknown || requiresLogin ? serverText : message) ?? '';
  setState({ missingOrders: [...missingOrdersExcept(payment), { owner: payment.owner, payment, reason }] });
  if (isUserWaiting && !needsUserRetry && !requiresLogin) {
    const [title, text] = outcomeUnknown
      ? [
          '暂未收到下单结果',
          prependServerText(
            response,
            `已付款 ${formatYuan(info.total)}，请勿重复付款。订单可能已经提交，请先到「Lumora物料商城订单」查看。`,
          ),
        ]
      : ['下单失败', `${reason}\n\n订单写入失败，如已支付请勿重复付款，请联系客服。`];
    const buttons = [{ text: '稍后处理' }, { text: '重试', onPress: () => void retryOrderCreation(payment) }];
    showAlert(origin, title, text, buttons);
  }
  return false;
}

/** Whether the payment is more than a day old and its order still couldn't be created. */
const wasPaidLongAgo = ({ info, begunAt }: MallPayment) =>
  info.way === 'alipay' && info.paid !== undefined && Date.now() - begunAt > DAY_MS;

/**
 * Asks whether the user wants to buy the same again although the first payment has no order yet. They may have got a
 * refund.
 */
const confirmBuyAgain = (origin: DialogOrigin, { info, begunAt }: MallPayment) =>
  showConfirm(
    origin,
    '上一笔付款尚未提交订单',
    `${formatDateTimeWithSeconds(new Date(begunAt))} 已付款 ${formatYuan(info.total)}，如未退款，可到「Lumora物料商城订单」重试提交。仍要再次购买吗？`,
    { yes: '继续支付', no: '稍后查看', preferNo: true },
  );

const missingOrdersExcept = ({ requestId }: MallPayment) =>
  state.missingOrders.filter(({ payment }) => payment.requestId !== requestId);
mallPayments.onEnd((payment) => setState({ missingOrders: missingOrdersExcept(payment) }));

/** Ids of the payments for which the user has pressed "retry". */
const retriedIds = new Set<string>();

export async function retryOrderCreation(payment: MallPayment, origin = createDialogOrigin()): Promise<void> {
  retriedIds.add(payment.requestId);
  const { status } = await mallPayments.checkAndReport(payment, true);
  if (status === 'closed')
    showAlert(
      nameDialogOrigin(describePayment(payment), payment.requestId, origin),
      '提示',
      '该笔付款已退款，订单不再提交。',
    );
}

/** Returns the payment details to store, without the link that opens the payment in Alipay. */
const pickStoredFields = ({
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

/**
 * Returns the payment for the WeChat mini-program, which creates the order itself. It may be an earlier attempt for the
 * same products.
 */
export async function findOrCreateWechatPayment(
  purchase: TerminalPurchase,
  started: Omit<MallWechatPayment, 'way' | 'purchase'>,
): Promise<MallPayment> {
  // Use the earlier attempt for the same products, if there is one: its order may still appear, and couldn't be told
  // apart from a new one.
  const earlier = (await unconfirmedMallPayments.list()).find(
    ({ info }) =>
      info.way === 'wechat' &&
      info.purchase.merchantId === purchase.merchantId &&
      areSameItems(info.purchase.cartItems, purchase.cartItems),
  );
  return earlier ?? createUnconfirmedRequest({ way: 'wechat', purchase, ...started });
}

/** Handles the return from the WeChat mini-program, which says whether the payment succeeded and may name the order. */
export async function handleMallWechatReturn(record: WeChatMiniProgramExtraData): Promise<void> {
  const isWechatPayment = (open: MallPayment): open is Unconfirmed<MallWechatPayment> => open.info.way === 'wechat';
  const latest = (await unconfirmedMallPayments.list()).find(isWechatPayment);
  if (!latest) return;
  const saysPaid = claimsToBePaid(record);
  const paidOrder = readText(record.order_no);
  if (saysPaid && paidOrder) await unconfirmedMallPayments.save({ ...latest, info: { ...latest.info, paidOrder } });
  await mallPayments.handleReturn(latest, saysPaid);
}
