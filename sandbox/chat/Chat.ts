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
import type { LocalServer } from '../core/LocalServer';
import { ChatClients } from './ChatClients';
import { Contacts } from './Contacts';
import { ConversationViews, type ConversationView } from './ConversationViews';

const BLOCKED = { code: 20007, desc: 'message sending blocked by the receiver' };
const NOT_FRIENDS = { code: 20009, desc: 'not friends' };
const TOO_LATE = { code: 20016, desc: 'message revoke time limit exceeded' };
const REVOKE_LIMIT_S = 120;

const STATUS = { SENT: 2, FAILED: 3, REVOKED: 6 } as const;

interface Message extends OutgoingMessage {
  sender: string;
  timestamp: number;
  status: (typeof STATUS)[keyof typeof STATUS];
  /** Newer messages have higher numbers. */
  seq: number;
}

export const textContent = (content: string): SdkContent => ({ elemType: ELEM.TEXT, textElem: { text: content } });
export const customContent = (data: object): SdkContent => ({
  elemType: ELEM.CUSTOM,
  customElem: { data: JSON.stringify(data) },
});

export const voiceContent = (seconds: number): SdkContent => ({
  elemType: ELEM.SOUND,
  soundElem: { url: `/voices/${seconds}.wav`, duration: seconds },
});

const CONTENT_FIELDS = ['elemType', 'textElem', 'customElem', 'imageElem', 'soundElem', 'videoElem', 'cloudCustomData'];
const ACCEPTED_FIELDS = new Set(['msgID', 'userID', 'groupID', ...CONTENT_FIELDS]);

/** Keeps only the accepted fields, so that a client can't send a message in another user's name. */
const keepAcceptedFields = (message: OutgoingMessage) =>
  Object.fromEntries(Object.entries(message).filter(([name]) => ACCEPTED_FIELDS.has(name))) as typeof message;

/** The chat service: messages, and each user's own view of their conversations. */
export class Chat {
  readonly clients = new ChatClients();
  readonly contacts: Contacts;
  /** Messages by conversation (a group or two users), oldest first. */
  private readonly threads = new Map<string, Message[]>();
  private readonly views = new ConversationViews();
  private messageCount = 0;

  constructor({ users }: LocalServer) {
    this.contacts = new Contacts(users);
  }

  /** Sends a message without a connected client, as in demo data and system notices. Returns the message's id. */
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
   * Stores a message from the sender's client. The same message sent twice is stored once. A refused message is kept as
   * failed, so that the sender can try again.
   */
  send(sender: string, message: OutgoingMessage, refusal = this.findRefusal(sender, message)): SdkResult {
    const existing = this.findMessage(message.msgID);
    if (existing && existing.status !== STATUS.FAILED)
      return { code: CODE.OK, desc: '', data: this.toSdkMessage(sender, existing) };
    if (existing) this.removeMessage(existing);
    const added = this.add(sender, keepAcceptedFields(message), refusal ? STATUS.FAILED : STATUS.SENT);
    return refusal ?? { code: CODE.OK, desc: '', data: this.toSdkMessage(sender, added) };
  }

  /** Marks a sent message as failed, and notifies the sender's clients. */
  markAsFailed(msgID: string): void {
    const message = this.findMessage(msgID)!;
    message.status = STATUS.FAILED;
    this.clients.sendEvent(message.sender, 'onRecvMessageModified', () => this.toSdkMessage(message.sender, message));
  }

  revoke(msgID: string, by?: string): SdkResult {
    const message = this.findMessage(msgID);
    if (!message || (by && message.sender !== by)) return { code: CODE.INVALID, desc: 'invalid message' };
    if (by && Date.now() / 1000 - message.timestamp > REVOKE_LIMIT_S) return TOO_LATE;
    message.status = STATUS.REVOKED;
    for (const member of this.membersOf(message)) {
      this.clients.sendEvent(member, 'onRecvMessageRevoked', () => [msgID]);
      this.sendConversationChange(member, message);
    }
    return { code: CODE.OK, desc: '' };
  }

  /** Returns up to `count` messages, newest first. With `before`, only messages older than that one. */
  getHistory(viewer: string, conversationID: string, count: number, before?: string): SdkMessage[] {
    const visible = this.visibleMessages(viewer, conversationID);
    const end = before ? visible.findIndex(({ msgID }) => msgID === before) : visible.length;
    return visible
      .slice(Math.max(0, end - count), Math.max(0, end))
      .toReversed()
      .map((message) => this.toSdkMessage(viewer, message));
  }

  getMessage(viewer: string, msgID: string): SdkMessage | undefined {
    const message = this.findMessage(msgID);
    return message && this.toSdkMessage(viewer, message);
  }

  /** Returns the viewer's conversations: pinned ones first, then by their latest message. */
  getConversations(viewer: string): SdkConversation[] {
    return this.views
      .listedConversations(viewer)
      .map((conversationID) => this.getConversation(viewer, conversationID))
      .toSorted((a, b) => Number(b.isPinned) - Number(a.isPinned) || b.lastMessageTime! - a.lastMessageTime!);
  }

  getConversation(viewer: string, conversationID: string): SdkConversation {
    const view = this.views.get(viewer, conversationID);
    const visible = this.visibleMessages(viewer, conversationID);
    const last = visible.at(-1);
    const unread = this.getThread(viewer, conversationID)
      .slice(view.readCount)
      .filter((each) => each.sender !== viewer && each.status === STATUS.SENT);
    return {
      conversationID,
      ...this.getPartnerFields(viewer, conversationID),
      unreadCount: unread.length,
      isPinned: view.isPinned,
      lastMessage: last ? this.toSdkMessage(viewer, last) : null,
      lastMessageTime: last?.timestamp ?? 0,
    };
  }

  /**
   * Changes the viewer's state of a conversation, such as pinned or read, and notifies their clients. `seen` is the
   * number of the last event that the client had received.
   */
  updateView(
    viewer: string,
    conversationID: string,
    change: (view: ConversationView, length: number) => void,
    seen?: number,
  ): void {
    const view = this.views.get(viewer, conversationID);
    change(view, this.countMessagesUntil(viewer, conversationID, seen));
    // The app lists each conversation that it gets an event for, even if the user has deleted the conversation.
    if (!view.isListed) return;
    this.clients.sendEvent(viewer, 'onConversationChanged', () => [this.getConversation(viewer, conversationID)]);
    this.sendUnreadCount(viewer);
  }

  /**
   * Deletes the conversation's messages for the viewer. Messages that the viewer's app hadn't received yet stay, and
   * keep the conversation in the list. `seen` is the number of the last event that the app had received.
   */
  deleteConversation(viewer: string, conversationID: string, seen?: number): void {
    const view = this.views.get(viewer, conversationID);
    view.readCount = view.clearedCount = this.countMessagesUntil(viewer, conversationID, seen);
    view.isPinned = false;
    view.isListed = this.visibleMessages(viewer, conversationID).length > 0;
    this.clients.sendEvent(viewer, 'onConversationDeleted', () => [conversationID]);
  }

  /**
   * Counts the messages before the first message from another user that the viewer's app hadn't received yet. `seen` is
   * the number of the last event that the app had received. Without `seen`, all messages count.
   */
  private countMessagesUntil(viewer: string, conversationID: string, seen = Infinity): number {
    const thread = this.getThread(viewer, conversationID);
    const later = this.clients.messagesSince(viewer, seen).filter(({ isSelf }) => !isSelf);
    const end = thread.findIndex(({ msgID }) => later.some((each) => each.msgID === msgID));
    return end < 0 ? thread.length : end;
  }

  private add(
    sender: string,
    message: OutgoingMessage,
    status: Message['status'],
    timestamp = Math.floor(Date.now() / 1000),
  ): Message {
    const added = { ...message, sender, status, timestamp, seq: (this.messageCount += 1) };
    this.getThread(sender, this.conversationIdFor(sender, added)).push(added);
    const receivers = status === STATUS.FAILED ? [sender] : this.membersOf(added);
    for (const member of receivers) {
      const conversationID = this.conversationIdFor(member, added);
      const isNew = this.views.addToList(member, conversationID);
      if (status === STATUS.SENT)
        this.clients.sendEvent(member, 'onRecvNewMessage', () => this.toSdkMessage(member, added));
      this.sendConversationChange(member, added, isNew ? 'onNewConversation' : 'onConversationChanged');
    }
    return added;
  }

  private sendConversationChange(
    member: string,
    message: Message,
    name: 'onConversationChanged' | 'onNewConversation' = 'onConversationChanged',
  ): void {
    this.clients.sendEvent(member, name, () => [this.getConversation(member, this.conversationIdFor(member, message))]);
    if (member !== message.sender) this.sendUnreadCount(member);
  }

  private sendUnreadCount(viewer: string): void {
    this.clients.sendEvent(viewer, 'onTotalUnreadMessageCountChanged', () =>
      this.getConversations(viewer).reduce((sum, { unreadCount = 0 }) => sum + unreadCount, 0),
    );
  }

  private findRefusal(sender: string, { userID }: OutgoingMessage): SdkResult | undefined {
    if (!userID) return undefined;
    const receiver = this.contacts.relationsOf(userID);
    if (receiver.blocked.has(sender)) return BLOCKED;
    return receiver.friends.has(sender) ? undefined : NOT_FRIENDS;
  }

  private removeMessage(message: Message): void {
    const thread = this.getThread(message.sender, this.conversationIdFor(message.sender, message));
    const index = thread.indexOf(message);
    thread.splice(index, 1);
    for (const member of this.membersOf(message)) {
      const view = this.views.get(member, this.conversationIdFor(member, message));
      if (index < view.readCount) view.readCount -= 1;
      if (index < view.clearedCount) view.clearedCount -= 1;
    }
  }

  private findMessage(msgID: string): Message | undefined {
    for (const thread of this.threads.values()) {
      const found = thread.find((each) => each.msgID === msgID);
      if (found) return found;
    }
    return undefined;
  }

  private membersOf({ groupID, userID, sender }: Message): string[] {
    return groupID ? (this.contacts.groups.get(groupID)?.members ?? []) : [sender, userID!];
  }

  private conversationIdFor(viewer: string, { groupID, userID, sender }: Message): string {
    if (groupID) return `group_${groupID}`;
    return `c2c_${viewer === sender ? userID : sender}`;
  }

  private getThread(viewer: string, conversationID: string): Message[] {
    const key = conversationID.startsWith('group_')
      ? conversationID
      : [viewer, conversationID.slice(4)].toSorted().join('|');
    let thread = this.threads.get(key);
    if (!thread) this.threads.set(key, (thread = []));
    return thread;
  }

  private visibleMessages(viewer: string, conversationID: string): Message[] {
    const { clearedCount, deletedIds } = this.views.get(viewer, conversationID);
    return this.getThread(viewer, conversationID)
      .slice(clearedCount)
      .filter(({ msgID, status, sender }) => !deletedIds.has(msgID) && (status !== STATUS.FAILED || sender === viewer));
  }

  private getPartnerFields(viewer: string, conversationID: string): SdkConversation {
    const id = conversationID.slice(conversationID.indexOf('_') + 1);
    const group = conversationID.startsWith('group_') ? this.contacts.groups.get(id) : undefined;
    if (group) return { type: CONVERSATION_TYPE.GROUP, groupID: id, showName: group.groupName, faceUrl: group.faceUrl };
    const { nickName, faceUrl } = this.contacts.getProfile(id);
    const remark = this.contacts.relationsOf(viewer).friends.get(id);
    return { type: CONVERSATION_TYPE.C2C, userID: id, showName: remark || nickName, faceUrl };
  }

  private toSdkMessage(viewer: string, stored: Message): SdkMessage {
    const { userID, groupID, ...message } = stored;
    const { nickName, faceUrl } = this.contacts.getProfile(message.sender);
    return {
      ...message,
      conversationID: this.conversationIdFor(viewer, stored),
      isSelf: message.sender === viewer,
      nickName,
      faceURL: faceUrl,
      ...(groupID ? { groupID } : { userID: message.sender === viewer ? userID : message.sender }),
    };
  }
}
