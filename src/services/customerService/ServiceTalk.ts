import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { readNumber, readText } from '../../api/core/fields';
import type { IMessage } from '../chat/IMessage';
import { imService } from '../chat/IMService';
import { isStaff } from '../chat/staff';
import { checkAndLoginIM } from '../chat/startUp';
import type { ConversationStore } from '../chat/store/ConversationStore';
import type { NewEntry } from '../chat/store/Outbox';
import { AgentTalks } from './agentTalks';
import { answerTo } from './answers';
import { HeldTexts } from './heldTexts';
import { isLive, isOver, rateSession } from './sessions';
import { noticeName, Transcript, type Line, type Row } from './transcript';

export interface ShownTalk {
  phase: 'idle' | 'queued' | 'serving' | 'ended';
  session?: CsSession;
  isStarting: boolean;
  /** The talk is over, and people are asked how it was. */
  isRating: boolean;
  /** One that ended while they were away can be rated, beside whatever they have come for. */
  canRate: boolean;
  /** Until somebody has asked something, and again when an answer names them. */
  offersQuestions: boolean;
  /** What was said in former talks may be on its way. */
  isRecalling: boolean;
  rows: Row[];
}

const QUEUE_MS = 3000;
const TALK_MS = 12_000;

const NOBODY =
  '当前无在线客服为您服务。\n\n客服工作时间：周一至周日，早上 8:30 至下午 18:00。\n\n您可先查看下方常见问题，或在工作时间内再次点击「联系人工」尝试接入。';

const NAMES_QUESTIONS = /常见问题|快捷问题/;

const MEDIA: Record<string, { name: string; failed: string; refused?: string }> = {
  image: { name: '图片', failed: '图片发送失败' },
  video: { name: '视频', failed: '视频发送失败，请重试', refused: '消息发送失败' },
  voice: { name: '语音', failed: '语音发送失败，请重试' },
};

const endOf = ({ session_id, staff_im_uid }: CsSession) =>
  noticeName('session_ended', session_id, `c2c_${staff_im_uid}`);

/**
 * The user's talk with the customer service: first the app answers, then whoever takes the case. It is the only place
 * that changes the session, so that a late answer of the platform can be told from a new one.
 */
export class ServiceTalk {
  private shown: ShownTalk = {
    phase: 'idle',
    isStarting: false,
    isRating: false,
    canRate: false,
    offersQuestions: true,
    isRecalling: true,
    rows: [],
  };
  private readonly transcript = new Transcript();
  private readonly held = new HeldTexts(() => this.user);
  private readonly agents = new AgentTalks(
    () => this.shown.session,
    () => this.show({}),
  );
  private readonly listeners = new Set<() => void>();
  private recalled?: Promise<void>;
  /** Counts what makes an answer that is still on its way too old. */
  private changes = 0;
  /** Answers in a row that know of no session. */
  private missing = 0;
  /** The platform has told how the user stands since the screen came to the front. */
  private isKnown = false;
  private isEnding = false;
  /** The session that the user has asked to end, whether or not anybody answered. */
  private ownEnd?: CsSession['session_id'];
  /** Since the screen came to the front, the talk was still going on. */
  private wasLive = false;
  private draft = '';
  private isSeen = false;
  private isListening = false;
  /** Another user has come. */
  private isAbandoned = false;
  private watch?: object;
  private timer?: ReturnType<typeof setTimeout>;
  private reading: Promise<void> = Promise.resolve();

  /** Whose talk it is; nobody's until the sign-in. */
  user = '';

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly getShown = () => this.shown;

  /** The screen has been opened anew: a talk that is over locks nothing any more. */
  open(): void {
    if (this.shown.phase === 'ended') this.leave();
    this.show({ offersQuestions: true });
  }

  /** Follows the session for as long as people look at the screen, and further while words wait to be taken up. */
  follow(): () => void {
    this.isKnown = false;
    this.wasLive = false;
    this.isSeen = true;
    this.goOn();
    return () => {
      this.isSeen = false;
      this.rest();
    };
  }

  /** Without its page, for the sake of what is held. */
  goOn(): void {
    if (!this.isListening) {
      this.isListening = true;
      imService.addMessageListener(this.hear);
      imService.addConversationUpdateListener(this.catchUp);
    }
    if (imService.getLoginStatus()) void this.openFormerTalks();
    else {
      this.show({ isRecalling: false });
      void checkAndLoginIM();
    }
    this.look();
  }

  private rest(): void {
    const isWaiting = !this.held.isEmpty && (isLive(this.shown.session) || !this.isKnown);
    if (this.isSeen || (isWaiting && !this.isAbandoned)) return;
    this.isListening = false;
    imService.removeMessageListener(this.hear);
    imService.removeConversationUpdateListener(this.catchUp);
    clearTimeout(this.timer);
    this.watch = undefined;
  }

  /** What is held stays on the phone, for when they come back. */
  endWithSession(): void {
    this.isAbandoned = true;
    this.isSeen = false;
    this.changes += 1;
    this.rest();
  }

  /** What was written in the queue before the app was closed. */
  private async recall(): Promise<void> {
    for (const { text, at } of await this.held.recall())
      this.held.add({ key: this.say('user', text, { at }), text, at });
  }

  /** Reads the session now, and again some time after each answer. */
  private look(): void {
    clearTimeout(this.timer);
    const own = (this.watch = {});
    this.reading = this.read();
    void this.reading.then(() => {
      this.rest();
      if (this.watch !== own) return;
      const { phase, session } = this.shown;
      const isWaiting = phase === 'queued' || (phase === 'serving' && !session?.staff_im_uid);
      if (isWaiting || phase === 'serving' || !this.isKnown)
        this.timer = setTimeout(() => this.look(), isWaiting ? QUEUE_MS : TALK_MS);
    });
  }

  private async read(): Promise<void> {
    this.recalled ??= this.recall();
    await this.recalled;
    const own = (this.changes += 1);
    const { success, data } = await apiService.csGetCurrentSession();
    if (!success || own !== this.changes || this.isEnding) return;
    this.isKnown = true;
    this.take(data);
  }

  private take(told: CsSession | null | undefined): void {
    const { session } = this.shown;
    if (isLive(told)) {
      this.missing = 0;
      return this.adopt(told);
    }
    // One that was over before this opening says nothing.
    if (!isLive(session)) return;
    this.missing += 1;
    if (told || this.missing > 1 || this.agents.haveEnded(session)) this.close({ ...session, ...told });
  }

  private adopt(session: CsSession): void {
    const former = isLive(this.shown.session) ? this.shown.session : undefined;
    this.wasLive = this.isSeen;
    this.show({ session, phase: session.status, isRating: false, canRate: false });
    if (session.status === 'queued') {
      if (former && former.queue_position !== session.queue_position) this.tellPlace(session);
      return;
    }
    const agent = readText(session.staff_im_uid);
    if (!agent) return;
    const store = this.agents.with(agent);
    if (former?.staff_im_uid !== agent) void this.begin(session, store, former !== undefined);
    else this.deliverHeld(store);
  }

  /** Somebody has taken the case. */
  private async begin(session: CsSession, store: ConversationStore, isNew: boolean): Promise<void> {
    const name = readText(session.staff_nickname) || '客服';
    const isFriend = await this.agents.introduce(session);
    if (isNew)
      this.say(
        isFriend ? 'service' : 'system',
        isFriend ? `${name}将为您服务！` : `客服 ${name} 已接入，好友同步未完成，若发消息失败请稍后再试。`,
        isFriend ? { notice: noticeName('session_claimed', session.session_id, store.id) } : {},
      );
    await store.open();
    this.deliverHeld(store);
  }

  /** Chat tells of no conversation in particular once it is logged in. */
  private readonly catchUp = (updates: object[]): void => {
    if (updates.length === 0 && imService.getLoginStatus()) void this.openFormerTalks();
  };

  private async openFormerTalks(): Promise<void> {
    await this.agents.recall(() => this.isSeen);
    this.show({ isRecalling: false });
    // It may have ended while nobody looked.
    const { session } = this.shown;
    if (isLive(session) && !this.isEnding && this.agents.haveEnded(session)) this.look();
  }

  private readonly hear = (message: IMessage): void => {
    if (message.isMe || !isStaff(message.senderId)) return;
    this.transcript.learnTime(message.timestamp);
    this.agents.openNew(message.senderId);
    if (this.isSeen) void imService.markConversationAsRead(`c2c_${message.senderId}`);
    const { session } = this.shown;
    const { type, sessionId, session_id } = message.customPayload ?? {};
    if (!isLive(session) || readNumber(sessionId ?? session_id) !== Number(session.session_id)) return this.show({});
    // Only the platform tells who has the case.
    if (type === 'session_claimed') this.look();
    const isTheirs = !session.staff_im_uid || session.staff_im_uid === message.senderId;
    if (type === 'session_ended' && isTheirs && !this.isEnding) this.close(session);
    this.show({});
  };

  /** It ended without the user. */
  private close(session: CsSession): void {
    this.changes += 1;
    this.missing = 0;
    const wasServed = Boolean(readText(session.staff_im_uid)) || this.agents.haveEnded(session);
    if (this.shown.phase === 'queued' && !wasServed) {
      // What was written waits for whoever takes the next case.
      this.show({ phase: 'idle', session: undefined });
      this.say('system', '排队已结束，请再次点击「联系人工」');
      return;
    }
    this.finish(session);
    if (session.session_id === this.ownEnd) this.sayOwnEnd(session);
    else if (!this.agents.haveEnded(session)) this.say('system', '客服已结束本次会话', { notice: endOf(session) });
  }

  private finish(session: CsSession): void {
    const canRate = Boolean(session.staff_id) && session.rating_submitted !== true;
    const ended = { ...session, status: 'ended' } as const;
    if (this.wasLive) this.show({ phase: 'ended', session: ended, isRating: canRate });
    else this.show({ phase: 'idle', session: ended, canRate });
  }

  openRating = () => this.show({ isRating: true });

  async start(): Promise<void> {
    if (this.shown.isStarting) return;
    this.show({ isStarting: true });
    const connecting = this.say('system', '正在为您连接人工客服，请稍候...');
    await this.reading;
    const wasKnown = this.isKnown;
    if (!isLive(this.shown.session)) {
      const { success, data } = await apiService.csGetCurrentSession();
      if (success && isLive(data) && !wasKnown) this.adopt(data);
      else {
        if (success && isLive(data)) await apiService.csEndSession(data.session_id);
        await this.request();
      }
    }
    this.transcript.drop(connecting);
    this.show({ isStarting: false });
    if (this.watch) this.look();
  }

  private async request(): Promise<void> {
    if (this.isAbandoned) return;
    this.changes += 1;
    const { success, data, message, unanswered } = await apiService.csStartSession();
    this.changes += 1;
    if (success && data) {
      if (data.no_staff_online) {
        this.say('service', NOBODY);
        return;
      }
      this.missing = 0;
      // From here on it is a new one, whoever takes it.
      this.show({ session: { ...data, status: 'queued', staff_im_uid: undefined } });
      if (data.status === 'queued') this.tellPlace(data);
      return this.adopt(data);
    }
    if (unanswered) {
      // It may have begun all the same: the next press has to find out first.
      this.isKnown = false;
      const current = await apiService.csGetCurrentSession();
      if (current.success && isLive(current.data)) return this.adopt(current.data);
    }
    this.say('system', unanswered ? '网络异常，请检查网络后重试' : message || '连接失败，请稍后重试');
  }

  private tellPlace({ queue_position }: CsSession): void {
    this.say('system', `您当前排在第 ${(readNumber(queue_position) ?? 0) + 1} 位，请耐心等待...`);
  }

  /** Yields why it could not be ended. */
  async end(): Promise<string | undefined> {
    const { session, phase } = this.shown;
    if (!isLive(session)) return undefined;
    this.isEnding = true;
    this.ownEnd = session.session_id;
    this.changes += 1;
    const { success, message, unanswered } = await apiService.csEndSession(session.session_id);
    const hasEnded = success || (unanswered && (await isOver(session)));
    this.isEnding = false;
    this.changes += 1;
    if (!hasEnded) {
      if (!unanswered) this.ownEnd = undefined;
      this.look();
      return message || '操作失败';
    }
    this.held.forget();
    if (phase === 'queued') {
      this.show({ phase: 'idle', session: undefined });
      this.say('system', '已退出排队');
    } else {
      this.finish(session);
      this.sayOwnEnd(session);
    }
    return undefined;
  }

  private sayOwnEnd = (session: CsSession) =>
    this.say('system', '会话已结束', { notice: endOf(session), stands: true });

  /** Yields what to tell when the rating did not arrive, or may not have. */
  async rate(score: number, comment: string) {
    const { session } = this.shown;
    return session && rateSession(session, score, comment);
  }

  getDraft = () => this.draft;

  /** What is half written is there on the return. */
  keepDraft(text: string): void {
    this.draft = text;
    for (const listener of this.listeners) listener();
  }

  /** What the app itself has to say. */
  tell = (text: string) => void this.say('system', text);

  leave(): void {
    this.show({ phase: 'idle', session: undefined, isRating: false, canRate: false });
  }

  async write(text: string): Promise<void> {
    this.show({ offersQuestions: false });
    const { phase, session } = this.shown;
    const agent = phase === 'serving' && readText(session?.staff_im_uid);
    // Nothing overtakes what was written before.
    if (agent && this.held.isEmpty) return this.send({ type: 'text', content: text });
    const key = this.say('user', text);
    if (isLive(session)) {
      this.held.add({ key, text, at: Date.now() / 1000 });
      if (phase === 'queued') this.say('system', '您正在排队中，客服接入后即可收到您的消息');
      return;
    }
    const answer = await answerTo(text);
    // Whoever serves now answers for themselves.
    if (this.shown.phase !== 'serving') this.say('service', answer.text, answer);
  }

  async send(entry: NewEntry): Promise<void> {
    const agent = this.shown.phase === 'serving' && readText(this.shown.session?.staff_im_uid);
    const medium = MEDIA[entry.type];
    if (!agent) {
      this.say('system', `请等待客服接入后再发送${medium?.name ?? ''}`);
      return;
    }
    const failure = await this.agents.with(agent).send(entry);
    if (!failure) return;
    const refused = failure.reason === 'blocked' ? medium?.refused : undefined;
    this.say('system', failure.message || (refused ?? medium?.failed ?? '消息发送失败，请重试'));
  }

  resend = (row: Row): void => this.agents.resend(row);
  loadOlder = (): void => this.agents.loadOlder();

  private deliverHeld(store: ConversationStore): void {
    this.held.handOver(({ key, text }) => {
      this.transcript.drop(key);
      void store.send({ type: 'text', content: text });
    });
  }

  private say(by: Line['by'], text: string, more: Partial<Line> = {}): string {
    const key = this.transcript.add({ by, text, ...more });
    this.show(NAMES_QUESTIONS.test(text) && by === 'service' ? { offersQuestions: true } : {});
    return key;
  }

  private show(changes: Partial<ShownTalk>): void {
    this.shown = { ...this.shown, ...changes, rows: this.transcript.read(this.agents.all()) };
    for (const listener of this.listeners) listener();
  }
}
