import { useEffect } from 'react';

import { getUnsentKey } from '../chat/store/unsentKey';
import { loadList } from '../chat/storedList';
import { useAuth } from '../session/AuthContext';

/** Key under which the phone stores unsent messages to customer service, apart from those to friends. */
export const serviceOutboxKey = (userKey: string) => `service ${userKey}`;

/**
 * Delivers messages to customer service that were still unsent when the app was closed, even if the user doesn't open
 * the chat.
 */
export function useSendUnsentServiceMessages(): void {
  const { isLoggedIn, userKey } = useAuth();
  useEffect(() => {
    if (isLoggedIn && userKey) void resumeUnsent(userKey);
  }, [isLoggedIn, userKey]);
}

async function resumeUnsent(userKey: string): Promise<void> {
  if ((await loadList(getUnsentKey(serviceOutboxKey(userKey)))).length === 0) return;
  const { sendUnsentServiceMessages } = await import('./useServiceChat');
  sendUnsentServiceMessages(userKey);
}
