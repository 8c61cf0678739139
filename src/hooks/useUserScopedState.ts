import { useState } from 'react';

import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';

/**
 * State that belongs to whoever is signed in. The next one starts with `initial`, and what comes late for the former
 * one is dropped.
 */
export function useUserScopedState<T>(initial: T): [T, (edit: (old: T) => T) => void] {
  const { userKey } = useAuth();
  const [held, setHeld] = useState({ userKey, value: initial });
  /** Apart from a person's: a field that loses the focus to the sign-in still reports, and they go on afterwards. */
  const [nobodys, setNobodys] = useState(userKey ? undefined : { value: initial });

  const change = (edit: (old: T) => T) => {
    if (sessionState().userKey !== userKey) return;
    if (!userKey) return setNobodys((old) => ({ value: edit(old ? old.value : initial) }));
    setHeld((old) => ({ userKey, value: edit(old.userKey === userKey ? old.value : initial) }));
  };
  if (!userKey) return [nobodys ? nobodys.value : initial, change];
  return [held.userKey === userKey ? held.value : initial, change];
}
