type Callback = (...args: unknown[]) => void;

interface Timer {
  at: number;
  run: () => void;
  /** 0 for a timer that runs only once. */
  repeatMs: number;
  isSystemTimer: boolean;
}

/**
 * Imitates the phone's timers. Time passes only in `passTime`, so no test has to wait, and a busy machine changes
 * nothing.
 */
export class Clock {
  now = 0;
  /** Whether the user is in another app. The timers of this app then pause. */
  isAppInBackground = false;
  private lastId = 0;
  private readonly timers = new Map<number, Timer>();

  /** `reportError` is called if a timer's callback throws an error. */
  constructor(private readonly reportError: (error: unknown) => void) {}

  private readonly createTimerFunction =
    (isRepeated: boolean, isSystemTimer = false) =>
    (callback: Callback, ms?: number, ...args: unknown[]): number => {
      const delayMs = Math.max(Number(ms) || 0, 1);
      this.timers.set(++this.lastId, {
        at: this.now + delayMs,
        run: () => callback(...args),
        repeatMs: isRepeated ? delayMs : 0,
        isSystemTimer,
      });
      return this.lastId;
    };
  readonly setTimeout = this.createTimerFunction(false);
  readonly setInterval = this.createTimerFunction(true);
  /** For events of the phone itself: this timer also runs while the app is in the background. */
  readonly setSystemTimeout = this.createTimerFunction(false, true);
  readonly clearTimer = (id: number): void => void this.timers.delete(id);

  /**
   * Runs all timers that are due in this time. Before each timer, `waitUntilIdle` waits for pending work such as server
   * responses, which take no time on this phone.
   */
  async passTime(ms: number, waitUntilIdle: () => Promise<void>): Promise<void> {
    const end = this.now + ms;
    for (;;) {
      await waitUntilIdle();
      const [next] = [...this.timers]
        .filter(([, { at, isSystemTimer }]) => at <= end && (isSystemTimer || !this.isAppInBackground))
        .toSorted(([, one], [, other]) => one.at - other.at);
      if (!next) break;
      const [id, timer] = next;
      this.now = Math.max(this.now, timer.at);
      if (timer.repeatMs) timer.at = this.now + timer.repeatMs;
      else this.timers.delete(id);
      try {
        timer.run();
      } catch (error) {
        this.reportError(error);
      }
    }
    this.now = end;
  }
}
