import { useEffect, useEffectEvent, useRef } from 'react';

import { useLeft } from '../../../hooks/useLeft';
import { onForeground } from '../../../platform/device/foreground';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useInFront } from '../../../services/navigation/useInFront';
import {
  beginPayment,
  mayBeMeant,
  paymentsAt,
  type BegunPayment,
  type CounterPayment,
} from '../../../services/payment/begunPayments';
import {
  counterPayments,
  isSamePurchase,
  openResult,
  resultOf,
  showsPaid,
} from '../../../services/payment/counterPayments';
import { orderNumbersBefore, type FoundOrder } from '../../../services/payment/findPayment';
import { closeUnpayable } from '../../../services/payment/heldCoupons';
import { pause } from '../../../services/payment/lookUntilKnown';
import { ONE_VISIT_MS, type Standing } from '../../../services/payment/outsidePayment';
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

  /** Whoever has gone back has called it off, like whoever closes the sheet. */
  const isHere = () => !left.current && navigation.isFocused();
  const isPresent = ({ requestId }: BegunPayment) => isHere() && requestId === present.current?.requestId;

  const showPaid = useEffectEvent((begun: BegunPayment, order: FoundOrder) => {
    if (!isPresent(begun) || present.current?.isRepeated || ageOf(begun) > ONE_VISIT_MS) return false;
    // There is no way back to the cashier.
    navigation.replace('OfflineCashierPayResult', resultOf(begun, order));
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

  return {
    isHere,
    isPresent,

    /** People are at the next one. */
    moveOn: () => void (present.current = undefined),

    /** Whether the payment of this press may begin; the phone may have had no network until now. */
    mayBegin: async (next: CounterPayment): Promise<boolean> => {
      lookAtOrders();
      const former = present.current;
      // What is learnt from here on is no answer to this press.
      present.current = undefined;
      const alike = (await paymentsAt(share)).filter((begun) => mayBeMeant(begun, next));
      const retried = alike.find(({ requestId }) => requestId === former?.requestId);
      const again = retried ?? alike.find(({ thing }) => !thing.isAccepted);
      await closeUnpayable(retried);
      /** Only told while nobody knows its end. */
      let standing: Standing | undefined;
      const isAgain = ({ requestId }: BegunPayment, known: Standing) => {
        if (requestId !== again?.requestId) return false;
        standing = known;
        return true;
      };
      if (!(await counterPayments.mayPayBeside(await paymentsAt(share), isAgain)) || !isHere()) return false;
      if (!again || !(retried || standing)) return true;
      const isMeant = retried !== undefined || (await isSamePurchase(again));
      // Where nobody can say whether the former press has paid it, people may have heard so from the shop, and be at the next.
      if (isMeant) present.current = { ...again, isRepeated: retried && standing === 'unknown' };
      return isMeant !== undefined;
    },

    /** Once it leaves: the same as before while nobody knows how that ended, and nothing has changed. */
    begin: async (payment: CounterPayment): Promise<BegunPayment> => {
      const isPresentStill = (begun: BegunPayment) =>
        begun.requestId === present.current?.requestId && mayBeMeant(begun, payment);
      const again = (await paymentsAt(share)).find(isPresentStill);
      if (again) return again;
      // The platform tells the number of what the app itself pays through Alipay.
      const isNumbered = payment.kind === 'combined' || payment.kind === 'aggregate';
      const limit = pause(isNumbered ? 0 : LIST_LIMIT_MS).then(() => undefined);
      const before = await Promise.race([ordersBefore.current, limit]);
      // What this one makes was not there before the next.
      ordersBefore.current = undefined;
      present.current = beginPayment(payment, { shop, ordersBefore: before });
      return present.current;
    },

    /** The other app has it: its result is awaited above the cashier. */
    awaitResult: (begun: BegunPayment, orderNo: string): void => {
      if (isPresent(begun)) openResult(begun, orderNo);
    },
  };
}

export type PresentPayment = ReturnType<typeof usePresentPayment>;
