import { useEffect, useEffectEvent, useRef } from 'react';

import { onForeground } from '../../../platform/device/foreground';
import { useInFront } from '../../../services/navigation/useInFront';
import {
  beginPayment,
  isBesideAnother,
  isSamePayment,
  paymentsAt,
  type BegunPayment,
  type CounterPayment,
} from '../../../services/payment/begunPayments';
import { counterPayments, showsPaid } from '../../../services/payment/counterPayments';
import { orderNumbersBefore, type FoundOrder } from '../../../services/payment/findPayment';
import { closeUnpayable } from '../../../services/payment/heldCoupons';
import { pause } from '../../../services/payment/lookUntilKnown';
import { ONE_VISIT_MS } from '../../../services/payment/outsidePayment';
import { ageOf } from '../../../services/settle/unsettled';
import type { Counter } from './usePayMerchant';
import type { ResultScreen } from './useResult';

/** Nobody waits longer at a till for what only helps to recognise the payment: the platform's times do that, too. */
const LIST_LIMIT_MS = 5000;

/** What was begun here or at another counter without a known end: nobody must pay once more because they can't know. */
export function useBegunPayments(share: string, { name }: Counter, { wasLeft, replaceByResult }: ResultScreen) {
  const inFront = useInFront();
  /** By their request ids: this page gives way to the result of no other. */
  const begunHere = useRef(new Set<string>());

  const showIfMeant = useEffectEvent((begun: BegunPayment, order: FoundOrder) => {
    const isMeant = begunHere.current.has(begun.requestId) && !isBesideAnother(begun) && ageOf(begun) < ONE_VISIT_MS;
    if (!isMeant || wasLeft()) return false;
    replaceByResult({
      orderNo: String(order.orderNumber),
      merchantName: order.shopName,
      payMode: 'channel',
      amount: Number(order.amount),
      paidAt: order.createdAt,
    });
    return true;
  });
  useEffect(() => showsPaid((begun, order) => showIfMeant(begun, order)), []);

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
    begin: async (payment: CounterPayment) => {
      // The platform tells the number of what the app itself pays through Alipay.
      const isNumbered = payment.kind === 'combined' || payment.kind === 'aggregate';
      const limit = pause(isNumbered ? 0 : LIST_LIMIT_MS).then(() => undefined);
      const before = await Promise.race([ordersBefore.current, limit]);
      // What this one makes was not there before the next.
      ordersBefore.current = undefined;
      const begun = await beginPayment(payment, { shop: name, ordersBefore: before });
      begunHere.current.add(begun.requestId);
      return begun;
    },

    /** Whether this payment may begin; the phone may have had no network until now. */
    mayBegin: async (next: CounterPayment): Promise<boolean> => {
      lookAtOrders();
      await closeUnpayable(next);
      const isSame = (begun: BegunPayment) => isSamePayment(begun, next);
      return (await counterPayments.mayPayBeside(await paymentsAt(share), isSame)) && !wasLeft();
    },
  };
}
