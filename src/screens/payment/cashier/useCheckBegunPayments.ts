import { useEffect, useEffectEvent } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import { onForeground } from '../../../platform/device/foreground';
import { msSinceSent } from '../../../services/exactlyOnce/unconfirmed';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import {
  begunPayments,
  isSamePayee,
  isUnopenedOrGivenUp,
  type BegunPayment,
  type Payee,
} from '../../../services/payment/begunPayments';
import { closeAbandonedOrders } from '../../../services/payment/closeOrder';
import { counterPayments } from '../../../services/payment/counterPayments';
import { MAX_APP_VISIT_MS } from '../../../services/payment/paymentTracker';

/**
 * Returns the payments at all shops whose result the user hasn't read yet, and checks them on the server whenever the
 * screen becomes visible. `payee` is the shop for `recentWechatPayment`.
 */
export function useCheckBegunPayments(payee: Payee, initialPayments: BegunPayment[]) {
  const isScreenVisible = useIsScreenVisible();
  const { data: payments = initialPayments, run: reloadPayments } = useLatestResult(
    { isVisible: isScreenVisible },
    () => begunPayments.list(),
  );
  const onPaymentsChanged = useEffectEvent(() => void reloadPayments());

  useEffect(() => counterPayments.onEnd(() => onPaymentsChanged()), []);
  useEffect(() => {
    if (!isScreenVisible) return undefined;
    const checkPayments = () => {
      void counterPayments.checkAndReportAll();
      // Reload the payments afterwards: if an order couldn't be closed, its coupons are no longer available.
      void closeAbandonedOrders().then(() => onPaymentsChanged());
    };
    checkPayments();
    return onForeground(checkPayments);
  }, [isScreenVisible]);

  const wechatPayment = payments.find((begun) => {
    const { payment } = begun.thing;
    return isSamePayee(payment, payee) && payment.kind === 'wechat' && !isUnopenedOrGivenUp(begun);
  });
  const isRecent = wechatPayment && msSinceSent(wechatPayment) < MAX_APP_VISIT_MS;
  useEffect(() => {
    if (!isRecent) return undefined;
    const timer = setTimeout(() => onPaymentsChanged(), MAX_APP_VISIT_MS);
    return () => clearTimeout(timer);
  }, [isRecent]);

  return {
    payments,
    reloadPayments,
    /** A payment at this shop that the user may just have made in WeChat. */
    recentWechatPayment: isRecent ? wechatPayment : undefined,
  };
}
