import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { withNoneFallback, type ApiResult } from '../../api/core/ApiResult';
import { readFlag, readText } from '../../api/core/fields';
import { isOffline, onNetworkBack } from '../../platform/device/network';
import { imService } from '../chat/IMService';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { pollUntil } from '../exactlyOnce/pollUntil';
import { callWithTimeout, withTimeout } from '../exactlyOnce/withTimeout';
import type { Own } from './own';

type Live = CsSession & { status: 'queued' | 'serving' };
export type Queued = CsSession & { status: 'queued' };

export const isLive = (session: CsSession | null | undefined): session is Live =>
  session?.status === 'queued' || session?.status === 'serving';

const standingOf = (session: CsSession | null | undefined) =>
  JSON.stringify([session?.session_id, session?.status, session?.staff_im_uid]);

/** People wait for what hangs on the answer. */
const LIMIT_MS = 10_000;
/** After this, the chat is asked, too, where the platform has yet to confirm what it told a moment ago. */
const PATIENCE_MS = 3000;
/** So long that holds where it can't: a little more than from one question to the next. */
const HOLDS_MS = 20_000;
const SECOND_LOOK_MS = 2000;
const QUEUE_MS = 3000;
const TALK_MS = 12_000;

/**
 * How somebody's case stands, as the platform has told. One question or change follows the other, so that no answer is
 * older than the one before it.
 */
export class ServiceCase {
  /** The one that goes on, or was the last. */
  session?: CsSession;
  /** The queue in which an earlier run has left somebody, until the platform has told how the case stands. */
  private left?: Queued;
  /** When the platform has told last since people have come to the page, and after how many changes. */
  private told?: { at: number; changes: number };
  /** How many the service has told of: an answer under way can't know of the next one. */
  private changes = 0;
  /** It has told of one that the platform may not show yet. */
  private isAnnounced = false;
  /** The one that people have ended themselves, which the platform may take for open a moment longer. */
  private ended?: CsSession['session_id'];
  /** Given as long as it is followed. */
  private stopWatching?: () => void;
  private timer?: ReturnType<typeof setTimeout>;
  private readonly line = createSerialQueue();
  /** The question that leaves next. */
  private next?: Promise<boolean>;

  constructor(
    private readonly own: Own,
    private readonly onTold: (former: Live | undefined, wasKnown: boolean) => void,
    private readonly onStart: () => void,
  ) {}

  /** Nothing is asked before that is known. */
  resume = (left: Promise<Queued | undefined>) =>
    void this.line(async () => {
      this.left = await left;
    });

  watch(): void {
    this.stopWatching ??= onNetworkBack(this.look);
    this.look();
  }

  rest(): void {
    this.stopWatching?.();
    this.stopWatching = undefined;
    clearTimeout(this.timer);
  }

  look = () => void this.ask();

  /** The service has told of a change, or may have done so unheard. */
  lookAgain(isHeard = false): void {
    this.changes += 1;
    this.isAnnounced ||= isHeard;
    this.look();
  }

  isKnown = () => this.told !== undefined;

  /** What was told before may have changed unseen. */
  doubt(): void {
    this.told = undefined;
  }

  /**
   * Told a moment ago, and nothing speaks against it. What leaves without a network arrives once that is back, when the case
   * may be over.
   */
  private isFresh = () => this.told?.changes === this.changes && Date.now() - this.told.at < HOLDS_MS && !isOffline();

  /**
   * Asks whether the case is as it is known, once more where the answer fails, and tells whether that can be relied on. What
   * was told a moment ago holds where the chat answers before the platform does: a line that stands still keeps what leaves
   * on it, and may deliver it when the case is over.
   */
  async confirm(): Promise<boolean> {
    const told = this.ask().then((isTold) => isTold || this.ask());
    const heard = withTimeout(PATIENCE_MS, told, 'silence')
      .catch(() => false)
      .then(async (isTold) => isTold || (this.isFresh() && (await this.isChatHeard()) && this.isFresh()));
    const either = Promise.race([told.then((isTold) => isTold || heard), heard.then((isHeard) => isHeard || told)]);
    return this.own(withTimeout(LIMIT_MS, either, 'silence').catch(() => false));
  }

  private isChatHeard = async (): Promise<boolean> =>
    !readText(this.session?.staff_im_uid) || (await imService.isReachable());

  /** Tells whether the platform has said, just now, how it stands. A question that has yet to leave serves all who ask. */
  ask = (): Promise<boolean> =>
    (this.next ??= this.inTurn(() => {
      this.next = undefined;
      return this.read();
    }));

  /**
   * After each answer, the next question follows in its time, also while no case is known: a person may have been asked
   * for on another phone, or by a request that was still under way when its session ended.
   */
  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    // Whoever asks after a change wants to know what came of it.
    this.next = undefined;
    return this.line(async () => {
      const result = await work();
      clearTimeout(this.timer);
      const { session } = this;
      const pause = isLive(session) && !session.staff_im_uid ? QUEUE_MS : TALK_MS;
      if (this.stopWatching) this.timer = setTimeout(this.look, pause);
      return result;
    });
  }

  private async read(isSure = false): Promise<boolean> {
    const { changes } = this;
    const { success, data } = await this.current();
    if (changes !== this.changes) return this.read(isSure);
    const isOther = data?.session_id !== this.session?.session_id;
    const isGone = !isLive(data) && isOther && isLive(this.session);
    const isBehind = this.isAnnounced && standingOf(data) === standingOf(this.session);
    if (success) this.isAnnounced = false;
    if (success && (isGone || isBehind) && !isSure) {
      // The platform may have forgotten one that has ended, or not heard yet of one that has begun or changed hands.
      await this.own(new Promise((resolve) => setTimeout(resolve, SECOND_LOOK_MS)));
      return this.read(true);
    }
    if (success) this.take(data);
    return success;
  }

  /** After a change of which nobody has heard. */
  private readUntil = (isDone: () => boolean) =>
    pollUntil(
      () => this.read(),
      (isTold) => !isTold || isDone(),
    );

  /** The platform may refuse to tell of a case that isn't there. */
  private async current(): Promise<ApiResult<CsSession | null>> {
    const { data, ...answer } = withNoneFallback(
      await this.own(callWithTimeout(LIMIT_MS, apiService.csGetCurrentSession())),
      null,
    );
    return { ...answer, data: data?.session_id === this.ended && data ? { ...data, status: 'ended' } : data };
  }

  private take(told: CsSession | null | undefined): void {
    // One that was over before says nothing, but for a queue that was closed: what was said in it has reached nobody.
    const closed = isLive(told) || readText(told?.staff_im_uid) ? undefined : this.left;
    this.left = undefined;
    const former = isLive(this.session) ? this.session : closed;
    const wasKnown = this.isKnown();
    this.told = { at: Date.now(), changes: this.changes };
    if (isLive(told)) this.session = told;
    else if (former) this.session = { ...former, ...told, status: 'ended' };
    this.onTold(former, wasKnown);
  }

  /** Asks for a person. Yields what the platform has said to it, or what nobody has answered. */
  start = () =>
    this.inTurn(async () => {
      const wasKnown = this.isKnown();
      const current = await this.current();
      if (current.success && isLive(current.data)) {
        if (!wasKnown || isLive(this.session)) {
          this.take(current.data);
          return current;
        }
        await this.own(apiService.csEndSession(current.data.session_id));
      } else if (current.success && this.left) this.take(current.data);
      this.onStart();
      const started = await this.own(apiService.csStartSession());
      const { success, data, outcomeUnknown } = started;
      if (success && data && !readFlag(data.no_staff_online)) {
        // Whoever takes it, and at whatever place it stands, is news.
        this.session = { ...data, status: 'queued', staff_im_uid: undefined, queue_position: -1 };
        this.take(data);
      }
      if (!outcomeUnknown) return started;
      // It may have begun all the same.
      this.doubt();
      await this.readUntil(() => isLive(this.session));
      return isLive(this.session) ? { success: true, data: this.session } : started;
    });

  /** Yields why it could not be ended. */
  end = () =>
    this.inTurn(async () => {
      const { session } = this;
      if (!isLive(session)) return undefined;
      const { success, message, outcomeUnknown } = await this.own(apiService.csEndSession(session.session_id));
      if (success) {
        this.ended = session.session_id;
        this.take({ ...session, status: 'ended' });
      } else if (outcomeUnknown) {
        await this.readUntil(() => !isLive(this.session));
      }
      return isLive(this.session) ? { message: message || '操作失败', outcomeUnknown } : undefined;
    });

  /** Nobody asks about the last one any more. */
  forget(): void {
    if (!isLive(this.session)) this.session = undefined;
  }
}
