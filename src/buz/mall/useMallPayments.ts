import { useEffect, useSyncExternalStore } from 'react';

import { mallPayments, mallPaymentState } from '../../services/mall/terminalPayment';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { sessionState } from '../../services/session/session';

/** What has been paid in the mall. Each time that the screen comes to the front, open payments are looked after. */
export function useMallPayments() {
  const isScreenVisible = useIsScreenVisible();
  const { isSubmitting, missingOrders } = useSyncExternalStore(mallPaymentState.subscribe, mallPaymentState.getState);
  const awaited = useSyncExternalStore(mallPayments.subscribe, mallPayments.getBlockingPayments);
  useEffect(() => {
    if (isScreenVisible) void mallPayments.checkAndReportAll();
  }, [isScreenVisible]);
  return {
    /** Another payment would be a second one. */
    busy: isSubmitting || awaited.length > 0,
    /** Paid, but the mall has not taken the order yet. */
    unwritten: missingOrders.filter(({ owner }) => owner === sessionState().userKey),
  };
}
