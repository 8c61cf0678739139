import { useEffect, useEffectEvent } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import { imService } from '../../../services/chat';

/**
 * Wait before counting. Visible notifications are marked as read at once, and only those for which this has failed
 * should be counted.
 */
const COUNT_DELAY_MS = 1000;

/**
 * Returns how many messages are still unread although the conversation is open, because they couldn't be marked as
 * read.
 */
export function useRemainingUnreadCount(conversationID: string) {
  const { data: latest = 0, run } = useLatestResult(
    conversationID,
    async (id) => {
      const all = await imService.getConversationList();
      return all.find((each) => each.conversationID === id)?.unreadCount ?? 0;
    },
    { delayMs: COUNT_DELAY_MS },
  );
  const count = useEffectEvent(() => void run());

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const onUpdate = () => {
      clearTimeout(timer);
      timer = setTimeout(() => count(), COUNT_DELAY_MS);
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
