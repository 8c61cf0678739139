import { useEffect, useEffectEvent, useRef } from 'react';

import { usePaymentPasswordStatus } from '../../../domains/money/usePaymentPasswordStatus';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';

/**
 * Opens the setup of the payment password if the user has none. This happens only once: later, the user can open it by
 * `openSetup`.
 *
 * Set `isPaused` while the setup would interrupt the user, such as during a withdrawal.
 */
export function useOpenPaymentPasswordSetupOnce(isPaused: boolean) {
  const isScreenVisible = useIsScreenVisible();
  const { isMissing, openSetup } = usePaymentPasswordStatus();

  const wasOpened = useRef(false);
  const openSetupOnce = useEffectEvent(openSetup);
  useEffect(() => {
    if (!isMissing) wasOpened.current = false;
    else if (isScreenVisible && !isPaused && !wasOpened.current) {
      wasOpened.current = true;
      openSetupOnce();
    }
  }, [isMissing, isScreenVisible, isPaused]);

  return { isMissing, openSetup };
}
