import { useEffect, useEffectEvent } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import { onForeground } from '../../../platform/device/foreground';
import { msSinceSent } from '../../../services/exactlyOnce/unconfirmed';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { closeAbandonedOrders } from '../../../services/payment/closeOrder';
import { counterPayments } from '../../../services/payment/counterPayments';
import { MAX_APP_VISIT_MS } from '../../../services/payment/paymentTracker';
import {
  isSamePayee,
  isUnopenedOrGivenUp,
  unconfirmedPayments,
  type Payee,
  type UnconfirmedPayment,
} from '../../../services/payment/unconfirmedPayments';

/**
 * Checks all unfinished payments on the server whenever the screen becomes visible. Returns the payment at this shop
 * that the user may just have made in WeChat, if there is one.
 */
export function useRecentWechatPayment(
  payee: Payee,
  initialPayments: UnconfirmedPayment[],
): UnconfirmedPayment | undefined {
  const isScreenVisible = useIsScreenVisible();
  const { data: payments = initialPayments, run: reloadPayments } = useLatestResult({}, () =>
    unconfirmedPayments.list(),
  );
  const onPaymentsChanged = useEffectEvent(() => void reloadPayments());

  useEffect(() => counterPayments.onEnd(() => onPaymentsChanged()), []);
  useEffect(() => {
    // Don't reload the payments when the result page covers the cashier: the new payment would add the notice above the
    // buttons. If the user returns without having paid, the buttons would move up again.
    if (!isScreenVisible) return undefined;
    onPaymentsChanged();
    const checkPayments = () => {
      void counterPayments.checkAndReportAll();
      void closeAbandonedOrders();
    };
    checkPayments();
    return onForeground(checkPayments);
  }, [isScreenVisible]);

  const wechatPayment = payments.find((attempt) => {
    const { payment } = attempt.info;
    return isSamePayee(payment, payee) && payment.kind === 'wechat' && !isUnopenedOrGivenUp(attempt);
  });
  const isRecent = wechatPayment && msSinceSent(wechatPayment) < MAX_APP_VISIT_MS;
  useEffect(() => {
    if (!isRecent) return undefined;
    const timer = setTimeout(() => onPaymentsChanged(), MAX_APP_VISIT_MS);
    return () => clearTimeout(timer);
  }, [isRecent]);

  return isRecent ? wechatPayment : undefined;
}
