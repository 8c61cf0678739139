import { Fragment } from 'react';

import { useOptionalAuth } from '../../services/session/AuthContext';

/**
 * Resets its children when another user signs in, also in another browser tab, so that this user doesn't see what the
 * previous one typed. They stay if the same user signs in again, or if nobody was signed in before.
 */
export const ResetOnUserSwitch = ({ children }: { children: React.ReactNode }) => (
  <Fragment key={useOptionalAuth()?.userSwitchCount}>{children}</Fragment>
);
