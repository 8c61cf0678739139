import { createStore } from 'zustand/vanilla';

import type { CsSession } from '../../api/base/customerService';
import { readFlag, readNumber, readText } from '../../api/core/fields';
import { createRandomId } from '../../platform/crypto/randomId';
import type { IMessage } from '../chat/IMessage';
import { imService } from '../chat/IMService';
import { isCustomerServiceAccount } from '../chat/staff';
import { checkAndLoginIM } from '../chat/startUp';
import type { ConversationStore } from '../chat/store/ConversationStore';
import { conversationStores } from '../chat/store/conversationStores';
import type { Entry } from '../chat/store/entries';
import type { NewEntry, SendFailure } from '../chat/store/Outbox';
import { throttle } from '../forms/throttle';
import { unfinishedForms } from '../forms/unfinishedForms';
import { AgentConversations } from './AgentConversations';
import { loadHelpAnswer } from './answers';
import { rateSession } from './rateSession';
import { isLive, ServiceSession } from './ServiceSession';
import { getNoAgentYetText, getSendFailureText, NO_AGENT_ONLINE } from './serviceTexts';
import { buildNoticeKey, readMessagePayload, Transcript, type LocalLine, type TranscriptRow } from './transcript';
import { createSignOutGuard } from './whileActive';

export const serviceDraftKey = (user: string) => JSON.stringify([user, 'customer service']);

export interface ServiceChatState {
  phase: 'idle' | 'queued' | 'serving' | 'ended';
  session?: CsSession;
  isStarting: boolean;
  /** Whether the dialog that asks the user for a rating is open. */
  isRatingOpen: boolean;
  /** Whether the user can rate the last session, even if it ended while the screen was closed. */
  canRate: boolean;
  /**
   * Whether common questions are offered: until the user has written something, and again when an answer mentions them.
   */
  showsQuickQuestions: boolean;
  isLoadingHistory: boolean;
  rows: TranscriptRow[];
}

/**
 * If the user sends a message again to another agent, the app first searches this many of the latest messages with the
 * former agent. The message may have arrived there.
 */
const MAX_SEARCHED_MESSAGES = 100;

const MENTIONS_QUESTIONS = /常见问题|快捷问题/;

const WAITS_FOR_AGENT = '您正在排队中，客服接入后即可收到您的消息';

const endNoticeKey = ({ session_id, staff_im_uid }: CsSession) =>
  buildNoticeKey('session_ended', session_id, `c2c_${staff_im_uid}`);

/** The user's chat with customer service. The app answers automatically until an agent takes over. */
export class ServiceChat {
  private readonly store = createStore<ServiceChatState>(() => ({
    phase: 'idle',
    isStarting: false,
    isRatingOpen: false,
    canRate: false,
    showsQuickQuestions: true,
    isLoadingHistory: true,
    rows: [],
  }));
  readonly subscribe = this.store.subscribe;
  readonly getState = this.store.getState;
  /**
   * The text in the input field. Change it with `setDraft`, which also saves it on the phone. It has its own store, so
   * that typing doesn't render the messages again.
   */
  readonly draft = createStore(() => '');
  /** Set when the user signs out or another user signs in. */
  private hasEnded = false;
  private readonly whileActive = createSignOutGuard(() => this.hasEnded);
  readonly transcript = new Transcript();
  private readonly serviceSession = new ServiceSession(this.whileActive, (former, wasKnown) =>
    this.onSessionUpdate(former, wasKnown),
  );
  private readonly conversations = new AgentConversations(this.whileActive, this.serviceSession, () => this.redraw());
  /** Id of the session that the user has asked to end, even if the server hasn't responded. */
  private endedByUser?: CsSession['session_id'];
  /** Keys of the lines whose text may appear only once, by text. */
  private readonly onceLineKeys = new Map<string, string>();
  private isVisible = false;
  private isListening = false;

  /** Key of the signed-in user. Empty before the sign-in. */
  user = '';

  /** Stops the chat when the user signs out. Unsent messages stay on the phone until the user signs in again. */
  stop(): void {
    this.hasEnded = true;
    this.conversations.stop();
    // `sendText` doesn't go on after a sign-out, so its message would seem to be on its way for ever.
    this.changeWaiting(undefined, 'user');
    this.isVisible = false;
    this.stopIfIdle();
  }

  /** Closes a session that has ended. Otherwise the input field would stay locked. */
  onScreenOpened(): void {
    if (this.getState().phase === 'ended') this.closeEndedSession();
    this.setState({ showsQuickQuestions: true });
  }

  /**
   * Keeps the session up to date while the screen is visible, and longer if messages wait in a queue. Returns a
   * function to call when the screen is hidden.
   */
  onScreenVisible(): () => void {
    this.isVisible = true;
    this.serviceSession.markStale();
    if (!this.isListening) {
      this.isListening = true;
      imService.addMessageListener(this.onMessage);
      imService.addConversationUpdateListener(this.onConversationUpdate);
    }
    if (imService.getLoginStatus()) void this.loadFormerConversations();
    else {
      this.setState({ isLoadingHistory: false });
      void checkAndLoginIM();
    }
    this.serviceSession.startPolling();
    void this.conversations.openUnsent(this.user).then(() => this.sendWaiting());
    return () => {
      this.isVisible = false;
      this.stopIfIdle();
    };
  }

  private stopIfIdle(): void {
    const isQueued = !this.hasEnded && this.getState().phase === 'queued';
    const unsent = isQueued ? this.conversations.getWaiting().getEntries() : [];
    if (this.isVisible || unsent.some(({ waitsFor }) => waitsFor === 'agent')) return;
    this.isListening = false;
    imService.removeMessageListener(this.onMessage);
    imService.removeConversationUpdateListener(this.onConversationUpdate);
    this.serviceSession.stopPolling();
  }

  private onSessionUpdate(former: CsSession | undefined, wasKnown: boolean): void {
    const { session } = this.serviceSession;
    if (isLive(session)) this.onLiveSession(session, former);
    else if (former && session) this.onSessionEnded(session, this.isVisible && wasKnown);
    void this.sendWaiting();
    this.stopIfIdle();
  }

  private onLiveSession(session: CsSession, former: CsSession | undefined): void {
    this.setState({ session, phase: session.status, isRatingOpen: false, canRate: false });
    if (session.status === 'queued') {
      if (former && former.queue_position !== session.queue_position)
        this.addSystemLine(`您当前排在第 ${(readNumber(session.queue_position) ?? 0) + 1} 位，请耐心等待...`);
      return;
    }
    const agent = readText(session.staff_im_uid);
    if (agent && former?.staff_im_uid !== agent) void this.onAgentJoined(session, agent, former !== undefined);
  }

  /** Opens the conversation with an agent who has taken the session. */
  private async onAgentJoined(session: CsSession, agent: string, showsGreeting: boolean): Promise<void> {
    this.transcript.remove(this.onceLineKeys.get(WAITS_FOR_AGENT));
    this.redraw();
    const store = this.conversations.getOrCreate(agent);
    const name = readText(session.staff_nickname) || '客服';
    const at = Date.now() / 1000;
    const isFriend = await this.conversations.ensureFriend(session);
    if (showsGreeting)
      this.addLine(
        isFriend ? 'service' : 'system',
        isFriend ? `${name}将为您服务！` : `客服 ${name} 已接入，好友同步未完成，若发消息失败请稍后再试。`,
        isFriend
          ? { noticeKey: buildNoticeKey('session_claimed', session.session_id, store.id) }
          : { at, deliveryWarningFor: store.id },
      );
    void store.loadNewest();
  }

  private onSessionEnded(session: CsSession, wasVisible: boolean): void {
    const isEndedByUser = session.session_id === this.endedByUser;
    const hasNotice = this.conversations.hasEndNotice(session);
    if (!hasNotice && !readText(session.staff_im_uid)) {
      if (isEndedByUser) this.changeWaiting('agent', 'user');
      this.transcript.remove(this.onceLineKeys.get(WAITS_FOR_AGENT));
      this.closeEndedSession();
      this.addSystemLine(isEndedByUser ? '已退出排队' : '排队已结束，请再次点击「联系人工」');
      return;
    }
    // The same agent may take the next session.
    for (const store of this.conversations.all()) store.cancelAutomaticSending();
    const canRate = Boolean(session.staff_id) && !readFlag(session.rating_submitted);
    const isRatingOpen = canRate && wasVisible;
    this.setState({ phase: isRatingOpen ? 'ended' : 'idle', session, isRatingOpen, canRate });
    if (isEndedByUser)
      this.addLine('system', '会话已结束', { noticeKey: endNoticeKey(session), overridesNotice: true });
    else if (!hasNotice) this.addLine('system', '客服已结束本次会话', { noticeKey: endNoticeKey(session) });
  }

  /**
   * The chat service sends an empty list after a login or reconnect. Load the conversations and the session again then,
   * because changes may have been missed.
   */
  private readonly onConversationUpdate = (updates: object[]): void => {
    if (updates.length > 0 || !imService.getLoginStatus()) return;
    void this.loadFormerConversations();
    this.serviceSession.refreshAfterChange();
  };

  private async loadFormerConversations(): Promise<void> {
    await this.conversations.loadConversations(() => this.isVisible);
    this.setState({ isLoadingHistory: false });
  }

  private readonly onMessage = (message: IMessage): void => {
    if (message.isMe || !isCustomerServiceAccount(message.senderId)) return;
    this.transcript.updateClockLag(message.timestamp);
    this.conversations.openIfNew(message.senderId);
    if (this.isVisible) void imService.markConversationAsRead(`c2c_${message.senderId}`);
    this.setState({});
    // Load the session from the server, because the notice doesn't say which agent has it now.
    const type = readMessagePayload(message)?.type;
    if (type === 'session_claimed' || type === 'session_ended') this.serviceSession.refreshAfterChange(true);
  };

  async requestAgent(): Promise<void> {
    if (this.getState().isStarting) return;
    this.setState({ isStarting: true });
    const connectingLineKey = this.addSystemLine('正在为您连接人工客服，请稍候...');
    const { success, data, message, outcomeUnknown, serverText, requiresLogin } =
      await this.serviceSession.requestAgent();
    this.transcript.remove(connectingLineKey);
    this.setState({ isStarting: false });
    if (readFlag(data?.no_staff_online)) this.addLine('service', NO_AGENT_ONLINE);
    else if (outcomeUnknown) this.addSystemLineOnce(serverText ?? '网络异常，请检查网络后重试');
    else if (!requiresLogin && !(success && data)) this.addSystemLineOnce(message || '连接失败，请稍后重试');
  }

  /** Returns the error message if the session couldn't be ended. */
  async endSession(): Promise<string | undefined> {
    this.endedByUser = this.serviceSession.session?.session_id;
    const failure = await this.serviceSession.endSession();
    if (failure && !failure.outcomeUnknown) this.endedByUser = undefined;
    return failure?.message;
  }

  openRating = () => this.setState({ isRatingOpen: true });

  /** Returns the message to show if the rating failed or its result is unknown. */
  async rate(score: number, comment: string) {
    const { session } = this.getState();
    return session && rateSession(session, score, comment);
  }

  /**
   * Removes a session that has ended from the screen. Does nothing if another session has begun since `endedSession`.
   */
  closeEndedSession(endedSession = this.getState().session): void {
    if (endedSession?.session_id !== this.getState().session?.session_id) return;
    this.serviceSession.forgetEndedSession();
    this.setState({ phase: 'idle', session: undefined, isRatingOpen: false, canRate: false });
  }

  /**
   * Saves the draft at most once per second. An empty draft is saved at once, so that a text that was sent doesn't come
   * back.
   */
  setDraft(text: string): void {
    this.draft.setState(text);
    if (text) this.saveDraftSoon();
    else this.saveDraft();
  }

  /** Saves the draft on the phone under the user's key, so that other users don't see it. */
  readonly saveDraft = (): void => {
    if (this.user && !this.hasEnded) void unfinishedForms.save(serviceDraftKey(this.user), this.draft.getState());
  };
  private readonly saveDraftSoon = throttle(this.saveDraft);

  async sendText(text: string): Promise<void> {
    this.setState({ showsQuickQuestions: false });
    if (!this.user) {
      this.addLine('user', text);
      return this.answerAutomatically(text);
    }
    const entry = { type: 'text', content: text } as const;
    const agent = this.conversations.getCurrent();
    if (agent) return this.sendToAgent(agent, entry);
    const waiting = this.conversations.getWaiting();
    if (this.getState().phase === 'queued') {
      waiting.add(entry, 'agent');
      return this.addSystemLineOnce(WAITS_FOR_AGENT);
    }
    const key = waiting.add(entry);
    // The user may have got an agent without this phone knowing. Then `sendWaiting` sends the message during the load.
    const isLoaded = await this.serviceSession.queueLoad();
    const unsent = waiting.getEntries().find((each) => each.key === key && each.sending === 'underWay');
    if (!unsent || this.conversations.getCurrent()) return undefined;
    if (isLoaded) {
      this.transcript.add({ key, by: 'user', text, at: unsent.timestamp });
      waiting.removeMoved(unsent);
    } else this.changeWaiting(undefined, 'user');
    return this.answerAutomatically(text);
  }

  async sendMedia(entry: NewEntry): Promise<void> {
    const agent = this.conversations.getCurrent();
    if (agent) await this.sendToAgent(agent, entry);
    else this.addSystemLine(getNoAgentYetText(entry.type));
  }

  /** Sends the messages that were written before an agent had the session. */
  private async sendWaiting(): Promise<void> {
    const agent = this.conversations.getCurrent();
    if (!agent && this.getState().phase === 'queued') this.changeWaiting(undefined, 'agent');
    if (!agent) return;
    // Until the agent's conversation is restored, it stores no messages. The files of moved messages would be deleted.
    await this.whileActive(agent.restored);
    const waiting = this.conversations.getWaiting();
    for (const entry of waiting.getEntries().filter(({ waitsFor }) => waitsFor !== 'user')) {
      void this.sendToAgent(agent, entry);
      waiting.removeMoved(entry);
    }
  }

  private changeWaiting(from: Entry['waitsFor'], to: Entry['waitsFor']): void {
    const waiting = this.conversations.getWaiting();
    const change = (entry: Entry): Entry =>
      entry.waitsFor === from ? { ...entry, sending: 'failed', waitsFor: to } : entry;
    waiting.setEntries(waiting.getEntries().map(change));
  }

  private sendToAgent(agent: ConversationStore, entry: NewEntry): Promise<void> {
    const { type, key = createRandomId() } = entry;
    return this.reportFailure({ type, key }, agent.send({ ...entry, key }));
  }

  private async reportFailure(
    { type, key }: Pick<Entry, 'type' | 'key'>,
    sent: Promise<SendFailure | undefined>,
  ): Promise<void> {
    const failure = await sent;
    if (failure) this.addLine('system', getSendFailureText(type, failure), { failedMessageKey: key });
  }

  /** Sends a failed message again. Without an agent, the message waits for the next one. */
  async resend({ entry, conversationID }: TranscriptRow): Promise<void> {
    const former = conversationStores.get(conversationID);
    if (this.conversations.getCurrent() !== former && entry.id !== entry.key) {
      const { messages, failed } = await this.whileActive(former.loadPage(undefined, MAX_SEARCHED_MESSAGES));
      const arrived = messages.find(({ id }) => id === entry.id);
      if (arrived) return former.receive(arrived);
      if (failed) return this.addSystemLineOnce(getSendFailureText(entry.type, { reason: 'failed' }));
    }
    // Look up the agent only now: the former agent may have got the session again during the search.
    const agent = this.conversations.getCurrent();
    if (agent === former) return this.reportFailure(entry, former.resend(entry.key));
    if (former.getEntries().find(({ key }) => key === entry.key)?.sending !== 'failed') return undefined;
    if (agent) void this.sendToAgent(agent, entry);
    else this.conversations.getWaiting().add(entry, 'agent');
    if (former !== this.conversations.getWaiting() || agent) former.removeMoved(entry);
    return undefined;
  }

  remove = ({ entry, conversationID }: TranscriptRow): void => conversationStores.get(conversationID).remove(entry);

  loadOlder = (): void => this.conversations.loadOlder();

  /** Adds a message from the app itself. Returns the key of the new line. */
  addSystemLine = (text: string) => this.addLine('system', text);

  /** Adds a message from the app and removes its earlier copy, so that the same text appears only once. */
  private addSystemLineOnce(text: string): void {
    this.transcript.remove(this.onceLineKeys.get(text));
    this.onceLineKeys.set(text, this.addSystemLine(text));
  }

  async answerAutomatically(question: string): Promise<void> {
    const answer = await this.whileActive(loadHelpAnswer(question));
    this.addLine('service', answer.text, answer);
  }

  private addLine(by: LocalLine['by'], text: string, more: Partial<LocalLine> = {}): string {
    const key = this.transcript.add({ by, text, ...more });
    this.setState(MENTIONS_QUESTIONS.test(text) && by === 'service' ? { showsQuickQuestions: true } : {});
    return key;
  }

  redraw = () => this.setState({});

  private setState(changes: Partial<ServiceChatState>): void {
    if (this.hasEnded) return;
    const rows = this.transcript.updateRows(this.conversations.all());
    this.store.setState({ ...changes, rows });
  }
}
