import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showYesNoDialog } from '../../platform/alerts/dialogs';
import { msSinceSent } from '../exactlyOnce/unconfirmed';
import { withTimeout } from '../exactlyOnce/withTimeout';
import {
  beginPayment,
  begunPayments,
  isByCoupons,
  isInHandElsewhere,
  isOrderedFirst,
  isUnpayable,
  noteLeaving,
  paymentsAt,
  presentOf,
  singly,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { closeUnpayable, servesFor } from './closeOrder';
import { called, counterPayments, openPage } from './counterPayments';
import { orderNumbersBefore, orderNumbersNow } from './findPayment';
import { ONE_VISIT_MS, type Standing } from './outsidePayment';
import { endedAt } from './shownResults';

/** Nobody waits longer at a till for the coupons of an order that is being closed. */
const CLOSING_LIMIT_MS = 3000;
/** Nor for what only helps to recognise the payment: the platform's times do that, too. */
const LIST_LIMIT_MS = 5000;
/** Still less where the press has learnt nearly the same, or the platform tells the order's number. */
const SHORT_LIST_LIMIT_MS = 1500;

/** What people have pressed a button for. It is always another purchase than all before. */
export interface Purchase {
  payment: CounterPayment;
  shop: string;
  /** The coupons on offer. */
  balance: number;
  pressedAt: number;
  origin: DialogOrigin;
  /** No longer once people have gone, or have read that they have to press again. */
  isWanted: () => boolean;
  /** Earlier payments that are known to be none of this purchase. What people say of them holds for this one only. */
  others: string[];
  /** Asked for at once, while people prove who they are. */
  ordersBefore: Promise<string[] | undefined>;
  /** The same as it is once they have typed their password. */
  newerOrders?: Promise<string[] | undefined>;
}

/**
 * Where the answer to an order with coupons is lost, only what is new since is closed for them: another phone may be paying
 * the same. The platform itself tells the number of what Alipay takes alone.
 */
const ordersBefore = async (payment: CounterPayment) =>
  payment.kind === 'aggregate' ? undefined : orderNumbersBefore();

export function beginPurchase(
  payment: CounterPayment,
  till: Pick<Purchase, 'shop' | 'balance' | 'origin' | 'isWanted'>,
): Purchase {
  // While people prove who they are: nobody should have to wait for it when the payment leaves.
  void closeUnpayable(payment);
  return { ...till, payment, pressedAt: Date.now(), others: [], ordersBefore: ordersBefore(payment) };
}

/** For while the password is checked: what another phone of the account has paid by then is none of this purchase. */
export function renewOrders(purchase: Purchase): void {
  purchase.newerOrders = orderNumbersNow();
}

/** What may have paid this purchase, the latest first; also in another window, where people may have read of it since. */
async function rivalsOf({ payment, pressedAt, others }: Purchase): Promise<BegunPayment[]> {
  const endedSince = (await endedAt(payment)).filter(({ begunAt }) => begunAt > pressedAt);
  return [...(await paymentsAt(payment)), ...endedSince]
    .filter(({ requestId }) => !others.includes(requestId))
    .toSorted((one, other) => other.begunAt - one.begunAt);
}

/** Whether this purchase may be paid: all that was begun at this shop has ended, or people say that this is another one. */
export async function mayPay(purchase: Purchase): Promise<boolean> {
  const rivals = await rivalsOf(purchase);
  const standings = await Promise.all(
    rivals.map(async (each) => (await counterPayments.lookForPress(each, purchase.origin)).standing),
  );
  // They read of it, or have done so meanwhile, and press again for another one.
  if (standings.includes('paid') || !purchase.isWanted()) return false;
  const isOpen = await Promise.all(rivals.map((each, index) => mayBePaid(each, standings[index]!)));
  const open = rivals.find((_, index) => isOpen[index]);
  if (open) {
    if (!(await isAnotherThan(open, purchase.origin))) return false;
    // What has come while people read is none of it.
    purchase.ordersBefore = ordersBefore(purchase.payment);
    purchase.newerOrders = undefined;
  }
  purchase.others.push(...rivals.map(({ requestId }) => requestId));
  return true;
}

async function mayBePaid(begun: BegunPayment, standing: Standing): Promise<boolean> {
  // Nobody has been in the other app for so long, and nothing has come of it.
  if (standing === 'closed' || (standing === 'none' && msSinceSent(begun) > ONE_VISIT_MS)) return false;
  // Another window may be about to open the other app with it.
  return !isUnpayable((await presentOf(begun)) ?? begun) || isInHandElsewhere(begun);
}

async function isAnotherThan(begun: BegunPayment, origin: DialogOrigin): Promise<boolean> {
  const text = `${called(begun)} 还没有结果。现在付的是？`;
  const isAnother = await showYesNoDialog(
    nameDialogOrigin(called(begun), begun.requestId, origin),
    '刚才的付款还没有结果',
    text,
    {
      no: '查看刚才那笔',
      yes: '另一笔新消费',
      preferNo: true,
    },
  );
  if (isAnother === false) openPage(begun, { isEarlier: true });
  return isAnother === true;
}

const inTime = <T>(limitMs: number, work: Promise<T>): Promise<T | undefined> =>
  withTimeout(limitMs, work, '').catch(() => undefined);

/** Lets the payment leave; undefined when people want it no more, or have said that there is nothing more to pay. */
export async function leave(purchase: Purchase): Promise<BegunPayment | undefined> {
  const { payment, shop, balance, isWanted } = purchase;
  const takesCoupons = isByCoupons(payment) || ('couponAmount' in payment && payment.couponAmount);
  // Also what was given up since the press, as when people were in another app for a moment.
  if (takesCoupons) await inTime(CLOSING_LIMIT_MS, closeUnpayable(payment));
  while (isWanted()) {
    const atPress = inTime(isOrderedFirst(payment) ? SHORT_LIST_LIMIT_MS : LIST_LIMIT_MS, purchase.ordersBefore);
    const newer = purchase.newerOrders && (await inTime(SHORT_LIST_LIMIT_MS, purchase.newerOrders));
    const known = newer ?? (await atPress);
    const begun = await singly(async () => {
      const hasRivals = (await rivalsOf(purchase)).length > 0;
      const again = (await begunPayments.list()).find(servesFor(payment));
      const isFree = again && !(await isInHandElsewhere(again));
      if (hasRivals || !isWanted()) return undefined;
      return noteLeaving(isFree ? again : beginPayment(payment, { shop, balance, ordersBefore: known }));
    });
    if (begun) return begun;
    if (!isWanted() || !(await mayPay(purchase))) return undefined;
  }
  return undefined;
}
