import type { LianlianOrder } from '../../api/base/lianlian';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { createMerchantMallOrder, getMerchantMallCart, type MallOrderDraft } from '../../api/mall/merchantMall';
import { log } from '../../platform/log';
import { pollUntil } from '../exactlyOnce/pollUntil';
import { MAX_PROCESSING_MS, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import { readCartRow } from './terminalGoods';
import { hasPaidStatus, loadMallOrders, type MallOrder } from './terminalOrder';
import { buildPaymentDetails, toOrderItems, type TerminalPurchase } from './terminalPurchase';
import { unconfirmedMallPayments, type MallAlipayPayment } from './unconfirmedMallPayments';

type PaidPayment = Unconfirmed<MallAlipayPayment & { paid: LianlianOrder }>;

/**
 * Finds the order of a payment. The mall may give the order a number of its own, and store the payment's number in
 * another field.
 */
export async function findOrderOfPayment({
  order,
  orderNumber: number,
}: Pick<MallAlipayPayment, 'order' | 'orderNumber'>): Promise<ApiResult<MallOrder>> {
  const { data = [], ...response } = await loadMallOrders(order.merchant_id);
  const own = data.filter(({ orderNumber, lianlianTxnSeqno }) => [orderNumber, lianlianTxnSeqno].includes(number));
  return { ...response, data: own.find(hasPaidStatus) ?? own[0] };
}

/**
 * Creates the order for a payment, unless it already exists. The mall may create a second order for the same payment.
 * So after a lost response, look for the order first, and only send it again when it can't appear any more.
 */
export async function ensureOrderExists(payment: PaidPayment, needsUserRetry: boolean): Promise<ApiResult> {
  const { orderSentAt } = payment.info;
  const wasSent = orderSentAt !== undefined;
  const mayStillCome = wasSent && Math.abs(Date.now() - orderSentAt) < MAX_PROCESSING_MS;

  const orderExists = ({ data }: ApiResult<MallOrder>) => data !== undefined && (wasSent || hasPaidStatus(data));
  const found = await pollUntil(
    () => findOrderOfPayment(payment.info),
    (each) => !each.success || orderExists(each),
    mayStillCome ? undefined : [0],
  );
  if (orderExists(found)) return { success: true };
  if (found.requiresLogin) return { success: false, requiresLogin: true };
  if (needsUserRetry) return { success: false, message: '如未退款，请点击重试提交订单。' };
  if (mayStillCome || (wasSent && !found.success)) return { success: false, outcomeUnknown: true };
  return createOrder(payment);
}

async function createOrder(payment: PaidPayment): Promise<ApiResult> {
  const { info } = payment;
  const order = {
    ...(await withPaidItems(info.order, info.purchase)),
    ...buildPaymentDetails(info.purchase, info),
  };
  const saveSentAt = (orderSentAt?: number) =>
    unconfirmedMallPayments.save({ ...payment, info: { ...info, orderSentAt } });
  const sentAt = Date.now();
  await saveSentAt(sentAt);
  const response = await createMerchantMallOrder(order);
  if (response.success || response.mayBeDone) return response;

  const { outcomeUnknown, requiresLogin } = response;
  if (!outcomeUnknown) await saveSentAt();
  if (requiresLogin) return response;
  log.warn(`[TerminalCheckout] 订单写入失败 ${info.orderNumber}`, response);
  // The mall may reject an order because it already exists, so look for it. If the orders can't be loaded, the outcome
  // is unknown.
  const seen = await pollUntil(
    () => findOrderOfPayment(info),
    ({ data }) => data !== undefined,
    outcomeUnknown ? undefined : [0, 1500],
  );
  if (seen.data && (outcomeUnknown || hasPaidStatus(seen.data))) return { success: true };
  if (outcomeUnknown || seen.success) return response;
  await saveSentAt(sentAt);
  return { ...response, outcomeUnknown: true };
}

/**
 * Replaces cart row ids by products, unless the cart is known to be unchanged since the payment. The mall would
 * otherwise order what is in the cart now, not what was paid.
 */
async function withPaidItems(
  order: MallOrderDraft,
  { merchantId, cartItems }: TerminalPurchase,
): Promise<MallOrderDraft> {
  if (!order.cart_item_ids) return order;
  const { data } = await getMerchantMallCart(merchantId);
  const rows = readRows(data).map(readCartRow);
  const isAsPaid = cartItems.every((line) =>
    rows.some(({ cartItemId, quantity }) => cartItemId === line.cartItemId && quantity === line.quantity),
  );
  return isAsPaid ? order : { ...order, cart_item_ids: undefined, items: toOrderItems(cartItems) };
}
