import { CODE, isConnectionError } from '../../../platform/chat/chatSdk.types';
import { createRandomId } from '../../../platform/crypto/randomId';
import { createSerialQueue } from '../../exactlyOnce/createSerialQueue';
import type { IMessage } from '../IMessage';
import type { IMService } from '../IMService';
import type { QuotedMessage } from '../replyData';
import type { SendOutcome } from '../sending';
import { getQuotedMessage, getReplyFields, insertBeforeOutgoing, type Entry } from './entries';
import { MediaUploadError, uploadAndPrepareContent } from './uploadAndPrepareContent';

/** The server's error code if the receiver has blocked the sender. */
export const BLOCKED_CODE = 20007;
export const NOT_FRIENDS_CODE = 20009;

export interface SendFailure {
  reason: 'stranger' | 'blocked' | 'notReady' | 'failed';
  message?: string;
}

/** A message that the user wants to send. Its files are on this phone. */
export type NewEntry = Pick<Entry, 'type' | 'content'> & Partial<IMessage & Pick<Entry, 'key' | 'hasKeptFile'>>;

/** Why a message wasn't sent. Both fields are missing if the reason is unknown. */
interface Problem {
  code?: number;
  reasonText?: string;
}

export interface OutboxConversation {
  readonly id: string;
  /**
   * Whether images are sent as the chat SDK's own image messages. Otherwise the app uploads the image itself and sends
   * its URL.
   */
  readonly usesSdkImages: boolean;
  /** Whether another user has logged in. Then nothing more is sent, because it would be sent in that user's name. */
  readonly hasUserChanged: boolean;
  /**
   * Only set for customer service: returns whether this agent still has the user's session. Messages to an agent are
   * sent only if the server confirms that. Returns undefined if the server doesn't respond.
   *
   * Set `isStranger` if the agent has refused a message because the user isn't a friend.
   */
  readonly isServing?: (isStranger: boolean) => Promise<boolean | undefined>;
  getEntries: () => Entry[];
  setEntries: (entries: Entry[]) => void;
  receive: (message: IMessage) => void;
}

/**
 * Sends the user's messages of one conversation in the order in which they were written. Only videos may arrive later,
 * because their upload takes minutes.
 *
 * If the server can't be reached, all messages wait until the connection is back.
 */
export class Outbox {
  private readonly runInOrder = createSerialQueue();
  private readonly runVideosInOrder = createSerialQueue();
  /** Whether the user already knows that messages can't be sent at the moment. The error is shown only once. */
  private hasReportedFailure = false;

  constructor(
    private readonly conversation: OutboxConversation,
    private readonly chat: IMService,
    private readonly logIn: () => Promise<boolean>,
  ) {}

  /**
   * Adds a message to the conversation and sends it after the waiting messages. Returns the key under which the
   * conversation contains it.
   */
  send(entry: NewEntry): { key: string; sent: Promise<SendFailure | undefined> } {
    this.sendWaiting();
    const key = this.add(entry);
    return { key, sent: this.sendInOrder(key) };
  }

  /** Adds a message to the conversation, or replaces it, without sending it. Returns its key. */
  add({ key = `sending_${createRandomId()}`, ...entry }: NewEntry, waitsFor?: Entry['waitsFor']): string {
    const fresh = { id: key, createdID: undefined, failCode: undefined, timestamp: nowInSeconds() };
    const added = this.createOwnEntry({ ...entry, ...fresh, key, sending: waitsFor ? 'failed' : 'underWay', waitsFor });
    const others = this.conversation.getEntries().filter((each) => each.key !== key);
    this.conversation.setEntries([...others, added]);
    return key;
  }

  /** Sends a failed message again, but no other failed message: the user may not want to send those any more. */
  resend(entry: Entry): Promise<SendFailure | undefined> {
    this.hasReportedFailure = false;
    return this.sendInOrder(this.markAsSending(entry));
  }

  /** Sends the messages that wait for the connection, in the order in which they were written. */
  sendWaiting(): void {
    const waiting = this.conversation.getEntries().filter(({ waitsFor }) => waitsFor === 'connection');
    for (const key of waiting.map((entry) => this.markAsSending(entry))) void this.sendInOrder(key);
  }

  /** Marks a message as being sent, and moves it to the end of the conversation. Returns its key. */
  private markAsSending(entry: Entry): string {
    const others = this.conversation.getEntries().filter(({ key }) => key !== entry.key);
    const fresh = { sending: 'underWay' as const, failCode: undefined, waitsFor: undefined, timestamp: nowInSeconds() };
    this.conversation.setEntries([...others, { ...entry, ...fresh }]);
    return entry.key;
  }

  private createOwnEntry = (entry: Pick<Entry, 'key' | 'type' | 'content'> & Partial<Entry>): Entry => ({
    id: entry.key,
    senderId: this.chat.getCurrentUserID(),
    isMe: true,
    time: '',
    timestamp: nowInSeconds(),
    ...entry,
  });

  private sendInOrder = (key: string): Promise<SendFailure | undefined> =>
    // Check again when it is this message's turn: if the message before it found no connection, this one waits, too.
    (this.findEntry(key)?.type === 'video' ? this.runVideosInOrder : this.runInOrder)(async () =>
      this.isWanted(key) ? this.sendNow(key) : undefined,
    );

  private async sendNow(key: string): Promise<SendFailure | undefined> {
    if (!(await this.logIn())) return this.postponeSending('notReady');
    if (this.conversation.hasUserChanged) return this.markFailed(key, { reason: 'failed' });
    const outcome = await this.createAndSend(key);
    if ('message' in outcome) {
      this.hasReportedFailure = false;
      this.conversation.receive(outcome.message);
      return undefined;
    }
    // This isn't a failure: an event or a history page has shown that the message arrived, or the user has deleted it.
    if (!this.isWanted(key)) return undefined;
    const { code, reasonText: message } = outcome;
    if (isConnectionError(code)) return this.postponeSending('failed');
    if (code === BLOCKED_CODE) return this.showRefusal(key, 'blocked', code);
    if (code === NOT_FRIENDS_CODE) return this.showRefusal(key, 'stranger', code);
    return this.markFailed(key, { reason: 'failed', message }, code);
  }

  private async createAndSend(key: string): Promise<SendOutcome & Problem> {
    const problem = await this.createMessage(key);
    const { id, createdID } = this.findEntry(key) ?? {};
    if (!id || !createdID) return problem;
    const quoted = this.getQuoted(key);
    const isWanted = () => this.isWanted(key) && !this.conversation.hasUserChanged;
    const send = async (isWantedLater: () => boolean) =>
      isWanted() ? this.chat.sendCreatedMessage({ id, createdID }, this.conversation.id, quoted, isWantedLater) : {};
    // If the connection is lost, an agent may no longer have the session when it is back. So check that again first.
    return this.conversation.isServing ? this.sendToAgent(() => send(() => false)) : send(isWanted);
  }

  /**
   * Sends a message to customer service if the server confirms that the agent has the session. If the user and the
   * agent are no longer friends in the chat, sends the message once more.
   */
  private async sendToAgent(send: () => Promise<SendOutcome>, isStranger = false): Promise<SendOutcome> {
    const isServing = await this.conversation.isServing!(isStranger);
    if (!isServing) return { code: isServing === undefined ? CODE.NO_ANSWER : undefined };
    const outcome = await send();
    const mustBefriend = !isStranger && 'code' in outcome && outcome.code === NOT_FRIENDS_CODE;
    return mustBefriend ? this.sendToAgent(send, true) : outcome;
  }

  /**
   * Creates the message at the first attempt in each run of the app. All attempts use the id from the first run, so
   * that the message is delivered only once.
   */
  private async createMessage(key: string): Promise<Problem> {
    const entry = this.findEntry(key);
    if (!entry || entry.createdID) return {};
    try {
      const content = await uploadAndPrepareContent(entry, this.conversation.usesSdkImages, (progress) =>
        this.updateEntry(key, { progress }),
      );
      const { id: createdID, code } = await this.chat.createMessage(content);
      if (createdID)
        this.updateEntry(key, { id: entry.id === key ? createdID : entry.id, createdID, progress: undefined });
      return { code };
    } catch (error) {
      return error instanceof MediaUploadError ? { code: error.code, reasonText: error.message } : {};
    }
  }

  /**
   * Returns the message that a reply quotes. If the quoted message was deleted or revoked, removes the quote from the
   * reply.
   */
  private getQuoted(key: string): QuotedMessage | undefined {
    const reply = this.findEntry(key);
    const id = reply?.replyToMessageId;
    if (!id) return undefined;
    const loaded = this.conversation.getEntries().find((entry) => entry.id === id || entry.key === id);
    const isGone = loaded?.isRevoked || this.chat.isDeleted(id) || this.chat.isRevoked(id);
    if (!isGone) return loaded ?? getQuotedMessage(reply);
    this.updateEntry(key, getReplyFields(undefined));
    return undefined;
  }

  /**
   * Marks all messages that are being sent as failed. With `'connection'`, the app sends them again by itself. With
   * `'user'`, only if the user asks for it.
   */
  private stopSending(waitsFor: Entry['waitsFor']): void {
    const stopped = { sending: 'failed', waitsFor, progress: undefined } as const;
    const entries = this.conversation.getEntries();
    this.conversation.setEntries(
      entries.map((entry) => (entry.sending === 'underWay' ? { ...entry, ...stopped } : entry)),
    );
  }

  /**
   * Keeps waiting messages from being sent after a reconnect: the user has to send them again. With `all`, this
   * includes messages that are being sent now.
   */
  cancelAutomaticSending(all = false): void {
    if (all) this.stopSending('user');
    const entries = this.conversation.getEntries();
    this.conversation.setEntries(
      entries.map((entry) => (entry.waitsFor === 'connection' ? { ...entry, waitsFor: 'user' } : entry)),
    );
  }

  private postponeSending(reason: SendFailure['reason']): SendFailure | undefined {
    this.stopSending('connection');
    const isKnown = this.hasReportedFailure;
    this.hasReportedFailure = true;
    return isKnown ? undefined : { reason };
  }

  private markFailed(key: string, failure: SendFailure, failCode?: number): SendFailure {
    const entry = this.findEntry(key);
    if (entry) {
      const others = this.conversation.getEntries().filter((each) => each !== entry);
      this.conversation.setEntries(
        insertBeforeOutgoing(others, { ...entry, sending: 'failed', failCode, progress: undefined }),
      );
    }
    return failure;
  }

  private showRefusal(key: string, notice: 'stranger' | 'blocked', code: number): SendFailure {
    this.markFailed(key, { reason: notice }, code);
    const entry = this.createOwnEntry({ key: `${notice}_${createRandomId()}`, type: 'text', content: '', notice });
    this.conversation.setEntries(insertBeforeOutgoing(this.conversation.getEntries(), entry));
    return { reason: notice };
  }

  private isWanted = (key: string) => this.findEntry(key)?.sending === 'underWay';

  private findEntry = (key: string) => this.conversation.getEntries().find((entry) => entry.key === key);

  private updateEntry(key: string, changes: Partial<Entry>): void {
    const entries = this.conversation.getEntries();
    this.conversation.setEntries(entries.map((entry) => (entry.key === key ? { ...entry, ...changes } : entry)));
  }
}

const nowInSeconds = () => Math.floor(Date.now() / 1000);
