/*
 * Hands the session and the functions that change it down to components through a React context,
 * whose value `AuthProvider` supplies.
 */
import { createContext, useContext } from 'react';

import type { checkAuth, login, logout, SessionState, syncAuthStateFromStorage } from './session';

export interface AuthContextValue extends SessionState {
  login: typeof login;
  logout: typeof logout;
  checkAuth: typeof checkAuth;
  syncAuthStateFromStorage: typeof syncAuthStateFromStorage;
}

/**
 * The undefined default is what lets `useAuth` notice a missing provider and throw.
 */
export const AuthContext = createContext<AuthContextValue | undefined>(undefined);

/** Returns undefined outside an `AuthProvider`. */
export const useOptionalAuth = () => useContext(AuthContext);

export function useAuth(): AuthContextValue {
  const auth = useOptionalAuth();
  if (!auth) throw new Error('useAuth must be used within an AuthProvider');
  return auth;
}
