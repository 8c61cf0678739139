import { useEffect, useSyncExternalStore } from 'react';

import { mallCheckouts, mallPayments } from '../../services/mall/terminalPayment';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { sessionState } from '../../services/session/session';

/** What has been paid in the mall. Each time that the screen comes to the front, open payments are looked after. */
export function useMallPayments() {
  const isScreenVisible = useIsScreenVisible();
  const { isSubmitting, unwritten } = useSyncExternalStore(mallCheckouts.subscribe, mallCheckouts.getState);
  const awaited = useSyncExternalStore(mallPayments.subscribe, mallPayments.getAwaited);
  useEffect(() => {
    if (isScreenVisible) void mallPayments.lookAround();
  }, [isScreenVisible]);
  return {
    /** Another payment would be a second one. */
    busy: isSubmitting || awaited.length > 0,
    /** Paid, but the mall has not taken the order yet. */
    unwritten: unwritten.filter(({ owner }) => owner === sessionState().userKey),
  };
}
