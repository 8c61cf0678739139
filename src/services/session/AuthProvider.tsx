import { useEffect, useSyncExternalStore } from 'react';

import { AuthContext } from './AuthContext';
import { watchForRejectedSession } from './rejectedSession';
import {
  checkAuth,
  login,
  logout,
  sessionState,
  subscribeToSession,
  syncAuthStateFromStorage,
} from './session';

/** Gives the session to the screens inside. Every provider shows the same one. */
export function AuthProvider({ children }: { children: React.ReactNode }) {
  const session = useSyncExternalStore(subscribeToSession, sessionState);

  useEffect(() => void checkAuth(), []);
  useEffect(watchForRejectedSession, []);

  return (
    <AuthContext value={{ ...session, login, logout, checkAuth, syncAuthStateFromStorage }}>{children}</AuthContext>
  );
}
