import { useState } from 'react';

import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';

/**
 * State that belongs to whoever is signed in. The next one starts with `initial`, and what comes late for the former
 * one is dropped.
 */
export function useUsersOwn<T>(initial: T): [T, (edit: (old: T) => T) => void] {
  const { userInfo } = useAuth();
  const user = userInfo?.phone;
  const [held, setHeld] = useState({ user, value: initial });

  const change = (edit: (old: T) => T) => {
    if (sessionState().userInfo?.phone !== user) return;
    setHeld((old) => ({ user, value: edit(old.user === user ? old.value : initial) }));
  };
  return [held.user === user ? held.value : initial, change];
}
