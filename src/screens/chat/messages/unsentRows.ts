import { useMemo, useSyncExternalStore } from 'react';

import { imService } from '../../../services/chat';
import type { Conversation } from '../../../services/chat/conversations';
import { previewOf } from '../../../services/chat/imHelpers';
import { unsentOf, type Kept } from '../../../services/chat/store/unsent';
import type { Row } from './useConversationRows';

/** What the user has yet to send, also from earlier runs. */
export function useUnsent(user: string | undefined): Kept[] {
  const unsent = useMemo(() => unsentOf(user ?? ''), [user]);
  return useSyncExternalStore(unsent.subscribe, unsent.getAll);
}

/** Talks that nobody but this phone knows of, since their first words have not gone out. */
export async function begunHere(listed: Conversation[], user: string): Promise<Conversation[]> {
  const begun = new Set(
    unsentOf(user)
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
      showName: friendRemark || userProfile?.nickName || userID,
      faceUrl: userProfile?.faceUrl,
      unreadCount: 0,
      lastMessageTime: 0,
      isPinned: false,
    }));
}

export const UNSENT = '[未发送]';

/** A row whose last words have not gone out says so. */
export function withUnsent(row: Row, unsent: Kept[]): Row {
  const last = unsent.findLast(({ conversationID }) => conversationID === row.id)?.entry;
  // Where the chat service tells of one that failed, its clock says nothing about which was written last.
  if (!last || (!row.mark && last.timestamp < row.saidAt)) return row;
  const mark = last.sending === 'failed' ? UNSENT : '[发送中]';
  return { ...row, mark, mess: previewOf(last), saidAt: last.timestamp };
}
