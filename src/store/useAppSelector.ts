/*
 * Rerenders a component when the value that `select` returns changes.
 */
import { useStore } from 'zustand';

import { store, type RootState } from './store';

export const useAppSelector = <T>(select: (state: RootState) => T): T => useStore(store, select);
