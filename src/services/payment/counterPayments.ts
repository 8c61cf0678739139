import { ask, tellAndWait } from '../../platform/alerts/ask';
import { formatReceiptTime } from '../formats/displayDate';
import { formatYuan } from '../formats/money';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { begunPayments, couponsOf, isUnopened, NAMELESS_SHOP, type BegunPayment } from './begunPayments';
import { findPayment, wasRefunded, type FoundOrder } from './findPayment';
import { isRecent, outsidePayments } from './outsidePayment';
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
  tellPaid: async (begun, order = {}) => {
    const orderNo = String(order.orderNumber);
    // Its own page asks, too, and settles it once people see how it ended: if they leave before, it is told elsewhere.
    if (ownPages.has(orderNo)) return false;
    void refreshConsumerAccount();
    await begunPayments.keep({ ...begun, thing: { ...begun.thing, orderNo } });
    if (!wasRefunded(order) && [...pages].some((page) => page(begun, order))) return false;
    await remind(begun, order);
    return rememberResultShown(orderNo, begun.requestId);
  },
  mayPayAgain: (begun) =>
    ask(
      '上一笔付款结果未知',
      `${whenOf(begun)}${toShop(begun)}支付的 ${formatYuan(begun.thing.payment.amount)} 还没有收到结果，可能已经付款成功。现在付款可能会重复扣款，建议先在订单中查看。`,
      { yes: '仍要付款', no: '暂不付款', doubtful: true },
    ),
});

/** People may mean something else by now: an old payment must not look like that. */
export const whenOf = (begun: BegunPayment, createdAt?: string) =>
  isRecent(begun) ? '刚才' : `${formatReceiptTime(createdAt ?? new Date(begun.begunAt))} `;

export const toShop = ({ thing: { shop = NAMELESS_SHOP } }: BegunPayment) => `向「${shop}」`;

function remind(begun: BegunPayment, order: FoundOrder): Promise<void> {
  const paid = `${whenOf(begun, order.createdAt)}已${toShop(begun)}支付 ${formatYuan(begun.thing.payment.amount)}`;
  return wasRefunded(order)
    ? tellAndWait('上一笔付款已退款', `${paid}，商家已退款，款项原路退回。`)
    : tellAndWait('上一笔付款已成功', `${paid}，无需重复付款。`);
}

/** People have read how this order ended. */
export async function settleOrder(orderNo: string): Promise<void> {
  await rememberResultShown(orderNo);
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
