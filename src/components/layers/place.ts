import { createContext, useCallback, useContext, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** Where one layer can lie at a time: the one that is there. */
export const newPlace = () => createStore<object | undefined>(() => undefined);

/** Over the screens; each layer gives those that open from it a place of their own. */
export const PlaceContext = createContext(newPlace());

/** Puts the layer around it away, once people have agreed to lose what they filled in there. */
export const CloseContext = createContext(() => {});

/** On in a layer that is on its way out: it can still be seen, but nothing in it may act any more. */
export const LeavingContext = createContext(false);

/** Waits until the place is free, and keeps it from the others until `leave`. */
export function usePlace(wanted: boolean) {
  const place = useContext(PlaceContext);
  const [me] = useState(() => ({}));
  const holder = useStore(place);
  useEffect(() => {
    // Another one may have taken it in this very moment.
    if (wanted && !holder && !place.getState()) place.setState(me, true);
  }, [wanted, holder, place, me]);
  const leave = useCallback(() => {
    if (place.getState() === me) place.setState(undefined, true);
  }, [place, me]);
  useEffect(() => leave, [leave]);
  return { held: holder === me, leave };
}
