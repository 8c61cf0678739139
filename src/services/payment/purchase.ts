import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showYesNoDialog } from '../../platform/alerts/dialogs';
import { msSinceSent } from '../exactlyOnce/unconfirmed';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { closeAbandonedOrders } from './closeOrder';
import { counterPayments, describePayment, openResultPage } from './counterPayments';
import { loadOrderNumbers } from './loadPaymentStatus';
import { MAX_APP_VISIT_MS, type PaymentStatus } from './paymentTracker';
import { readPaymentsOrShowReason } from './readPaymentsOrShowReason';
import {
  createUnsentPayment,
  findStoredPayment,
  findUnconfirmedPaymentsAt,
  isUnopenedOrGivenUp,
  saveAsSending,
  usesAlipay,
  usesOnlyCoupons,
  type CounterPayment,
  type ShopDetails,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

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
/** A shorter timeout for Alipay: the server reports the order's number, so the list is needed only if that gets lost. */
const SHORT_ORDERS_TIMEOUT_MS = 1500;

/** Created when the user presses a payment button. Each press is a new purchase, even for the same amount. */
export interface Purchase {
  payment: CounterPayment;
  shopDetails: ShopDetails;
  origin: DialogOrigin;
  /** Returns false once the user has left the cashier, or has been told that an earlier payment succeeded. */
  isStillWanted: () => boolean;
  /** The numbers of the orders that exist already. They load while the user enters the password. */
  ordersBefore: Promise<string[] | undefined>;
}

/**
 * Loads the numbers of the existing orders before a payment. If the response to a payment with coupons is lost, the app
 * may then close only newer orders: an older order for the same amount may be a payment on another phone.
 *
 * A payment by Alipay alone doesn't need this, because the server reports its order number.
 */
const loadOrderNumbersFor = async (payment: CounterPayment) =>
  payment.kind === 'aggregate' ? undefined : loadOrderNumbers();

export function beginPurchase(payment: CounterPayment, context: Omit<Purchase, 'payment' | 'ordersBefore'>): Purchase {
  // Start to close abandoned orders now, while the user enters the password, so that the payment doesn't have to wait
  // for it.
  void closeAbandonedOrders();
  return { ...context, payment, ordersBefore: loadOrderNumbersFor(payment) };
}

/**
 * Returns whether the user may go on with this purchase. If an earlier payment at this shop has succeeded, tells the
 * user and returns false. If an earlier payment may still succeed, asks whether this is another purchase.
 *
 * Also returns false if the phone can't read the earlier payments: the user could pay twice.
 */
export async function confirmNoDuplicate(purchase: Purchase): Promise<boolean> {
  const { payment, origin, isStillWanted } = purchase;
  const known = await readPaymentsOrShowReason(origin, findUnconfirmedPaymentsAt(payment));
  if (!known) return false;
  const earlier = known.toSorted((one, other) => other.begunAt - one.begunAt);
  const statuses = await Promise.all(
    earlier.map(async (each) => (await counterPayments.checkBeforeNextPayment(each, origin)).status),
  );
  // The user has been told that an earlier payment succeeded. For another purchase, they have to press again.
  if (statuses.includes('paid') || !isStillWanted()) return false;
  const isOpen = await Promise.all(earlier.map((each, index) => mayStillBePaid(each, statuses[index]!)));
  const open = earlier.find((_, index) => isOpen[index]);
  if (!open) return true;
  if (!(await confirmNewPurchase(open, origin))) return false;
  // Orders that appeared while the user read the dialog don't belong to this purchase, so load the numbers again.
  purchase.ordersBefore = loadOrderNumbersFor(payment);
  return true;
}

async function mayStillBePaid(attempt: UnconfirmedPayment, status: PaymentStatus): Promise<boolean> {
  // The payment is closed, or the other app was opened long ago and the server still knows of no order.
  if (status === 'closed' || (status === 'none' && msSinceSent(attempt) > MAX_APP_VISIT_MS)) return false;
  return !isUnopenedOrGivenUp((await findStoredPayment(attempt)) ?? attempt);
}

async function confirmNewPurchase(attempt: UnconfirmedPayment, origin: DialogOrigin): Promise<boolean> {
  const text = `${describePayment(attempt)} 还没有结果。现在付的是？`;
  const isNewPurchase = await showYesNoDialog(
    nameDialogOrigin(describePayment(attempt), attempt.requestId, origin),
    '刚才的付款还没有结果',
    text,
    {
      no: '查看刚才那笔',
      yes: '另一笔新消费',
      preferNo: true,
    },
  );
  if (isNewPurchase === false) openResultPage(attempt, { isEarlier: true });
  return isNewPurchase === true;
}

const resolveWithin = <T>(limitMs: number, promise: Promise<T>): Promise<T | undefined> =>
  withTimeout(limitMs, promise, '').catch(() => undefined);

/** Stores the payment before it is sent. Returns undefined if the purchase isn't wanted any more. */
export async function savePaymentIfWanted({
  payment,
  shopDetails,
  isStillWanted,
  ordersBefore,
}: Purchase): Promise<UnconfirmedPayment | undefined> {
  // Wait until abandoned orders have returned their coupons. This includes orders that were given up after the user
  // pressed the button.
  if (usesOnlyCoupons(payment) || ('couponAmount' in payment && payment.couponAmount))
    await resolveWithin(CLOSE_TIMEOUT_MS, closeAbandonedOrders());
  const knownOrders = await resolveWithin(
    usesAlipay(payment) ? SHORT_ORDERS_TIMEOUT_MS : ORDERS_TIMEOUT_MS,
    ordersBefore,
  );
  if (!isStillWanted()) return undefined;
  return saveAsSending(createUnsentPayment(payment, { ...shopDetails, ordersBefore: knownOrders }));
}
