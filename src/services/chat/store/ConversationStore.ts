import { throttle } from '../../forms/throttle';
import type { HistoryPage } from '../history';
import type { IMessage } from '../IMessage';
import type { IMService } from '../IMService';
import { isCustomerServiceAccount } from '../staff';
import {
  addOrUpdateMessage,
  findOldestConfirmedID,
  getReplyFields,
  insertByTime,
  mergeNewestPage,
  mergePage,
  type Entry,
} from './entries';
import { Outbox, type NewEntry, type OutboxConversation, type SendFailure } from './Outbox';
import { markAsInterrupted, type UnsentMessages } from './unsentMessages';

const PAGE_SIZE = 20;
const MAX_NEWEST_MESSAGES = 200;
/**
 * If there is no response for this long, an empty chat screen shows an error. Messages that arrive later are still
 * shown.
 */
const LOADING_TIMEOUT_MS = 8000;
/** Error code for messages that the server reports as undelivered without a reason. */
const UNDELIVERED_CODE = -1;
const DURATION_RETRY_MS = [0, 1200, 1600, 2200];
export const MAX_TEXT_LENGTH = 500;

export interface ConversationState {
  phase: 'loading' | 'ready' | 'failed';
  /** Oldest first. */
  entries: Entry[];
  hasOlder: boolean;
  olderStatus: 'resting' | 'loading' | 'failed';
}

export interface Draft {
  text: string;
  replyTo?: Entry;
  /** Key of the failed message whose text was put back into the input field. */
  failedEntryKey?: string;
}

const EMPTY_DRAFT: Draft = { text: '' };

/**
 * The state of one conversation on this phone: messages, unsent messages and the draft. It stays when the chat screen
 * is closed, so that nothing is lost.
 */
export class ConversationStore implements OutboxConversation {
  private state: ConversationState = { phase: 'loading', entries: [], hasOlder: false, olderStatus: 'resting' };
  private draft = EMPTY_DRAFT;
  private readonly listeners = new Set<() => void>();
  /** Increased whenever the responses of running requests become outdated. */
  private loadCount = 0;
  private unsent?: UnsentMessages;
  private readonly outbox: Outbox;
  readonly isGroup: boolean;
  readonly usesSdkImages: boolean;
  hasUserChanged = false;
  isServing?: OutboxConversation['isServing'];
  /** Whether the user has cleared the conversation. Then unsent messages of earlier runs aren't restored. */
  private isCleared = false;
  /** Resolves when the draft and the unsent messages of earlier runs are restored. */
  readonly restored: Promise<void>;
  /** Id of the other user or of the group. */
  readonly partnerID: string;

  constructor(
    readonly id: string,
    private readonly chat: IMService,
    private readonly logIn: () => Promise<boolean>,
    unsent: Promise<UnsentMessages>,
  ) {
    this.isGroup = id.startsWith('group_');
    this.partnerID = id.slice(id.indexOf('_') + 1);
    this.usesSdkImages = this.isGroup || isCustomerServiceAccount(this.partnerID);
    this.outbox = new Outbox(this, chat, logIn);
    this.restored = unsent.then(async (unsentMessages) => {
      await unsentMessages.ready;
      const draft = await unsentMessages.loadDraft(id);
      this.unsent = unsentMessages;
      if (draft && !this.draft.text && !this.draft.replyTo) this.draft = draft;
      const { entries } = this.state;
      const hasArrived = (unsentEntry: Entry) => entries.some((entry) => entry.id === unsentEntry.id);
      const unsentEntries = this.isCleared ? [] : unsentMessages.getEntries(id).filter((entry) => !hasArrived(entry));
      this.setState({ entries: insertByTime(entries, unsentEntries) });
    });
  }

  /** Call when another user logs in. Unsent messages and the draft stay stored for the user who has written them. */
  handleUserChange(): void {
    this.saveDraft();
    this.setState({ entries: this.state.entries.map((entry) => (entry.sending ? markAsInterrupted(entry) : entry)) });
    this.hasUserChanged = true;
  }

  /**
   * Stores the draft, but only after the draft of an earlier run is restored. Otherwise, a user who leaves the screen
   * early would overwrite the earlier draft.
   */
  saveDraft = (): void => {
    if (!this.hasUserChanged) void this.restored.then(() => this.unsent?.saveDraft(this.id, this.draft));
  };
  private readonly saveDraftSoon = throttle(this.saveDraft);

  /** Saves the empty draft at once, so that a sent text doesn't return to the input field after a restart. */
  private clearDraft(): void {
    this.draft = EMPTY_DRAFT;
    this.saveDraft();
  }

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly getState = () => this.state;
  readonly getDraft = () => this.draft;
  readonly getEntries = () => this.state.entries;
  readonly setEntries = (entries: Entry[]) => this.setState({ entries });

  /** Loads the newest messages. The messages that are already shown stay during the request, and also if it fails. */
  async loadNewest(): Promise<void> {
    const loadNumber = (this.loadCount += 1);
    if (this.state.phase === 'failed') this.setState({ phase: 'loading' });
    const showFailure = () =>
      loadNumber === this.loadCount && this.state.phase === 'loading' && this.setState({ phase: 'failed' });
    const timer = setTimeout(showFailure, LOADING_TIMEOUT_MS);
    await this.requestNewest(loadNumber).finally(() => clearTimeout(timer));
  }

  private async requestNewest(loadNumber: number): Promise<void> {
    const wasLoaded = this.state.phase === 'ready';
    const entriesBefore = this.state.entries;
    const isReady = await this.logIn();
    let loaded: HistoryPage = isReady
      ? await this.loadPage(undefined, await this.getNewestCount())
      : { messages: [], hasMore: true, failed: true };
    const isShown = ({ id }: IMessage) => entriesBefore.some((entry) => entry.id === id);
    // If many messages were missed while the connection was lost, load more, so that none is missing in between.
    if (wasLoaded && loaded.messages.length >= PAGE_SIZE && !loaded.messages.some(isShown)) {
      const longer = await this.loadPage(undefined, MAX_NEWEST_MESSAGES);
      // If the longer request fails, keep the first page: the user can load the messages before it by scrolling up.
      // Groups can't load older messages, so they keep what they have shown so far.
      if (longer.messages.length > 0 || this.isGroup) loaded = longer;
    }
    const { messages, hasMore, failed } = loaded;
    if (loadNumber !== this.loadCount) return;
    if (failed && messages.length === 0) {
      return this.setState({ phase: this.state.phase === 'ready' ? 'ready' : 'failed' });
    }
    const page = messages.toReversed();
    const oldest = findOldestConfirmedID(entriesBefore);
    const entries = mergeNewestPage(this.state.entries, page, entriesBefore);
    const reachesBack = wasLoaded && oldest !== undefined && entries.some(({ id }) => id === oldest);
    this.setState({ phase: 'ready', entries, hasOlder: reachesBack ? this.state.hasOlder : hasMore });
  }

  /** Older messages of a group can't be loaded later, so all unread messages have to be loaded at once. */
  private async getNewestCount(): Promise<number> {
    const conversations = this.isGroup ? await this.chat.getConversationList() : [];
    const { unreadCount = 0 } = conversations.find(({ conversationID }) => conversationID === this.id) ?? {};
    return Math.min(Math.max(PAGE_SIZE, unreadCount), MAX_NEWEST_MESSAGES);
  }

  /**
   * Call when the connection is back. Loads the messages again if a screen shows them, because messages may have been
   * missed. Then sends the waiting messages.
   */
  handleReconnect(): void {
    const isOpen = this.state.phase === 'ready' && this.listeners.size > 0;
    if (isOpen || this.state.phase === 'failed') void this.loadNewest();
    this.outbox.sendWaiting();
  }

  async loadOlder(): Promise<void> {
    if (this.state.phase !== 'ready' || !this.state.hasOlder || this.state.olderStatus === 'loading') return;
    const loadNumber = this.loadCount;
    this.setState({ olderStatus: 'loading' });
    const page = await this.loadPage(findOldestConfirmedID(this.state.entries));
    // The conversation was loaded again or cleared in the meantime, so this page may no longer fit.
    if (loadNumber !== this.loadCount) return this.setState({ olderStatus: 'resting' });
    this.setState({
      entries: mergePage(this.state.entries, page.messages.toReversed()),
      hasOlder: page.hasMore,
      olderStatus: page.failed ? 'failed' : 'resting',
    });
  }

  changeDraft(changes: Partial<Draft>): void {
    const next = { ...this.draft, ...changes };
    this.draft = { ...next, text: next.text.slice(0, MAX_TEXT_LENGTH) };
    this.saveDraftSoon();
    this.notify();
  }

  /** Adds the text of a revoked message to the draft, so that the user can change it and send it again. */
  appendToDraft({ content }: Entry): void {
    this.changeDraft({ text: this.draft.text + content.trim(), replyTo: undefined });
  }

  /**
   * Sends the draft. If the server refuses the message, its text returns to the input field, unless the user has
   * started a new text.
   */
  async sendDraft(): Promise<SendFailure | undefined> {
    const { text, replyTo, failedEntryKey } = this.draft;
    const content = text.trim();
    if (!content) return undefined;
    const failedEntry = this.state.entries.find(({ key }) => key === failedEntryKey);
    const isSame =
      failedEntry?.sending === 'failed' &&
      failedEntry.content === content &&
      failedEntry.replyToMessageId === replyTo?.id;
    this.clearDraft();
    if (isSame) this.outbox.sendWaiting();
    const { key, sent } = isSame
      ? { key: failedEntry.key, sent: this.outbox.resend(failedEntry) }
      : this.outbox.send({ type: 'text', content, ...getReplyFields(replyTo) });
    const failure = await sent;
    const isDraftEmpty = !this.draft.text.trim() && !this.draft.replyTo;
    if (failure && isDraftEmpty && !this.findEntry(key)?.waitsFor)
      this.changeDraft({ text: content, replyTo, failedEntryKey: key });
    return failure;
  }

  /** Sends a message that isn't the draft. The message is shown at once, and stays visible if sending fails. */
  send = (entry: NewEntry): Promise<SendFailure | undefined> => this.outbox.send(entry).sent;

  /** Adds a message that waits for an agent of customer service, without sending it. Returns its key. */
  add = (entry: NewEntry, waitsFor?: Entry['waitsFor']): string => this.outbox.add(entry, waitsFor);

  /** Keeps waiting messages from being sent after a reconnect: the user has to send them again. */
  cancelAutomaticSending = (): void => this.outbox.cancelAutomaticSending();

  /** Removes a message that is now in another conversation. */
  removeMoved = (moved: Entry) => this.setEntries(this.getEntries().filter(({ key }) => key !== moved.key));

  async resend(key: string): Promise<SendFailure | undefined> {
    const entry = this.findEntry(key);
    if (entry?.sending !== 'failed') return undefined;
    // The input field contains the same text. Clear it, so that the user doesn't send the text twice.
    if (this.draft.failedEntryKey === key && this.draft.text.trim() === entry.content) this.clearDraft();
    return this.outbox.resend(entry);
  }

  async revoke({ id }: Entry): Promise<boolean> {
    const isDone = await this.chat.revokeMessage(id);
    if (isDone) this.markRevoked(id);
    return isDone;
  }

  /** Removes the quote from the draft if the quoted message no longer exists. */
  private removeQuoteIf(isGone: (quoted: Entry) => boolean): void {
    const { replyTo } = this.draft;
    if (replyTo && isGone(replyTo)) this.changeDraft({ replyTo: undefined });
  }

  /** Deletes the message only for this user. The other users still see it. */
  remove({ key, id }: Entry): void {
    this.removeQuoteIf((quoted) => quoted.id === id);
    const { sending, waitsFor } = this.findEntry(key) ?? {};
    this.setState({ entries: this.state.entries.filter((each) => each.key !== key) });
    // A message that got no response may have arrived after all. Don't delete it on the server, so that it appears
    // again in that case.
    if (sending !== 'underWay' && !waitsFor) void this.chat.deleteMessageFromLocalStorage(id);
  }

  /** Deletes all messages of the conversation, but only for this user. Returns whether that has succeeded. */
  async clearHistory(): Promise<boolean> {
    this.outbox.cancelAutomaticSending();
    const entriesBefore = this.state.entries;
    const isDone = await this.chat.clearC2CLocalHistory(this.id);
    if (isDone) this.clear(entriesBefore);
    return isDone;
  }

  /**
   * Deletes the conversation for this user, with its draft and its unsent messages. Returns whether that has succeeded.
   */
  async delete(): Promise<boolean> {
    await this.restored;
    this.outbox.cancelAutomaticSending(true);
    const entriesBefore = this.state.entries;
    const isDone = await this.chat.deleteConversation(this.id);
    if (isDone) {
      this.clearDraft();
      this.clear(entriesBefore);
    }
    return isDone;
  }

  /** Removes deleted messages from the screen. Newer messages stay, and so do messages that are being sent. */
  clear(deletedEntries = this.state.entries): void {
    this.loadCount += 1;
    this.isCleared = true;
    const isDeleted = ({ key }: Entry) => deletedEntries.some((entry) => entry.key === key);
    const entries = this.state.entries.filter((entry) => entry.sending === 'underWay' || !isDeleted(entry));
    this.removeQuoteIf(({ id }) => !entries.some((entry) => entry.id === id));
    this.setState({ phase: 'ready', entries, hasOlder: false, olderStatus: 'resting' });
  }

  receive(message: IMessage): void {
    if (this.chat.isDeleted(message.id)) return;
    this.setState({ entries: addOrUpdateMessage(this.state.entries, message) });
    const { type, isMe, voiceDuration = 0 } = message;
    if (type === 'voice' && !isMe && voiceDuration <= 1 && !this.isGroup) void this.reloadVoiceDuration(message.id);
  }

  /** Loads a voice message again until its duration is known, because the server may report the duration late. */
  private async reloadVoiceDuration(id: string): Promise<void> {
    for (const pause of DURATION_RETRY_MS) {
      await new Promise((resolve) => setTimeout(resolve, pause));
      if (this.hasUserChanged) return;
      const { messages } = await this.chat.getC2CHistoryPage(this.partnerID, 30);
      const reloaded = messages.find((message) => message.id === id);
      if (reloaded?.voiceDuration && reloaded.voiceDuration > 1) return this.receive(reloaded);
    }
  }

  markRevoked(id: string): void {
    this.removeQuoteIf((quoted) => quoted.id === id);
    if (this.state.entries.some((entry) => entry.id === id)) this.updateEntry(id, { isRevoked: true });
  }

  /** Call when the server has accepted a message, but later reports that it wasn't delivered. */
  markFailed(id: string): void {
    if (this.state.entries.some((entry) => entry.id === id))
      this.updateEntry(id, { sending: 'failed', failCode: UNDELIVERED_CODE });
  }

  loadPage = (cursor?: string, count = PAGE_SIZE): Promise<HistoryPage> =>
    this.isGroup
      ? this.chat.getGroupHistoryPage(this.partnerID, count)
      : this.chat.getC2CHistoryPage(this.partnerID, count, cursor);

  private findEntry = (key: string) => this.state.entries.find((entry) => entry.key === key);

  private updateEntry(keyOrID: string, changes: Partial<Entry>): void {
    const changed = (entry: Entry) =>
      entry.key === keyOrID || entry.id === keyOrID ? { ...entry, ...changes } : entry;
    this.setState({ entries: this.state.entries.map(changed) });
  }

  private setState(changes: Partial<ConversationState>): void {
    this.state = { ...this.state, ...changes };
    if (changes.entries && !this.hasUserChanged) this.unsent?.save(this.id, changes.entries);
    this.notify();
  }

  private notify(): void {
    for (const listener of this.listeners) listener();
  }
}
