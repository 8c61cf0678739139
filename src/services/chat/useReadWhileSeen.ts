import { useEffect } from 'react';

import { useAppInFront } from '../../platform/device/useAppInFront';
import { useIsScreenVisible } from '../navigation/useIsScreenVisible';
import { imService } from './IMService';
import type { UpdatedConversation } from './lastMessages';

/** Whether people really look at this screen: the app is in front of them, too. */
export function useSeen(): boolean {
  const isAppInFront = useAppInFront();
  return useIsScreenVisible() && isAppInFront;
}

/** Marks a conversation read, and what arrives in it, but only while people really look at it. */
export function useReadWhileSeen(conversationID: string | undefined): void {
  const seen = useSeen() ? conversationID : undefined;
  useEffect(() => {
    if (!seen) return undefined;
    const mark = () => void imService.markConversationAsRead(seen);
    const onUpdate = (updates: UpdatedConversation[]) => {
      if (updates.some((each) => each.conversationID === seen && each.unreadCount)) mark();
    };
    mark();
    imService.addConversationUpdateListener(onUpdate);
    return () => {
      imService.removeConversationUpdateListener(onUpdate);
      mark();
    };
  }, [seen]);
}
