import { useEffect, useEffectEvent } from 'react';

import { readText, type Id } from '../../api/core/fields';
import { useInFront } from '../../services/navigation/useInFront';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { useTerminalCart } from './TerminalCartProvider';

/** The cart with the merchant whose it is, brought up to date each time that the screen comes to the front. */
export function useMerchantsCart() {
  const account = useMerchantAccount();
  const cart = useTerminalCart();
  const inFront = useInFront();
  const id = account.data?.merchant_id;
  // Whoever has just been let in has none yet.
  const merchantId = readText(id) === '0' ? undefined : id || undefined;

  const catchUp = useEffectEvent((known: Id) => {
    cart.setMerchantId(known);
    void cart.loadCartFromApi();
  });
  useEffect(() => {
    if (inFront && merchantId) catchUp(merchantId);
  }, [inFront, merchantId]);
  return { account, cart, merchantId };
}
