import { apiService } from '../../api/ApiService';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';
import { formatReceiptTime } from '../formats/displayDate';
import { formatYuan } from '../formats/money';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { isRecent } from '../settle/unsettled';
import {
  begunPayments,
  isSamePayment,
  isUnopened,
  NAMELESS_SHOP,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { findPayment, type FoundOrder } from './findPayment';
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
  ask: async (begun) => {
    const answer = await findPayment(begun);
    // It is kept until it is closed, however late that is.
    return answer.standing === 'open' && isUnopened(begun) ? { standing: 'unknown' } : answer;
  },
  // Its own page asks, too, and tells it once people see that: if they leave before, it is told elsewhere.
  fulfil: async (_begun, order) => !ownPages.has(String(order?.orderNumber)),
  tellPaid: (begun, order = {}) => {
    if (![...pages].some((page) => page(begun, order))) remind(begun, order);
  },
  mayPayAgain: async ({ thing: { payment, shop = NAMELESS_SHOP } }, standing) =>
    standing !== 'owed' &&
    ask(
      '上一笔付款结果未知',
      `刚才向「${shop}」支付的 ${formatYuan(payment.amount)} 还没有收到结果，可能已经付款成功。现在付款可能会重复扣款，建议先在订单中查看。`,
      { yes: '仍要付款', no: '暂不付款', doubtful: true },
    ),
});

/** People may want to pay for something else by now: the earlier payment must not look like that. */
function remind(begun: BegunPayment, { orderNumber, createdAt }: FoundOrder): void {
  const { payment, shop = NAMELESS_SHOP } = begun.thing;
  void rememberResultShown(String(orderNumber));
  const when = isRecent(begun) ? '刚才' : `${formatReceiptTime(createdAt ?? new Date(begun.begunAt))} `;
  showAlert('上一笔付款已成功', `${when}已向「${shop}」支付 ${formatYuan(payment.amount)}，无需重复付款。`);
}

/** The user has learnt how this order ended. */
export async function settleOrder(orderNo: string): Promise<void> {
  for (const begun of await begunPayments.list()) {
    if (begun.thing.orderNo === orderNo) await counterPayments.forget(begun);
  }
}

/** People have read of these orders elsewhere: nobody has to remind them. */
export async function noteSeen(orderNumbers: string[]): Promise<void> {
  for (const begun of await begunPayments.list()) {
    const { standing, facts } = await findPayment(begun);
    const orderNo = String(facts?.orderNumber);
    if (standing !== 'paid' || !orderNumbers.includes(orderNo)) continue;
    await rememberResultShown(orderNo);
    await counterPayments.forget(begun);
  }
}

/** Its coupons come back, and nobody can pay it any more. */
export async function closeOrder(orderNo: string): Promise<void> {
  await apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
  void refreshConsumerAccount();
}

/** Whoever has come back from Alipay without paying lacks the coupons that this payment keeps. */
export async function offerCouponsBack(): Promise<void> {
  for (const begun of await begunPayments.list()) {
    const { payment, orderNo, shop = NAMELESS_SHOP } = begun.thing;
    if (payment.kind !== 'combined' || !orderNo) continue;
    if ((await counterPayments.look(begun)).standing !== 'open') continue;
    const text = `向「${shop}」支付的 ${formatYuan(payment.amount)} 还没有付款，占用了消费券 ${formatYuan(payment.couponAmount)}。如果刚才已经付款，请不要取消，稍后即可看到结果。`;
    if (!(await ask('上一笔支付尚未完成', text, { yes: '取消支付', no: '继续等待', danger: true }))) continue;
    await closeOrder(orderNo);
    await counterPayments.look(begun);
  }
}

/** Closes what nobody can pay any more, so that its coupons come back. `next` is about to be sent, and may be the same. */
export async function closeUnopened(next?: CounterPayment): Promise<void> {
  for (const begun of await begunPayments.list()) {
    if (!isUnopened(begun) || (next && isSamePayment(begun, next))) continue;
    const { standing, facts } = await findPayment(begun);
    if (standing !== 'open') continue;
    await closeOrder(String(facts?.orderNumber));
    await counterPayments.look(begun);
  }
}
