import { useEffect } from 'react';

import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** An earlier name of the consumer's withdrawal, which banners and notices may still open. */
export function WithdrawCoupon() {
  const navigation = useAppNavigation();
  useEffect(() => navigation.replace('UnifiedWithdraw', { role: 'consumer', stack: 'life' }), [navigation]);
  return null;
}
