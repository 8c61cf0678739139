import { soon } from '../../forms/soon';
import type { HistoryPage } from '../history';
import type { IMessage } from '../IMessage';
import type { IMService } from '../IMService';
import { isStaff } from '../staff';
import { oldestConfirmed, quoteOf, withFormer, withMessage, withNewestPage, withPage, type Entry } from './entries';
import { Outbox, type NewEntry, type SendFailure, type Talk } from './Outbox';
import { asLeftBehind, type Unsent } from './unsent';

const PAGE = 20;
const MOST_OF_A_GROUP = 200;
/** So far back a message is looked for that has arrived unheard. */
const LOOKED_THROUGH = 100;
/** So long an empty screen waits on a silent line before it says so. What comes later is still shown. */
const PATIENCE_MS = 8000;
/** Nobody has told why. */
const UNDELIVERED = -1;
const LENGTH_PAUSES_MS = [0, 1200, 1600, 2200];
export const LONGEST_TEXT = 500;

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

const NOTHING: Draft = { text: '' };

/**
 * One conversation as this phone knows it: what was said, what is on its way or has failed, what was deleted, and what
 * the user is about to write. It lives on when its screen closes, so that nothing is lost by leaving.
 */
export class ConversationStore implements Talk {
  private shown: Shown = { phase: 'loading', entries: [], more: false, older: 'resting' };
  private draft = NOTHING;
  private readonly listeners = new Set<() => void>();
  /** Counts what makes a page that is still on its way too old. */
  private openings = 0;
  private unsent?: Unsent;
  private readonly outbox: Outbox;
  readonly isGroup: boolean;
  readonly takesImages: boolean;
  isOver = false;
  /** What an earlier run has left went with the rest. */
  private isCleared = false;
  /** That is there. */
  private readonly recalled: Promise<void>;
  /** The user or group at the other end. */
  readonly partner: string;

  constructor(
    readonly id: string,
    private readonly chat: IMService,
    private readonly logIn: () => Promise<boolean>,
    unsent: Promise<Unsent>,
  ) {
    this.isGroup = id.startsWith('group_');
    this.partner = id.slice(id.indexOf('_') + 1);
    this.takesImages = this.isGroup || isStaff(this.partner);
    this.outbox = new Outbox(this, chat, logIn);
    this.recalled = unsent.then(async (kept) => {
      await kept.ready;
      const draft = await kept.takeDraft(id);
      this.unsent = kept;
      if (draft && !this.draft.text && !this.draft.replyTo) this.draft = draft;
      this.keepSoon();
      const { entries } = this.shown;
      const hasArrived = (former: Entry) => entries.some((entry) => entry.id === former.id);
      const former = this.isCleared ? [] : kept.of(id).filter((entry) => !hasArrived(entry));
      this.show({ entries: withFormer(entries, former) });
    });
  }

  /** Another user has come: what has not gone out, and what is half written, stays for its writer. */
  end(): void {
    this.keepDraft();
    this.show({ entries: this.shown.entries.map((entry) => (entry.sending ? asLeftBehind(entry) : entry)) });
    this.isOver = true;
  }

  /** Also when people leave before what they had written was there again. */
  keepDraft = (): void => {
    if (!this.isOver) void this.recalled.then(() => this.unsent?.keepDraft(this.id, this.draft));
  };
  private readonly keepSoon = soon(this.keepDraft);

  /** Kept at once: what has left must not stand in the field again. */
  private emptyDraft(): void {
    this.draft = NOTHING;
    this.keepDraft();
  }

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly getShown = () => this.shown;
  readonly getDraft = () => this.draft;
  readonly getEntries = () => this.shown.entries;
  readonly setEntries = (entries: Entry[]) => this.show({ entries });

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
      ? await this.readPage(undefined, await this.newestCount())
      : { messages: [], hasMore: true, failed: true };
    if (run !== this.openings) return;
    if (failed && messages.length === 0) {
      return this.show({ phase: this.shown.phase === 'ready' ? 'ready' : 'failed' });
    }
    const page = messages.toReversed();
    const oldest = oldestConfirmed(before);
    const entries = withNewestPage(this.shown.entries, page, before);
    const reachesBack = wasRead && oldest !== undefined && entries.some(({ id }) => id === oldest);
    this.show({ phase: 'ready', entries, more: reachesBack ? this.shown.more : hasMore });
  }

  /** Of a group nothing older can be asked for later: all that is unread has to come at once. */
  private async newestCount(): Promise<number> {
    const talks = this.isGroup ? await this.chat.getConversationList() : [];
    const { unreadCount = 0 } = talks.find(({ conversationID }) => conversationID === this.id) ?? {};
    return Math.min(Math.max(PAGE, unreadCount), MOST_OF_A_GROUP);
  }

  /** The line is back: what could not be read is read after all, and what waited leaves. */
  makeUp(): void {
    if (this.shown.phase === 'failed') void this.open();
    this.outbox.sendWaiting();
  }

  async loadOlder(): Promise<void> {
    if (this.shown.phase !== 'ready' || !this.shown.more || this.shown.older === 'loading') return;
    const run = this.openings;
    this.show({ older: 'loading' });
    const page = await this.readPage(oldestConfirmed(this.shown.entries));
    // Another opening may have changed where the conversation begins.
    if (run !== this.openings) return this.show({ older: 'resting' });
    this.show({
      entries: withPage(this.shown.entries, page.messages.toReversed()),
      more: page.hasMore,
      older: page.failed ? 'failed' : 'resting',
    });
  }

  changeDraft(changes: Partial<Draft>): void {
    const next = { ...this.draft, ...changes };
    this.draft = { ...next, text: next.text.slice(0, LONGEST_TEXT) };
    this.keepSoon();
    this.tell();
  }

  /** Puts withdrawn words behind those that are written. */
  editAgain({ content }: Entry): void {
    this.changeDraft({ text: this.draft.text + content.trim(), replyTo: undefined });
  }

  /** Sends what is written. Words that are refused come back, unless the user has begun others. */
  async sendDraft(): Promise<SendFailure | undefined> {
    const { text, replyTo, givenBackBy } = this.draft;
    const content = text.trim();
    if (!content) return undefined;
    const former = this.shown.entries.find(({ key }) => key === givenBackBy);
    const isSame =
      former?.sending === 'failed' && former.content === content && former.replyToMessageId === replyTo?.id;
    this.emptyDraft();
    if (isSame) this.outbox.sendWaiting();
    const { key, sent } = isSame
      ? { key: former.key, sent: this.outbox.resend(former) }
      : this.outbox.send({ type: 'text', content, ...quoteOf(replyTo) });
    const failure = await sent;
    const isFree = !this.draft.text.trim() && !this.draft.replyTo;
    if (failure && isFree && !this.held(key)?.waits) this.changeDraft({ text: content, replyTo, givenBackBy: key });
    return failure;
  }

  /** Sends anything else. It stands in the conversation at once, and stays there when it fails. */
  send = (entry: NewEntry): Promise<SendFailure | undefined> => this.outbox.send(entry).sent;

  async resend(key: string): Promise<SendFailure | undefined> {
    const entry = this.held(key);
    if (entry?.sending !== 'failed') return undefined;
    // The same words wait in the field: they would go out twice.
    if (this.draft.givenBackBy === key && this.draft.text.trim() === entry.content) this.emptyDraft();
    return this.outbox.resend(entry);
  }

  async revoke({ id }: Entry): Promise<boolean> {
    const isDone = await this.chat.revokeMessage(id);
    if (isDone) this.markRevoked(id);
    return isDone;
  }

  /** People see that what has gone is answered no more. */
  private dropQuote(isGone: (quoted: Entry) => boolean): void {
    const { replyTo } = this.draft;
    if (replyTo && isGone(replyTo)) this.changeDraft({ replyTo: undefined });
  }

  /** From this phone only. */
  remove({ key, id }: Entry): void {
    this.dropQuote((quoted) => quoted.id === id);
    const { sending, waits } = this.held(key) ?? {};
    this.show({ entries: this.shown.entries.filter((each) => each.key !== key) });
    // What nobody has refused may have arrived all the same, and is there again then.
    if (sending !== 'underWay' && !waits) void this.chat.deleteMessageFromLocalStorage(id);
  }

  /** All that was said. Tells whether it is gone. */
  async clearHistory(): Promise<boolean> {
    this.outbox.holdBack();
    const former = this.shown.entries;
    const isDone = await this.chat.clearC2CLocalHistory(this.id);
    if (isDone) this.clear(former);
    return isDone;
  }

  /**
   * The whole conversation, with what has yet to leave or is half written. It is `tooLate` for a message that the service
   * had already taken: that one has reached the others.
   */
  async delete(): Promise<'gone' | 'tooLate' | 'failed'> {
    await this.recalled;
    const unsent = this.shown.entries.filter(({ sending }) => sending);
    this.outbox.holdBack(true);
    // The service answers in turn: this tells what had arrived before all of it goes.
    const arrived = unsent.length > 0 ? this.readPage(undefined, LOOKED_THROUGH) : undefined;
    const former = this.shown.entries;
    const isDone = await this.chat.deleteConversation(this.id);
    const { messages = [] } = (await arrived) ?? {};
    for (const message of messages) if (unsent.some(({ id }) => id === message.id)) this.receive(message);
    if (!isDone) return 'failed';
    const hasLeft = this.shown.entries.some(
      ({ key, sending }) => !sending && unsent.some((entry) => entry.key === key),
    );
    this.emptyDraft();
    this.clear(former);
    return hasLeft ? 'tooLate' : 'gone';
  }

  /** After its `former` messages were deleted; others may have come since. What is under way will still arrive. */
  clear(former = this.shown.entries): void {
    this.openings += 1;
    this.isCleared = true;
    const isFormer = ({ key }: Entry) => former.some((entry) => entry.key === key);
    const entries = this.shown.entries.filter((entry) => entry.sending === 'underWay' || !isFormer(entry));
    this.dropQuote(({ id }) => !entries.some((entry) => entry.id === id));
    this.show({ phase: 'ready', entries, more: false, older: 'resting' });
  }

  receive(message: IMessage): void {
    if (this.chat.isDeleted(message.id)) return;
    this.show({ entries: withMessage(this.shown.entries, message) });
    const { type, isMe, voiceDuration = 0 } = message;
    if (type === 'voice' && !isMe && voiceDuration <= 1 && !this.isGroup) void this.learnLength(message.id);
  }

  /** The chat service may tell only later how long a voice message is. */
  private async learnLength(id: string): Promise<void> {
    for (const pause of LENGTH_PAUSES_MS) {
      await new Promise((resolve) => setTimeout(resolve, pause));
      if (this.isOver) return;
      const { messages } = await this.chat.getC2CHistoryPage(this.partner, 30);
      const told = messages.find((message) => message.id === id);
      if (told?.voiceDuration && told.voiceDuration > 1) return this.receive(told);
    }
  }

  markRevoked(id: string): void {
    this.dropQuote((quoted) => quoted.id === id);
    if (this.shown.entries.some((entry) => entry.id === id)) this.change(id, { isRevoked: true });
  }

  /** The service took it, and reports later that it did not arrive. */
  markFailed(id: string): void {
    if (this.shown.entries.some((entry) => entry.id === id))
      this.change(id, { sending: 'failed', failCode: UNDELIVERED });
  }

  readPage = (cursor?: string, count = PAGE): Promise<HistoryPage> =>
    this.isGroup
      ? this.chat.getGroupHistoryPage(this.partner, count)
      : this.chat.getC2CHistoryPage(this.partner, count, cursor);

  private held = (key: string) => this.shown.entries.find((entry) => entry.key === key);

  private change(name: string, changes: Partial<Entry>): void {
    const changed = (entry: Entry) => (entry.key === name || entry.id === name ? { ...entry, ...changes } : entry);
    this.show({ entries: this.shown.entries.map(changed) });
  }

  private show(changes: Partial<Shown>): void {
    this.shown = { ...this.shown, ...changes };
    if (changes.entries && !this.isOver) this.unsent?.keep(this.id, changes.entries);
    this.tell();
  }

  private tell(): void {
    for (const listener of this.listeners) listener();
  }
}
