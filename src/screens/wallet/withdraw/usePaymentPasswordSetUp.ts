import { useEffect, useEffectEvent, useRef } from 'react';

import { usePaymentPassword } from '../../../domains/money/usePaymentPassword';
import { useInFront } from '../../../services/navigation/useInFront';

/**
 * Leads people who have no payment password to where they set one: by itself once, then when they ask for it. `waits`
 * while they are in the middle of something.
 */
export function usePaymentPasswordSetUp(waits: boolean) {
  const inFront = useInFront();
  const { missing, setUp } = usePaymentPassword();

  const wasSent = useRef(false);
  const send = useEffectEvent(setUp);
  useEffect(() => {
    if (!missing) wasSent.current = false;
    else if (inFront && !waits && !wasSent.current) {
      wasSent.current = true;
      send();
    }
  }, [missing, inFront, waits]);

  return { missing, setUp };
}
