import { mayBeMeant, type BegunPayment, type CounterPayment } from './begunPayments';
import { counterPayments, isSamePurchase } from './counterPayments';
import { closeUnpayable } from './heldCoupons';

/** For so long after a lost answer the app asks people to press again, and asks them nothing when they do. */
const ASKED_FOR_MS = 2 * 60 * 1000;

/** A press for `next` at the cashier that has sent this payment last is one that the app has asked for. */
export const isAskedFor = (begun: BegunPayment, next: CounterPayment): boolean =>
  mayBeMeant(begun, next) && Math.abs(Date.now() - (begun.thing.lostAt ?? 0)) < ASKED_FOR_MS;

/**
 * What a press for `next` leads to, beside these earlier payments at the shop: one of them once more, another one, or
 * nothing, where people have read why. Only what the app has `askedFor` in this very cashier is sent again unasked while
 * it may have gone through.
 */
export async function meaningOfPress(
  next: CounterPayment,
  earlier: BegunPayment[],
  askedFor?: BegunPayment,
): Promise<BegunPayment | 'another' | undefined> {
  const again = askedFor ?? earlier.find((begun) => mayBeMeant(begun, next) && !begun.thing.isAccepted);
  await closeUnpayable(again);
  const { standing } = again ? await counterPayments.lookForPress(again) : { standing: 'closed' };
  if (standing === 'paid') return undefined;
  if (askedFor && standing !== 'closed') return askedFor;
  if (again && (standing === 'open' || standing === 'unknown')) {
    const isSame = await isSamePurchase(again);
    return isSame ? again : isSame === false ? 'another' : undefined;
  }
  if (!(await counterPayments.mayPayBeside(earlier.filter((begun) => begun !== again)))) return undefined;
  // Nobody has taken anything for it yet, and its order may keep coupons that are wanted now.
  return again && standing === 'none' ? again : 'another';
}
