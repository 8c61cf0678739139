import { useEffect, useSyncExternalStore } from 'react';

import { mallPayments, mallPaymentState } from '../../services/mall/terminalPayment';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { sessionState } from '../../services/session/session';

/** Checks open payments of the materials mall each time the screen becomes visible, and returns their state. */
export function useMallPaymentsAndCheck() {
  const isScreenVisible = useIsScreenVisible();
  const { isSubmitting, missingOrders } = useSyncExternalStore(mallPaymentState.subscribe, mallPaymentState.getState);
  const blockingPayments = useSyncExternalStore(mallPayments.subscribe, mallPayments.getBlockingPayments);
  useEffect(() => {
    if (isScreenVisible) void mallPayments.checkAndReportAll();
  }, [isScreenVisible]);
  return {
    /** Whether a payment is in progress. Another one could charge the user twice. */
    busy: isSubmitting || blockingPayments.length > 0,
    /** Payments that were made, but whose orders couldn't be created on the server yet. */
    missingOrders: missingOrders.filter(({ owner }) => owner === sessionState().userKey),
  };
}
