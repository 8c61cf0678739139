import { useEffect } from 'react';

import { unsentKey } from '../chat/store/unsentKey';
import { keptUnder } from '../keptList';
import { useAuth } from '../session/AuthContext';

/** Under which name the phone keeps what somebody has said to the service, apart from their chats. */
export const boxOf = (person: string) => `service ${person}`;

/** What waits for the service still has to arrive when the app was closed meanwhile, and nobody opens its page. */
export function useHeldTexts(): void {
  const { isLoggedIn, userKey } = useAuth();
  useEffect(() => {
    if (isLoggedIn && userKey) void deliver(userKey);
  }, [isLoggedIn, userKey]);
}

async function deliver(person: string): Promise<void> {
  if ((await keptUnder(unsentKey(boxOf(person)))).length === 0) return;
  const { goOnFor } = await import('./useServiceTalk');
  goOnFor(person);
}
