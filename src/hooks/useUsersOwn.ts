import { useState } from 'react';

import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';

/**
 * State that belongs to whoever is signed in. The next one starts with `initial`, and what comes late for the former
 * one is dropped.
 */
export function useUsersOwn<T>(initial: T): [T, (edit: (old: T) => T) => void] {
  const { personKey } = useAuth();
  const [held, setHeld] = useState({ personKey, value: initial });
  /** Apart from a person's: a field that loses the focus to the sign-in still reports, and they go on afterwards. */
  const [nobodys, setNobodys] = useState(personKey ? undefined : { value: initial });

  const change = (edit: (old: T) => T) => {
    if (sessionState().personKey !== personKey) return;
    if (!personKey) return setNobodys((old) => ({ value: edit(old ? old.value : initial) }));
    setHeld((old) => ({ personKey, value: edit(old.personKey === personKey ? old.value : initial) }));
  };
  if (!personKey) return [nobodys ? nobodys.value : initial, change];
  return [held.personKey === personKey ? held.value : initial, change];
}
