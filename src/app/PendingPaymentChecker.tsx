import { useEffect } from 'react';

import { onForeground } from '../platform/device/foreground';
import { onNetworkReconnect } from '../platform/device/network';
import { unconfirmedMallPayments } from '../services/mall/unconfirmedMallPayments';
import { unconfirmedPayments } from '../services/payment/unconfirmedPayments';
import { useAuth } from '../services/session/AuthContext';

/**
 * Checks unfinished payments when the app starts, returns to the foreground or is online again: the user may have paid
 * while the app was closed.
 *
 * The code for these checks is loaded only if there are unfinished payments.
 */
export function PendingPaymentChecker() {
  const { isLoggedIn, isLoading, userKey } = useAuth();
  const activeUserKey = isLoggedIn && !isLoading ? userKey : null;
  useEffect(() => {
    if (!activeUserKey) return undefined;
    const checkPayments = () => {
      void checkCounterPayments();
      void checkMallPayments();
    };
    checkPayments();
    const stopListening = [onForeground(checkPayments), onNetworkReconnect(checkPayments)];
    return () => stopListening.forEach((stop) => stop());
  }, [activeUserKey]);
  return null;
}

/** Creates the mall orders of merchants who have paid for them in Alipay, and tells them how their payments ended. */
async function checkMallPayments(): Promise<void> {
  if ((await unconfirmedMallPayments.list()).length === 0) return;
  const { mallPayments } = await import('../services/mall/terminalPayment');
  await mallPayments.checkAndReportAll();
}

/** Closes abandoned orders, so that their coupons are returned, and tells the user which payments succeeded. */
async function checkCounterPayments(): Promise<void> {
  if ((await unconfirmedPayments.list()).length === 0) return;
  const { closeAbandonedOrders } = await import('../services/payment/closeOrder');
  void closeAbandonedOrders();
  const { counterPayments } = await import('../services/payment/counterPayments');
  await counterPayments.checkAndReportAll();
}
