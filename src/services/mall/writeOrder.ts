import type { LianlianOrder } from '../../api/base/lianlian';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { createMerchantMallOrder, getMerchantMallCart, type MallOrderDraft } from '../../api/mall/merchantMall';
import { withCrossWindowLock } from '../../platform/device/appInstance';
import { log } from '../../platform/log';
import { pollUntil } from '../exactlyOnce/pollUntil';
import { MAX_PROCESSING_MS, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import { openPayments, presentOf, type MallAlipayPayment } from './openPayments';
import { cartLineOf } from './terminalGoods';
import { ownMallOrders, provesPayment, type ReadOrder } from './terminalOrder';
import { orderedItems, paymentFacts, type TerminalPurchase } from './terminalPurchase';

type PaidPayment = Unconfirmed<MallAlipayPayment & { paid: LianlianOrder }>;

/** The order for a payment. The mall may number it itself, and names the payment beside it then. */
export async function findOrder({
  order,
  orderNumber: number,
}: Pick<MallAlipayPayment, 'order' | 'orderNumber'>): Promise<ApiResult<ReadOrder>> {
  const { data = [], ...answer } = await ownMallOrders(order.merchant_id);
  const own = data.filter(({ orderNumber, lianlianTxnSeqno }) => [orderNumber, lianlianTxnSeqno].includes(number));
  return { ...answer, data: own.find(provesPayment) ?? own[0] };
}

/**
 * Has the order for what was paid written, unless it stands. The mall may write as many as it is sent: so one whose answer
 * got lost is looked for, and only sent again once it surely isn't there.
 */
export const ensureOrder = (payment: PaidPayment, mustBeAsked: boolean): Promise<ApiResult> =>
  withCrossWindowLock('mall orders', async () => {
    // Another window may have sent it meanwhile.
    const present = (await presentOf(payment)) ?? payment;
    const { orderSentAt } = present.thing;
    const wasSent = orderSentAt !== undefined;
    const mayStillCome = wasSent && Math.abs(Date.now() - orderSentAt) < MAX_PROCESSING_MS;

    const isThere = ({ data }: ApiResult<ReadOrder>) => data !== undefined && (wasSent || provesPayment(data));
    const seen = await pollUntil(
      () => findOrder(present.thing),
      (each) => !each.success || isThere(each),
      mayStillCome ? undefined : [0],
    );
    if (isThere(seen)) return { success: true };
    if (seen.requiresLogin) return { success: false, requiresLogin: true };
    if (mustBeAsked) return { success: false, message: '如未退款，请点击重试提交订单。' };
    if (mayStillCome || (wasSent && !seen.success)) return { success: false, outcomeUnknown: true };
    return send(present);
  });

async function send(payment: PaidPayment): Promise<ApiResult> {
  const { thing } = payment;
  const order = { ...(await asPaid(thing.order, thing.purchase)), ...paymentFacts(thing.purchase, thing) };
  const keep = (orderSentAt?: number) => openPayments.save({ ...payment, thing: { ...thing, orderSentAt } });
  const sentAt = Date.now();
  await keep(sentAt);
  const answer = await createMerchantMallOrder(order);
  if (answer.success || answer.mayBeDone) return answer;

  const { outcomeUnknown, requiresLogin } = answer;
  if (!outcomeUnknown) await keep();
  if (requiresLogin) return answer;
  log.warn(`[TerminalCheckout] 订单写入失败 ${thing.orderNumber}`, answer);
  // It may be refused because it stands. Where nobody can see that, nobody can say that it doesn't.
  const seen = await pollUntil(
    () => findOrder(thing),
    ({ data }) => data !== undefined,
    outcomeUnknown ? undefined : [0, 1500],
  );
  if (seen.data && (outcomeUnknown || provesPayment(seen.data))) return { success: true };
  if (outcomeUnknown || seen.success) return answer;
  await keep(sentAt);
  return { ...answer, outcomeUnknown: true };
}

/**
 * An order that names rows of the cart gets whatever they hold by then. Unless these are known to be as they were when
 * they were paid, it names the goods themselves.
 */
async function asPaid(order: MallOrderDraft, { merchantId, cartItems }: TerminalPurchase): Promise<MallOrderDraft> {
  if (!order.cart_item_ids) return order;
  const { data } = await getMerchantMallCart(merchantId);
  const rows = readRows(data).map(cartLineOf);
  const isAsPaid = cartItems.every((line) =>
    rows.some(({ cartItemId, quantity }) => cartItemId === line.cartItemId && quantity === line.quantity),
  );
  return isAsPaid ? order : { ...order, cart_item_ids: undefined, items: orderedItems(cartItems) };
}
