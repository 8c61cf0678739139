import { useEffect, useSyncExternalStore } from 'react';

import { AuthContext } from './AuthContext';
import { checkAuth, login, logout, sessionState, subscribeToSession, syncAuthStateFromStorage } from './session';
import {
  watchForAgreement,
  watchForKick,
  watchForOtherWindows,
  watchForRejection,
  watchForStrangers,
} from './watchSession';

/** Gives the session to the screens inside. Every provider shows the same one. */
export function AuthProvider({ children }: { children: React.ReactNode }) {
  const session = useSyncExternalStore(subscribeToSession, sessionState);

  useEffect(watchForAgreement, []);
  useEffect(() => void checkAuth(), []);
  useEffect(watchForRejection, []);
  useEffect(watchForOtherWindows, []);
  useEffect(watchForStrangers, []);
  useEffect(() => (session.isLoggedIn ? watchForKick() : undefined), [session.isLoggedIn]);

  return (
    <AuthContext value={{ ...session, login, logout, checkAuth, syncAuthStateFromStorage }}>{children}</AuthContext>
  );
}
