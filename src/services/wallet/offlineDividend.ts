import { readFlag, readNumber, readText, type Flag, type Id, type Numeric } from '../../api/core/fields';
import { formatTwoDecimals } from '../formats/money';
import type { RootStackParamList } from '../navigation/routes';

/**
 * The functions in this file calculate the dividend right of a payment at the counter: the total that the customer gets
 * back. It is a percentage of the amount, times five, and is paid in 33 instalments.
 */

/** A payment at the counter, from the customer's or the merchant's list of orders. */
interface DividendOrder {
  id: Id;
  orderNumber?: string;
  shopName?: string;
  amount: Numeric;
  profitRatio?: Numeric | null;
  dividendPaidPeriods?: Numeric | null;
  isRefunded?: Flag;
}

export const INSTALMENT_COUNT = 33;
const DEFAULT_RATIO = 15;

export const getProfitRatioOrDefault = ({ profitRatio }: Pick<DividendOrder, 'profitRatio'>): number =>
  readNumber(profitRatio) ?? DEFAULT_RATIO;

/** Calculates in the same order as the server. Any other order may change the result by a cent. */
export const calcConsumerOfflineDividend = (amount: number, ratio: number): number => amount * (ratio / 100) * 5;

/** Rounds dividend rights as the server does. Payments are rounded by `roundToCents` instead. */
export const round2Consumer = (yuan: number): number => Math.round((yuan + Number.EPSILON) * 100) / 100;

/** Returns how much the customer gets back in total, or null if the amount of the order is unknown. */
export function consumerDividendRightYuan(order: DividendOrder): number | null {
  const amount = readNumber(order.amount);
  return amount === null ? null : round2Consumer(calcConsumerOfflineDividend(amount, getProfitRatioOrDefault(order)));
}

/** Returns a text such as "100.00 × 15% × 5 = ¥75.00", or an empty text if the amount is unknown. */
export function formatDividendFormula(order: DividendOrder): string {
  const dividendRight = consumerDividendRightYuan(order);
  if (dividendRight === null) return '';
  return `${formatTwoDecimals(Number(order.amount))} × ${getProfitRatioOrDefault(order)}% × 5 = ¥${formatTwoDecimals(dividendRight)}`;
}

export const getPaidInstalmentCount = ({ dividendPaidPeriods }: DividendOrder): number =>
  readNumber(dividendPaidPeriods) ?? 0;

/** Whether no more instalments follow: all are paid, or the order was refunded. */
export const hasDividendEnded = (order: DividendOrder): boolean =>
  readFlag(order.isRefunded) || getPaidInstalmentCount(order) >= INSTALMENT_COUNT;

/** Returns the route parameters for the screen with the instalments of an order. */
export const createDividendScheduleParams = (
  order: DividendOrder,
  fromRole: 'consumer' | 'merchant' = 'consumer',
  dividendRight: Numeric | null = consumerDividendRightYuan(order),
): RootStackParamList['OrderDividendSchedule'] => ({
  orderId: readText(order.id),
  orderNumber: readText(order.orderNumber),
  // Merchants don't need the name of their own shop.
  shopName: fromRole === 'consumer' ? readText(order.shopName) : undefined,
  amount: readNumber(order.amount) ?? undefined,
  profitRatio: getProfitRatioOrDefault(order),
  dividendRightTotal: readNumber(dividendRight) ?? undefined,
  dividendPaidPeriods: readNumber(order.dividendPaidPeriods) ?? undefined,
  fromRole,
});
