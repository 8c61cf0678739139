import { useEffect, useEffectEvent, useRef } from 'react';

import { usePaymentPassword } from '../../../domains/money/usePaymentPassword';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';

/**
 * Leads people who have no payment password to where they set one: by itself once, then when they ask for it. `waits`
 * while they are in the middle of something.
 */
export function usePaymentPasswordSetUp(waits: boolean) {
  const isScreenVisible = useIsScreenVisible();
  const { missing, setUp } = usePaymentPassword();

  const wasSent = useRef(false);
  const send = useEffectEvent(setUp);
  useEffect(() => {
    if (!missing) wasSent.current = false;
    else if (isScreenVisible && !waits && !wasSent.current) {
      wasSent.current = true;
      send();
    }
  }, [missing, isScreenVisible, waits]);

  return { missing, setUp };
}
