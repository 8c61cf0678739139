import { Fragment } from 'react';

import { useOptionalAuth } from '../../services/session/AuthContext';

/**
 * Resets its children when another user signs in. Otherwise, this user would see what the previous user has typed.
 *
 * The children stay unchanged if the same user signs in again, or if nobody was signed in before.
 */
export const ResetOnUserSwitch = ({ children }: { children: React.ReactNode }) => (
  <Fragment key={useOptionalAuth()?.userSwitchCount}>{children}</Fragment>
);
