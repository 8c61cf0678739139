import type { CsSession } from '../../api/base/customerService';
import { readText } from '../../api/core/fields';
import { ensureShownUser } from '../../api/core/shownUser';
import { CODE, isOfTheLine } from '../../platform/chat/chatSdk.types';
import type { Entry } from '../chat/store/entries';
import { NOT_FRIENDS, type NewEntry } from '../chat/store/Outbox';
import type { AgentTalks } from './agentTalks';
import type { Own } from './own';
import { isLive, type ServiceCase } from './ServiceCase';
import { caseOf, ServiceOutbox, type Outcome, type Said } from './ServiceOutbox';
import type { Line, Transcript } from './transcript';
import { explained, IN_QUEUE, OUTSIDE_QUEUE } from './words';

interface Talk {
  readonly transcript: Transcript;
  /** The app answers. */
  reply: (question: string) => unknown;
  /** Yields the key of the line. */
  tell: (text: string) => string;
  /** Something has come, gone or changed. */
  draw: () => void;
}

/** Passes on what somebody says to the service, in its order, and each to the agent whom the platform names just then. */
export class Delivery {
  private readonly outbox: ServiceOutbox;
  private isRunning = false;
  /** The line that says that nobody can be reached, as long as that is so. */
  private obstacle?: string;

  constructor(
    person: string,
    private readonly own: Own,
    private readonly desk: ServiceCase,
    private readonly agents: AgentTalks,
    private readonly talk: Talk,
  ) {
    this.outbox = new ServiceOutbox(person, own, () => talk.draw());
  }

  async add(entry: NewEntry): Promise<void> {
    const to = this.present() ?? 'anybody';
    await this.outbox.ready;
    this.outbox.add(entry, to, this.talk.transcript.newest());
    void this.run();
  }

  /** Its writer wants it to leave after all. */
  resend(entry: Entry): void {
    const said = this.outbox.all().find(({ key }) => key === entry.key);
    if (!said || said.to === 'nobody')
      this.outbox.add(said ?? entry, this.present() ?? 'next', this.talk.transcript.newest());
    this.clearObstacle();
    void this.run();
  }

  /** Its writer has no use for it any more. */
  remove(key: string): void {
    this.outbox.drop(key);
    if (!this.isOpen()) this.clearObstacle();
  }

  /** The case that goes on. */
  private present() {
    const { session } = this.desk;
    return isLive(session) ? caseOf(session) : undefined;
  }

  /** A person is about to be asked for. */
  noteAsked = () => void this.outbox.noteAsked();

  queueLeft = () => this.outbox.queueLeft();

  /** The queue was closed before anybody took the case. */
  keepForNext = (session: CsSession) => this.outbox.keepForNext(session);

  /** The platform has told how the case stands. */
  follow(): void {
    this.outbox.address(this.desk.session);
    void this.run();
  }

  /** Some of it can still leave by itself. */
  isOpen = () => this.outbox.all().some(({ to }) => to !== 'next' && to !== 'nobody');

  /** What turns up in the conversation with an agent has arrived, whether or not anybody has said so. */
  settle(): void {
    const arrived = this.outbox.all().find(({ id }) => this.agents.have(id));
    if (!arrived) return this.talk.draw();
    this.outbox.drop(arrived.key);
    this.agents.takeOver(arrived);
    // So there is a way to the agent again, for what follows, too.
    this.clearObstacle();
    void this.run();
  }

  /** As it stands in the talk. */
  lines = (): Line[] => this.outbox.all().map((said) => this.lineOf(said));

  private lineOf(said: Said): Line {
    const { key, content, timestamp, after, to } = said;
    const isInQueue = to === this.present() && !this.agent();
    const waits = isInQueue ? IN_QUEUE : to === 'next' ? OUTSIDE_QUEUE : undefined;
    const isUnderWay = !waits && to !== 'nobody' && !this.obstacle;
    const hasAnswer = to === 'anybody' && said.isAnswered;
    const sending = hasAnswer ? undefined : isUnderWay ? 'underWay' : 'failed';
    return { key, by: 'user', text: content, at: timestamp, after, waits, entry: { ...said, sending } };
  }

  private agent(): string {
    const { session } = this.desk;
    return isLive(session) ? readText(session.staff_im_uid) : '';
  }

  private next(): Said | undefined {
    const present = this.present();
    const all = this.outbox.all();
    if (!present) return all.find(({ to }) => to !== 'next' && to !== 'nobody');
    return this.agent() ? all.find(({ to }) => to === present) : undefined;
  }

  private async run(): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    await this.outbox.ready;
    while (await this.goOn());
    this.isRunning = false;
  }

  /** One step for what comes next. Tells whether another can follow. */
  private async goOn(): Promise<boolean> {
    const said = this.next();
    const agent = this.agent();
    if (!said) return false;
    const outcome = agent ? await this.outbox.prepare(said, agent) : undefined;
    if (outcome) return this.judge(said, outcome, said.triedWith);
    // Another window may have signed somebody else in.
    if (!(await this.own(ensureShownUser()))) return false;
    const isSure = await this.desk.confirm();
    if (!isSure && !(this.desk.isKnown() && said.to === 'anybody')) return this.hold(said);
    const ready = this.next();
    if (agent !== this.agent() || ready?.key !== said.key) return true;
    if (!agent) {
      this.close(said);
      return true;
    }
    const sent = await this.send(ready, agent);
    return !sent || this.judge(ready, sent, agent);
  }

  /** Nobody has the case: the app answers, and it waits no more. */
  private close({ key, content: text, timestamp: at, after, isAnswered }: Said): void {
    this.talk.transcript.add({ key, by: 'user', text, at, after });
    this.outbox.drop(key);
    this.clearObstacle();
    if (!isAnswered) this.talk.reply(text);
  }

  /** Nobody knows who has the case. If an agent has it, they still have to read what the app answers meanwhile. */
  private hold(said: Said): boolean {
    const unanswered = this.outbox.all().filter(({ to, isAnswered }) => to === 'anybody' && !isAnswered);
    for (const { key, content } of unanswered) {
      this.outbox.change(key, { isAnswered: true });
      this.talk.reply(content);
    }
    return said.to !== 'anybody' && this.judge(said, { code: CODE.NO_ANSWER });
  }

  /** Yields nothing when somebody else may have the case by now. */
  private async send(said: Said, agent: string): Promise<Outcome | undefined> {
    const outcome = await this.outbox.send(said, agent);
    const isStranger = 'code' in outcome && outcome.code === NOT_FRIENDS;
    const { session } = this.desk;
    if (!isStranger || !session || !(await this.agents.introduce(session, true))) return outcome;
    return (await this.desk.confirm()) && this.agent() === agent ? this.outbox.send(said, agent) : undefined;
  }

  private judge(said: Said, outcome: Outcome, agent = ''): boolean {
    if ('message' in outcome) {
      this.clearObstacle();
      this.agents.with(agent).receive(outcome.message);
      this.outbox.drop(said.key);
      return true;
    }
    // It has turned up in the conversation meanwhile, or its writer has taken it back.
    if (!this.outbox.has(said.key)) return true;
    const isRefused = !isOfTheLine(outcome.code);
    const explain = () => this.talk.tell(explained(said.type, outcome));
    if (isRefused) {
      this.outbox.change(said.key, { to: 'nobody', failCode: outcome.code, progress: undefined });
      explain();
    } else this.obstacle ??= explain();
    this.talk.draw();
    return isRefused;
  }

  private clearObstacle(): void {
    this.talk.transcript.drop(this.obstacle);
    this.obstacle = undefined;
    this.talk.draw();
  }
}
