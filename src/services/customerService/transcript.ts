import { readNumber, readText } from '../../api/core/fields';
import type { ConversationStore } from '../chat/store/ConversationStore';
import type { Entry } from '../chat/store/entries';

/** Something said that is no chat message: by the app, or to it. */
export interface Line {
  key: string;
  by: 'user' | 'service' | 'system';
  text: string;
  /** Seconds, by the phone's clock. */
  at: number;
  /** Says that this session has ended; the agent's own words on it take its place. */
  endOf?: number;
}

export interface Row {
  key: string;
  by: Line['by'];
  entry: Entry;
  /** Empty for what only this phone knows. */
  conversationID: string;
}

/** All that was said, oldest first. The messages keep the order of the chat service. */
export function rowsOf(lines: Line[], stores: Pick<ConversationStore, 'id' | 'getShown'>[], behind: number): Row[] {
  const talks = stores.map(({ id, getShown }) => getShown().entries.flatMap((entry) => rowOf(entry, id) ?? []));
  const ended = new Set(talks.flat().map(({ entry }) => endOf(entry)));
  const own = lines.filter(({ endOf: session }) => session === undefined || !ended.has(Number(session)));
  const ownRows = own.map((line) => rowOfLine(line, behind));
  return [...talks, ownRows].reduce(merged, []);
}

/** Two orders in one, neither of them changed. */
function merged(first: Row[], second: Row[]): Row[] {
  const rows: Row[] = [];
  let next = 0;
  for (const row of second) {
    while (next < first.length && first[next]!.entry.timestamp <= row.entry.timestamp) rows.push(first[next++]!);
    rows.push(row);
  }
  return [...rows, ...first.slice(next)];
}

export const rowOfLine = ({ key, by, text, at }: Line, behind = 0): Row => ({
  key,
  by,
  conversationID: '',
  entry: {
    key,
    id: key,
    type: 'text',
    content: text,
    senderId: '',
    isMe: by === 'user',
    time: '',
    timestamp: at + behind,
  },
});

const endOf = ({ customPayload: notice, isMe }: Entry) =>
  !isMe && notice?.type === 'session_ended' ? readNumber(notice.sessionId ?? notice.session_id) : undefined;

function rowOf(entry: Entry, conversationID: string): Row | undefined {
  const { key, isMe, isRevoked, notice, customPayload, type, content } = entry;
  if (notice) return undefined;
  const system = (words: string): Row => ({
    key,
    by: 'system',
    conversationID,
    entry: { ...entry, type: 'text', content: words },
  });
  if (isRevoked) return system(isMe ? '你已撤回该条消息' : '对方已撤回一条消息');
  if (customPayload?.type === 'session_ended') return system(readText(customPayload.message) || '客服已结束本次会话');
  // The app greets in their name.
  if (customPayload?.type === 'session_claimed') return undefined;
  if (type === 'text' && content.trim() === '') return undefined;
  return { key, by: isMe ? 'user' : 'service', entry, conversationID };
}
