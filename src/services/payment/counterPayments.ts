import { ask, decide, tellAndWait } from '../../platform/alerts/ask';
import { formatReceiptTime } from '../formats/displayDate';
import { formatYuan } from '../formats/money';
import { openRoute } from '../navigation/openRoute';
import type { Routes } from '../navigation/routes';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { ageOf } from '../settle/unsettled';
import {
  begunPayments,
  couponsOf,
  isBesideAnother,
  isUnpayable,
  NAMELESS_SHOP,
  paymentOf,
  updatePayment,
  type BegunPayment,
} from './begunPayments';
import { cancelOrder } from './cancelOrder';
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

/** Above the cashier, to which people can return. */
export function openResult(result: NonNullable<Routes['OfflineCashierPayResult']>): void {
  ownPages.add(String(result.orderNo));
  openRoute('OfflineCashierPayResult', { ...result, hasCashier: true });
}

/** Payments at a counter whose end isn't known at once: in another app, or since the answer was lost. */
export const counterPayments = outsidePayments({
  kept: begunPayments,
  lookUp: findPayment,
  holdsSomething: (begun) => isUnpayable(begun) || couponsOf(begun) > 0,
  tellPaid: async (begun, order = {}) => {
    const orderNo = String(order.orderNumber);
    // Its own page asks, too, and settles it once people see how it ended: if they leave before, it is told elsewhere.
    if (ownPages.has(orderNo)) return false;
    void refreshConsumerAccount();
    await updatePayment(begun, { orderNo });
    if (!wasRefunded(order) && [...pages].some((page) => page(begun, order))) return false;
    await remind(begun, order);
    return rememberResultShown(orderNo, begun.requestId);
  },
  mayPayAgain: (begun, standing, order) => {
    if (standing !== 'open')
      return ask(
        '上一笔付款结果未知',
        `${called(begun)} 还没有收到结果，可能已经付款成功。现在付款可能会重复扣款，建议先在订单中查看。`,
        { yes: '仍要付款', no: '暂不付款', doubtful: true },
      );
    const orderNo = String(order?.orderNumber);
    return isJustNow(begun) ? wantsAnother(begun, orderNo) : wantsToCancel(begun, orderNo);
  },
});

/** People may have left its page, and be at their second coffee. */
async function wantsAnother(begun: BegunPayment, orderNo: string): Promise<boolean> {
  const text = `${called(begun)} 还没有收到结果。如果是同一笔消费，请不要再付。`;
  const answer = await decide('刚才的付款还在确认', text, { yes: '再付一笔', no: '查看结果', doubtful: true });
  if (answer) await updatePayment(begun, { isSaidPaid: true, isAccepted: true });
  if (answer === false) {
    await updatePayment(begun, { orderNo });
    openResult({ orderNo, merchantName: begun.thing.shop, amount: begun.thing.payment.amount });
  }
  return answer === true;
}

async function wantsToCancel(begun: BegunPayment, orderNo: string): Promise<boolean> {
  const text = `${called(begun)} 一直没有到账。取消后不会再扣款${couponsOf(begun) > 0 ? '，占用的消费券会退回' : ''}。`;
  if (!(await ask('上一笔一直没有付款', text, { yes: '取消上一笔，继续付款', no: '暂不付款' }))) return false;
  await cancelOrder(orderNo, begun);
  return true;
}

const JUST_NOW_MS = 10 * 60 * 1000;
const isJustNow = (begun: BegunPayment) => ageOf(begun) < JUST_NOW_MS;

/** People may mean something else by now: an old payment must not look like that. */
const whenOf = (begun: BegunPayment, createdAt?: string) =>
  isJustNow(begun) ? '刚才' : `${formatReceiptTime(createdAt ?? new Date(begun.begunAt))} `;

const toShop = ({ thing: { shop = NAMELESS_SHOP } }: BegunPayment) => `向「${shop}」`;

/** What people know it by. */
export const called = (begun: BegunPayment) =>
  `${whenOf(begun)}${toShop(begun)}支付的 ${formatYuan(begun.thing.payment.amount)}`;

function remind(begun: BegunPayment, order: FoundOrder): Promise<void> {
  const paid = `${whenOf(begun, order.createdAt)}已${toShop(begun)}支付 ${formatYuan(begun.thing.payment.amount)}`;
  if (wasRefunded(order)) return tellAndWait('上一笔付款已退款', `${paid}，商家已退款，款项原路退回。`);
  return tellAndWait('上一笔付款已成功', isBesideAnother(begun) ? `${paid}。` : `${paid}，无需重复付款。`);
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
  if (pages.size > 0) return;
  for (const begun of await begunPayments.list()) {
    const { standing, facts } = await findPayment(begun);
    const orderNo = String(facts?.orderNumber);
    if (standing !== 'paid' || !orderNumbers.includes(orderNo)) continue;
    await rememberResultShown(orderNo, begun.requestId);
    await counterPayments.forget(begun);
  }
}
