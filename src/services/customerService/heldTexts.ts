import { useEffect } from 'react';

import { loadSharedCode } from '../../platform/page/sharedCode';
import { storage } from '../../platform/storage/storage';
import { useAuth } from '../session/AuthContext';

/** Where the phone keeps what somebody wrote to the service before anybody took their case. */
export const heldKey = (user: string) => `@cs_held:${user}`;

/** They still have to arrive when the app was closed meanwhile. */
export function useHeldTexts(): void {
  const { isLoggedIn, personKey } = useAuth();
  useEffect(() => {
    if (isLoggedIn && personKey) void deliver(personKey);
  }, [isLoggedIn, personKey]);
}

async function deliver(user: string): Promise<void> {
  if (!(await storage.getItem(heldKey(user)))) return;
  // The service's page needs it too, so it has no part of its own that would bring the shared code along.
  await loadSharedCode();
  const { talkOf } = await import('./useServiceTalk');
  talkOf(user).goOn();
}
