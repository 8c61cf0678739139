import { createContext, useContext, useEffect, useState } from 'react';
import { useStore } from 'zustand';

import { countPieces, getTotalPrice } from '../../services/mall/terminalGoods';
import { mallPayments } from '../../services/mall/terminalPayment';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { TerminalCart } from './TerminalCart';

const CartContext = createContext<TerminalCart | undefined>(undefined);

/** Provides the cart to the whole business side. When another user signs in, they get a new cart. */
export function TerminalCartProvider({ children }: { children: React.ReactNode }) {
  const userKey = useOptionalAuth()?.userKey;
  const [userCart, setUserCart] = useState(() => ({ userKey, cart: new TerminalCart() }));
  if (userCart.userKey !== userKey) setUserCart({ userKey, cart: new TerminalCart() });

  // After a payment, load the cart again: the server has removed the bought items.
  const { cart } = userCart;
  useEffect(() => mallPayments.onEnd(() => void cart.loadCartFromApi()), [cart]);
  return <CartContext value={cart}>{children}</CartContext>;
}

export function useTerminalCart() {
  const cart = useContext(CartContext);
  if (!cart) throw new Error('useTerminalCart must be used within a TerminalCartProvider');
  const cartState = useStore(cart.store);
  const { setMerchantId, loadCartFromApi, addToCart, removeFromCart, updateQuantity } = cart;
  const { clearCart, removeAllItems, waitForChanges, getLastLoadTime } = cart;
  return {
    ...cartState,
    setMerchantId,
    loadCartFromApi,
    addToCart,
    removeFromCart,
    updateQuantity,
    clearCart,
    removeAllItems,
    waitForChanges,
    getLastLoadTime,
    /** Returns the latest items. The screen may not have rendered them yet. */
    getCurrentItems: () => cart.store.getState().cartItems,
    getCartCount: () => countPieces(cartState.cartItems),
    getCartTotal: () => getTotalPrice(cartState.cartItems),
  };
}
