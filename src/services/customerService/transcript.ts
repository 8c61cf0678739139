import { readText } from '../../api/core/fields';
import { createRandomId } from '../../platform/crypto/randomId';
import type { CustomPayload, IMessage } from '../chat/IMessage';
import type { ConversationStore } from '../chat/store/ConversationStore';
import type { Entry } from '../chat/store/entries';
import { parsePayload } from '../notices/noticeText';

/** A line that isn't a chat message. It comes from the app itself, or is a question that the app has answered. */
export interface LocalLine {
  key: string;
  by: 'user' | 'service' | 'system';
  text: string;
  /** In seconds, by the phone's clock. */
  at: number;
  /** Time of the newest chat message above this line, by the chat server's clock. The line stays below that message. */
  after?: number;
  /** The question from the help centre that `text` answers. `related` holds similar questions. */
  title?: string;
  related?: string[];
  /**
   * Identifies the chat notice that says the same as this line, such as the end of a session. If the notice has a text,
   * it replaces this line.
   */
  noticeKey?: string;
  /**
   * Set if the line warns that messages may not arrive in this conversation. The line disappears once a message has
   * arrived.
   */
  deliveryWarningFor?: string;
  /** Set if the line says that a message wasn't sent. The line disappears when the message is sent again. */
  failedMessageKey?: string;
  /**
   * Whether the line replaces the chat notice. Needed when the user ended the session, because the notice would say
   * that the agent did.
   */
  overridesNotice?: boolean;
}

export interface TranscriptRow extends Pick<LocalLine, 'key' | 'by' | 'title' | 'related'> {
  entry: Entry;
  /** Empty for lines that exist only on this phone. */
  conversationID: string;
  /**
   * For a message that is being sent: when the user sent it, in seconds by the phone's clock. Shows whether sending
   * takes long.
   */
  since?: number;
}

type AgentConversation = Pick<ConversationStore, 'id' | 'getState'>;

/** Smaller differences between the clocks are ignored, because messages also take time to arrive. */
const MAX_CLOCK_DIFFERENCE_S = 2;

/** Merges the app's own lines with the chat messages of all agents. */
export class Transcript {
  private lines: LocalLine[] = [];
  private rows: TranscriptRow[] = [];
  /** Seconds by which the phone's clock is behind the chat server's. The fastest message gives the best estimate. */
  private clockLag?: number;

  /**
   * Updates `clockLag` when a new message arrives. `timestamp` is the time of the message by the chat server's clock.
   */
  updateClockLag(timestamp: number): void {
    this.clockLag = Math.max(this.clockLag ?? -Infinity, timestamp - Date.now() / 1000);
  }

  /** Returns the key of the new line. */
  add(line: Pick<LocalLine, 'by' | 'text'> & Partial<LocalLine>): string {
    const key = `line_${createRandomId()}`;
    // Ignore unsent messages when adding a question: the question itself and later questions are still among them. Below
    // these messages, the question would appear after an answer from the same second.
    const isAbove = ({ conversationID, entry }: TranscriptRow) =>
      conversationID !== '' && !(line.by === 'user' && entry.sending);
    const after = this.rows.findLast(isAbove)?.entry.timestamp;
    this.lines = [...this.lines, { key, at: Date.now() / 1000, after, ...line }];
    return key;
  }

  remove(removedKey: string | undefined): void {
    this.lines = this.lines.filter(({ key }) => key !== removedKey);
  }

  updateRows(conversations: AgentConversation[]): TranscriptRow[] {
    const { clockLag = 0 } = this;
    return (this.rows = buildRows(
      this.lines,
      conversations,
      Math.abs(clockLag) > MAX_CLOCK_DIFFERENCE_S ? clockLag : 0,
    ));
  }
}

/** Returns all rows, oldest first. Chat messages keep the order of the chat service. */
export function buildRows(lines: LocalLine[], conversations: AgentConversation[], clockLag: number): TranscriptRow[] {
  const overridesByNotice = new Map(lines.map(({ noticeKey, overridesNotice }) => [noticeKey, overridesNotice]));
  const shownNotices = new Set<string>();
  const messageRows = conversations.map(({ id, getState }) =>
    getState().entries.flatMap((entry) => {
      const noticeKey = findNoticeKey(entry, id);
      // The chat service may send a notice twice, so show it once. If the notice has no text, show the app's own line
      // instead.
      const hasWords = readText(readMessagePayload(entry)?.message) !== '' && !overridesByNotice.get(noticeKey);
      if (noticeKey && (shownNotices.has(noticeKey) || (overridesByNotice.has(noticeKey) && !hasWords))) return [];
      const row = messageToRow(entry, id, clockLag);
      if (noticeKey && row) shownNotices.add(noticeKey);
      return row ?? [];
    }),
  );
  const hasArrived = (warnedConversation: string, since: number) =>
    messageRows.flat().some(({ by, conversationID, entry }) => {
      const isThere = conversationID === warnedConversation && entry.timestamp >= Math.floor(since + clockLag);
      return by === 'user' && isThere && !entry.sending;
    });
  const isFailed = (key: string) =>
    messageRows.flat().some(({ entry }) => entry.key === key && entry.sending === 'failed');
  const shownLines = lines.filter(
    ({ noticeKey, deliveryWarningFor, failedMessageKey, at }) =>
      !(noticeKey && shownNotices.has(noticeKey)) &&
      !(deliveryWarningFor && hasArrived(deliveryWarningFor, at)) &&
      (failedMessageKey === undefined || isFailed(failedMessageKey)),
  );
  const lineRows = shownLines
    .map((line) => lineToRow(line, clockLag))
    .toSorted((one, other) => one.entry.timestamp - other.entry.timestamp);
  const firstTime = Math.max(...conversations.map(findStartOfLoadedMessages));
  const isInLoadedPart = ({ entry }: TranscriptRow) => Boolean(entry.sending) || entry.timestamp >= firstTime;
  return [...messageRows.map((rows) => rows.filter(isInLoadedPart)), lineRows].reduce(mergeByTime, []);
}

/**
 * Returns the time of the oldest loaded message if older ones can still be loaded, and otherwise `-Infinity`. Earlier
 * messages with other agents stay hidden until the older ones are loaded: otherwise, messages would be missing in the
 * middle of the talk.
 */
function findStartOfLoadedMessages({ getState }: AgentConversation): number {
  const { entries, hasOlder, olderStatus } = getState();
  const oldest = entries.find(({ sending }) => !sending);
  return hasOlder && olderStatus !== 'failed' && oldest ? oldest.timestamp : -Infinity;
}

/** Merges two lists by time, without changing the order within either of them. */
function mergeByTime(first: TranscriptRow[], second: TranscriptRow[]): TranscriptRow[] {
  const rows: TranscriptRow[] = [];
  let next = 0;
  for (const row of second) {
    while (next < first.length && first[next]!.entry.timestamp <= row.entry.timestamp) rows.push(first[next++]!);
    rows.push(row);
  }
  return [...rows, ...first.slice(next)];
}

export const lineToRow = (
  { key, by, text, at, after = 0, title, related }: LocalLine,
  clockLag = 0,
): TranscriptRow => ({
  key,
  by,
  title,
  related,
  conversationID: '',
  since: at,
  entry: {
    key,
    id: key,
    type: 'text',
    content: text,
    senderId: '',
    isMe: by === 'user',
    time: '',
    // Chat messages have whole seconds. Subtract half a second, so that a chat message that arrives later in the same
    // second appears below this line.
    timestamp: Math.max(after, Math.floor(at + clockLag) - 0.5),
  },
});

export const buildNoticeKey = (type: 'session_ended' | 'session_claimed', sessionId: unknown, conversationID: string) =>
  `${type} ${readText(sessionId)} ${conversationID}`;

/**
 * Returns the structured data of a message. Notices of the customer service may also arrive as JSON in a text message.
 */
export function readMessagePayload({
  customPayload,
  isMe,
  type,
  content,
}: IMessage): Partial<CustomPayload> | undefined {
  const isRecord = !isMe && type === 'text' && content.trimStart().startsWith('{');
  return customPayload ?? (isRecord ? parsePayload(content) : undefined);
}

export function findNoticeKey(entry: Entry, conversationID: string): string | undefined {
  const payload = readMessagePayload(entry);
  const type = payload?.type;
  if (entry.isMe || (type !== 'session_ended' && type !== 'session_claimed')) return undefined;
  return buildNoticeKey(type, payload?.sessionId ?? payload?.session_id, conversationID);
}

function messageToRow(message: Entry, conversationID: string, clockLag: number): TranscriptRow | undefined {
  // Until a message has been delivered, its time comes from the phone's clock. Convert it to the chat server's time.
  const entry = message.sending ? { ...message, timestamp: message.timestamp + clockLag } : message;
  const { key, isMe, isRevoked, notice, type, content } = entry;
  if (notice) return undefined;
  const payload = readMessagePayload(entry);
  const toSystemRow = (words: string): TranscriptRow => ({
    key,
    by: 'system',
    conversationID,
    entry: { ...entry, type: 'text', content: words },
  });
  if (isRevoked) return toSystemRow(isMe ? '你已撤回该条消息' : '对方已撤回一条消息');
  if (payload?.type === 'session_ended') return toSystemRow(readText(payload.message) || '会话已结束');
  if (payload?.type === 'session_claimed') {
    const words = readText(payload.message);
    return words ? { ...toSystemRow(words), by: 'service' } : undefined;
  }
  if (type === 'text' && content.trim() === '') return undefined;
  return { key, by: isMe ? 'user' : 'service', entry, conversationID, since: message.timestamp };
}
