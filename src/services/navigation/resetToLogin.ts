/*
 * Replaces the whole root stack with the sign-in page.
 */
import { rootNavigationRef } from './rootNavigationRef';

/**
 * Unlike `returnToLogin`, this keeps no page below.
 */
export const resetToLogin = () => rootNavigationRef.resetRoot({ index: 0, routes: [{ name: 'Login' }] });
