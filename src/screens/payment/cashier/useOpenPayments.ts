import { useEffect, useEffectEvent } from 'react';

import { useLatest } from '../../../hooks/useLatest';
import { onForeground } from '../../../platform/device/foreground';
import { msSinceSent } from '../../../services/exactlyOnce/unconfirmed';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import {
  begunPayments,
  isSamePayee,
  isUnpayable,
  type BegunPayment,
  type Payee,
} from '../../../services/payment/begunPayments';
import { closeUnpayable } from '../../../services/payment/closeOrder';
import { counterPayments } from '../../../services/payment/counterPayments';
import { ONE_VISIT_MS } from '../../../services/payment/outsidePayment';

/** What was begun at counters and has no known end. Whenever people see this page, it is looked for. */
export function useOpenPayments(payee: Payee, known: BegunPayment[]) {
  const isScreenVisible = useIsScreenVisible();
  const { latest: open = known, run: readOpen } = useLatest({ inFront: isScreenVisible }, () => begunPayments.list());
  const readAgain = useEffectEvent(() => void readOpen());

  useEffect(() => counterPayments.onEnd(() => readAgain()), []);
  useEffect(() => {
    if (!isScreenVisible) return undefined;
    const look = () => {
      void counterPayments.lookAround();
      // The coupons of what can't be closed are on offer no more.
      void closeUnpayable().then(() => readAgain());
    };
    look();
    return onForeground(look);
  }, [isScreenVisible]);

  const inWechat = open.find((begun) => {
    const { payment } = begun.thing;
    return isSamePayee(payment, payee) && payment.kind === 'wechat' && !isUnpayable(begun);
  });
  const isRecent = inWechat && msSinceSent(inWechat) < ONE_VISIT_MS;
  useEffect(() => {
    if (!isRecent) return undefined;
    const timer = setTimeout(() => readAgain(), ONE_VISIT_MS);
    return () => clearTimeout(timer);
  }, [isRecent]);

  return {
    open,
    readOpen,
    /** People may have just come back from there with it. */
    inWechat: isRecent ? inWechat : undefined,
  };
}
