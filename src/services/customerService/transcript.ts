import { readText } from '../../api/core/fields';
import { randomText } from '../../platform/crypto/randomText';
import type { CustomPayload, IMessage } from '../chat/IMessage';
import type { ConversationStore } from '../chat/store/ConversationStore';
import type { Entry } from '../chat/store/entries';
import { readPayload } from '../notices/readNotice';

/** Something said that is no chat message: by the app, or to it. */
export interface Line {
  key: string;
  by: 'user' | 'service' | 'system';
  text: string;
  /** Seconds, by the phone's clock. */
  at: number;
  /** When the newest message was written that stood above it, by the clock of the chat. */
  after?: number;
  /** Of an answer out of the help centre: its question, and others that are near to it. */
  title?: string;
  related?: string[];
  /** Says the same as this notice of the service, whose own words take its place when they come. */
  notice?: string;
  /** It says that words may not get through to this conversation, and goes once some have. */
  doubts?: string;
  /** It tells what the user has done, which the service would tell as its own doing. */
  stands?: boolean;
  /** Of something that has yet to arrive: all that it consists of, and how far it has got. */
  entry?: Entry;
  /** Until when it stays here, where that is no failure. */
  waits?: string;
}

export interface Row extends Pick<Line, 'key' | 'by' | 'title' | 'related' | 'waits'> {
  entry: Entry;
  /** Empty for what only this phone knows. */
  conversationID: string;
  /** Of a message on its way: since when, by the phone's clock. */
  since?: number;
}

type Talk = Pick<ConversationStore, 'id' | 'getShown'>;

/** Clocks that differ by less are the same; a message takes its time, too. */
const SAME_TIME_S = 2;

/** What the app itself has said, among the messages of the agents. */
export class Transcript {
  private lines: Line[] = [];
  private rows: Row[] = [];
  /** How far the phone's clock is behind that of the chat, in seconds: the quickest message so far tells it best. */
  private behind?: number;

  /** A message that was written at this time, by the clock of the chat, has just come. */
  learnTime(timestamp: number): void {
    this.behind = Math.max(this.behind ?? -Infinity, timestamp - Date.now() / 1000);
  }

  /** When the newest message was written that stands there, by the clock of the chat. */
  newest = () => this.rows.findLast(({ conversationID }) => conversationID)?.entry.timestamp;

  /** Yields the key of the new line. */
  add(line: Pick<Line, 'by' | 'text'> & Partial<Line>): string {
    const key = `line_${randomText()}`;
    this.lines = [...this.lines, { key, at: Date.now() / 1000, after: this.newest(), ...line }];
    return key;
  }

  drop(dropped: string | undefined): void {
    this.lines = this.lines.filter(({ key }) => key !== dropped);
  }

  /** All of it as it stands now, with what has yet to arrive. */
  read(talks: Talk[], unsent: Line[]): Row[] {
    const { behind = 0 } = this;
    // What the app says to a question may be as old.
    const lines = [...unsent, ...this.lines].toSorted((one, other) => one.at - other.at);
    return (this.rows = rowsOf(lines, talks, Math.abs(behind) > SAME_TIME_S ? behind : 0));
  }
}

/** All that was said, oldest first. The messages keep the order of the chat service. */
export function rowsOf(lines: Line[], stores: Talk[], behind: number): Row[] {
  const said = new Map(lines.map(({ notice, stands }) => [notice, stands]));
  const told = new Set<string>();
  const talks = stores.map(({ id, getShown }) =>
    getShown().entries.flatMap((entry) => {
      const notice = noticeIn(entry, id);
      // The service may repeat itself. When it has no words of its own, those of the app stand.
      const hasWords = readText(recordIn(entry)?.message) !== '' && !said.get(notice);
      if (notice && (told.has(notice) || (said.has(notice) && !hasWords))) return [];
      const row = rowOf(entry, id, behind);
      if (notice && row) told.add(notice);
      return row ?? [];
    }),
  );
  const lastSent = Math.max(0, ...talks.flat().map(({ by, entry }) => (by === 'user' ? entry.timestamp : 0)));
  const hasArrived = (doubted: string, since: number) =>
    talks.flat().some(({ by, conversationID, entry }) => {
      const isThere = conversationID === doubted && entry.timestamp >= Math.floor(since + behind);
      return by === 'user' && isThere && !entry.sending;
    });
  const own = lines.filter(
    ({ notice, doubts, at }) => !(notice && told.has(notice)) && !(doubts && hasArrived(doubts, at)),
  );
  const ownRows = own
    .map((line) => rowOfLine(isLeaving(line) ? { ...line, after: Math.max(line.after ?? 0, lastSent) } : line, behind))
    .toSorted((one, other) => one.entry.timestamp - other.entry.timestamp);
  return [...talks, ownRows].reduce(merged, []);
}

/** It stands behind whatever was written before it, also when that has arrived meanwhile. */
const isLeaving = ({ entry }: Line) => entry?.sending === 'underWay';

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

export const rowOfLine = ({ key, by, text, at, after = 0, title, related, entry, waits }: Line, behind = 0): Row => ({
  key,
  by,
  title,
  related,
  waits,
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
    ...entry,
    // Messages tell no more than the second: one of the same second that wasn't there yet comes after.
    timestamp: Math.max(after, Math.floor(at + behind) - 0.5),
  },
});

export const noticeName = (type: 'session_ended' | 'session_claimed', sessionId: unknown, conversationID: string) =>
  `${type} ${readText(sessionId)} ${conversationID}`;

/** What a message carries for programs. The service's notices may also come as the text of one. */
export function recordIn({ customPayload, isMe, type, content }: IMessage): Partial<CustomPayload> | undefined {
  const isRecord = !isMe && type === 'text' && content.trimStart().startsWith('{');
  return customPayload ?? (isRecord ? readPayload(content) : undefined);
}

export function noticeIn(entry: Entry, conversationID: string): string | undefined {
  const notice = recordIn(entry);
  const type = notice?.type;
  if (entry.isMe || (type !== 'session_ended' && type !== 'session_claimed')) return undefined;
  return noticeName(type, notice?.sessionId ?? notice?.session_id, conversationID);
}

function rowOf(told: Entry, conversationID: string, behind: number): Row | undefined {
  // Until the service has it, a message bears the phone's time.
  const entry = told.sending ? { ...told, timestamp: told.timestamp + behind } : told;
  const { key, isMe, isRevoked, notice, type, content } = entry;
  if (notice) return undefined;
  const record = recordIn(entry);
  const system = (words: string): Row => ({
    key,
    by: 'system',
    conversationID,
    entry: { ...entry, type: 'text', content: words },
  });
  if (isRevoked) return system(isMe ? '你已撤回该条消息' : '对方已撤回一条消息');
  if (record?.type === 'session_ended') return system(readText(record.message) || '会话已结束');
  if (record?.type === 'session_claimed') {
    const words = readText(record.message);
    return words ? { ...system(words), by: 'service' } : undefined;
  }
  if (type === 'text' && content.trim() === '') return undefined;
  return { key, by: isMe ? 'user' : 'service', entry, conversationID, since: told.timestamp };
}
