import { createStore } from 'zustand/vanilla';

import { initialCityState, type CityState } from './city';
import { initialUserState, type UserState } from './user';

export interface RootState {
  city: CityState;
  user: UserState;
}

/**
 * A function that changes some of the global state. `setCity` and similar functions return one, which is passed to
 * `dispatch`.
 */
export type StateChange = (state: RootState) => Partial<RootState>;

const { setState, ...readable } = createStore<RootState>(() => ({ city: initialCityState, user: initialUserState }));

/**
 * State that many screens share, on the consumer side and the merchant side.
 *
 * Components read it with `useAppSelector`. That hook has its own file, because the browser page needs the store before
 * React is loaded.
 */
export const store = { ...readable, dispatch: (change: StateChange) => setState(change) };
