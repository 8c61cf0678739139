import { formatYuan } from '../formats/money';
import { begunPayments, couponsOf, type BegunPayment } from './begunPayments';
import { closeUnpayable } from './closeOrder';
import { called, counterPayments } from './counterPayments';
import { pause } from './lookUntilKnown';

/** Nobody waits longer to see what is kept for an order that can't be closed. */
const CLOSING_LIMIT_MS = 3000;

/** An order that waits to be paid, and the coupons that it keeps until then. */
export interface HeldCoupons {
  begun: BegunPayment;
  /** What it is, and what it keeps. */
  words: string;
}

/** What whoever has come back from Alipay or WeChat without paying lacks, however long ago that was. */
export async function findHeldCoupons(): Promise<HeldCoupons[]> {
  await Promise.race([closeUnpayable(), pause(CLOSING_LIMIT_MS)]);
  const held: HeldCoupons[] = [];
  for (const begun of await begunPayments.list()) {
    const coupons = couponsOf(begun);
    if (coupons === 0) continue;
    const { standing, facts: order } = await counterPayments.look(begun);
    if (standing === 'paid' || standing === 'closed' || !order?.orderNumber) continue;
    held.push({ begun, words: `${called(begun)} 还没有到账，占用了消费券 ${formatYuan(coupons)}。` });
  }
  return held;
}
