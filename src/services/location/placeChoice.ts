import { store, type StateChange } from '../../store/store';
import { savePlace } from './storedPlace';

let latestNumber = 0;

/**
 * A choice of a place, whose coordinates and ids may still be loading. Once the user chooses another place, this choice
 * can't change anything any more.
 */
export interface PlaceChoice {
  isSuperseded: () => boolean;
  /** Changes the place in the store, and saves it on the phone. Does nothing if `isSuperseded`. */
  apply: (...changes: StateChange[]) => void;
}

/** Call this when the user chooses a place. Earlier choices that are still loading then have no effect. */
export function startPlaceChange(): PlaceChoice {
  latestNumber += 1;
  return startAutomaticPlaceChange();
}

/**
 * Call this for a task that the user didn't start, such as locating the device. The task has no effect if the user
 * chooses a place in the meantime.
 */
export function startAutomaticPlaceChange(): PlaceChoice {
  const number = latestNumber;
  const isSuperseded = () => number !== latestNumber;
  return {
    isSuperseded,
    apply(...changes) {
      if (isSuperseded()) return;
      for (const change of changes) store.dispatch(change);
      void savePlace();
    },
  };
}
