import { rootNavigationRef } from './rootNavigationRef';

/** Leaves nothing open but the sign-in. */
export const startOver = () => rootNavigationRef.resetRoot({ index: 0, routes: [{ name: 'Login' }] });
