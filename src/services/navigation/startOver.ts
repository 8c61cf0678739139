import { rootNavigationRef } from './rootNavigationRef';
import type { RootStackParamList } from './routes';

/** Leaves every open screen behind: they belong to somebody who is signed in no longer, or not yet. */
export const startOver = (name: keyof RootStackParamList) =>
  rootNavigationRef.resetRoot({ index: 0, routes: [{ name }] });
