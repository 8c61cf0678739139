import { useEffect, useEffectEvent, useRef } from 'react';

import { useLeft } from '../../../hooks/useLeft';
import { onForeground } from '../../../platform/device/foreground';
import { alone } from '../../../platform/device/runs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useInFront } from '../../../services/navigation/useInFront';
import {
  beginPayment,
  mayBeMeant,
  noteLeaving,
  paymentsAt,
  type BegunPayment,
  type CounterPayment,
} from '../../../services/payment/begunPayments';
import { counterPayments, openResult, resultOf, showsPaid } from '../../../services/payment/counterPayments';
import { orderNumbersBefore, type FoundOrder } from '../../../services/payment/findPayment';
import { closeUnpayable } from '../../../services/payment/heldCoupons';
import { untilAnswered } from '../../../services/payment/inHand';
import { pause } from '../../../services/payment/lookUntilKnown';
import { ONE_VISIT_MS } from '../../../services/payment/outsidePayment';
import { isAskedFor, meaningOfPress } from '../../../services/payment/press';
import { endedAt } from '../../../services/payment/shownResults';
import { ageOf } from '../../../services/settle/unsettled';

/** Nobody waits longer at a till for what only helps to recognise the payment: the platform's times do that, too. */
const LIST_LIMIT_MS = 5000;

/**
 * The payment that people are at in this cashier. Each press ends in its own one or in a question, never in the result of
 * another: what was begun before is told by an alert, after which they press again.
 */
export function usePresentPayment(share: string, shop: string) {
  const navigation = useAppNavigation();
  const inFront = useInFront();
  const left = useLeft();
  const present = useRef<BegunPayment>(undefined);
  /** What had been begun at this shop by the last press: whatever has come since is another window's. */
  const known = useRef<string[]>([]);

  /** Whoever has gone back has called it off, like whoever closes the sheet. */
  const isHere = () => !left.current && navigation.isFocused();
  const isPresent = ({ requestId }: BegunPayment) => isHere() && requestId === present.current?.requestId;

  const showPaid = useEffectEvent((begun: BegunPayment, order: FoundOrder) => {
    if (!isPresent(begun) || ageOf(begun) > ONE_VISIT_MS) return false;
    // There is no way back to the cashier.
    navigation.replace('OfflineCashierPayResult', { ...resultOf(begun, order), isPaid: true });
    return true;
  });
  useEffect(() => showsPaid((begun, order) => showPaid(begun, order)), []);

  useEffect(() => () => void closeUnpayable(), []);
  useEffect(() => {
    if (!inFront) return undefined;
    void counterPayments.lookAround();
    return onForeground(() => void counterPayments.lookAround());
  }, [inFront]);

  /** Asked for while people type, since they are needed as soon as a payment leaves. */
  const ordersBefore = useRef<Promise<string[] | undefined>>(undefined);
  const lookAtOrders = () => {
    const former = ordersBefore.current;
    // On a line that has just broken, those of a moment ago serve as well.
    ordersBefore.current = orderNumbersBefore().then((numbers) => numbers ?? former);
  };
  const lookFirst = useEffectEvent(lookAtOrders);
  useEffect(() => lookFirst(), []);

  const decide = async (next: CounterPayment, earlier: BegunPayment[], askedFor?: BegunPayment): Promise<boolean> => {
    const meaning = await meaningOfPress(next, earlier, askedFor);
    if (!meaning || !isHere()) return false;
    if (meaning !== 'another') present.current = meaning;
    // Another one than these; what was asked for may be none of them.
    else if (earlier.some(isPresent)) present.current = undefined;
    return true;
  };

  /**
   * Yields what another window has begun since the press, or has done with the payment that is meant: nothing leaves
   * beside that unasked.
   */
  const leave = async (payment: CounterPayment, before?: string[]): Promise<BegunPayment | BegunPayment[]> => {
    const all = [...(await paymentsAt(share)), ...(await endedAt(share))];
    const last = all.find(({ requestId }) => requestId === present.current?.requestId);
    const isNews = (begun: BegunPayment) =>
      begun === last ? !mayBeMeant(begun, payment) : !known.current.includes(begun.requestId);
    const news = all.filter(isNews);
    known.current.push(...news.map(({ requestId }) => requestId));
    if (news.length > 0) return news;
    const begun = last ?? beginPayment(payment, { shop, ordersBefore: before });
    // What this one makes was not there before the next.
    ordersBefore.current = undefined;
    present.current = await noteLeaving(begun);
    return present.current;
  };

  return {
    isHere,
    isPresent,

    /** People are at the next one. False when they have been all along. */
    moveOn: (): boolean => {
      const wasAtOne = present.current !== undefined;
      present.current = undefined;
      return wasAtOne;
    },

    /** Whether the payment of this press may begin; the phone may have had no network until now. */
    mayBegin: async (next: CounterPayment): Promise<boolean> => {
      lookAtOrders();
      // The same sum is hardly another purchase, though it may go another way now.
      await untilAnswered((await paymentsAt(share)).filter(({ thing }) => thing.payment.amount === next.amount));
      const earlier = await paymentsAt(share);
      known.current = [...earlier, ...(await endedAt(share))].map(({ requestId }) => requestId);
      // What is learnt from here on of any other one is no answer to this press.
      present.current = earlier.find(
        (begun) => begun.requestId === present.current?.requestId && isAskedFor(begun, next),
      );
      return decide(next, earlier, present.current);
    },

    /**
     * Once it leaves: the same as before while nobody knows how that ended, and nothing has changed. Undefined when people
     * have gone, or have read of another one.
     */
    begin: async (payment: CounterPayment): Promise<BegunPayment | undefined> => {
      const isAgain = present.current && mayBeMeant(present.current, payment);
      // The platform tells the number of what the app itself pays through Alipay.
      const isNumbered = payment.kind === 'combined' || payment.kind === 'aggregate';
      const limit = pause(isAgain || isNumbered ? 0 : LIST_LIMIT_MS).then(() => undefined);
      const before = await Promise.race([ordersBefore.current, limit]);
      while (isHere()) {
        // Alone among all windows: of two that pay at the same moment, the second one hears of the first.
        const begun = await alone(`pay at ${share}`, () => leave(payment, before));
        if (!Array.isArray(begun)) return begun;
        if (!(await decide(payment, begun))) return undefined;
      }
      return undefined;
    },

    /** The other app has it: its result is awaited above the cashier. */
    awaitResult: (begun: BegunPayment, orderNumber: string): void => {
      if (isPresent(begun)) openResult(begun, { orderNumber }, 'this payment');
    },
  };
}

export type PresentPayment = ReturnType<typeof usePresentPayment>;
