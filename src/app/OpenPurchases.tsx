import { useEffect } from 'react';

import { onForeground } from '../platform/device/foreground';
import { openPayments } from '../services/mall/openPayments';
import { useAuth } from '../services/session/AuthContext';

/**
 * A merchant may have paid for goods while the phone had ended the app: the order is written as soon as the app is back,
 * whichever side of it is open. What that takes is only loaded when there is something to look after.
 */
export function OpenPurchases() {
  const { isLoggedIn, isLoading, personKey } = useAuth();
  const merchant = isLoggedIn && !isLoading ? personKey : null;
  useEffect(() => {
    if (!merchant) return undefined;
    const look = async () => {
      if ((await openPayments.list()).length === 0) return;
      const { mallPayments } = await import('../services/mall/terminalPayment');
      await mallPayments.lookAround();
    };
    void look();
    return onForeground(() => void look());
  }, [merchant]);
  return null;
}
