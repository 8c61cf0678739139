import { formatYuan } from '../formats/money';
import { closeAbandonedOrders } from './closeOrder';
import { counterPayments, describePayment } from './counterPayments';
import { pause } from './pollInForeground';
import { reservedCouponsOf, unconfirmedPayments, type UnconfirmedPayment } from './unconfirmedPayments';

/**
 * Abandoned orders are closed before the reserved coupons are shown, but the user doesn't wait longer than this. On a
 * slow network, closing takes four seconds. If the notice appeared earlier, it would soon disappear again, and move the
 * payment buttons under the user's finger.
 */
const CLOSE_TIMEOUT_MS = 5000;

/** An unpaid order, and the coupons that it reserves. */
export interface HeldCoupons {
  attempt: UnconfirmedPayment;
  /** Such as "08:30 向「慢时光咖啡」支付的 ¥300.00 还没有到账，占用了消费券 ¥200.00。" */
  text: string;
}

/**
 * Closes abandoned orders, then returns the coupons that unpaid orders still reserve, for example because the user left
 * Alipay or WeChat without paying.
 */
export async function closeAbandonedAndLoadHeldCoupons(): Promise<HeldCoupons[]> {
  await Promise.race([closeAbandonedOrders(), pause(CLOSE_TIMEOUT_MS)]);
  const held: HeldCoupons[] = [];
  for (const attempt of await unconfirmedPayments.list()) {
    const coupons = reservedCouponsOf(attempt);
    if (coupons === 0) continue;
    const { status, details: order } = await counterPayments.checkAndReport(attempt);
    if (status === 'paid' || status === 'closed' || !order?.orderNumber) continue;
    held.push({ attempt, text: `${describePayment(attempt)} 还没有到账，占用了消费券 ${formatYuan(coupons)}。` });
  }
  return held;
}
