import { useEffect, useSyncExternalStore } from 'react';

import { catchUpWithPayments, terminalPayments } from '../../services/mall/terminalPayment';
import { useInFront } from '../../services/navigation/useInFront';
import { sessionState } from '../../services/session/session';

/** What has been paid in the mall. Each time that the screen comes to the front, open payments are looked after. */
export function useMallPayments() {
  const inFront = useInFront();
  const { busy, unwritten } = useSyncExternalStore(terminalPayments.subscribe, terminalPayments.getState);
  useEffect(() => {
    if (inFront) void catchUpWithPayments();
  }, [inFront]);
  return {
    busy,
    /** Paid, but the mall has not taken the order yet. */
    unwritten: unwritten.filter(({ owner }) => owner === sessionState().personKey),
  };
}
