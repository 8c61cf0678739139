import { createStore } from 'zustand/vanilla';

import { noPlaceYet, type CityState } from './city';
import { nobody, type UserState } from './user';

export interface RootState {
  city: CityState;
  user: UserState;
}

/** What the functions beside each slice yield, for `dispatch`. */
export type Change = (state: RootState) => Partial<RootState>;

const { setState, ...readable } = createStore<RootState>(() => ({ city: noPlaceYet, user: nobody }));

/**
 * The little state that many screens share; one instance for the consumer and the business side. Screens read it with
 * `useAppSelector`, which stands apart: the browser's page needs the store before there is anything to draw with.
 */
export const store = { ...readable, dispatch: (change: Change) => setState(change) };
