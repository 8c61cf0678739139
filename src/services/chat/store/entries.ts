import { toWebUrl } from '../../../platform/otherApps/links';
import type { IGroupMessage, IMessage, MessageType } from '../IMessage';
import { getReplyAbstract, type QuotedMessage } from '../replyData';

/** One row of a conversation: a message, or a notice from the app itself. */
export interface Entry extends IMessage, Partial<Pick<IGroupMessage, 'senderName' | 'senderAvatar'>> {
  /** Stays the same when the message gets its id from the chat SDK. */
  key: string;
  /** Set for the user's own messages until the server has confirmed them. */
  sending?: 'underWay' | 'failed';
  /**
   * Set for a failed message that the server hasn't refused. `connection`: the app sends the message when the
   * connection is back. `user`: the user has to send the message again, for example after a restart. `agent`: the next
   * agent of customer service gets the message.
   */
  waitsFor?: 'connection' | 'user' | 'agent';
  failCode?: number;
  /** Upload progress of the message's file, from 0 to 1. */
  progress?: number;
  /** Whether the file is a copy from an earlier run. The copy is deleted after the message was sent. */
  hasKeptFile?: boolean;
  /** Type of the quoted message, needed if that message isn't loaded. */
  replyToType?: MessageType;
  /**
   * Id under which the chat SDK has created the message in this run of the app. Set at the first attempt to send the
   * message.
   */
  createdID?: string;
  /** Set for a notice that explains why the message above it was refused. */
  notice?: 'stranger' | 'blocked';
}

export const createVoiceEntry = (file: string, seconds: number) =>
  ({ type: 'voice', content: '语音消息', voiceUri: file, voiceDuration: seconds }) as const;

/** Returns the fields with which a reply describes the quoted message. */
export const getReplyFields = (entry: Entry | undefined) => ({
  replyToMessageId: entry?.id,
  replyToAbstract: entry && getReplyAbstract(entry),
  replyToSender: entry?.senderId,
  replyToType: entry?.type,
});

/** Returns the quoted message as the reply describes it. */
export const getQuotedMessage = (reply: Entry): QuotedMessage => ({
  id: reply.replyToMessageId ?? '',
  type: reply.replyToType ?? 'text',
  content: reply.replyToAbstract ?? '',
  senderId: reply.replyToSender ?? '',
});

/** Whether the server has the message. Only the id of such a message can be used to load older ones. */
const isConfirmed = ({ sending, notice }: Entry) => !sending && !notice;

const isSending = ({ sending }: Entry) => sending === 'underWay';

export const findOldestConfirmedID = (entries: Entry[]) => entries.find(isConfirmed)?.id;

/**
 * Converts a message to an entry. A message that this phone has sent keeps its local files, except for copies that are
 * deleted after sending. An emoji keeps its type, because it is shown larger than text.
 */
export function toEntry(message: IMessage | IGroupMessage, existing?: Entry): Entry {
  const entryWithFiles = existing?.hasKeptFile ? undefined : existing;
  const address = (uri: string | undefined) => (uri && toWebUrl(uri)) || (message.isMe ? uri : undefined);
  return {
    ...message,
    key: existing?.key ?? message.id,
    type: existing?.type === 'emoji' ? 'emoji' : message.type,
    imageUri: entryWithFiles?.imageUri ?? address(message.imageUri),
    videoUri: entryWithFiles?.videoUri ?? address(message.videoUri),
    videoSnapshotUri: entryWithFiles?.videoSnapshotUri ?? address(message.videoSnapshotUri),
    voiceUri: entryWithFiles?.voiceUri ?? address(message.voiceUri),
    ...(existing?.isRevoked && { isRevoked: true }),
  };
}

/**
 * Inserts an entry before the messages that are being sent. Those stay at the end until the server has confirmed their
 * order.
 */
export function insertBeforeOutgoing(entries: Entry[], entry: Entry): Entry[] {
  const end = entries.findLastIndex((entry) => !isSending(entry)) + 1;
  return [...entries.slice(0, end), entry, ...entries.slice(end)];
}

/** Inserts entries between the others by time. Used for entries that only this phone knows, such as unsent messages. */
export const insertByTime = (entries: Entry[], entriesToInsert: Entry[]): Entry[] =>
  entriesToInsert.reduce((all, entry) => {
    const next = all.findIndex(({ timestamp }) => timestamp > entry.timestamp);
    return next < 0 ? insertBeforeOutgoing(all, entry) : all.toSpliced(next, 0, entry);
  }, entries);

/**
 * Adds a message before those that are being sent. If the message is already shown, updates it in place, unless it was
 * still being sent.
 */
export function addOrUpdateMessage(entries: Entry[], message: IMessage): Entry[] {
  const existing = entries.find(({ id }) => id === message.id);
  const entry = toEntry(message, existing);
  if (existing && existing.sending !== 'underWay') return entries.map((each) => (each === existing ? entry : each));
  return insertBeforeOutgoing(existing ? entries.filter((each) => each !== existing) : entries, entry);
}

/**
 * Merges a page of the history, oldest first, into the entries. Uses the server's order, because clocks differ and
 * several messages can have the same second.
 *
 * Entries that only this phone knows stay behind the message that they followed. If no older message is loaded, they
 * are inserted by time.
 */
export function mergePage(entries: Entry[], page: IMessage[]): Entry[] {
  const pageIDs = new Set(page.map(({ id }) => id));
  const first = entries.findIndex((entry) => isConfirmed(entry) || pageIDs.has(entry.id));
  const isBeforeHistory = (entry: Entry, index: number) => (first < 0 || index < first) && !isSending(entry);
  const others = entries.filter((entry, index) => !isBeforeHistory(entry, index));
  return insertByTime(mergeInServerOrder(others, page, pageIDs), entries.filter(isBeforeHistory));
}

function mergeInServerOrder(entries: Entry[], page: IMessage[], pageIDs: Set<string>): Entry[] {
  const existingByID = new Map(entries.map((entry) => [entry.id, entry]));
  const pageEntries = page.map((message) => toEntry(message, existingByID.get(message.id)));
  const overlap = entries.findIndex(({ id }) => pageIDs.has(id));
  if (overlap < 0) return [...pageEntries, ...entries];

  const followers = new Map<string, Entry[]>();
  let previousID = '';
  for (const entry of entries.slice(overlap)) {
    if (pageIDs.has(entry.id)) followers.set((previousID = entry.id), []);
    else followers.get(previousID)!.push(entry);
  }
  const merged = pageEntries.flatMap((entry) => [entry, ...(followers.get(entry.id) ?? [])]);
  return [...entries.slice(0, overlap), ...merged.filter((entry) => !isSending(entry)), ...merged.filter(isSending)];
}

/**
 * Merges the newest page after the messages were loaded again.
 *
 * If the page contains none of the old entries, messages may be missing in between. So the old messages are removed,
 * except for unsent ones.
 */
export function mergeNewestPage(entries: Entry[], page: IMessage[], entriesBefore: Entry[]): Entry[] {
  const pageIDs = new Set(page.map(({ id }) => id));
  if (entriesBefore.some(({ id }) => pageIDs.has(id))) return mergePage(entries, page);
  const confirmedBefore = new Set(entriesBefore.filter(isConfirmed));
  const entriesOnPage = entries.filter(({ id }) => pageIDs.has(id));
  const newEntries = entries.filter((entry) => !pageIDs.has(entry.id) && !confirmedBefore.has(entry));
  const isFailed = ({ sending }: Entry) => sending === 'failed';
  const isOlder = (entry: Entry) => isConfirmed(entry) && entry.timestamp < (page[0]?.timestamp ?? 0);
  const rest = newEntries.filter((entry) => !isFailed(entry) && !isOlder(entry));
  return insertByTime(
    [...newEntries.filter(isOlder), ...mergePage(entriesOnPage, page), ...rest],
    newEntries.filter(isFailed),
  );
}
