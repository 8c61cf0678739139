import { useEffect, useEffectEvent } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import { imService } from '../../../services/chat';

/** What people see is marked read at once. Only what still counts after this is worth telling. */
const PAUSE_MS = 1000;

/** How much of a conversation stays unread although it is open: marking it has not worked. */
export function useUnread(conversationID: string) {
  const { latest = 0, run } = useLatestResult(
    conversationID,
    async (id) => {
      const all = await imService.getConversationList();
      return all.find((each) => each.conversationID === id)?.unreadCount ?? 0;
    },
    { delayMs: PAUSE_MS },
  );
  const count = useEffectEvent(() => void run());

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const onUpdate = () => {
      clearTimeout(timer);
      timer = setTimeout(() => count(), PAUSE_MS);
    };
    imService.addConversationUpdateListener(onUpdate);
    return () => {
      clearTimeout(timer);
      imService.removeConversationUpdateListener(onUpdate);
    };
  }, []);

  const clear = async () => {
    await imService.markConversationAsRead(conversationID);
    await run();
  };
  return { unread: latest, clear };
}
