import { useEffect, useEffectEvent } from 'react';

import type { Id } from '../../api/core/fields';
import { useReloadAfterChange } from '../../hooks/useReloadAfterChange';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useMerchant } from '../common/useMerchantAccount';
import { useTerminalCart } from './TerminalCartProvider';

/**
 * Returns the cart of the signed-in merchant, and loads it each time the screen becomes visible. If `showsCart` is
 * false, the cart isn't loaded.
 */
export function useMerchantCart({ showsCart = true } = {}) {
  const { account, merchantId } = useMerchant();
  const cart = useTerminalCart();
  const isScreenVisible = useIsScreenVisible();

  const reloadCart = useEffectEvent((known: Id) => {
    cart.setMerchantId(known);
    void cart.loadCartFromApi();
  });
  useEffect(() => {
    if (showsCart && isScreenVisible && merchantId) reloadCart(merchantId);
  }, [showsCart, isScreenVisible, merchantId]);
  // Load the cart again a moment after a payment, since the server may still list the bought items.
  useReloadAfterChange(cart.getLastLoadTime, () => void (showsCart && cart.loadCartFromApi()));
  return { account, cart, merchantId };
}
