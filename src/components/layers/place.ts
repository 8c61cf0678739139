import { createContext, useContext, useEffect, useState, useSyncExternalStore } from 'react';

/** Where one layer can lie at a time. */
class Place {
  private holder?: object;
  private readonly listeners = new Set<() => void>();

  current = () => this.holder;
  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  take(layer: object) {
    if (!this.holder) this.change(layer);
  }
  leave(layer: object) {
    if (this.holder === layer) this.change(undefined);
  }
  private change(holder?: object) {
    this.holder = holder;
    for (const listener of this.listeners) listener();
  }
}

export const newPlace = () => new Place();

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
  const holder = useSyncExternalStore(place.subscribe, place.current);
  const isFree = holder === undefined;
  useEffect(() => {
    if (wanted && isFree) place.take(me);
  }, [wanted, isFree, place, me]);
  useEffect(() => () => place.leave(me), [place, me]);
  return { held: holder === me, leave: () => place.leave(me) };
}
