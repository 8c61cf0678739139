import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';
import { formatYuan } from '../formats/money';
import { turns } from '../settle/turns';
import { mayStillCome } from '../settle/unsettled';
import { begunPayments, couponsOf, isUnpayable, type BegunPayment } from './begunPayments';
import { cancelOrder } from './cancelOrder';
import { called, counterPayments } from './counterPayments';
import { ordersThatMayBeOf } from './findPayment';
import { isInHand } from './inHand';
import { sendPayment } from './requestPayment';

const inTurn = turns();

/**
 * Closes the orders that nobody can pay, so that their coupons come back; but for `again`, which is about to be sent once
 * more.
 */
export const closeUnpayable = (again?: BegunPayment): Promise<void> =>
  inTurn(async () => {
    for (const begun of await begunPayments.list()) {
      if (begun.requestId === again?.requestId || !(await isLeftBehind(begun))) continue;
      const orderNo = begun.thing.orderNo ?? (await learnNumber(begun));
      // People may have pressed again meanwhile.
      if (!orderNo || !(await isLeftBehind(begun))) continue;
      await cancelOrder(orderNo, begun);
      await counterPayments.look(begun);
    }
  });

/** Nobody can pay it, nor is about to open Alipay with it. */
async function isLeftBehind({ requestId }: BegunPayment): Promise<boolean> {
  const present = (await begunPayments.list()).find((begun) => begun.requestId === requestId);
  return present !== undefined && isUnpayable(present) && !(await isInHand(present));
}

/**
 * The answer to this payment was lost. To the same request the platform gives the same number, and so says which order is
 * surely its own; where none waits that could be, there is nothing to ask for. While nobody tells the orders, people may
 * stand at the till, and want their coupons for the next try.
 */
async function learnNumber(begun: BegunPayment): Promise<string | undefined> {
  const waiting = await ordersThatMayBeOf(begun);
  const isRecent = mayStillCome(begun);
  if (waiting?.length === 0 && !isRecent) await counterPayments.forget(begun);
  const mayWait = waiting ? waiting.length > 0 : isRecent;
  return mayWait ? (await sendPayment(begun)).data?.order_no : undefined;
}

/** An order that waits to be paid, and the coupons that it keeps until then. */
export interface HeldCoupons {
  begun: BegunPayment;
  orderNo: string;
  /** What it is, and what it keeps. */
  words: string;
}

/** What whoever has come back from Alipay or WeChat without paying lacks, however long ago that was. */
export async function findHeldCoupons(): Promise<HeldCoupons[]> {
  await closeUnpayable();
  const held: HeldCoupons[] = [];
  for (const begun of await begunPayments.list()) {
    const coupons = couponsOf(begun);
    if (coupons === 0) continue;
    const { standing, facts: order } = await counterPayments.look(begun);
    if (standing === 'paid' || standing === 'closed' || !order?.orderNumber) continue;
    const words = `${called(begun)} 还没有到账，占用了消费券 ${formatYuan(coupons)}。`;
    held.push({ begun, orderNo: order.orderNumber, words });
  }
  return held;
}

/** Cancels the payment that keeps them, if people say so. */
export async function offerCouponsBack({ begun, orderNo, words }: HeldCoupons): Promise<void> {
  const text = `${words}如果刚才已经付款，请不要取消，稍后即可看到结果。`;
  if (!(await ask('上一笔支付尚未完成', text, { yes: '取消支付', no: '继续等待', danger: true }))) return;
  if (await cancelInSight(orderNo, begun)) await counterPayments.look(begun);
}

/** For whoever waits to see it closed. False when nobody knows whether it is, which they read. */
export async function cancelInSight(orderNo: string, begun?: BegunPayment): Promise<boolean> {
  const standing = await cancelOrder(orderNo, begun);
  if (standing === 'paid' || standing === 'closed') return true;
  showAlert('提示', '暂未收到取消结果，请稍后重试。');
  return false;
}
