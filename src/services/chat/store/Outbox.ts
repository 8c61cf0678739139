import { ensureShownUser } from '../../../api/core/shownUser';
import { isOfTheLine } from '../../../platform/chat/chatSdk.types';
import { randomText } from '../../../platform/crypto/randomText';
import { createSerialQueue } from '../../exactlyOnce/createSerialQueue';
import type { IMessage } from '../IMessage';
import type { IMService } from '../IMService';
import type { Quoted } from '../replyData';
import type { SendOutcome } from '../sending';
import { contentOf, UploadFailed } from './contentOf';
import { quotedIn, quoteOf, withNext, type Entry } from './entries';

/** The receiver has put the sender on the blacklist. */
export const BLOCKED = 20007;
export const NOT_FRIENDS = 20009;

/** Why something did not go out, and what the platform said to it. */
export interface SendFailure {
  reason: 'stranger' | 'blocked' | 'notReady' | 'failed';
  message?: string;
}

/** What the user wants to send; files lie on this phone. */
export type NewEntry = Pick<Entry, 'type' | 'content'> & Partial<IMessage>;

/** Why a message did not get through, as far as anybody told. */
interface Problem {
  code?: number;
  words?: string;
}

/** The conversation whose messages leave here. */
export interface Talk {
  readonly id: string;
  /** The chat service stores its pictures, which are images of its own. */
  readonly takesImages: boolean;
  /** Another user has come: nothing more goes out in their name. */
  readonly isOver: boolean;
  getEntries: () => Entry[];
  setEntries: (entries: Entry[]) => void;
  receive: (message: IMessage) => void;
}

/**
 * What the user sends in one conversation: it leaves in the order in which it was written, and nothing overtakes but a
 * film, which takes minutes to be stored. When nobody can be reached, all of it waits until the line is back.
 */
export class Outbox {
  private readonly inTurn = createSerialQueue();
  private readonly filmsInTurn = createSerialQueue();
  /** It was told that nothing goes out at present, which is said once. */
  private isStuck = false;

  constructor(
    private readonly talk: Talk,
    private readonly chat: IMService,
    private readonly logIn: () => Promise<boolean>,
  ) {}

  /** Puts it behind what waits, and sends both. Yields its key, by which it stands in the conversation from now on. */
  send(entry: NewEntry): { key: string; sent: Promise<SendFailure | undefined> } {
    this.sendWaiting();
    const key = `sending_${randomText()}`;
    this.talk.setEntries([...this.talk.getEntries(), this.own({ ...entry, key, sending: 'underWay' })]);
    return { key, sent: this.deliver(key) };
  }

  /** Sends a failed one again, and no other: its writer may regret what stands beside it. */
  resend(entry: Entry): Promise<SendFailure | undefined> {
    this.isStuck = false;
    return this.deliver(this.takeUp(entry));
  }

  /** What waits for the line leaves in the order in which it was written. */
  sendWaiting(): void {
    const waiting = this.talk.getEntries().filter(({ waits }) => waits === 'line');
    for (const key of waiting.map((entry) => this.takeUp(entry))) void this.deliver(key);
  }

  /** It goes out anew, and so stands last again. */
  private takeUp(entry: Entry): string {
    const others = this.talk.getEntries().filter(({ key }) => key !== entry.key);
    const fresh = { sending: 'underWay' as const, failCode: undefined, waits: undefined, timestamp: nowInSeconds() };
    this.talk.setEntries([...others, { ...entry, ...fresh }]);
    return entry.key;
  }

  private own = (entry: Pick<Entry, 'key' | 'type' | 'content'> & Partial<Entry>): Entry => ({
    id: entry.key,
    senderId: this.chat.getCurrentUserID(),
    isMe: true,
    time: '',
    timestamp: nowInSeconds(),
    ...entry,
  });

  private deliver = (key: string): Promise<SendFailure | undefined> =>
    // The one before it may have found that nothing goes out: then this one waits as well.
    (this.held(key)?.type === 'video' ? this.filmsInTurn : this.inTurn)(async () =>
      this.isWanted(key) ? this.sendNow(key) : undefined,
    );

  private async sendNow(key: string): Promise<SendFailure | undefined> {
    if (!(await ensureShownUser())) {
      this.stop('word');
      return undefined;
    }
    if (!(await this.logIn())) return this.wait('notReady');
    if (this.talk.isOver) return this.fail(key, { reason: 'failed' });
    const outcome = await this.attempt(key);
    if ('message' in outcome) {
      this.isStuck = false;
      this.talk.receive(outcome.message);
      return undefined;
    }
    // Its answer was lost, but an event or a page has brought it; or it was taken back.
    if (!this.isWanted(key)) return undefined;
    const { code, words } = outcome;
    if (isOfTheLine(code)) return this.wait('failed');
    if (code === BLOCKED) return this.refuse(key, 'blocked', code);
    if (code === NOT_FRIENDS) return this.refuse(key, 'stranger', code);
    return this.fail(key, { reason: 'failed', message: words }, code);
  }

  private async attempt(key: string): Promise<SendOutcome & Problem> {
    const problem = await this.create(key);
    const { id, made } = this.held(key) ?? {};
    if (!id || !made) return problem;
    const quoted = this.quoted(key);
    const isWanted = () => this.isWanted(key) && !this.talk.isOver;
    return isWanted() ? this.chat.sendCreatedMessage({ id, made }, this.talk.id, quoted, isWanted) : {};
  }

  /** Gives the message the id under which it is sent, however often that takes, also in later runs: it arrives once. */
  private async create(key: string): Promise<Problem> {
    const entry = this.held(key);
    if (!entry || entry.made) return {};
    try {
      const content = await contentOf(entry, this.talk.takesImages, (progress) => this.change(key, { progress }));
      const { id: made, code } = await this.chat.createMessage(content);
      if (made) this.change(key, { id: entry.id === key ? made : entry.id, made, progress: undefined });
      return { code };
    } catch (error) {
      return error instanceof UploadFailed ? { code: error.code, words: error.message } : {};
    }
  }

  /** What a reply answers, loaded or not. Its quote goes when that has been deleted or withdrawn. */
  private quoted(key: string): Quoted | undefined {
    const reply = this.held(key);
    const id = reply?.replyToMessageId;
    if (!id) return undefined;
    const loaded = this.talk.getEntries().find((entry) => entry.id === id || entry.key === id);
    const isGone = loaded?.isRevoked || this.chat.isDeleted(id) || this.chat.isRevoked(id);
    if (!isGone) return loaded ?? quotedIn(reply);
    this.change(key, quoteOf(undefined));
    return undefined;
  }

  /** Nothing goes out now: what is under way leaves in the same order later. */
  private stop(waits: Entry['waits']): void {
    const stopped = { sending: 'failed', waits, progress: undefined } as const;
    const entries = this.talk.getEntries();
    this.talk.setEntries(entries.map((entry) => (entry.sending === 'underWay' ? { ...entry, ...stopped } : entry)));
  }

  /**
   * The line may be back any moment: what waits for it stays here until its writer says so, and when all is taken back,
   * what has yet to leave does, too.
   */
  holdBack(all = false): void {
    if (all) this.stop('word');
    const entries = this.talk.getEntries();
    this.talk.setEntries(entries.map((entry) => (entry.waits === 'line' ? { ...entry, waits: 'word' } : entry)));
  }

  private wait(reason: SendFailure['reason']): SendFailure | undefined {
    this.stop('line');
    const isKnown = this.isStuck;
    this.isStuck = true;
    return isKnown ? undefined : { reason };
  }

  private fail(key: string, failure: SendFailure, failCode?: number): SendFailure {
    const entry = this.held(key);
    if (entry) {
      const others = this.talk.getEntries().filter((each) => each !== entry);
      this.talk.setEntries(withNext(others, { ...entry, sending: 'failed', failCode, progress: undefined }));
    }
    return failure;
  }

  private refuse(key: string, notice: 'stranger' | 'blocked', code: number): SendFailure {
    this.fail(key, { reason: notice }, code);
    const entry = this.own({ key: `${notice}_${randomText()}`, type: 'text', content: '', notice });
    this.talk.setEntries(withNext(this.talk.getEntries(), entry));
    return { reason: notice };
  }

  private isWanted = (key: string) => this.held(key)?.sending === 'underWay';

  private held = (key: string) => this.talk.getEntries().find((entry) => entry.key === key);

  private change(key: string, changes: Partial<Entry>): void {
    const entries = this.talk.getEntries();
    this.talk.setEntries(entries.map((entry) => (entry.key === key ? { ...entry, ...changes } : entry)));
  }
}

const nowInSeconds = () => Math.floor(Date.now() / 1000);
