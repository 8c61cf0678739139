import { rootNavigationRef } from './rootNavigationRef';

/** Closes all screens and opens the sign-in. */
export const resetToLogin = () => rootNavigationRef.resetRoot({ index: 0, routes: [{ name: 'Login' }] });
