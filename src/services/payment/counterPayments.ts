import { apiService } from '../../api/ApiService';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';
import { formatReceiptTime } from '../formats/displayDate';
import { formatYuan } from '../formats/money';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { isRecent } from '../settle/unsettled';
import {
  begunPayments,
  couponsOf,
  isAwaitedElsewhere,
  isSamePayment,
  isUnopened,
  NAMELESS_SHOP,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { findPayment, wasRefunded, type FoundOrder } from './findPayment';
import { outsidePayments } from './outsidePayment';
import { rememberResultShown } from './shownResults';

/** Shows a paid order; false when it is about another one. */
type Page = (begun: BegunPayment, order: FoundOrder) => boolean;

const pages = new Set<Page>();

/** Until the returned function is called, this page hears first of what is paid at a counter. */
export function showsPaid(page: Page): () => void {
  pages.add(page);
  return () => void pages.delete(page);
}

/** The numbers of the orders whose result is on the screen, or about to be. */
export const ownPages = new Set<string>();

/** Payments at a counter whose end isn't known at once: in another app, or since the answer was lost. */
export const counterPayments = outsidePayments({
  kept: begunPayments,
  ask: findPayment,
  holdsSomething: (begun) => isUnopened(begun) || couponsOf(begun) > 0,
  // Its own page asks, too, and tells it once people see that: if they leave before, it is told elsewhere.
  fulfil: async (_begun, order) => !ownPages.has(String(order?.orderNumber)),
  tellPaid: (begun, order = {}) => {
    // Another window may still wait for the end of the same payment.
    void rememberResultShown(String(order.orderNumber), begun.requestId);
    void refreshConsumerAccount();
    if (wasRefunded(order) || ![...pages].some((page) => page(begun, order))) remind(begun, order);
  },
  mayPayAgain: async (begun, standing) =>
    standing !== 'owed' &&
    ask(
      '上一笔付款结果未知',
      `${whenOf(begun)}${toShop(begun)}支付的 ${formatYuan(begun.thing.payment.amount)} 还没有收到结果，可能已经付款成功。现在付款可能会重复扣款，建议先在订单中查看。`,
      { yes: '仍要付款', no: '暂不付款', doubtful: true },
    ),
});

/** People may mean something else by now: an old payment must not look like that. */
const whenOf = (begun: BegunPayment, createdAt?: string) =>
  isRecent(begun) ? '刚才' : `${formatReceiptTime(createdAt ?? new Date(begun.begunAt))} `;

const toShop = ({ thing: { shop = NAMELESS_SHOP } }: BegunPayment) => `向「${shop}」`;

function remind(begun: BegunPayment, order: FoundOrder): void {
  const paid = `${whenOf(begun, order.createdAt)}已${toShop(begun)}支付 ${formatYuan(begun.thing.payment.amount)}`;
  if (wasRefunded(order)) showAlert('上一笔付款已退款', `${paid}，商家已退款，款项原路退回。`);
  else showAlert('上一笔付款已成功', `${paid}，无需重复付款。`);
}

/** The user has learnt how this order ended. */
export async function settleOrder(orderNo: string): Promise<void> {
  for (const begun of await begunPayments.list()) {
    if (begun.thing.orderNo === orderNo) await counterPayments.forget(begun);
  }
}

/** People have read of these orders elsewhere: nobody has to remind them. */
export async function noteSeen(orderNumbers: string[]): Promise<void> {
  // A cashier that still stands must hear of it, or it takes the same amount once more.
  if (pages.size > 0) return;
  for (const begun of await begunPayments.list()) {
    const { standing, facts } = await findPayment(begun);
    const orderNo = String(facts?.orderNumber);
    if (standing !== 'paid' || !orderNumbers.includes(orderNo)) continue;
    await rememberResultShown(orderNo, begun.requestId);
    await counterPayments.forget(begun);
  }
}

/** Its coupons come back, and nobody can pay it any more. */
export async function closeOrder(orderNo: string): Promise<void> {
  await apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
  void refreshConsumerAccount();
}

/** An order that waits to be paid in another app, and the coupons that it keeps until then. */
export interface HeldCoupons {
  begun: BegunPayment;
  orderNo: string;
  /** What it is, and what it keeps. */
  words: string;
}

/** What whoever has come back from Alipay or WeChat without paying lacks, however long ago that was. */
export async function findHeldCoupons(): Promise<HeldCoupons[]> {
  const held: HeldCoupons[] = [];
  for (const begun of await begunPayments.list()) {
    const coupons = couponsOf(begun);
    if (coupons === 0 || isUnopened(begun)) continue;
    const { standing, facts } = await counterPayments.look(begun);
    if (standing !== 'open') continue;
    const { amount } = begun.thing.payment;
    const words = `${whenOf(begun)}${toShop(begun)}支付的 ${formatYuan(amount)} 还没有到账，占用了消费券 ${formatYuan(coupons)}。`;
    held.push({ begun, orderNo: String(facts?.orderNumber), words });
  }
  return held;
}

/** Cancels the payment that keeps them, if people say so. */
export async function offerCouponsBack({ begun, orderNo, words }: HeldCoupons): Promise<void> {
  const text = `${words}如果刚才已经付款，请不要取消，稍后即可看到结果。`;
  if (!(await ask('上一笔支付尚未完成', text, { yes: '取消支付', no: '继续等待', danger: true }))) return;
  await closeOrder(orderNo);
  const { standing } = await counterPayments.look(begun);
  if (standing === 'open' || standing === 'unknown')
    showAlert('提示', '暂未收到取消结果，消费券可能还没有退回，请稍后重试。');
}

/** Closes what nobody can pay any more, so that its coupons come back. `next` is about to be sent, and may be the same. */
export async function closeUnopened(next?: CounterPayment): Promise<void> {
  for (const begun of await begunPayments.list()) {
    if (!isUnopened(begun) || (next && isSamePayment(begun, next)) || (await isAwaitedElsewhere(begun))) continue;
    const { standing, facts } = await findPayment(begun);
    if (standing !== 'open') continue;
    await closeOrder(String(facts?.orderNumber));
    await counterPayments.look(begun);
  }
}
