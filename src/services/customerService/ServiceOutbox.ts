import type { CsSession } from '../../api/base/customerService';
import { CODE } from '../../platform/chat/chatSdk.types';
import { randomText } from '../../platform/crypto/randomText';
import { storage } from '../../platform/storage/storage';
import { imService } from '../chat/IMService';
import type { SendOutcome } from '../chat/sending';
import { checkAndLoginIM } from '../chat/startUp';
import { contentOf, UploadFailed } from '../chat/store/contentOf';
import type { Entry } from '../chat/store/entries';
import type { NewEntry } from '../chat/store/Outbox';
import { unsentOf } from '../chat/store/unsent';
import { boxOf } from './heldTexts';
import type { Own } from './own';
import { isLive, type Queued } from './ServiceCase';
import type { Problem } from './words';

/** Something that has been said to the service, and has yet to arrive. */
export interface Said extends Entry {
  /**
   * The case in which it was said. Otherwise it is for whoever answers, be it the app itself; for the next person who takes
   * a case; or for nobody, until its writer says so.
   */
  to: `case ${string}` | 'anybody' | 'next' | 'nobody';
  /** When the newest message was written that stood above it. */
  after?: number;
  /** The app has answered it, for the time being. */
  isAnswered?: boolean;
  /** The agent who may have it, though no answer has said so. */
  triedWith?: string;
}

export type Outcome = SendOutcome | Problem;

const DAY_S = 24 * 60 * 60;
/** What has never left by then is of no use any more. */
const KEPT_S = 7 * DAY_S;
/** So far back a message is looked for that may have arrived. */
const LOOKED_THROUGH = 100;
const PLACE = 'service';
const ASKED = 'yes';
const askedKey = (person: string) => `@service_asked:${person}`;

export const caseOf = ({ session_id }: CsSession) => `case ${session_id}` as const;

/** All that one person has said to the service and that has yet to arrive. The phone keeps it meanwhile. */
export class ServiceOutbox {
  private readonly unsent;
  /**
   * A person has been asked for, also in an earlier run, and nobody has told since that this is over: the case as it was told
   * last, or `ASKED` before anything was.
   */
  private asked: string | null = null;
  /** What an earlier run has left is there. */
  readonly ready: Promise<void>;

  constructor(
    private readonly person: string,
    private readonly own: Own,
    private readonly onChange: () => void,
  ) {
    this.unsent = unsentOf(boxOf(person));
    this.ready = this.recall();
  }

  private async recall(): Promise<void> {
    const [asked] = await Promise.all([storage.getItem(askedKey(this.person)).catch(() => null), this.unsent.ready]);
    this.asked = asked;
    this.keep(this.all().flatMap(aged));
  }

  /** The next run has to know, too, when the app closes before anybody has answered. */
  async noteAsked(asked: string | null = ASKED): Promise<void> {
    await this.ready;
    if (asked === this.asked) return;
    this.asked = asked;
    const key = askedKey(this.person);
    // A phone that is full keeps nothing, which must not stop anybody.
    await (asked === null ? storage.removeItem(key) : storage.setItem(key, asked)).catch(() => {});
  }

  /** The queue in which an earlier run has left its person. */
  async queueLeft(): Promise<Queued | undefined> {
    await this.ready;
    const left = this.asked && this.asked !== ASKED ? (JSON.parse(this.asked) as CsSession) : undefined;
    return left?.status === 'queued' ? (left as Queued) : undefined;
  }

  /** In the order in which it leaves. */
  all = () => this.unsent.of(PLACE) as Said[];

  has = (key: string) => this.all().some((each) => each.key === key);

  private keep(all: Said[]): void {
    this.unsent.keep(PLACE, all);
    this.onChange();
  }

  add(entry: NewEntry & Partial<Said>, to: Said['to'], after?: number): void {
    const key = `said_${randomText()}`;
    const fresh = { sending: 'underWay', failCode: undefined, timestamp: Date.now() / 1000, to, after } as const;
    const said = { key, id: key, senderId: '', isMe: true, time: '', ...entry, ...fresh };
    this.keep([...this.all().filter((each) => each.key !== said.key), said]);
  }

  change(key: string, changes: Partial<Said>): void {
    this.keep(this.all().map((each) => (each.key === key ? { ...each, ...changes } : each)));
  }

  drop = (key: string) => this.keep(this.all().filter((each) => each.key !== key));

  /**
   * What is for anybody is for the case that goes on; what was said in another one waits for its writer's word, and so does
   * what may have been, since nobody could be asked then.
   */
  address(session: CsSession | undefined): void {
    const present = isLive(session) ? caseOf(session) : undefined;
    const addressed = ({ to, isAnswered }: Said) => {
      if (to === 'anybody' && !present && isAnswered && this.asked !== null) return 'nobody';
      if (to === 'anybody' || to === 'next') return present ?? to;
      return to === present ? to : 'nobody';
    };
    if (this.all().some((each) => addressed(each) !== each.to))
      this.keep(this.all().map((each) => ({ ...each, to: addressed(each) })));
    void this.noteAsked(
      isLive(session) ? JSON.stringify({ session_id: session.session_id, status: session.status }) : null,
    );
  }

  /** The queue was closed before anybody took the case. */
  keepForNext(session: CsSession): void {
    this.keep(this.all().map((each) => (each.to === caseOf(session) ? { ...each, to: 'next' } : each)));
  }

  /** Makes ready what is to leave next. Yields the message when it turns out to have arrived, or what stands in its way. */
  async prepare(said: Said, agent: string): Promise<Outcome | undefined> {
    if (!(await this.own(checkAndLoginIM()))) return { code: CODE.NOT_LOGGED_IN };
    const { key, triedWith = agent } = said;
    const isElsewhere = triedWith !== agent;
    if (isElsewhere) {
      const { messages, failed } = await this.own(imService.getC2CHistoryPage(triedWith, LOOKED_THROUGH));
      const arrived = messages.find(({ id }) => id === said.id);
      if (arrived) return { message: arrived };
      if (failed) return { code: CODE.NO_ANSWER };
    } else if (said.made) return undefined;
    try {
      const onProgress = (progress: number) => this.change(key, { progress });
      const { id: made, code } = await this.own(contentOf(said, true, onProgress).then(imService.createMessage));
      if (!made) return { code };
      // Under one id it arrives once, but with one agent only.
      const id = isElsewhere || said.id === key ? made : said.id;
      this.change(key, { id, made, triedWith: isElsewhere ? undefined : said.triedWith, progress: undefined });
      return undefined;
    } catch (error) {
      return error instanceof UploadFailed ? { code: error.code, words: error.message } : {};
    }
  }

  /** Now or not at all: by the time the line is back, somebody else may have the case. */
  send({ key, id, made = id }: Said, agent: string): Promise<Outcome> {
    this.change(key, { triedWith: agent });
    return this.own(imService.sendCreatedMessage({ id, made }, `c2c_${agent}`, undefined, () => false));
  }
}

/** After a day it still has to matter to its writer. */
function aged(said: Said): Said[] {
  const age = Date.now() / 1000 - said.timestamp;
  if (age > KEPT_S) return [];
  return [age > DAY_S ? { ...said, to: 'nobody' } : said];
}
