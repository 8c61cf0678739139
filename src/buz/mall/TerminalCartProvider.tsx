import { createContext, useContext, useEffect, useState } from 'react';
import { useStore } from 'zustand';

import { countPieces, getTotalPrice } from '../../services/mall/terminalGoods';
import { mallPayments } from '../../services/mall/terminalPayment';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { TerminalCart } from './TerminalCart';

const CartContext = createContext<TerminalCart | undefined>(undefined);

/** Holds one cart for the whole business side, and another one for each person. */
export function TerminalCartProvider({ children }: { children: React.ReactNode }) {
  const userKey = useOptionalAuth()?.userKey;
  const [held, setHeld] = useState(() => ({ userKey, cart: new TerminalCart() }));
  if (held.userKey !== userKey) setHeld({ userKey, cart: new TerminalCart() });

  // What was bought is no longer in it.
  const { cart } = held;
  useEffect(() => mallPayments.onEnd(() => void cart.loadCartFromApi()), [cart]);
  return <CartContext value={cart}>{children}</CartContext>;
}

export function useTerminalCart() {
  const cart = useContext(CartContext);
  if (!cart) throw new Error('useTerminalCart must be used within a TerminalCartProvider');
  const shown = useStore(cart.shown);
  const { setMerchantId, loadCartFromApi, addToCart, removeFromCart, updateQuantity } = cart;
  const { clearCart, emptyCart, settled, wasAskedAt } = cart;
  return {
    ...shown,
    setMerchantId,
    loadCartFromApi,
    addToCart,
    removeFromCart,
    updateQuantity,
    clearCart,
    emptyCart,
    settled,
    wasAskedAt,
    /** As they are at this moment, which a screen may yet have to draw. */
    present: () => cart.shown.getState().cartItems,
    getCartCount: () => countPieces(shown.cartItems),
    getCartTotal: () => getTotalPrice(shown.cartItems),
  };
}
