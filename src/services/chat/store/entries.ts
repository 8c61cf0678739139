import { webAddress } from '../../../platform/otherApps/links';
import type { IGroupMessage, IMessage, MessageType } from '../IMessage';
import { getReplyAbstract, type Quoted } from '../replyData';

/** One line of a conversation: a message, or something that the app itself has to say. */
export interface Entry extends IMessage, Partial<Pick<IGroupMessage, 'senderName' | 'senderAvatar'>> {
  /** Stays the same when a sent message gets its id from the service. */
  key: string;
  /** Of an own message that the service has not confirmed. */
  sending?: 'underWay' | 'failed';
  /** Of a failed one that nobody has refused: it leaves once the line is back, or, after a restart, once one says so. */
  waits?: 'line' | 'word';
  /** Why it failed, where the service told. */
  failCode?: number;
  /** How much of its file has been stored, from 0 to 1. */
  progress?: number;
  /** Its file is a copy of an earlier run, which goes once it has been sent. */
  hasKeptFile?: boolean;
  /** What it answers, for when that isn't loaded. */
  replyToType?: MessageType;
  /** What the chat service knows its content by in this run, which it gets when it is first sent. */
  made?: string;
  /** In place of a message that was refused. */
  notice?: 'stranger' | 'blocked';
}

/** A recording that is about to be sent. */
export const voiceEntry = (file: string, seconds: number) =>
  ({ type: 'voice', content: '语音消息', voiceUri: file, voiceDuration: seconds }) as const;

/** What a reply says of the message that it answers. */
export const quoteOf = (entry: Entry | undefined) => ({
  replyToMessageId: entry?.id,
  replyToAbstract: entry && getReplyAbstract(entry),
  replyToSender: entry?.senderId,
  replyToType: entry?.type,
});

/** The same, read back. */
export const quotedIn = (reply: Entry): Quoted => ({
  id: reply.replyToMessageId ?? '',
  type: reply.replyToType ?? 'text',
  content: reply.replyToAbstract ?? '',
  senderId: reply.replyToSender ?? '',
});

/** The service knows it, so that older ones can be asked for from here. */
const isConfirmed = ({ sending, notice }: Entry) => !sending && !notice;

const isUnderWay = ({ sending }: Entry) => sending === 'underWay';

export const oldestConfirmed = (entries: Entry[]) => entries.find(isConfirmed)?.id;

/**
 * A message as the service tells it. What this phone has sent keeps its own files, which are there already, and an
 * emoji its size.
 */
export function entryOf(message: IMessage | IGroupMessage, held?: Entry): Entry {
  const own = held?.hasKeptFile ? undefined : held;
  const address = (uri: string | undefined) => (uri && webAddress(uri)) || (message.isMe ? uri : undefined);
  return {
    ...message,
    key: held?.key ?? message.id,
    type: held?.type === 'emoji' ? 'emoji' : message.type,
    imageUri: own?.imageUri ?? address(message.imageUri),
    videoUri: own?.videoUri ?? address(message.videoUri),
    videoSnapshotUri: own?.videoSnapshotUri ?? address(message.videoSnapshotUri),
    voiceUri: own?.voiceUri ?? address(message.voiceUri),
    ...(held?.isRevoked && { isRevoked: true }),
  };
}

/** Before the messages that are still under way, which stay last until the service has put them in order. */
export function withNext(entries: Entry[], entry: Entry): Entry[] {
  const end = entries.findLastIndex((entry) => !isUnderWay(entry)) + 1;
  return [...entries.slice(0, end), entry, ...entries.slice(end)];
}

/** What did not go out in an earlier run, among the messages of its time. */
export const withFormer = (entries: Entry[], former: Entry[]): Entry[] =>
  former.reduce((all, entry) => {
    const next = all.findIndex(({ timestamp }) => timestamp > entry.timestamp);
    return next < 0 ? withNext(all, entry) : all.toSpliced(next, 0, entry);
  }, entries);

/** A message that has just been said, or one that is known and has changed. */
export function withMessage(entries: Entry[], message: IMessage): Entry[] {
  const held = entries.find(({ id }) => id === message.id);
  const entry = entryOf(message, held);
  if (held && held.sending !== 'underWay') return entries.map((each) => (each === held ? entry : each));
  return withNext(held ? entries.filter((each) => each !== held) : entries, entry);
}

/**
 * A page of the history, oldest first, among what is held. The order is the service's: clocks differ, and several
 * messages share a second. What only this phone knows stays behind the message that it followed, or where nothing older
 * is held, among those of its time.
 */
export function withPage(entries: Entry[], page: IMessage[]): Entry[] {
  const told = new Set(page.map(({ id }) => id));
  const first = entries.findIndex((entry) => isConfirmed(entry) || told.has(entry.id));
  const followsNothing = (entry: Entry, index: number) => (first < 0 || index < first) && !isUnderWay(entry);
  const others = entries.filter((entry, index) => !followsNothing(entry, index));
  return withFormer(joined(others, page, told), entries.filter(followsNothing));
}

function joined(entries: Entry[], page: IMessage[], told: Set<string>): Entry[] {
  const held = new Map(entries.map((entry) => [entry.id, entry]));
  const pageEntries = page.map((message) => entryOf(message, held.get(message.id)));
  const overlap = entries.findIndex(({ id }) => told.has(id));
  if (overlap < 0) return [...pageEntries, ...entries];

  const followers = new Map<string, Entry[]>();
  let leader = '';
  for (const entry of entries.slice(overlap)) {
    if (told.has(entry.id)) followers.set((leader = entry.id), []);
    else followers.get(leader)!.push(entry);
  }
  const among = pageEntries.flatMap((entry) => [entry, ...(followers.get(entry.id) ?? [])]);
  return [...entries.slice(0, overlap), ...among.filter((entry) => !isUnderWay(entry)), ...among.filter(isUnderWay)];
}

/**
 * The newest page, read anew. When nothing that was held is in it, nobody knows what lies between: then only the page
 * counts, and what came or was written since.
 */
export function withNewestPage(entries: Entry[], page: IMessage[], heldBefore: Entry[]): Entry[] {
  const told = new Set(page.map(({ id }) => id));
  if (heldBefore.some(({ id }) => told.has(id))) return withPage(entries, page);
  const former = new Set(heldBefore.filter(isConfirmed));
  const known = entries.filter(({ id }) => told.has(id));
  const since = entries.filter((entry) => !told.has(entry.id) && !former.has(entry));
  const isFailed = ({ sending }: Entry) => sending === 'failed';
  const rest = since.filter((entry) => !isFailed(entry));
  return withFormer([...withPage(known, page), ...rest], since.filter(isFailed));
}
