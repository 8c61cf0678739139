import { useEffect } from 'react';

import { onForeground } from '../platform/device/foreground';
import { onNetworkReconnect } from '../platform/device/network';
import { unconfirmedPayments } from '../services/mall/unconfirmedPayments';
import { begunPayments, claimResultReport } from '../services/payment/begunPayments';
import { useAuth } from '../services/session/AuthContext';

/**
 * People may have paid while the phone had ended the app, or left a payment half-way: that is seen to as soon as the app
 * is back, whichever side of it is open. What it takes is only loaded when there is something to look after.
 */
export function UnfinishedPurchases() {
  const { isLoggedIn, isLoading, userKey } = useAuth();
  const person = isLoggedIn && !isLoading ? userKey : null;
  useEffect(() => {
    if (!person) return undefined;
    const catchUp = () => {
      void settleCounters();
      void orderGoods();
    };
    catchUp();
    const stopListening = [onForeground(catchUp), onNetworkReconnect(catchUp)];
    return () => stopListening.forEach((stop) => stop());
  }, [person]);
  return null;
}

/** Merchants get what they have paid for in the mall. */
async function orderGoods(): Promise<void> {
  if ((await unconfirmedPayments.list()).length === 0) return;
  const { mallPayments } = await import('../services/mall/terminalPayment');
  await mallPayments.checkAndReportAll();
}

/** Orders that nobody can pay give their coupons back, and what was paid is told, unless another window does so. */
async function settleCounters(): Promise<void> {
  if ((await begunPayments.list()).length === 0) return;
  const { closeAbandonedOrders } = await import('../services/payment/closeOrder');
  void closeAbandonedOrders();
  const { counterPayments } = await import('../services/payment/counterPayments');
  await counterPayments.checkAndReportAll(claimResultReport);
}
