import { randomUUID } from 'node:crypto';

import {
  CODE,
  CONVERSATION_TYPE,
  ELEM,
  type SdkContent,
  type SdkConversation,
  type SdkMessage,
  type SdkResult,
} from '../../src/platform/chat/chatSdk.types';
import type { OutgoingMessage } from '../../src/platform/chat/socket/protocol';
import type { Platform } from '../core/Platform';
import { Clients } from './Clients';
import { Contacts } from './Contacts';
import { Views, type View } from './Views';

const BLOCKED = { code: 20007, desc: 'message sending blocked by the receiver' };
const NOT_FRIENDS = { code: 20009, desc: 'not friends' };
const TOO_LATE = { code: 20016, desc: 'message revoke time limit exceeded' };
const REVOKE_LIMIT_S = 120;

const STATUS = { SENT: 2, FAILED: 3, REVOKED: 6 } as const;

interface Message extends OutgoingMessage {
  sender: string;
  timestamp: number;
  status: (typeof STATUS)[keyof typeof STATUS];
  /** Later ones have higher numbers. */
  seq: number;
}

export const text = (content: string): SdkContent => ({ elemType: ELEM.TEXT, textElem: { text: content } });
export const custom = (data: object): SdkContent => ({
  elemType: ELEM.CUSTOM,
  customElem: { data: JSON.stringify(data) },
});

export const voice = (seconds: number): SdkContent => ({
  elemType: ELEM.SOUND,
  soundElem: { url: `/voices/${seconds}.wav`, duration: seconds },
});

const CONTENT = ['elemType', 'textElem', 'customElem', 'imageElem', 'soundElem', 'videoElem', 'cloudCustomData'];
const TAKEN = new Set(['msgID', 'userID', 'groupID', ...CONTENT]);

/** What a client says of a message beyond its content and its address, such as whose it is, counts for nothing. */
const taken = (message: OutgoingMessage) =>
  Object.fromEntries(Object.entries(message).filter(([name]) => TAKEN.has(name))) as typeof message;

/** The chat service: who wrote what to whom, and how each of them sees it. */
export class Chat {
  readonly clients = new Clients();
  readonly contacts: Contacts;
  /** Messages by group, or by the two people, oldest first. */
  private readonly threads = new Map<string, Message[]>();
  private readonly views = new Views();
  private added = 0;

  constructor({ people }: Platform) {
    this.contacts = new Contacts(people);
  }

  /** Writes as somebody who has no client of their own. */
  write(
    sender: string,
    to: { userID: string } | { groupID: string },
    content: SdkContent & Pick<OutgoingMessage, 'cloudCustomData'>,
    timestamp?: number,
  ): string {
    const msgID = randomUUID();
    this.add(sender, { ...content, ...to, msgID }, STATUS.SENT, timestamp);
    return msgID;
  }

  /**
   * A message from `sender`'s client; one that comes twice is stored once. One that is refused stays with them, and can
   * be sent again.
   */
  send(sender: string, message: OutgoingMessage, refusal = this.refusal(sender, message)): SdkResult {
    const known = this.find(message.msgID);
    if (known && known.status !== STATUS.FAILED) return { code: CODE.OK, desc: '', data: this.seenBy(sender, known) };
    if (known) this.forget(known);
    const added = this.add(sender, taken(message), refusal ? STATUS.FAILED : STATUS.SENT);
    return refusal ?? { code: CODE.OK, desc: '', data: this.seenBy(sender, added) };
  }

  /** An own message turns out not to have arrived. */
  fail(msgID: string): void {
    const message = this.find(msgID)!;
    message.status = STATUS.FAILED;
    this.clients.tell(message.sender, 'onRecvMessageModified', () => this.seenBy(message.sender, message));
  }

  revoke(msgID: string, by?: string): SdkResult {
    const message = this.find(msgID);
    if (!message || (by && message.sender !== by)) return { code: CODE.INVALID, desc: 'invalid message' };
    if (by && Date.now() / 1000 - message.timestamp > REVOKE_LIMIT_S) return TOO_LATE;
    message.status = STATUS.REVOKED;
    for (const member of this.membersOf(message)) {
      this.clients.tell(member, 'onRecvMessageRevoked', () => [msgID]);
      this.tellChange(member, message);
    }
    return { code: CODE.OK, desc: '' };
  }

  /** Newest first, older than `before`. */
  history(viewer: string, conversationID: string, count: number, before?: string): SdkMessage[] {
    const visible = this.visible(viewer, conversationID);
    const end = before ? visible.findIndex(({ msgID }) => msgID === before) : visible.length;
    return visible
      .slice(Math.max(0, end - count), Math.max(0, end))
      .toReversed()
      .map((message) => this.seenBy(viewer, message));
  }

  message(viewer: string, msgID: string): SdkMessage | undefined {
    const message = this.find(msgID);
    return message && this.seenBy(viewer, message);
  }

  /** Pinned first, then by the latest message. */
  conversations(viewer: string): SdkConversation[] {
    return this.views
      .listed(viewer)
      .map((conversationID) => this.conversation(viewer, conversationID))
      .toSorted((a, b) => Number(b.isPinned) - Number(a.isPinned) || b.lastMessageTime! - a.lastMessageTime!);
  }

  conversation(viewer: string, conversationID: string): SdkConversation {
    const view = this.views.of(viewer, conversationID);
    const visible = this.visible(viewer, conversationID);
    const last = visible.at(-1);
    const unread = this.thread(viewer, conversationID)
      .slice(view.read)
      .filter((each) => each.sender !== viewer && each.status === STATUS.SENT);
    return {
      conversationID,
      ...this.partner(viewer, conversationID),
      unreadCount: unread.length,
      isPinned: view.isPinned,
      lastMessage: last ? this.seenBy(viewer, last) : null,
      lastMessageTime: last?.timestamp ?? 0,
    };
  }

  /** Changes how `viewer` keeps a conversation, of which they had `seen` so much, and tells their clients. */
  change(viewer: string, conversationID: string, change: (view: View, length: number) => void, seen?: number): void {
    change(this.views.of(viewer, conversationID), this.lengthBy(viewer, conversationID, seen));
    this.clients.tell(viewer, 'onConversationChanged', () => [this.conversation(viewer, conversationID)]);
    this.tellUnread(viewer);
  }

  /** What others have said since stays, and the conversation with it. */
  deleteConversation(viewer: string, conversationID: string, seen?: number): void {
    const view = this.views.of(viewer, conversationID);
    view.read = view.cleared = this.lengthBy(viewer, conversationID, seen);
    view.isPinned = false;
    view.isListed = this.visible(viewer, conversationID).length > 0;
    this.clients.tell(viewer, 'onConversationDeleted', () => [conversationID]);
  }

  /** How long a conversation was when `viewer` had seen that event, without what others said later. */
  private lengthBy(viewer: string, conversationID: string, seen = Infinity): number {
    const thread = this.thread(viewer, conversationID);
    const later = this.clients.saidSince(viewer, seen).filter(({ isSelf }) => !isSelf);
    const end = thread.findIndex(({ msgID }) => later.some((each) => each.msgID === msgID));
    return end < 0 ? thread.length : end;
  }

  private add(
    sender: string,
    message: OutgoingMessage,
    status: Message['status'],
    timestamp = Math.floor(Date.now() / 1000),
  ): Message {
    const added = { ...message, sender, status, timestamp, seq: (this.added += 1) };
    this.thread(sender, this.conversationOf(sender, added)).push(added);
    const receivers = status === STATUS.FAILED ? [sender] : this.membersOf(added);
    for (const member of receivers) {
      const conversationID = this.conversationOf(member, added);
      const isNew = this.views.show(member, conversationID);
      if (status === STATUS.SENT) this.clients.tell(member, 'onRecvNewMessage', () => this.seenBy(member, added));
      this.tellChange(member, added, isNew ? 'onNewConversation' : 'onConversationChanged');
    }
    return added;
  }

  private tellChange(
    member: string,
    message: Message,
    name: 'onConversationChanged' | 'onNewConversation' = 'onConversationChanged',
  ): void {
    this.clients.tell(member, name, () => [this.conversation(member, this.conversationOf(member, message))]);
    if (member !== message.sender) this.tellUnread(member);
  }

  private tellUnread(viewer: string): void {
    this.clients.tell(viewer, 'onTotalUnreadMessageCountChanged', () =>
      this.conversations(viewer).reduce((sum, { unreadCount = 0 }) => sum + unreadCount, 0),
    );
  }

  private refusal(sender: string, { userID }: OutgoingMessage): SdkResult | undefined {
    if (!userID) return undefined;
    const receiver = this.contacts.of(userID);
    if (receiver.blocked.has(sender)) return BLOCKED;
    return receiver.friends.has(sender) ? undefined : NOT_FRIENDS;
  }

  private forget(message: Message): void {
    const thread = this.thread(message.sender, this.conversationOf(message.sender, message));
    thread.splice(thread.indexOf(message), 1);
  }

  private find(msgID: string): Message | undefined {
    for (const thread of this.threads.values()) {
      const found = thread.find((each) => each.msgID === msgID);
      if (found) return found;
    }
    return undefined;
  }

  private membersOf({ groupID, userID, sender }: Message): string[] {
    return groupID ? (this.contacts.groups.get(groupID)?.members ?? []) : [sender, userID!];
  }

  private conversationOf(viewer: string, { groupID, userID, sender }: Message): string {
    if (groupID) return `group_${groupID}`;
    return `c2c_${viewer === sender ? userID : sender}`;
  }

  private thread(viewer: string, conversationID: string): Message[] {
    const key = conversationID.startsWith('group_')
      ? conversationID
      : [viewer, conversationID.slice(4)].toSorted().join('|');
    let thread = this.threads.get(key);
    if (!thread) this.threads.set(key, (thread = []));
    return thread;
  }

  private visible(viewer: string, conversationID: string): Message[] {
    const { cleared, deleted } = this.views.of(viewer, conversationID);
    return this.thread(viewer, conversationID)
      .slice(cleared)
      .filter(({ msgID, status, sender }) => !deleted.has(msgID) && (status !== STATUS.FAILED || sender === viewer));
  }

  private partner(viewer: string, conversationID: string): SdkConversation {
    const id = conversationID.slice(conversationID.indexOf('_') + 1);
    const group = conversationID.startsWith('group_') ? this.contacts.groups.get(id) : undefined;
    if (group) return { type: CONVERSATION_TYPE.GROUP, groupID: id, showName: group.groupName, faceUrl: group.faceUrl };
    const { nickName, faceUrl } = this.contacts.profile(id);
    const remark = this.contacts.of(viewer).friends.get(id);
    return { type: CONVERSATION_TYPE.C2C, userID: id, showName: remark || nickName, faceUrl };
  }

  private seenBy(viewer: string, stored: Message): SdkMessage {
    const { userID, groupID, ...message } = stored;
    const { nickName, faceUrl } = this.contacts.profile(message.sender);
    return {
      ...message,
      conversationID: this.conversationOf(viewer, stored),
      isSelf: message.sender === viewer,
      nickName,
      faceURL: faceUrl,
      ...(groupID ? { groupID } : { userID: message.sender === viewer ? userID : message.sender }),
    };
  }
}
