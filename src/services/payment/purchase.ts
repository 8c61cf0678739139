import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showYesNoDialog } from '../../platform/alerts/dialogs';
import { msSinceSent } from '../exactlyOnce/unconfirmed';
import { withTimeout } from '../exactlyOnce/withTimeout';
import {
  begunPayments,
  createUnsentPayment,
  findBegunPaymentsAt,
  findStoredPayment,
  isUnopenedOrGivenUp,
  saveAsSending,
  usesAlipay,
  usesOnlyCoupons,
  withPaymentLock,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { closeAbandonedOrders, createReusableFilter } from './closeOrder';
import { counterPayments, describePayment, openResultPage } from './counterPayments';
import { loadOrderNumbers, loadOrderNumbersWithRetries } from './loadPaymentStatus';
import { MAX_APP_VISIT_MS, type PaymentStatus } from './paymentTracker';
import { loadPaymentsWithShownResult } from './shownResults';

/**
 * How long a payment waits for abandoned orders to return their coupons. The user is standing in a shop, so the time is
 * short.
 */
const CLOSE_TIMEOUT_MS = 3000;
/**
 * How long a payment waits for the list of earlier orders. Without the list, the app recognises the payment's order by
 * its time.
 */
const ORDERS_TIMEOUT_MS = 5000;
/**
 * A shorter timeout for the list of earlier orders, for when the payment can do without it: the server reports the
 * order number of Alipay payments, or the app has already loaded a slightly older list.
 */
const SHORT_ORDERS_TIMEOUT_MS = 1500;

/** Created when the user presses a payment button. Each press is a new purchase, even for the same amount. */
export interface Purchase {
  payment: CounterPayment;
  shop: string;
  /** The coupons that are available, in yuan. */
  balance: number;
  pressedAt: number;
  origin: DialogOrigin;
  /** Returns false once the user has left the cashier, or has been told that an earlier payment succeeded. */
  isStillWanted: () => boolean;
  /**
   * Request ids of earlier payments that belong to other purchases, for example because the user has said so. For the
   * next purchase, the app asks the user again.
   */
  unrelatedIds: string[];
  /** The orders that existed when the user pressed the button. They load while the user enters the password. */
  orderNumbersAtPress: Promise<string[] | undefined>;
  /** The orders that existed when the user had entered the password. */
  orderNumbersAtPassword?: Promise<string[] | undefined>;
}

/**
 * Loads the numbers of the existing orders before a payment. If the response to a payment with coupons is lost, the app
 * may then close only newer orders: an older order for the same amount may be a payment on another phone.
 *
 * A payment by Alipay alone doesn't need this, because the server reports its order number.
 */
const loadOrderNumbersFor = async (payment: CounterPayment) =>
  payment.kind === 'aggregate' ? undefined : loadOrderNumbersWithRetries();

export function beginPurchase(
  payment: CounterPayment,
  context: Pick<Purchase, 'shop' | 'balance' | 'origin' | 'isStillWanted'>,
): Purchase {
  // Start to close abandoned orders now, while the user enters the password, so that the payment doesn't have to wait
  // for it.
  void closeAbandonedOrders(payment);
  return {
    ...context,
    payment,
    pressedAt: Date.now(),
    unrelatedIds: [],
    orderNumbersAtPress: loadOrderNumbersFor(payment),
  };
}

/**
 * Loads the order numbers again while the password is checked. Orders that exist by then, such as one that was paid on
 * another phone, don't belong to this purchase.
 */
export function reloadOrderNumbers(purchase: Purchase): void {
  purchase.orderNumbersAtPassword = loadOrderNumbers();
}

/**
 * Returns the payments that may be for the same purchase, the latest first. They include payments made since the press,
 * for example in another tab, whose result the user has already read.
 */
async function findPossibleDuplicates({ payment, pressedAt, unrelatedIds }: Purchase): Promise<BegunPayment[]> {
  const endedSince = (await loadPaymentsWithShownResult(payment)).filter(({ begunAt }) => begunAt > pressedAt);
  return [...(await findBegunPaymentsAt(payment)), ...endedSince]
    .filter(({ requestId }) => !unrelatedIds.includes(requestId))
    .toSorted((one, other) => other.begunAt - one.begunAt);
}

/**
 * Returns whether the user may go on with this purchase. If an earlier payment at this shop has succeeded, tells the
 * user and returns false. If an earlier payment may still succeed, asks whether this is another purchase.
 */
export async function confirmNoDuplicate(purchase: Purchase): Promise<boolean> {
  const duplicates = await findPossibleDuplicates(purchase);
  const statuses = await Promise.all(
    duplicates.map(async (each) => (await counterPayments.checkBeforeNextPayment(each, purchase.origin)).status),
  );
  // The user has been told that an earlier payment succeeded. For another purchase, they have to press again.
  if (statuses.includes('paid') || !purchase.isStillWanted()) return false;
  const isOpen = await Promise.all(duplicates.map((each, index) => mayStillBePaid(each, statuses[index]!)));
  const open = duplicates.find((_, index) => isOpen[index]);
  if (open) {
    if (!(await confirmNewPurchase(open, purchase.origin))) return false;
    // Orders that appeared while the user read the dialog don't belong to this purchase, so load the numbers again.
    purchase.orderNumbersAtPress = loadOrderNumbersFor(purchase.payment);
    purchase.orderNumbersAtPassword = undefined;
  }
  purchase.unrelatedIds.push(...duplicates.map(({ requestId }) => requestId));
  return true;
}

async function mayStillBePaid(begun: BegunPayment, status: PaymentStatus): Promise<boolean> {
  // The payment is closed, or the other app was opened long ago and the server still knows of no order.
  if (status === 'closed' || (status === 'none' && msSinceSent(begun) > MAX_APP_VISIT_MS)) return false;
  return !isUnopenedOrGivenUp((await findStoredPayment(begun)) ?? begun);
}

async function confirmNewPurchase(begun: BegunPayment, origin: DialogOrigin): Promise<boolean> {
  const text = `${describePayment(begun)} 还没有结果。现在付的是？`;
  const isNewPurchase = await showYesNoDialog(
    nameDialogOrigin(describePayment(begun), begun.requestId, origin),
    '刚才的付款还没有结果',
    text,
    {
      no: '查看刚才那笔',
      yes: '另一笔新消费',
      preferNo: true,
    },
  );
  if (isNewPurchase === false) openResultPage(begun, { isEarlier: true });
  return isNewPurchase === true;
}

const resolveWithin = <T>(limitMs: number, promise: Promise<T>): Promise<T | undefined> =>
  withTimeout(limitMs, promise, '').catch(() => undefined);

/**
 * Stores the payment before it is sent, or reuses the order of a failed attempt. Returns undefined if the user has left
 * the cashier, or if this purchase may already be paid.
 */
export async function savePaymentUnlessDuplicate(purchase: Purchase): Promise<BegunPayment | undefined> {
  const { payment, shop, balance, isStillWanted } = purchase;
  const takesCoupons = usesOnlyCoupons(payment) || ('couponAmount' in payment && payment.couponAmount);
  // Wait until abandoned orders have returned their coupons. This includes orders that were given up after the user
  // pressed the button.
  if (takesCoupons) await resolveWithin(CLOSE_TIMEOUT_MS, closeAbandonedOrders(payment));
  while (isStillWanted()) {
    const numbersAtPress = resolveWithin(
      usesAlipay(payment) ? SHORT_ORDERS_TIMEOUT_MS : ORDERS_TIMEOUT_MS,
      purchase.orderNumbersAtPress,
    );
    const numbersAtPassword =
      purchase.orderNumbersAtPassword &&
      (await resolveWithin(SHORT_ORDERS_TIMEOUT_MS, purchase.orderNumbersAtPassword));
    const orderNumbers = numbersAtPassword ?? (await numbersAtPress);
    const begun = await withPaymentLock(async () => {
      const hasDuplicates = (await findPossibleDuplicates(purchase)).length > 0;
      const reusable = (await begunPayments.list()).find(createReusableFilter(payment));
      if (hasDuplicates || !isStillWanted()) return undefined;
      return saveAsSending(reusable ?? createUnsentPayment(payment, { shop, balance, ordersBefore: orderNumbers }));
    });
    if (begun) return begun;
    if (!isStillWanted() || !(await confirmNoDuplicate(purchase))) return undefined;
  }
  return undefined;
}
