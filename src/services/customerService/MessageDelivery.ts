import type { CsSession } from '../../api/base/customerService';
import { readText } from '../../api/core/fields';
import { CODE, isConnectionError } from '../../platform/chat/chatSdk.types';
import type { Entry } from '../chat/store/entries';
import { NOT_FRIENDS_CODE, type NewEntry } from '../chat/store/Outbox';
import type { AgentConversations } from './AgentConversations';
import { ServiceOutbox, sessionRecipient, type OutboxMessage, type SendResult } from './ServiceOutbox';
import { isLive, type ServiceSession } from './ServiceSession';
import { getSendFailureText, NOT_SENT_YET, WAITING_FOR_AGENT } from './serviceTexts';
import type { LocalLine, Transcript } from './transcript';
import type { WhileActive } from './whileActive';

interface Chat {
  readonly transcript: Transcript;
  /** Adds an automatic answer from the help centre to the chat. */
  answerAutomatically: (question: string) => unknown;
  /** Returns the key of the new line, by which the line can be removed. */
  addSystemLine: (text: string) => string;
  /** Called when a message was added, changed or removed. */
  redraw: () => void;
}

/** Sends the user's messages to customer service in order, each to the agent who has the session at that moment. */
export class MessageDelivery {
  private readonly outbox: ServiceOutbox;
  private isSending = false;
  /** Key of the line that tells the user that the connection failed. Undefined while messages get through. */
  private failureLineKey?: string;

  constructor(
    userKey: string,
    whileActive: WhileActive,
    private readonly serviceSession: ServiceSession,
    private readonly conversations: AgentConversations,
    private readonly chat: Chat,
  ) {
    this.outbox = new ServiceOutbox(userKey, whileActive, () => chat.redraw());
  }

  async add(entry: NewEntry): Promise<void> {
    const to = this.getCurrentRecipient() ?? 'anybody';
    await this.outbox.ready;
    this.outbox.add(entry, to, this.chat.transcript.getNewestTimestamp());
    void this.sendAll();
  }

  /** Sends a failed message again. Without an open session, the message waits for the next agent. */
  resend(entry: Entry): void {
    const message = this.outbox.all().find(({ key }) => key === entry.key);
    if (!message || message.to === 'nobody')
      this.outbox.add(
        message ?? entry,
        this.getCurrentRecipient() ?? 'next',
        this.chat.transcript.getNewestTimestamp(),
      );
    this.clearFailureLine();
    void this.sendAll();
  }

  remove(key: string): void {
    this.outbox.remove(key);
    if (!this.canStillSend()) this.clearFailureLine();
  }

  /** Returns the open session as the recipient of messages, or undefined if no session is open. */
  private getCurrentRecipient() {
    const { session } = this.serviceSession;
    return isLive(session) ? sessionRecipient(session) : undefined;
  }

  recordAgentRequest = () => void this.outbox.recordAgentRequest();

  loadLastQueue = () => this.outbox.loadLastQueue();

  keepForNextSession = (session: CsSession) => this.outbox.keepForNextSession(session);

  /** Assigns the unsent messages to the session that the server has just reported, and sends them. */
  onSessionChange(): void {
    this.outbox.updateRecipients(this.serviceSession.session);
    void this.sendAll();
  }

  /** Whether an unsent message can still be sent without the user's help. */
  canStillSend = () => this.outbox.all().some(({ to }) => to !== 'next' && to !== 'nobody');

  /**
   * Removes a message from the outbox if it appears in an agent's conversation: it was delivered, even if no response
   * said so.
   */
  removeArrived(): void {
    const arrived = this.outbox.all().find(({ id }) => this.conversations.hasMessage(id));
    if (!arrived) return this.chat.redraw();
    this.outbox.remove(arrived.key);
    this.conversations.mergeSentEntry(arrived);
    // A delivered message proves that the agent can be reached, so remove the error and send the next message.
    this.clearFailureLine();
    void this.sendAll();
  }

  /** Returns the unsent messages as they appear in the chat. */
  getLines = (): LocalLine[] => this.outbox.all().map((message) => this.toLine(message));

  private toLine(message: OutboxMessage): LocalLine {
    const { key, content, timestamp, after, to } = message;
    const isInQueue = to === this.getCurrentRecipient() && !this.getCurrentAgent();
    const waitingText = isInQueue ? WAITING_FOR_AGENT : to === 'next' ? NOT_SENT_YET : undefined;
    const isUnderWay = !waitingText && to !== 'nobody' && !this.failureLineKey;
    const hasAnswer = to === 'anybody' && message.isAnswered;
    const sending = hasAnswer ? undefined : isUnderWay ? 'underWay' : 'failed';
    return { key, by: 'user', text: content, at: timestamp, after, waitingText, entry: { ...message, sending } };
  }

  private getCurrentAgent(): string {
    const { session } = this.serviceSession;
    return isLive(session) ? readText(session.staff_im_uid) : '';
  }

  private findNext(): OutboxMessage | undefined {
    const currentRecipient = this.getCurrentRecipient();
    const all = this.outbox.all();
    if (!currentRecipient) return all.find(({ to }) => to !== 'next' && to !== 'nobody');
    return this.getCurrentAgent() ? all.find(({ to }) => to === currentRecipient) : undefined;
  }

  private async sendAll(): Promise<void> {
    if (this.isSending) return;
    this.isSending = true;
    await this.outbox.ready;
    while (await this.sendNext());
    this.isSending = false;
  }

  /** Handles the next unsent message. Returns whether to continue with the message after it. */
  private async sendNext(): Promise<boolean> {
    const message = this.findNext();
    const agent = this.getCurrentAgent();
    if (!message) return false;
    const result = agent ? await this.outbox.prepare(message, agent) : undefined;
    if (result) return this.handleResult(message, result, message.triedWith);
    const isVerified = await this.serviceSession.verifyState();
    if (!isVerified && !(this.serviceSession.isLoaded() && message.to === 'anybody'))
      return this.answerMeanwhile(message);
    const next = this.findNext();
    if (agent !== this.getCurrentAgent() || next?.key !== message.key) return true;
    if (!agent) {
      this.answerInsteadOfAgent(message);
      return true;
    }
    const sendResult = await this.send(next, agent);
    return !sendResult || this.handleResult(next, sendResult, agent);
  }

  /** No agent has the session: answer automatically, and move the message from the outbox to the transcript. */
  private answerInsteadOfAgent({ key, content: text, timestamp: at, after, isAnswered }: OutboxMessage): void {
    this.chat.transcript.add({ key, by: 'user', text, at, after });
    this.outbox.remove(key);
    this.clearFailureLine();
    if (!isAnswered) this.chat.answerAutomatically(text);
  }

  /**
   * Called when the server doesn't say whether an agent has the session. Answers automatically, but keeps the messages
   * in the outbox, because an agent may still have to read them.
   */
  private answerMeanwhile(message: OutboxMessage): boolean {
    const unanswered = this.outbox.all().filter(({ to, isAnswered }) => to === 'anybody' && !isAnswered);
    for (const { key, content } of unanswered) {
      this.outbox.update(key, { isAnswered: true });
      this.chat.answerAutomatically(content);
    }
    return message.to !== 'anybody' && this.handleResult(message, { code: CODE.NO_ANSWER });
  }

  /**
   * Sends the message. If the user and the agent aren't friends in the chat yet, makes them friends and tries again.
   * Returns undefined if another agent may have taken the session in the meantime.
   */
  private async send(message: OutboxMessage, agent: string): Promise<SendResult | undefined> {
    const result = await this.outbox.send(message, agent);
    const isStranger = 'code' in result && result.code === NOT_FRIENDS_CODE;
    const { session } = this.serviceSession;
    if (!isStranger || !session || !(await this.conversations.ensureFriend(session, true))) return result;
    return (await this.serviceSession.verifyState()) && this.getCurrentAgent() === agent
      ? this.outbox.send(message, agent)
      : undefined;
  }

  private handleResult(message: OutboxMessage, result: SendResult, agent = ''): boolean {
    if ('message' in result) {
      this.clearFailureLine();
      this.conversations.getOrCreate(agent).receive(result.message);
      this.outbox.remove(message.key);
      return true;
    }
    // The message was delivered in the meantime, or the user has deleted it.
    if (!this.outbox.has(message.key)) return true;
    const isRefused = !isConnectionError(result.code);
    const addFailureLine = () => this.chat.addSystemLine(getSendFailureText(message.type, result));
    if (isRefused) {
      this.outbox.update(message.key, { to: 'nobody', failCode: result.code, progress: undefined });
      addFailureLine();
    } else this.failureLineKey ??= addFailureLine();
    this.chat.redraw();
    return isRefused;
  }

  private clearFailureLine(): void {
    this.chat.transcript.remove(this.failureLineKey);
    this.failureLineKey = undefined;
    this.chat.redraw();
  }
}
