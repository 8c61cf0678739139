import { useEffect, useSyncExternalStore } from 'react';

import { onForeground } from '../../platform/device/foreground';
import { AuthContext } from './AuthContext';
import { checkAuth, login, logout, sessionState, subscribeToSession, syncAuthStateFromStorage } from './session';
import { endSessionOnChatKick, endSessionOnRejection, startChatAfterAgreement } from './watchSession';

/**
 * Provides the session to the screens inside, and reacts to events that end or change it. All providers share the same
 * session.
 */
export function AuthProvider({ children }: { children: React.ReactNode }) {
  const session = useSyncExternalStore(subscribeToSession, sessionState);

  useEffect(startChatAfterAgreement, []);
  useEffect(() => void checkAuth(), []);
  useEffect(endSessionOnRejection, []);
  useEffect(() => onForeground(() => void syncAuthStateFromStorage()), []);
  useEffect(() => (session.isLoggedIn ? endSessionOnChatKick() : undefined), [session.isLoggedIn]);

  return (
    <AuthContext value={{ ...session, login, logout, checkAuth, syncAuthStateFromStorage }}>{children}</AuthContext>
  );
}
