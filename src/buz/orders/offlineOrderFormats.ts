import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { readFlag, readNumber, readText, type Numeric } from '../../api/core/fields';
import { formatYuan, roundToCents } from '../../services/formats/money';
import { consumerDividendRightYuan, round2Consumer } from '../../services/wallet/offlineDividend';

const STATUSES: Record<string, string> = { 0: '未支付', 1: '已支付', 2: '已退款', 3: '已关闭' };

export function statusTextByCode(status: Numeric | null | undefined): string {
  const code = readText(status);
  return code && (STATUSES[code] ?? `状态${code}`);
}

/**
 * Returns how the order was paid, such as "消费券¥26.00，微信¥60.00" (coupon and WeChat), or an empty string if this isn't
 * known.
 */
export const hybridPayComposeLine = ({ couponAmount, wechatAmount, alipayAmount }: ShopOfflineOrder): string =>
  (
    [
      ['消费券', couponAmount],
      ['微信', wechatAmount],
      ['支付宝', alipayAmount],
    ] as const
  )
    .map(([name, part]) => [name, readNumber(part) ?? 0] as const)
    .filter(([, yuan]) => yuan >= 0.01)
    .map(([name, yuan]) => name + formatYuan(yuan))
    .join('，');

/** Whether the order was paid: other orders have no dividends. */
export const canShowDividendDetail = ({ paidAt, orderStatus }: ShopOfflineOrder): boolean =>
  readText(paidAt) !== '' || ['1', '2'].includes(readText(orderStatus));

/** Returns the dividend right that the server has calculated after fees, or else an estimate. */
export function merchantDetailDividendYuan(order: ShopOfflineOrder): number | null {
  const serverAmount = readNumber(order.merchantDividendRightTotal);
  return serverAmount === null ? consumerDividendRightYuan(order) : round2Consumer(serverAmount);
}

/** Returns the total amount of all orders. The dividends only include orders that were paid and not refunded. */
export function getOrderTotals(orders: ShopOfflineOrder[]): { amount: number; dividends: number } {
  const sum = (yuan: (number | null)[]) => roundToCents(yuan.reduce<number>((all, each) => all + (each ?? 0), 0));
  const ordersWithDividends = orders.filter((order) => canShowDividendDetail(order) && !readFlag(order.isRefunded));
  return {
    amount: sum(orders.map(({ amount }) => readNumber(amount))),
    dividends: sum(ordersWithDividends.map(consumerDividendRightYuan)),
  };
}
