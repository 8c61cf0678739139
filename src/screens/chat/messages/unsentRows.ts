import { useMemo, useSyncExternalStore } from 'react';

import { imService } from '../../../services/chat';
import type { Conversation } from '../../../services/chat/conversations';
import { getMessagePreview } from '../../../services/chat/imHelpers';
import { conversationStores } from '../../../services/chat/store/conversationStores';
import type { Entry } from '../../../services/chat/store/entries';
import { getUnsentMessages, type UnsentEntry } from '../../../services/chat/store/unsentMessages';
import { pickDisplayName } from '../../../services/people/displayName';
import type { Row } from './useConversationRows';

/** What the user has yet to send, also from earlier runs. */
export function useUnsent(user: string | undefined): UnsentEntry[] {
  const unsent = useMemo(() => getUnsentMessages(user ?? ''), [user]);
  return useSyncExternalStore(unsent.subscribe, unsent.getAll);
}

/** Talks that nobody but this phone knows of, since their first words have not gone out. */
export async function begunHere(listed: Conversation[], user: string): Promise<Conversation[]> {
  const begun = new Set(
    getUnsentMessages(user)
      .getAll()
      .map(({ conversationID }) => conversationID),
  );
  for (const { conversationID } of listed) begun.delete(conversationID);
  const friends = begun.size > 0 ? await imService.getFriendList() : [];
  return friends
    .filter(({ userID }) => begun.has(`c2c_${userID}`))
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

/** The app may have closed before it heard that they had arrived: then their conversations know. */
export function lookForArrived(user: string): void {
  const mayHave = getUnsentMessages(user)
    .getAll()
    .filter(({ entry }) => entry.waits === 'word' && entry.id !== entry.key);
  for (const id of new Set(mayHave.map(({ conversationID }) => conversationID))) {
    const store = conversationStores.get(id);
    if (store.getState().phase === 'loading') void store.loadNewest();
  }
}

export const UNSENT = '[未发送]';

/**
 * As long as something waits, its row says so. What was refused stands in the conversation, and here only as long as
 * nothing has been said since.
 */
export function withUnsent(row: Row, unsent: UnsentEntry[]): Row {
  const hasArrived = ({ id }: Entry) => id === row.lastID && !row.mark;
  const own = unsent.filter(({ conversationID, entry }) => conversationID === row.id && !hasArrived(entry));
  const isLast = ({ timestamp }: Entry) => Boolean(row.mark) || timestamp >= row.saidAt;
  const last = own.findLast(({ entry }) => entry.sending === 'underWay' || entry.waits || isLast(entry))?.entry;
  if (!last) return row;
  const mark = last.sending === 'failed' ? UNSENT : '[发送中]';
  return { ...row, mark, mess: getMessagePreview(last), saidAt: Math.max(row.saidAt, last.timestamp) };
}
