import { createContext, useCallback, useContext, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/**
 * Creates a slot in which only one layer can be open at a time. The store holds a token of that layer, or undefined.
 */
export const createLayerSlot = () => createStore<object | undefined>(() => undefined);

/**
 * The slot in which a layer opens. All screens share one slot. Each open layer provides a new slot for the layers
 * inside it.
 */
export const LayerSlotContext = createContext(createLayerSlot());

/** Closes the surrounding layer. If unsaved input would be lost, the user is asked first. */
export const CloseLayerContext = createContext(() => {});

/**
 * True during the closing animation of the surrounding layer. Its content is still visible, but must not do anything
 * any more.
 */
export const IsLayerClosingContext = createContext(false);

/**
 * If `wanted` is true, occupies the slot as soon as no other layer is open in it. The layer then keeps the slot until
 * `leave` is called, even if `wanted` becomes false. `hasSlot` tells whether this layer occupies it.
 */
export function useLayerSlot(wanted: boolean) {
  const slot = useContext(LayerSlotContext);
  const [token] = useState(() => ({}));
  const holder = useStore(slot);
  useEffect(() => {
    // Another layer may have taken the slot since the last render.
    if (wanted && !holder && !slot.getState()) slot.setState(token, true);
  }, [wanted, holder, slot, token]);
  const leave = useCallback(() => {
    if (slot.getState() === token) slot.setState(undefined, true);
  }, [slot, token]);
  useEffect(() => leave, [leave]);
  return { hasSlot: holder === token, leave };
}
