import { useEffect, useEffectEvent, useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import { useScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useInFront } from '../../../services/navigation/useInFront';

/**
 * Leads people who have no payment password to where they set one: by itself once, then when they ask for it. `waits`
 * while they are in the middle of something.
 */
export function usePaymentPasswordSetUp(waits: boolean) {
  const navigation = useAppNavigation();
  const inFront = useInFront();
  const { data: profile } = useScreenData(apiService.getUserProfile, { none: 'failed' });
  // No answer is not a "no".
  const missing = Boolean(profile) && profile?.hasPaymentPassword !== true;
  const setUp = () => navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true, fromWithdraw: true });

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
