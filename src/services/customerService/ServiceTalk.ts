import type { CsSession } from '../../api/base/customerService';
import { readFlag, readNumber, readText } from '../../api/core/fields';
import type { IMessage } from '../chat/IMessage';
import { imService } from '../chat/IMService';
import { isStaff } from '../chat/staff';
import { checkAndLoginIM } from '../chat/startUp';
import { conversationStores } from '../chat/store/conversationStores';
import type { NewEntry } from '../chat/store/Outbox';
import { soon } from '../forms/soon';
import { unfinishedForms } from '../forms/unfinishedForms';
import { AgentTalks } from './agentTalks';
import { answerTo } from './answers';
import { Delivery } from './Delivery';
import { ownAnswers } from './own';
import { rateSession } from './rateSession';
import { isLive, ServiceCase } from './ServiceCase';
import { noticeName, recordIn, Transcript, type Line, type Row } from './transcript';
import { NOBODY, tooEarlyFor } from './words';

export const placeOf = (user: string) => JSON.stringify([user, 'customer service']);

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

const NAMES_QUESTIONS = /常见问题|快捷问题/;

const endOf = ({ session_id, staff_im_uid }: CsSession) =>
  noticeName('session_ended', session_id, `c2c_${staff_im_uid}`);

/** One person's talk with the customer service: first the app answers, then whoever takes the case. */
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
  private readonly listeners = new Set<() => void>();
  /** Another user has come. */
  private isOver = false;
  private readonly own = ownAnswers(() => this.isOver);
  readonly transcript = new Transcript();
  private readonly agents = new AgentTalks(this.own, () => this.receive());
  private readonly case = new ServiceCase(
    this.own,
    (former, wasKnown) => this.follow(former, wasKnown),
    () => this.delivery?.noteAsked(),
  );
  /** The session that the user has asked to end, whether or not anybody answered. */
  private ownEnd?: CsSession['session_id'];
  /** The lines of what is said once, by their words. */
  private readonly once = new Map<string, string>();
  private draft = '';
  private isSeen = false;
  private isListening = false;

  /** Whose talk it is, and what they have yet to get through; nobody's until the sign-in. */
  user = '';
  private delivery?: Delivery;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly getShown = () => this.shown;

  enter(user: string): void {
    this.user = user;
    this.delivery = new Delivery(user, this.own, this.case, this.agents, this);
    this.case.resume(this.delivery.queueLeft());
  }

  /** What has yet to arrive stays on the phone, for when they come back. */
  endWithSession(): void {
    this.isOver = true;
    this.isSeen = false;
    this.rest();
  }

  /** The screen has been opened anew: a talk that is over locks nothing any more. */
  open(): void {
    if (this.shown.phase === 'ended') this.leave();
    this.show({ offersQuestions: true });
  }

  /** Follows the case for as long as people look at the screen, and further while something has yet to arrive. */
  attend(): () => void {
    this.isSeen = true;
    this.case.doubt();
    this.goOn();
    return () => {
      this.isSeen = false;
      this.rest();
    };
  }

  /** Without its page, for the sake of what has yet to arrive. */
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
    this.case.watch();
  }

  private rest(): void {
    if (this.isSeen || (!this.isOver && this.delivery?.isOpen())) return;
    this.isListening = false;
    imService.removeMessageListener(this.hear);
    imService.removeConversationUpdateListener(this.catchUp);
    this.case.rest();
  }

  private follow(former: CsSession | undefined, wasKnown: boolean): void {
    const { session } = this.case;
    if (isLive(session)) this.adopt(session, former);
    else if (former && session) this.close(session, this.isSeen && wasKnown);
    this.delivery?.follow();
    this.rest();
  }

  private adopt(session: CsSession, former: CsSession | undefined): void {
    this.show({ session, phase: session.status, isRating: false, canRate: false });
    if (session.status === 'queued') {
      if (former && former.queue_position !== session.queue_position)
        this.tell(`您当前排在第 ${(readNumber(session.queue_position) ?? 0) + 1} 位，请耐心等待...`);
      return;
    }
    const agent = readText(session.staff_im_uid);
    if (agent && former?.staff_im_uid !== agent) void this.begin(session, agent, former !== undefined);
  }

  /** Somebody has taken the case. */
  private async begin(session: CsSession, agent: string, isNew: boolean): Promise<void> {
    const store = this.agents.with(agent);
    const name = readText(session.staff_nickname) || '客服';
    const at = Date.now() / 1000;
    const isFriend = await this.agents.introduce(session);
    if (isNew)
      this.say(
        isFriend ? 'service' : 'system',
        isFriend ? `${name}将为您服务！` : `客服 ${name} 已接入，好友同步未完成，若发消息失败请稍后再试。`,
        isFriend ? { notice: noticeName('session_claimed', session.session_id, store.id) } : { at, doubts: store.id },
      );
    void store.open();
  }

  private close(session: CsSession, wasThere: boolean): void {
    const isOwn = session.session_id === this.ownEnd;
    const isTold = this.agents.haveEnded(session);
    if (!isTold && !readText(session.staff_im_uid)) {
      if (!isOwn) this.delivery?.keepForNext(session);
      this.leave();
      this.tell(isOwn ? '已退出排队' : '排队已结束，请再次点击「联系人工」');
      return;
    }
    const canRate = Boolean(session.staff_id) && !readFlag(session.rating_submitted);
    const isRating = canRate && wasThere;
    this.show({ phase: isRating ? 'ended' : 'idle', session, isRating, canRate });
    if (isOwn) this.say('system', '会话已结束', { notice: endOf(session), stands: true });
    else if (!isTold) this.say('system', '客服已结束本次会话', { notice: endOf(session) });
  }

  /** Chat tells of no conversation in particular once it is logged in, or the line is back. */
  private readonly catchUp = (updates: object[]): void => {
    if (updates.length > 0 || !imService.getLoginStatus()) return;
    void this.openFormerTalks();
    this.case.lookAgain();
  };

  private async openFormerTalks(): Promise<void> {
    await this.agents.recall(() => this.isSeen);
    this.show({ isRecalling: false });
  }

  private readonly hear = (message: IMessage): void => {
    if (message.isMe || !isStaff(message.senderId)) return;
    this.transcript.learnTime(message.timestamp);
    this.agents.openNew(message.senderId);
    if (this.isSeen) void imService.markConversationAsRead(`c2c_${message.senderId}`);
    this.show({});
    // Only the platform tells who has the case.
    const type = recordIn(message)?.type;
    if (type === 'session_claimed' || type === 'session_ended') this.case.lookAgain(true);
  };

  /** The agents' conversations have changed. */
  private receive(): void {
    if (this.delivery && !this.isOver) this.delivery.settle();
    else this.draw();
  }

  async start(): Promise<void> {
    if (this.shown.isStarting) return;
    this.show({ isStarting: true });
    const connecting = this.tell('正在为您连接人工客服，请稍候...');
    const { success, data, message, outcomeUnknown, serverText, requiresLogin } = await this.case.start();
    this.transcript.drop(connecting);
    this.show({ isStarting: false });
    if (readFlag(data?.no_staff_online)) this.say('service', NOBODY);
    else if (outcomeUnknown) this.tellOnce(serverText ?? '网络异常，请检查网络后重试');
    else if (!requiresLogin && !(success && data)) this.tellOnce(message || '连接失败，请稍后重试');
  }

  /** Yields why it could not be ended. */
  async end(): Promise<string | undefined> {
    this.ownEnd = this.case.session?.session_id;
    // The next run, too, takes it for given up.
    this.delivery?.noteAsked();
    const failure = await this.case.end();
    if (failure && !failure.outcomeUnknown) this.ownEnd = undefined;
    return failure?.message;
  }

  openRating = () => this.show({ isRating: true });

  /** Yields what to tell when the rating did not arrive, or may not have. */
  async rate(score: number, comment: string) {
    const { session } = this.shown;
    return session && rateSession(session, score, comment);
  }

  /** Nobody asks about a talk that is over any more. Whoever has come since stays. */
  leave(left = this.shown.session): void {
    if (left?.session_id !== this.shown.session?.session_id) return;
    this.case.forget();
    this.show({ phase: 'idle', session: undefined, isRating: false, canRate: false });
  }

  getDraft = () => this.draft;

  /** What is half written is there on the return. What has left must not be: an empty field is kept at once. */
  changeDraft(text: string): void {
    this.draft = text;
    if (text) this.keepSoon();
    else this.keepDraft();
    for (const listener of this.listeners) listener();
  }

  /** For its writer, and for nobody else, also when the app was closed. */
  readonly keepDraft = (): void => {
    if (this.user && !this.isOver) void unfinishedForms.keep(placeOf(this.user), this.draft);
  };
  private readonly keepSoon = soon(this.keepDraft);

  async write(text: string): Promise<void> {
    this.show({ offersQuestions: false });
    if (!this.delivery) {
      this.say('user', text);
      return this.reply(text);
    }
    await this.delivery.add({ type: 'text', content: text });
    if (this.shown.phase === 'queued') this.tellOnce('您正在排队中，客服接入后即可收到您的消息');
  }

  async send(entry: NewEntry): Promise<void> {
    if (this.shown.phase === 'serving') await this.delivery?.add(entry);
    else this.tell(tooEarlyFor(entry.type));
  }

  resend({ entry, conversationID }: Row): void {
    this.delivery?.resend(entry);
    // The chat had taken it, and has told later that it did not arrive. Its file goes with the last who holds it.
    if (conversationID) this.agents.giveBack(conversationID, entry.key);
  }

  /** What has not gone out, from this phone. */
  remove({ entry, conversationID }: Row): void {
    if (conversationID) conversationStores.of(conversationID).remove(entry);
    else this.delivery?.remove(entry.key);
  }

  loadOlder = (): void => this.agents.loadOlder();

  /** What the app itself has to say. Yields the key of its line. */
  tell = (text: string) => this.say('system', text);

  /** However often it is true, it stands there once, under what was said last. */
  private tellOnce(text: string): void {
    this.transcript.drop(this.once.get(text));
    this.once.set(text, this.tell(text));
  }

  async reply(question: string): Promise<void> {
    const answer = await this.own(answerTo(question));
    this.say('service', answer.text, answer);
  }

  private say(by: Line['by'], text: string, more: Partial<Line> = {}): string {
    const key = this.transcript.add({ by, text, ...more });
    this.show(NAMES_QUESTIONS.test(text) && by === 'service' ? { offersQuestions: true } : {});
    return key;
  }

  draw = () => this.show({});

  private show(changes: Partial<ShownTalk>): void {
    const rows = this.transcript.read(this.agents.all(), this.delivery?.lines() ?? []);
    this.shown = { ...this.shown, ...changes, rows };
    for (const listener of this.listeners) listener();
  }
}
