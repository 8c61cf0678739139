import { store, type StateChange } from '../../store/store';
import { keepPlace } from './storedPlace';

let newest = 0;

/**
 * One choice of a place, from the tap to the end of its look-ups in the background. It changes the place only
 * while no newer choice stands, wherever in the app that was made.
 */
export interface PlaceChoice {
  isSuperseded: () => boolean;
  /** Changes the `city` slice, and its stored copy after it. */
  apply: (...changes: StateChange[]) => void;
}

/** The user chooses a place: whatever an earlier choice is still looking up no longer counts. */
export function startPlaceChoice(): PlaceChoice {
  newest += 1;
  return followPlaceChoice();
}

/** Work that the user didn't ask for, such as finding the device: it gives way to any choice made meanwhile. */
export function followPlaceChoice(): PlaceChoice {
  const number = newest;
  const isSuperseded = () => number !== newest;
  return {
    isSuperseded,
    apply(...changes) {
      if (isSuperseded()) return;
      for (const change of changes) store.dispatch(change);
      void keepPlace();
    },
  };
}
