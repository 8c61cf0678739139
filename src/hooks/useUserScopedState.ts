import { useState } from 'react';

import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';

/**
 * Like `useState`, but another user starts with `initial` again. Late updates that belong to the previous user are
 * ignored.
 */
export function useUserScopedState<T>(initial: T): [T, (edit: (old: T) => T) => void] {
  const { userKey } = useAuth();
  const [userState, setUserState] = useState({ userKey, value: initial });
  /**
   * Used while nobody is signed in. An input may still report a change when the sign-in screen opens, and this must not
   * replace the user's own state.
   */
  const [signedOutState, setSignedOutState] = useState(userKey ? undefined : { value: initial });

  const change = (edit: (old: T) => T) => {
    if (sessionState().userKey !== userKey) return;
    if (!userKey) return setSignedOutState((old) => ({ value: edit(old ? old.value : initial) }));
    setUserState((old) => ({ userKey, value: edit(old.userKey === userKey ? old.value : initial) }));
  };
  if (!userKey) return [signedOutState ? signedOutState.value : initial, change];
  return [userState.userKey === userKey ? userState.value : initial, change];
}
