import { useState } from 'react';

import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { imService } from '../../../services/chat';
import type { IMessage } from '../../../services/chat/IMessage';
import { getMessageAbstract, isSystemAccount } from '../../../services/chat/messageAbstract';
import { noticeFromOrder, noticeFromText, parsePayload } from '../../../services/notices/noticeText';
import type { Row } from './useConversationRows';

export interface FoundMessage {
  id: string;
  row: Row;
  snippet: string;
}

const MOST_CONVERSATIONS = 15;
const MOST_MESSAGES = 100;

/** Looks for words in what was said lately, one conversation after the other. */
export function useHistorySearch(rows: Row[]) {
  const [found, setFound] = useState<FoundMessage[]>([]);
  const { busy, run } = useOneAtATime();

  const search = (words: string) =>
    run(async () => {
      const wanted = words.trim().toLowerCase();
      setFound([]);
      const all: FoundMessage[] = [];
      // In the order of the list: what is pinned may be old, and matters.
      const people = rows
        .filter(({ userID, groupID }) => userID && !groupID)
        .toSorted((a, b) => Number(b.pinned) - Number(a.pinned));
      for (const row of people.slice(0, MOST_CONVERSATIONS)) {
        const messages = await imService.getC2CHistoryMessages(row.userID!, MOST_MESSAGES);
        for (const [index, message] of messages.entries()) {
          const snippet = getMessageAbstract(message);
          if ([snippet, ...wordsOfNotice(message)].some((text) => text.toLowerCase().includes(wanted)))
            all.push({ id: `msg-${row.userID}-${message.id || index}`, row, snippet });
        }
      }
      setFound(all);
    });

  return { found, searching: busy, search, forget: () => setFound([]) };
}

/** What stands on a notice's card below its headline, without the labels, which all of its kind have. */
function wordsOfNotice(message: IMessage): string[] {
  const { isRevoked, senderId, type, content: text } = message;
  if (isRevoked || !isSystemAccount(senderId)) return [];
  const notice = type === 'text' ? noticeFromText(text, parsePayload(text)) : noticeFromOrder(message);
  return notice ? [notice.content, ...notice.details.map(({ value }) => value)] : [];
}
