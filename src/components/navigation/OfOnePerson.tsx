import { Fragment } from 'react';

import { useOptionalAuth } from '../../services/session/AuthContext';

/**
 * What was typed or chosen on a screen belongs to whom it was shown to: when somebody else signs in, also in another
 * window, it begins anew for them. It stays for whoever only signs in again, or for the first time.
 */
export const OfOnePerson = ({ children }: { children: React.ReactNode }) => (
  <Fragment key={useOptionalAuth()?.userSwitchCount}>{children}</Fragment>
);
