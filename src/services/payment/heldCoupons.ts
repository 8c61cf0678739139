import { apiService } from '../../api/ApiService';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';
import { formatYuan } from '../formats/money';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { turns } from '../settle/turns';
import { mayStillCome } from '../settle/unsettled';
import {
  begunPayments,
  couponsOf,
  isInHand,
  isSamePayment,
  isUnopened,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { counterPayments, toShop, whenOf } from './counterPayments';
import { ordersThatMayBeOf, standingOf } from './findPayment';
import type { Standing } from './outsidePayment';
import { requestPayment } from './requestPayment';

const standingOfNumber = async (orderNumber: string) => (await standingOf({ orderNumber, status: 'pending' })).standing;

/** Its coupons come back, and nobody can pay it any more. */
async function closeOrder(orderNo: string): Promise<void> {
  await apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
  void refreshConsumerAccount();
}

/** People say that they have not paid this order: tells how it stands once it was closed, unless its money is there. */
export async function cancelOrder(orderNo: string): Promise<Standing> {
  const before = await standingOfNumber(orderNo);
  if (before === 'paid' || before === 'closed') return before;
  await closeOrder(orderNo);
  return standingOfNumber(orderNo);
}

const inTurn = turns();

/**
 * Closes the orders that Alipay was never opened for, so that their coupons come back. `next` is about to be sent, and may
 * be the same payment.
 */
export const closeUnopened = (next?: CounterPayment): Promise<void> =>
  inTurn(async () => {
    for (const begun of await begunPayments.list()) {
      if (!(await isIdle(begun)) || (next && isSamePayment(begun, next))) continue;
      const orderNo = begun.thing.orderNo ?? (await askForNumber(begun));
      // Whoever pays the same in another way meanwhile must not lose that: people are asked instead.
      if (!orderNo || (await isSameOpenElsewhere(begun)) || !(await isIdle(begun))) continue;
      await begunPayments.keep({ ...begun, thing: { ...begun.thing, orderNo, isHeld: true, isGivenUp: true } });
      await closeOrder(orderNo);
      await counterPayments.look(begun);
    }
  });

// What held it up may have been this one.
counterPayments.onEnd(() => void closeUnopened());

/** Nobody has opened Alipay for it, nor is about to: people may press again at any moment. */
async function isIdle({ requestId }: BegunPayment): Promise<boolean> {
  const present = (await begunPayments.list()).find((each) => each.requestId === requestId);
  return present !== undefined && isUnopened(present) && !(await isInHand(present));
}

/** Another payment of this sum at this shop may yet go through. */
async function isSameOpenElsewhere({ requestId, thing: { payment } }: BegunPayment): Promise<boolean> {
  for (const other of await begunPayments.list()) {
    const { share, amount } = other.thing.payment;
    if (other.requestId === requestId || share !== payment.share || amount !== payment.amount) continue;
    const { standing } = await counterPayments.look(other);
    if (standing === 'open' || standing === 'unknown') return true;
  }
  return false;
}

/**
 * The answer to this payment was lost. To the same request the platform gives the same number, and so says which order is
 * surely its own; where none waits that could be, there is nothing to ask for.
 */
async function askForNumber(begun: BegunPayment): Promise<string | undefined> {
  const waiting = await ordersThatMayBeOf(begun);
  if (waiting?.length === 0 && !mayStillCome(begun)) await counterPayments.forget(begun);
  if (!waiting?.length) return undefined;
  const { data } = await requestPayment(begun);
  return data?.order_no;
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
  await closeUnopened();
  const held: HeldCoupons[] = [];
  for (const begun of await begunPayments.list()) {
    const coupons = couponsOf(begun);
    const orderNo = coupons > 0 && (await openOrderOf(begun));
    if (!orderNo) continue;
    const { amount } = begun.thing.payment;
    const words = `${whenOf(begun)}${toShop(begun)}支付的 ${formatYuan(amount)} 还没有到账，占用了消费券 ${formatYuan(coupons)}。`;
    held.push({ begun, orderNo, words });
  }
  return held;
}

async function openOrderOf(begun: BegunPayment): Promise<string | undefined> {
  const { orderNo } = begun.thing;
  if (isUnopened(begun)) {
    const mayBeHeld = orderNo && (await isIdle(begun));
    return mayBeHeld && (await standingOfNumber(orderNo)) === 'open' ? orderNo : undefined;
  }
  const { standing, facts } = await counterPayments.look(begun);
  return standing === 'open' ? facts?.orderNumber : undefined;
}

/** Cancels the payment that keeps them, if people say so. */
export async function offerCouponsBack({ begun, orderNo, words }: HeldCoupons): Promise<void> {
  const text = `${words}如果刚才已经付款，请不要取消，稍后即可看到结果。`;
  if (!(await ask('上一笔支付尚未完成', text, { yes: '取消支付', no: '继续等待', danger: true }))) return;
  const standing = await cancelOrder(orderNo);
  if (standing === 'open' || standing === 'unknown') tellNotCancelled();
  else await counterPayments.look(begun);
}

export const tellNotCancelled = () => showAlert('提示', '暂未收到取消结果，请稍后重试。');
