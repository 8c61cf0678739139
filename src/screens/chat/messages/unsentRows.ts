import { useMemo, useSyncExternalStore } from 'react';

import { imService } from '../../../services/chat';
import type { Conversation } from '../../../services/chat/conversations';
import { getMessagePreview } from '../../../services/chat/imHelpers';
import { conversationStores } from '../../../services/chat/store/conversationStores';
import type { Entry } from '../../../services/chat/store/entries';
import { getUnsentMessageStore, type UnsentEntry } from '../../../services/chat/store/unsentMessages';
import { pickDisplayName } from '../../../services/people/displayName';
import type { ConversationItem } from './useConversationRows';

/** Returns the user's unsent messages of all conversations, including those from before a restart. */
export function useUnsentMessages(userKey: string | undefined): UnsentEntry[] {
  const unsent = useMemo(() => getUnsentMessageStore(userKey ?? ''), [userKey]);
  return useSyncExternalStore(unsent.subscribe, unsent.getAll);
}

/** Returns conversations that only this phone knows, because their first message hasn't been sent yet. */
export async function findUnsentConversations(listed: Conversation[], userKey: string): Promise<Conversation[]> {
  const localIDs = new Set(
    getUnsentMessageStore(userKey)
      .getAll()
      .map(({ conversationID }) => conversationID),
  );
  for (const { conversationID } of listed) localIDs.delete(conversationID);
  const friends = localIDs.size > 0 ? await imService.getFriendList() : [];
  return friends
    .filter(({ userID }) => localIDs.has(`c2c_${userID}`))
    .map(({ userID = '', friendRemark, userProfile }) => ({
      conversationID: `c2c_${userID}`,
      type: 'C2C',
      userID,
      showName: pickDisplayName(userID, friendRemark, userProfile?.nickName),
      faceUrl: userProfile?.faceUrl,
      unreadCount: 0,
      lastMessageTime: 0,
      isPinned: false,
    }));
}

/**
 * Finds out whether messages have arrived that were being sent when the app was closed. To do so, loads the
 * conversations of these messages.
 */
export function loadInterruptedConversations(userKey: string): void {
  const interrupted = getUnsentMessageStore(userKey)
    .getAll()
    .filter(({ entry }) => entry.waitsFor === 'user' && entry.id !== entry.key);
  for (const id of new Set(interrupted.map(({ conversationID }) => conversationID))) {
    const store = conversationStores.get(id);
    if (store.getState().phase === 'loading') void store.loadNewest();
  }
}

export const UNSENT_LABEL = '[未发送]';

/**
 * Shows the last unsent message in the row of its conversation.
 *
 * A message that the server hasn't refused is always shown, because it may still be sent. A refused message is only
 * shown until a newer message arrives.
 */
export function withUnsentMessage(row: ConversationItem, unsent: UnsentEntry[]): ConversationItem {
  const hasArrived = ({ id }: Entry) => id === row.lastMessageID && !row.statusText;
  const own = unsent.filter(({ conversationID, entry }) => conversationID === row.id && !hasArrived(entry));
  const isLast = ({ timestamp }: Entry) => Boolean(row.statusText) || timestamp >= row.lastMessageTime;
  const last = own.findLast(({ entry }) => entry.sending === 'underWay' || entry.waitsFor || isLast(entry))?.entry;
  if (!last) return row;
  const statusText = last.sending === 'failed' ? UNSENT_LABEL : '[发送中]';
  return {
    ...row,
    statusText,
    mess: getMessagePreview(last),
    lastMessageTime: Math.max(row.lastMessageTime, last.timestamp),
  };
}
