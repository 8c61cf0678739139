import { randomText } from '../../../platform/crypto/randomText';
import { turns } from '../../settle/turns';
import type { HistoryPage } from '../history';
import type { IMessage } from '../IMessage';
import type { IMService } from '../IMService';
import { getReplyAbstract } from '../replyData';
import { contentOf, UploadFailed } from './contentOf';
import { oldestConfirmed, withMessage, withNewestPage, withNext, withPage, type Entry } from './entries';

const PAGE = 20;
/** So long an empty screen waits on a silent line before it says so. What comes later is still shown. */
const PATIENCE_MS = 8000;
const LENGTH_PAUSES_MS = [0, 1200, 1600, 2200];
export const LONGEST_TEXT = 500;

/** The receiver has put the sender on the blacklist. */
const BLOCKED = 20007;
const NOT_FRIENDS = 20009;

export interface Shown {
  phase: 'loading' | 'ready' | 'failed';
  /** Oldest first. */
  entries: Entry[];
  /** Older ones may follow. */
  more: boolean;
  older: 'resting' | 'loading' | 'failed';
}

export interface Draft {
  text: string;
  replyTo?: Entry;
  /** The failed entry that these words come from. */
  givenBackBy?: string;
}

/** Why something did not go out, and what the platform said to it. */
export interface SendFailure {
  reason: 'stranger' | 'blocked' | 'notReady' | 'failed';
  message?: string;
}

/** What the user wants to send; files lie on this phone. */
export type NewEntry = Pick<Entry, 'type' | 'content'> & Partial<IMessage>;

const NOTHING: Draft = { text: '' };

/**
 * One conversation as this phone knows it: what was said, what is on its way or has failed, what was deleted, and what
 * the user is about to write. It lives on when its screen closes, so that nothing is lost by leaving.
 */
export class ConversationStore {
  private shown: Shown = { phase: 'loading', entries: [], more: false, older: 'resting' };
  private draft = NOTHING;
  private readonly deleted = new Set<string>();
  private readonly listeners = new Set<() => void>();
  /** Counts what makes a page that is still on its way too old. */
  private openings = 0;
  /** Questions before a message go one by one, so that messages leave in the order in which they were written. */
  private readonly inTurn = turns();
  private readonly isGroup: boolean;
  /** Another user has come: nothing more goes out in their name. */
  private isOver = false;
  /** The user or group at the other end. */
  readonly partner: string;
  /** For a partner whom the platform itself brings: makes them a friend when the chat says that they are none. */
  introduce?: () => Promise<boolean>;

  constructor(
    readonly id: string,
    private readonly chat: IMService,
    private readonly logIn: () => Promise<boolean>,
  ) {
    this.isGroup = id.startsWith('group_');
    this.partner = id.slice(id.indexOf('_') + 1);
  }

  end(): void {
    this.isOver = true;
  }

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly getShown = () => this.shown;
  readonly getDraft = () => this.draft;

  /** Reads the newest messages. What is held stays while they are on their way, and when they don't come. */
  async open(): Promise<void> {
    const run = (this.openings += 1);
    if (this.shown.phase === 'failed') this.show({ phase: 'loading' });
    const giveUp = () => run === this.openings && this.shown.phase === 'loading' && this.show({ phase: 'failed' });
    const patience = setTimeout(giveUp, PATIENCE_MS);
    await this.readNewest(run).finally(() => clearTimeout(patience));
  }

  private async readNewest(run: number): Promise<void> {
    const wasRead = this.shown.phase === 'ready';
    const isReady = await this.logIn();
    const before = this.shown.entries;
    const { messages, hasMore, failed } = isReady
      ? await this.readPage()
      : { messages: [], hasMore: true, failed: true };
    if (run !== this.openings) return;
    if (failed && messages.length === 0) {
      return this.show({ phase: this.shown.phase === 'ready' ? 'ready' : 'failed' });
    }
    const page = this.kept(messages);
    const oldest = oldestConfirmed(before);
    const entries = withNewestPage(this.shown.entries, page, before);
    const reachesBack = wasRead && oldest !== undefined && entries.some(({ id }) => id === oldest);
    this.show({ phase: 'ready', entries, more: reachesBack ? this.shown.more : hasMore });
  }

  /** Chat is logged in now: what failed for want of that is read after all. */
  makeUp(): void {
    if (this.shown.phase === 'failed') void this.open();
  }

  /** Reads on until there is something new to see. */
  async loadOlder(): Promise<void> {
    if (this.shown.phase !== 'ready' || !this.shown.more || this.shown.older === 'loading') return;
    const run = this.openings;
    this.show({ older: 'loading' });
    let cursor = oldestConfirmed(this.shown.entries);
    let page: HistoryPage;
    let fresh: IMessage[];
    do {
      page = await this.readPage(cursor);
      fresh = this.kept(page.messages);
      cursor = page.messages.at(-1)?.id;
    } while (fresh.length === 0 && page.hasMore && !page.failed && cursor);
    // Another opening may have changed where the conversation begins.
    if (run !== this.openings) return this.show({ older: 'resting' });
    this.show({
      entries: withPage(this.shown.entries, fresh),
      more: page.hasMore,
      older: page.failed ? 'failed' : 'resting',
    });
  }

  changeDraft(changes: Partial<Draft>): void {
    const next = { ...this.draft, ...changes };
    this.draft = { ...next, text: next.text.slice(0, LONGEST_TEXT) };
    this.tell();
  }

  /** Puts withdrawn words behind those that are written. */
  editAgain({ content }: Entry): void {
    this.changeDraft({ text: this.draft.text + content.trim(), replyTo: undefined });
  }

  /** Sends what is written. Words that don't go out come back, unless the user has begun others. */
  async sendDraft(): Promise<SendFailure | undefined> {
    const { text, replyTo, givenBackBy } = this.draft;
    const content = text.trim();
    if (!content) return undefined;
    const former = this.shown.entries.find(({ key }) => key === givenBackBy);
    const isSame =
      former?.sending === 'failed' && former.content === content && former.replyToMessageId === replyTo?.id;
    this.draft = NOTHING;
    const key = isSame ? this.takeUp(former) : this.add({ type: 'text', content, ...quoteOf(replyTo) });
    const failure = await this.deliver(key);
    const isFree = !this.draft.text.trim() && !this.draft.replyTo;
    if (failure && isFree) this.changeDraft({ text: content, replyTo, givenBackBy: key });
    return failure;
  }

  /** Sends anything else. It stands in the conversation at once, and stays there when it fails. */
  send = (entry: NewEntry): Promise<SendFailure | undefined> => this.deliver(this.add(entry));

  async resend(key: string): Promise<SendFailure | undefined> {
    const entry = this.shown.entries.find((each) => each.key === key);
    if (entry?.sending !== 'failed') return undefined;
    // The same words wait in the field: they would go out twice.
    if (this.draft.givenBackBy === key && this.draft.text.trim() === entry.content) this.draft = NOTHING;
    return this.deliver(this.takeUp(entry));
  }

  async revoke({ id }: Entry): Promise<boolean> {
    const isDone = await this.chat.revokeMessage(id);
    if (isDone) this.markRevoked(id);
    return isDone;
  }

  /** From this phone only. */
  remove({ key, id }: Entry): void {
    this.deleted.add(id);
    this.show({ entries: this.shown.entries.filter((each) => each.key !== key) });
    void this.chat.deleteMessageFromLocalStorage(id);
  }

  /** After the history was cleared. What is under way will still arrive. */
  clear(): void {
    this.openings += 1;
    this.deleted.clear();
    const entries = this.shown.entries.filter(({ sending }) => sending === 'underWay');
    this.show({ phase: 'ready', entries, more: false, older: 'resting' });
  }

  receive(message: IMessage): void {
    if (this.deleted.has(message.id)) return;
    this.show({ entries: withMessage(this.shown.entries, message) });
    const { type, isMe, voiceDuration = 0 } = message;
    if (type === 'voice' && !isMe && voiceDuration <= 1 && !this.isGroup) void this.learnLength(message.id);
  }

  /** The chat service may tell only later how long a voice message is. */
  private async learnLength(id: string): Promise<void> {
    for (const pause of LENGTH_PAUSES_MS) {
      await new Promise((resolve) => setTimeout(resolve, pause));
      const { messages } = await this.chat.getC2CHistoryPage(this.partner, 30);
      const told = messages.find((message) => message.id === id);
      if (told?.voiceDuration && told.voiceDuration > 1) return this.receive(told);
    }
  }

  markRevoked(id: string): void {
    if (this.draft.replyTo?.id === id) this.changeDraft({ replyTo: undefined });
    if (this.shown.entries.some((entry) => entry.id === id)) this.change(id, { isRevoked: true });
  }

  /** The service took it, and reports later that it did not arrive. */
  markFailed(id: string): void {
    if (this.shown.entries.some((entry) => entry.id === id)) this.change(id, { sending: 'failed', isCreated: false });
  }

  private add(entry: NewEntry): string {
    const key = `sending_${randomText()}`;
    this.show({ entries: [...this.shown.entries, this.own({ ...entry, key, sending: 'underWay' })] });
    return key;
  }

  /** A failed one goes out anew, and so stands last again. */
  private takeUp(entry: Entry): string {
    const others = this.shown.entries.filter((each) => each !== entry);
    const again = { ...entry, sending: 'underWay' as const, failCode: undefined, timestamp: nowInSeconds() };
    this.show({ entries: [...others, again] });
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

  private async deliver(key: string): Promise<SendFailure | undefined> {
    if (!(await this.logIn())) return this.fail(key, { reason: 'notReady' });
    const mayWrite = this.isGroup || (await this.inTurn(() => this.mayWrite()));
    if (this.isOver || (!mayWrite && this.introduce)) return this.fail(key, { reason: 'failed' });
    if (!mayWrite) {
      this.show({ entries: this.shown.entries.filter((entry) => entry.key !== key) });
      return this.refuse('stranger');
    }
    let id: string | undefined;
    try {
      id = await this.create(key);
    } catch (error) {
      return this.fail(key, { reason: 'failed', message: error instanceof UploadFailed ? error.message : undefined });
    }
    if (!id || this.isOver) return this.fail(key, { reason: 'failed' });

    const quoted = this.quoted(key);
    const send = () => this.chat.sendCreatedMessage(id, this.id, quoted);
    let outcome = await send();
    if ('code' in outcome && outcome.code === NOT_FRIENDS && (await this.introduce?.())) outcome = await send();
    if ('message' in outcome) {
      this.receive(outcome.message);
      return undefined;
    }
    // Its answer was lost, but an event or a page has brought it.
    if (this.held(key)?.sending !== 'underWay') return undefined;
    if (outcome.code !== BLOCKED) return this.fail(key, { reason: 'failed' });
    this.fail(key, { reason: 'blocked' }, BLOCKED);
    return this.refuse('blocked');
  }

  private async mayWrite(): Promise<boolean> {
    const isFriend = async () => (await this.chat.canSendMessageTo(this.partner)).ok;
    return (await isFriend()) || ((await this.introduce?.()) === true && (await isFriend()));
  }

  /** Gives the message the id under which it is sent, however often that takes. */
  private async create(key: string): Promise<string | undefined> {
    const entry = this.held(key);
    if (!entry || entry.isCreated) return entry?.id;
    const content = await contentOf(entry, this.isGroup, (progress) => this.change(key, { progress }));
    const id = await this.chat.createMessage(content);
    if (id) this.change(key, { id, isCreated: true, progress: undefined });
    return id;
  }

  /** What a reply answers. Its quote goes when that has been deleted or withdrawn. */
  private quoted(key: string): Entry | undefined {
    const name = this.held(key)?.replyToMessageId;
    if (!name) return undefined;
    const quoted = this.shown.entries.find((entry) => entry.id === name || entry.key === name);
    if (quoted && !quoted.isRevoked) return quoted;
    this.change(key, quoteOf(undefined));
    return undefined;
  }

  private fail(key: string, failure: SendFailure, failCode?: number): SendFailure {
    const entry = this.held(key);
    if (entry) {
      const others = this.shown.entries.filter((each) => each !== entry);
      this.show({ entries: withNext(others, { ...entry, sending: 'failed', failCode, progress: undefined }) });
    }
    return failure;
  }

  private refuse(notice: 'stranger' | 'blocked'): SendFailure {
    const entry = this.own({ key: `${notice}_${randomText()}`, type: 'text', content: '', notice });
    this.show({ entries: withNext(this.shown.entries, entry) });
    return { reason: notice };
  }

  private readPage = (cursor?: string): Promise<HistoryPage> =>
    this.isGroup
      ? this.chat.getGroupHistoryPage(this.partner, PAGE)
      : this.chat.getC2CHistoryPage(this.partner, PAGE, cursor);

  /** Oldest first, without what was deleted here. */
  private kept = (page: IMessage[]) => page.filter(({ id }) => !this.deleted.has(id)).toReversed();

  private held = (key: string) => this.shown.entries.find((entry) => entry.key === key);

  private change(name: string, changes: Partial<Entry>): void {
    const changed = (entry: Entry) => (entry.key === name || entry.id === name ? { ...entry, ...changes } : entry);
    this.show({ entries: this.shown.entries.map(changed) });
  }

  private show(changes: Partial<Shown>): void {
    this.shown = { ...this.shown, ...changes };
    this.tell();
  }

  private tell(): void {
    for (const listener of this.listeners) listener();
  }
}

const nowInSeconds = () => Math.floor(Date.now() / 1000);

const quoteOf = (entry: Entry | undefined) => ({
  replyToMessageId: entry?.id,
  replyToAbstract: entry && getReplyAbstract(entry),
  replyToSender: entry?.senderId,
});
