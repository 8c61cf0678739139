import { useEffect, useEffectEvent } from 'react';

import { readText, type Id } from '../../api/core/fields';
import { useInFront } from '../../services/navigation/useInFront';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { useTerminalCart } from './TerminalCartProvider';

/** Whose shop it is. Whoever has just been let in has no id yet, and can't buy. */
export function useMerchant() {
  const account = useMerchantAccount();
  const id = account.data?.merchant_id;
  return { account, merchantId: readText(id) === '0' ? undefined : id || undefined };
}

/**
 * The cart with the merchant whose it is, brought up to date each time that the screen comes to the front, unless that
 * doesn't show it.
 */
export function useMerchantsCart({ isShown = true } = {}) {
  const { account, merchantId } = useMerchant();
  const cart = useTerminalCart();
  const inFront = useInFront();

  const catchUp = useEffectEvent((known: Id) => {
    cart.setMerchantId(known);
    void cart.loadCartFromApi();
  });
  useEffect(() => {
    if (isShown && inFront && merchantId) catchUp(merchantId);
  }, [isShown, inFront, merchantId]);
  return { account, cart, merchantId };
}
