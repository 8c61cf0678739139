import { useEffect } from 'react';

import { useIsAppInForeground } from '../../platform/device/useIsAppInForeground';
import { useIsScreenVisible } from '../navigation/useIsScreenVisible';
import { imService } from './IMService';
import type { UpdatedConversation } from './lastMessageCache';

/** Whether the user can see this screen: the screen is visible, and the app is in the foreground. */
export function useIsVisibleToUser(): boolean {
  const isAppInFront = useIsAppInForeground();
  return useIsScreenVisible() && isAppInFront;
}

/** Marks a conversation and its new messages as read, but only while the user can see the screen. */
export function useMarkReadWhileVisible(conversationID: string | undefined): void {
  const seen = useIsVisibleToUser() ? conversationID : undefined;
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
