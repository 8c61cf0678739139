import type { CsSession } from '../../api/base/customerService';
import { CODE } from '../../platform/chat/chatSdk.types';
import { createRandomId } from '../../platform/crypto/randomId';
import { storage } from '../../platform/storage/storage';
import { imService } from '../chat/IMService';
import type { SendOutcome } from '../chat/sending';
import { checkAndLoginIM } from '../chat/startUp';
import type { Entry } from '../chat/store/entries';
import type { NewEntry } from '../chat/store/Outbox';
import { getUnsentMessageStore } from '../chat/store/unsentMessages';
import { MediaUploadError, uploadAndPrepareContent } from '../chat/store/uploadAndPrepareContent';
import { serviceOutboxKey } from './resumeServiceMessages';
import { isLive, type QueuedSession } from './ServiceSession';
import type { SendProblem } from './serviceTexts';
import type { WhileActive } from './whileActive';

/** A message to customer service that hasn't been delivered yet. */
export interface OutboxMessage extends Entry {
  /**
   * `case …`: the agent of the session in which the message was written. `anybody`: an agent if one is available,
   * otherwise the automatic answers. `next`: the next agent. `nobody`: the message waits until the user sends it again.
   */
  to: `case ${string}` | 'anybody' | 'next' | 'nobody';
  /** Time of the newest chat message above this one. Keeps the message in its place. */
  after?: number;
  /** Whether the app has already answered automatically. An agent may still have to read the message. */
  isAnswered?: boolean;
  /** Chat id of the agent who may have received the message, because the result of sending is unknown. */
  triedWith?: string;
}

export type SendResult = SendOutcome | SendProblem;

const DAY_S = 24 * 60 * 60;
/** Unsent messages are deleted after this time: they are of no use any more. */
const MAX_AGE_S = 7 * DAY_S;
/**
 * To find out whether a message was delivered, the app searches this many of the latest messages in the conversation
 * with the agent.
 */
const MAX_SEARCHED_MESSAGES = 100;
const CONVERSATION_ID = 'service';
const REQUESTED = 'yes';
const agentRequestKey = (userKey: string) => `@service_asked:${userKey}`;

export const sessionRecipient = ({ session_id }: CsSession) => `case ${session_id}` as const;

/** The user's messages to customer service that haven't been delivered yet. The phone stores them. */
export class ServiceOutbox {
  private readonly unsent;
  /**
   * Set from the moment when the user asks for an agent until the server reports that no session is open, even after a
   * restart. Contains the last known session as JSON, or `REQUESTED` before the server has reported one.
   */
  private agentRequest: string | null = null;
  /** Resolves when the messages that the phone has stored are loaded. */
  readonly ready: Promise<void>;

  constructor(
    private readonly userKey: string,
    private readonly whileActive: WhileActive,
    private readonly onChange: () => void,
  ) {
    this.unsent = getUnsentMessageStore(serviceOutboxKey(userKey));
    this.ready = this.restore();
  }

  private async restore(): Promise<void> {
    const [agentRequest] = await Promise.all([
      storage.getItem(agentRequestKey(this.userKey)).catch(() => null),
      this.unsent.ready,
    ]);
    this.agentRequest = agentRequest;
    this.save(this.all().flatMap(expire));
  }

  /**
   * Stores that the user has asked for an agent, because the app may close before the server responds. Null deletes the
   * entry.
   */
  async recordAgentRequest(agentRequest: string | null = REQUESTED): Promise<void> {
    await this.ready;
    if (agentRequest === this.agentRequest) return;
    this.agentRequest = agentRequest;
    const key = agentRequestKey(this.userKey);
    // If the storage is full, go on without saving.
    await (agentRequest === null ? storage.removeItem(key) : storage.setItem(key, agentRequest)).catch(() => {});
  }

  /** Returns the queue in which the user was waiting when the app was last closed, or undefined. */
  async loadLastQueue(): Promise<QueuedSession | undefined> {
    await this.ready;
    const lastSession =
      this.agentRequest && this.agentRequest !== REQUESTED ? (JSON.parse(this.agentRequest) as CsSession) : undefined;
    return lastSession?.status === 'queued' ? (lastSession as QueuedSession) : undefined;
  }

  /** Returns the messages in the order in which they are sent. */
  all = () => this.unsent.getEntries(CONVERSATION_ID) as OutboxMessage[];

  has = (key: string) => this.all().some((each) => each.key === key);

  private save(all: OutboxMessage[]): void {
    this.unsent.save(CONVERSATION_ID, all);
    this.onChange();
  }

  add(entry: NewEntry & Partial<OutboxMessage>, to: OutboxMessage['to'], after?: number): void {
    const key = `said_${createRandomId()}`;
    const fresh = { sending: 'underWay', failCode: undefined, timestamp: Date.now() / 1000, to, after } as const;
    const message = { key, id: key, senderId: '', isMe: true, time: '', ...entry, ...fresh };
    this.save([...this.all().filter((each) => each.key !== message.key), message]);
  }

  update(key: string, changes: Partial<OutboxMessage>): void {
    this.save(this.all().map((each) => (each.key === key ? { ...each, ...changes } : each)));
  }

  remove = (key: string) => this.save(this.all().filter((each) => each.key !== key));

  /**
   * Assigns waiting messages to the open session. Messages from an earlier session wait until the user sends them
   * again.
   *
   * If no session is open any more although the user has asked for an agent, messages that only got an automatic answer
   * wait for the user, too: they may have been meant for the agent of the earlier session.
   */
  updateRecipients(session: CsSession | undefined): void {
    const currentRecipient = isLive(session) ? sessionRecipient(session) : undefined;
    const findRecipient = ({ to, isAnswered }: OutboxMessage) => {
      if (to === 'anybody' && !currentRecipient && isAnswered && this.agentRequest !== null) return 'nobody';
      if (to === 'anybody' || to === 'next') return currentRecipient ?? to;
      return to === currentRecipient ? to : 'nobody';
    };
    if (this.all().some((each) => findRecipient(each) !== each.to))
      this.save(this.all().map((each) => ({ ...each, to: findRecipient(each) })));
    void this.recordAgentRequest(
      isLive(session) ? JSON.stringify({ session_id: session.session_id, status: session.status }) : null,
    );
  }

  /** Call this when a queue has closed before an agent came. Its messages then wait for the next agent. */
  keepForNextSession(session: CsSession): void {
    this.save(this.all().map((each) => (each.to === sessionRecipient(session) ? { ...each, to: 'next' } : each)));
  }

  /**
   * Uploads the message's file and creates the chat message. Returns undefined when the message is ready to send.
   * Otherwise returns the message if it was already delivered, or the reason why it can't be sent.
   */
  async prepare(message: OutboxMessage, agent: string): Promise<SendResult | undefined> {
    if (!(await this.whileActive(checkAndLoginIM()))) return { code: CODE.NOT_LOGGED_IN };
    const { key, triedWith = agent } = message;
    const wasTriedWithOther = triedWith !== agent;
    if (wasTriedWithOther) {
      const { messages, failed } = await this.whileActive(
        imService.getC2CHistoryPage(triedWith, MAX_SEARCHED_MESSAGES),
      );
      const arrived = messages.find(({ id }) => id === message.id);
      if (arrived) return { message: arrived };
      if (failed) return { code: CODE.NO_ANSWER };
    } else if (message.made) return undefined;
    try {
      const onProgress = (progress: number) => this.update(key, { progress });
      const { id: made, code } = await this.whileActive(
        uploadAndPrepareContent(message, true, onProgress).then(imService.createMessage),
      );
      if (!made) return { code };
      // An id prevents double delivery only within one conversation, so a message to another agent needs a new id.
      const id = wasTriedWithOther || message.id === key ? made : message.id;
      this.update(key, { id, made, triedWith: wasTriedWithOther ? undefined : message.triedWith, progress: undefined });
      return undefined;
    } catch (error) {
      return error instanceof MediaUploadError ? { code: error.code, reason: error.message } : {};
    }
  }

  /** Sends the message without retries: by the time the connection is back, another agent may have the session. */
  send({ key, id, made = id }: OutboxMessage, agent: string): Promise<SendResult> {
    this.update(key, { triedWith: agent });
    return this.whileActive(imService.sendCreatedMessage({ id, made }, `c2c_${agent}`, undefined, () => false));
  }
}

/** Deletes a message after a week. After a day, the message is sent only if the user sends it again. */
function expire(message: OutboxMessage): OutboxMessage[] {
  const age = Date.now() / 1000 - message.timestamp;
  if (age > MAX_AGE_S) return [];
  return [age > DAY_S ? { ...message, to: 'nobody' } : message];
}
