import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { defaultIfNotFound, type ApiResult } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { onNetworkReconnect } from '../../platform/device/network';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { pollUntil } from '../exactlyOnce/pollUntil';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import type { WhileActive } from './whileActive';

type LiveSession = CsSession & { status: 'queued' | 'serving' };

export const isLive = (session: CsSession | null | undefined): session is LiveSession =>
  session?.status === 'queued' || session?.status === 'serving';

const sessionStateKey = (session: CsSession | null | undefined) =>
  JSON.stringify([session?.session_id, session?.status, session?.staff_im_uid]);

/** Kept short, because the user waits for the response. */
const REQUEST_TIMEOUT_MS = 10_000;
const RECHECK_DELAY_MS = 2000;
const QUEUE_POLL_MS = 3000;
const SESSION_POLL_MS = 12_000;

/**
 * The user's session with a customer-service agent, as the server last reported it. Requests run one after the other,
 * so that an old response never replaces a newer one.
 */
export class ServiceSession {
  /** The open session, or the last one that ended. */
  session?: CsSession;
  /** Whether the server has responded since the screen became visible. */
  private isLoaded = false;
  /**
   * Increases whenever the session has changed, or may have changed while the app was offline. Responses to earlier
   * requests are then ignored, because they may be outdated.
   */
  private changeCount = 0;
  /** Whether the chat has announced a change that the server may not show yet. */
  private isChangeAnnounced = false;
  /** Id of the session that the user has ended. The server may report it as open for a moment longer. */
  private endedSessionId?: CsSession['session_id'];
  /** Stops listening for network changes. Only set while the session is polled. */
  private stopNetworkListener?: () => void;
  private pollTimer?: ReturnType<typeof setTimeout>;
  private readonly runInOrder = createSerialQueue();
  /** The next load, which hasn't started yet. Callers share it. */
  private queuedLoad?: Promise<boolean>;

  constructor(
    private readonly whileActive: WhileActive,
    private readonly onUpdate: (former: LiveSession | undefined, wasKnown: boolean) => void,
  ) {}

  startPolling(): void {
    this.stopNetworkListener ??= onNetworkReconnect(this.refresh);
    this.refresh();
  }

  stopPolling(): void {
    this.stopNetworkListener?.();
    this.stopNetworkListener = undefined;
    clearTimeout(this.pollTimer);
  }

  refresh = () => void this.queueLoad();

  /**
   * Loads the session again after a change. Set `isAnnounced` if the chat has announced the change. Otherwise a change
   * may have been missed, such as while the app was offline.
   */
  refreshAfterChange(isAnnounced = false): void {
    this.changeCount += 1;
    this.isChangeAnnounced ||= isAnnounced;
    this.refresh();
  }

  /** Call this when the session may have changed unnoticed, such as while the screen was hidden. */
  markStale(): void {
    this.isLoaded = false;
  }

  /**
   * Loads the session after all earlier requests, and returns whether that succeeded. Callers share a load that hasn't
   * started yet.
   */
  queueLoad = (): Promise<boolean> =>
    (this.queuedLoad ??= this.runAndSchedulePoll(() => {
      this.queuedLoad = undefined;
      return this.loadNow();
    }));

  /**
   * Runs `work` after all earlier requests. Then schedules the next poll, unless polling was stopped. Polling goes on
   * without a session, because the user may ask for an agent on another device, or an earlier request may take effect
   * late.
   */
  private runAndSchedulePoll<T>(work: () => Promise<T>): Promise<T> {
    // The queued load runs before `work`, which may change the session. So later callers need a new load.
    this.queuedLoad = undefined;
    return this.runInOrder(async () => {
      const result = await work();
      clearTimeout(this.pollTimer);
      const { session } = this;
      const pause = isLive(session) && !session.staff_im_uid ? QUEUE_POLL_MS : SESSION_POLL_MS;
      if (this.stopNetworkListener) this.pollTimer = setTimeout(this.refresh, pause);
      return result;
    });
  }

  private async loadNow(isRecheck = false): Promise<boolean> {
    const { changeCount } = this;
    const { success, data } = await this.loadCurrentSession();
    if (changeCount !== this.changeCount) return this.loadNow(isRecheck);
    const isOtherSession = data?.session_id !== this.session?.session_id;
    const isGone = !isLive(data) && isOtherSession && isLive(this.session);
    const isOutdated = this.isChangeAnnounced && sessionStateKey(data) === sessionStateKey(this.session);
    if (success) this.isChangeAnnounced = false;
    if (success && (isGone || isOutdated) && !isRecheck) {
      // The server may no longer know a session that has ended, or may not show a new session or agent yet. Ask again
      // before accepting the response.
      await this.whileActive(new Promise((resolve) => setTimeout(resolve, RECHECK_DELAY_MS)));
      return this.loadNow(true);
    }
    if (success) this.applySession(data);
    return success;
  }

  /**
   * Loads the session until it shows the effect of a request that got no response. Gives up if a load fails, or after a
   * few attempts.
   */
  private loadUntil = (isDone: () => boolean) =>
    pollUntil(
      () => this.loadNow(),
      (hasLoaded) => !hasLoaded || isDone(),
    );

  /** If no session exists, the server may respond with an error. That counts as a success without a session. */
  private async loadCurrentSession(): Promise<ApiResult<CsSession | null>> {
    const { data, ...response } = defaultIfNotFound(
      await this.whileActive(callWithTimeout(REQUEST_TIMEOUT_MS, apiService.csGetCurrentSession())),
      null,
    );
    return {
      ...response,
      data: data?.session_id === this.endedSessionId && data ? { ...data, status: 'ended' } : data,
    };
  }

  private applySession(loaded: CsSession | null | undefined): void {
    const former = isLive(this.session) ? this.session : undefined;
    const wasKnown = this.isLoaded;
    this.isLoaded = true;
    if (isLive(loaded)) this.session = loaded;
    else if (former) this.session = { ...former, ...loaded, status: 'ended' };
    this.onUpdate(former, wasKnown);
  }

  /**
   * Asks the server for an agent, and keeps a session that is already open. But if the server's last response showed no
   * session, ends the unexpected session and starts a new one.
   *
   * If the response is lost, loads the session to find out the result.
   */
  requestAgent = () =>
    this.runAndSchedulePoll(async () => {
      const wasKnown = this.isLoaded;
      const current = await this.loadCurrentSession();
      if (current.success && isLive(current.data)) {
        if (!wasKnown || isLive(this.session)) {
          this.applySession(current.data);
          return current;
        }
        await this.whileActive(apiService.csEndSession(current.data.session_id));
      }
      const started = await this.whileActive(apiService.csStartSession());
      const { success, data, outcomeUnknown } = started;
      if (success && data && !readFlag(data.no_staff_online)) {
        // Treat the user as already queued, without an agent or a known position. `applySession` then reports the agent
        // or position in `data` as a change.
        this.session = { ...data, status: 'queued', staff_im_uid: undefined, queue_position: -1 };
        this.applySession(data);
      }
      if (!outcomeUnknown) return started;
      // The session may have started although the response was lost.
      this.markStale();
      await this.loadUntil(() => isLive(this.session));
      return isLive(this.session) ? { success: true, data: this.session } : started;
    });

  /** Returns the error if the session couldn't be ended, otherwise undefined. */
  endSession = () =>
    this.runAndSchedulePoll(async () => {
      const { session } = this;
      if (!isLive(session)) return undefined;
      const { success, message, outcomeUnknown } = await this.whileActive(apiService.csEndSession(session.session_id));
      if (success) {
        this.endedSessionId = session.session_id;
        this.applySession({ ...session, status: 'ended' });
      } else if (outcomeUnknown) {
        await this.loadUntil(() => !isLive(this.session));
      }
      return isLive(this.session) ? { message: message || '操作失败', outcomeUnknown } : undefined;
    });

  forgetEndedSession(): void {
    if (!isLive(this.session)) this.session = undefined;
  }
}
