import { readFlag, readNumber, readText, type Flag, type Id, type Numeric } from '../../api/core/fields';
import { twoDecimals } from '../formats/money';
import type { RootStackParamList } from '../navigation/routes';

/** What comes back of a payment at a counter: a share of its amount, five times over, in 33 instalments. */

/** Such a payment as either side has it on record. */
interface Payment {
  id: Id;
  orderNumber?: string;
  shopName?: string;
  amount: Numeric;
  profitRatio?: Numeric | null;
  dividendPaidPeriods?: Numeric | null;
  isRefunded?: Flag;
}

export const PERIODS = 33;
const DEFAULT_RATIO = 15;

export const ratioOf = ({ profitRatio }: Pick<Payment, 'profitRatio'>): number =>
  readNumber(profitRatio) ?? DEFAULT_RATIO;

/** Multiplied in this very order, as the platform does: another one lies a cent beside it now and then. */
export const calcConsumerOfflineDividend = (amount: number, ratio: number): number => amount * (ratio / 100) * 5;

/** The platform's own rounding of dividend rights, which is not that of payments. */
export const round2Consumer = (yuan: number): number => Math.round((yuan + Number.EPSILON) * 100) / 100;

/** Null where the order tells no amount. */
export function consumerDividendRightYuan(order: Payment): number | null {
  const amount = readNumber(order.amount);
  return amount === null ? null : round2Consumer(calcConsumerOfflineDividend(amount, ratioOf(order)));
}

/** "100.00 × 15% × 5 = ¥75.00" */
export function dividendFormula(order: Payment): string {
  const right = consumerDividendRightYuan(order);
  if (right === null) return '';
  return `${twoDecimals(Number(order.amount))} × ${ratioOf(order)}% × 5 = ¥${twoDecimals(right)}`;
}

export const paidPeriodsOf = ({ dividendPaidPeriods }: Payment): number => readNumber(dividendPaidPeriods) ?? 0;

/** Nothing more comes back of it. */
export const hasDividendEnded = (order: Payment): boolean =>
  readFlag(order.isRefunded) || paidPeriodsOf(order) >= PERIODS;

/** What the schedule of an order's instalments is opened with. */
export const scheduleOf = (
  order: Payment,
  fromRole: 'consumer' | 'merchant' = 'consumer',
  right: Numeric | null = consumerDividendRightYuan(order),
): RootStackParamList['OrderDividendSchedule'] => ({
  orderId: readText(order.id),
  orderNumber: readText(order.orderNumber),
  // Merchants know whose it is.
  shopName: fromRole === 'consumer' ? readText(order.shopName) : undefined,
  amount: readNumber(order.amount) ?? undefined,
  profitRatio: ratioOf(order),
  dividendRightTotal: readNumber(right) ?? undefined,
  dividendPaidPeriods: readNumber(order.dividendPaidPeriods) ?? undefined,
  fromRole,
});
