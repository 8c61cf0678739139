import { useState } from 'react';

import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { imService } from '../../../services/chat';
import type { IMessage } from '../../../services/chat/IMessage';
import { getMessageAbstract, isSystemAccount } from '../../../services/chat/messageAbstract';
import { noticeFromOrder, noticeFromText, parsePayload } from '../../../services/notices/noticeText';
import type { ConversationItem } from './useConversationRows';

export interface FoundMessage {
  id: string;
  row: ConversationItem;
  snippet: string;
}

const MAX_CONVERSATIONS = 15;
const MAX_MESSAGES = 100;

/** Searches the latest messages of the first conversations in the list, one conversation after the other. */
export function useMessageSearch(rows: ConversationItem[]) {
  const [found, setFound] = useState<FoundMessage[]>([]);
  const { busy, run } = useOneAtATime();

  const search = (words: string) =>
    run(async () => {
      const wanted = words.trim().toLowerCase();
      setFound([]);
      const all: FoundMessage[] = [];
      // Search the pinned conversations first: they may be old, but they matter to the user.
      const conversations = rows
        .filter(({ userID, groupID }) => userID && !groupID)
        .toSorted((a, b) => Number(b.pinned) - Number(a.pinned));
      for (const row of conversations.slice(0, MAX_CONVERSATIONS)) {
        const messages = await imService.getC2CHistoryMessages(row.userID!, MAX_MESSAGES);
        for (const [index, message] of messages.entries()) {
          const snippet = getMessageAbstract(message);
          if ([snippet, ...getNoticeTexts(message)].some((text) => text.toLowerCase().includes(wanted)))
            all.push({ id: `msg-${row.userID}-${message.id || index}`, row, snippet });
        }
      }
      setFound(all);
    });

  return { found, searching: busy, search, clear: () => setFound([]) };
}

/**
 * Returns the texts on a notification's card, except for its title. Labels are left out, because all cards have the
 * same ones.
 */
function getNoticeTexts(message: IMessage): string[] {
  const { isRevoked, senderId, type, content: text } = message;
  if (isRevoked || !isSystemAccount(senderId)) return [];
  const notice = type === 'text' ? noticeFromText(text, parsePayload(text)) : noticeFromOrder(message);
  return notice ? [notice.content, ...notice.details.map(({ value }) => value)] : [];
}
