import { useEffect, useEffectEvent } from 'react';

import type { Id } from '../../api/core/fields';
import { useInFront } from '../../services/navigation/useInFront';
import { useMerchant } from '../common/useMerchantAccount';
import { useTerminalCart } from './TerminalCartProvider';

/** The cart with the merchant whose it is, brought up to date each time that the screen comes to the front. */
export function useMerchantsCart() {
  const { account, merchantId } = useMerchant();
  const cart = useTerminalCart();
  const inFront = useInFront();

  const catchUp = useEffectEvent((known: Id) => {
    cart.setMerchantId(known);
    void cart.loadCartFromApi();
  });
  useEffect(() => {
    if (inFront && merchantId) catchUp(merchantId);
  }, [inFront, merchantId]);
  return { account, cart, merchantId };
}
