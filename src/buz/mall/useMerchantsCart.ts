import { useEffect, useEffectEvent } from 'react';

import type { Id } from '../../api/core/fields';
import { useReloadAfterChange } from '../../hooks/useReloadAfterChange';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useMerchant } from '../common/useMerchantAccount';
import { useTerminalCart } from './TerminalCartProvider';

/**
 * The cart with the merchant whose it is, brought up to date each time that the screen comes to the front, unless that
 * doesn't show it.
 */
export function useMerchantsCart({ isShown = true } = {}) {
  const { account, merchantId } = useMerchant();
  const cart = useTerminalCart();
  const isScreenVisible = useIsScreenVisible();

  const catchUp = useEffectEvent((known: Id) => {
    cart.setMerchantId(known);
    void cart.loadCartFromApi();
  });
  useEffect(() => {
    if (isShown && isScreenVisible && merchantId) catchUp(merchantId);
  }, [isShown, isScreenVisible, merchantId]);
  // What was just bought may still be in it.
  useReloadAfterChange(cart.wasAskedAt, () => void (isShown && cart.loadCartFromApi()));
  return { account, cart, merchantId };
}
