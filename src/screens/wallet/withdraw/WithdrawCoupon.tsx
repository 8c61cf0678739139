import { useEffect } from 'react';

import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** Opens the new withdrawal screen. Banners and notifications may still use this old route. */
export function WithdrawCoupon() {
  const navigation = useAppNavigation();
  useEffect(() => navigation.replace('UnifiedWithdraw', { role: 'consumer', stack: 'life' }), [navigation]);
  return null;
}
